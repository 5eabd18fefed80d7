#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/objects/delegate.h"
#include "engine/objects/routine.h"
#include "publisher/enums.h"

namespace game {

struct RZSDKAdStatusInfo;

// Exactly one of the two is called for a request. Either may be left empty.
struct AdCallbacks {
  engine::Delegate<void()> success;  // a video was watched to its end
  engine::Delegate<void()> failure;
  void Tell(bool succeeded) const;
};

// Knows from the SDK which placements have ads, keeps a video and an interstitial fetched, shows them, and turns the
// SDK's status messages into the caller's callbacks, the hooks of RZADMgr and analytics events.
class RZSDKAdManager : public engine::Object {
 public:
  void InitAd(int serverId);  // after each login
  bool ViedoCache() const;    // a video is ready
  // One request of each type can wait for its outcome; another one fails meanwhile.
  void ShowAd(EmRZSDKAdType type, const std::string& placement, const AdCallbacks& callbacks);
  void EndLostVideo();  // one that was shown and of whose end the SDK said nothing fails

 private:
  struct Placement {
    std::string id;
    std::string channel_ad;  // the ad network's unit
  };
  struct Request {
    int number = 0;  // 0: there is none
    std::string placement;
    AdCallbacks callbacks;
    bool heardOf = false;  // the SDK has said something of it
  };
  struct Ads {  // of one type
    const Placement* Find(const std::string& id) const;
    std::vector<Placement> placements;
    size_t nextToFetch = 0;  // the placements take turns
    int ready = 0;           // fetched and not shown yet
    Request waiting;
  };

  void OnLoadAdSuccess(const std::string& answer);
  void OnLoadAdFail(const std::string& text);
  void AddPlacements(const std::string& json);
  void CheckADCache(float = 0);
  void Fetch(EmRZSDKAdType type, const Placement& placement);
  void OnAdStatus(const std::string& message);
  void Settle(EmRZSDKAdType type, const RZSDKAdStatusInfo& status);
  engine::Routine FailOnSilence(EmRZSDKAdType type, int request);

  std::map<EmRZSDKAdType, Ads> ads_;
  int serverId_ = 0;
  int requests_ = 0;
};

}  // namespace game

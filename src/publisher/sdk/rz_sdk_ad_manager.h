#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/objects/delegate.h"
#include "engine/objects/routine.h"
#include "publisher/enums.h"

namespace game {

struct RZSDKAdStatusInfo;

// Each is called at most once for a request, and a success is the last of it: it may follow the failure that a long
// silence is. Either may be left empty.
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
  // One request of each type can wait for its outcome; another one can't begin meanwhile, unless the first was given
  // up. The SDK may show what it fetched for another placement, so that any outcome of the type is that request's.
  // False when it can't begin; neither is called then.
  bool ShowAd(EmRZSDKAdType type, const std::string& placement, const AdCallbacks& callbacks);
  void LeaveVideo();  // gives the one up that has begun

 private:
  struct Placement {
    std::string id;
    std::string channel_ad;  // the ad network's unit
  };
  struct Request {
    int number = 0;  // 0: there is none
    AdCallbacks callbacks;
    bool heardOf = false;  // the SDK has said something of it
    bool givenUp = false;  // it has failed for whoever asked, but a late success still counts, until the next request
  };
  static void GiveUp(Request& request);
  struct Ads {  // of one type
    const Placement* Find(const std::string& id) const;
    std::vector<Placement> placements;
    size_t nextToFetch = 0;  // the placements take turns
    int ready = 0;           // fetched and not shown yet
    Request waiting;
    bool isCloseDue = false;  // one was watched to its end, which was its success; that it closes is still to come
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

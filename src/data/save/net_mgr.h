#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data/save/login_body.h"
#include "data/save/publisher_account.h"
#include "engine/objects/delegate.h"
#include "foundation/threading/singleton.h"

namespace game {

class NetLoginMgr;
struct ArenaBody;

// The save front. It holds the player's record; features change it in place and then say which field to save. In this
// edition no request leaves the device: saving a field writes the whole record into the key-value store.
class NetMgr : public Singleton<NetMgr> {
 public:
  using Reply = std::function<void(const std::optional<std::string>&)>;  // nothing when the request failed
  using Headers = std::vector<std::pair<std::string, std::string>>;

  std::unique_ptr<LoginBody> m_body;     // null before the first Login; from then on the same object
  std::shared_ptr<ArenaBody> arenaBody;  // likewise
  int LoginTimeDate = 0;                 // of the last Login, in Unix seconds
  int64_t ServerTimeBase = 0;            // ticks; server time is this plus the steady clock
  bool IsLogin = false;
  engine::Event<> OnLoginComplete;
  engine::Event<> OnArenaLoaded;  // within each Login, as soon as arenaBody is there
  PublisherAccount publisher;
  static constexpr int ServerId = 1;

  void InitNet(engine::SceneObject& root);  // once, before everything else
  bool Login();                             // loads the record or makes one; later on only renews its time

  // Single values are in the store when this returns, lists within 3 seconds. Types without a field do
  // nothing, and so does everything before the first Login.
  void SaveToServer(UpdateType type);
  void SaveToServer(UpdateType type, int value);           // sets the field first
  void CommitInfo(const std::vector<UpdateType>& fields);  // now, lists too

  std::string FormatReqStr(const std::string& json) const { return "{\"c\":" + json + "}"; }
  void PostForHttp(const std::string& path, const std::string& json, const Reply& reply = {});  // to the game server
  void PostHttp(const std::string& address, const std::string& json, const Headers& headers);   // anywhere; no reply
  std::string GetUniquenessUUID();                                                              // the player's id
  std::string GetUrl() const;  // the game server; "" when none is configured

 private:
  void InitArenaBody();
  void FireAction(float);

  engine::Ref<NetLoginMgr> m_netMgr;
  std::vector<UpdateType> mCommintDict;  // lists that wait to be written
};

}  // namespace game

#pragma once
// Bodies of requests about the player's account. All are JSON with these members in this order.
#include <optional>
#include <string>

#include "data/save/net_mgr.h"

namespace game {

struct LoginReqTemp {  // of Protocol::GM_Del
  struct SourceInfo {
    void Describe(engine::Fields&) {}
  };
  std::string rzOpenId = NetMgr::Instance().GetUniquenessUUID();
  std::optional<std::string> rzOtherOpenId;
  int rzPlatformId = 0;
  bool isRzEnable = false;
  int clientTime = 1577691867;  // the server expects this fixed time
  std::optional<SourceInfo> sourceInfo;
  DESCRIBE(rzOpenId, rzOtherOpenId, rzPlatformId, isRzEnable, clientTime, sourceInfo)
};

struct SetNameReq {
  std::string rzOpenId, name;
  DESCRIBE(rzOpenId, name)
};

struct SetHeadReq {
  std::string rzOpenId, head;
  DESCRIBE(rzOpenId, head)
};

}  // namespace game

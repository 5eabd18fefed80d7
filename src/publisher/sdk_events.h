#pragma once
// What travels with the SDK's own events. Each takes its values from the game when it is made.
#include <string>

#include "engine/text/json.h"

namespace game {

struct RZSDKUserCenterConfig;

struct LorvekSdkCustomizeEventBaseInfo {  // who the player is and what he has
  LorvekSdkCustomizeEventBaseInfo();
  engine::Json fields;
};

struct LorvekSdkADState : LorvekSdkCustomizeEventBaseInfo {  // a step of an ad
  LorvekSdkADState(const std::string& style, const std::string& placement);
};

struct LorvekSdkSessionDuration : LorvekSdkCustomizeEventBaseInfo {
  explicit LorvekSdkSessionDuration(int secondsSinceLastReport);
};

struct LorvekSdkTaskState : LorvekSdkCustomizeEventBaseInfo {  // a run that began or ended
  LorvekSdkTaskState(int status, int type, int seconds);       // status 0: won; type 1: a level
};

struct LorvekSdkLoginState {  // how far the login has come
  LorvekSdkLoginState(int id, const std::string& name, int secondsSinceItBegan);
  engine::Json fields;
};

struct LorvekSdkLogoutInfo {  // the session that a pause ends, with the screens that were visited
  explicit LorvekSdkLogoutInfo(const RZSDKUserCenterConfig& config);
  engine::Json fields;
};

}  // namespace game

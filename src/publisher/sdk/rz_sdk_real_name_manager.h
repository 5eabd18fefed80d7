#pragma once
#include <string>

#include "engine/objects/object.h"

namespace game {

// What the SDK has said of the player's identity and of the limits for minors. The SDK verifies and enforces; the game
// only keeps these values, for its reports.
class RZSDKRealNameManager : public engine::Object {
 public:
  void InitRealName();  // after each login

  bool isVerificationOpen = false;
  bool isVerified = false;
  bool limit_open = false;
  int day_type = 0;
  int age = 0;
  int remainTime = 0;                // of play, in the SDK's unit
  std::string start_time, end_time;  // "20:00:00": the hours in which a minor may play

 private:
  void onVerifyResult(const std::string& message);
  void OnRemainTime(const std::string& number);
};

}  // namespace game

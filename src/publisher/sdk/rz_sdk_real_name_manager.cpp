#include "publisher/sdk/rz_sdk_real_name_manager.h"

#include "engine/platform/log.h"
#include "engine/text/format.h"
#include "publisher/sdk/rz_sdk.h"
#include "publisher/sdk/sdk_answers.h"

namespace game {

namespace {

struct ServiceTime {
  std::string start_time, end_time;
  DESCRIBE(start_time, end_time)
};

struct VerifyResult {  // the first two must be there; what else is missing stays as it was
  std::optional<bool> verification_open, verified, limit_open;
  std::optional<int> day_type, age;
  std::optional<ServiceTime> underage_service_time;
  DESCRIBE(verification_open, verified, limit_open, day_type, age, underage_service_time)
};

}  // namespace

void RZSDKRealNameManager::InitRealName() {
  RZSDK& sdk = RZSDK::Instance();
  const SdkListener result(this, &RZSDKRealNameManager::onVerifyResult);
  sdk.SetListener(SdkSlot::onVerifyResultAction, result);  // some SDKs send it unasked
  if (!sdk.Call("isSupportPushVerify").Or(false)) sdk.Listen("isRealNameVerifyUseCache", {result});
  sdk.Call("supportCustomWindow");  // part of the SDK's start, though the game has no window of its own for it
  sdk.Listen("setRemainingTimeListener", {SdkListener(this, &RZSDKRealNameManager::OnRemainTime)});
}

void RZSDKRealNameManager::onVerifyResult(const std::string& message) {
  std::string why = "verification_open or verified is missing";
  const auto result = ReadAnswer<VerifyResult>(message, &why);
  if (!result || !result->verification_open || !result->verified)
    return engine::LogWarning("RZSDK verification result is broken: " + why);
  isVerificationOpen = *result->verification_open;
  isVerified = *result->verified;
  day_type = result->day_type.value_or(day_type);
  limit_open = result->limit_open.value_or(limit_open);
  if (!isVerified) return;
  age = result->age.value_or(age);
  if (!result->underage_service_time) return;
  start_time = result->underage_service_time->start_time;
  end_time = result->underage_service_time->end_time;
}

void RZSDKRealNameManager::OnRemainTime(const std::string& number) {
  if (int time = 0; engine::ParseNumber(number, time))
    remainTime = time;
  else
    engine::LogWarning("RZSDK remaining time is no number: " + number);
}

}  // namespace game

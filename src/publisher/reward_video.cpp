#include "publisher/reward_video.h"

#include "engine/objects/time.h"
#include "publisher/sdk_center_manager.h"

namespace game {

namespace {

void Show(ADPositon placement, engine::Object& owner, RewardVideo::Callback rewarded, RewardVideo::Callback failed,
          std::optional<float> timeScaleAfterwards) {
  SdkCenterManager& sdk = SdkCenterManager::Instance();
  auto endWith = [&](RewardVideo::Callback& outcome) -> SdkCenterManager::Callback {
    return {&sdk, [owner = engine::Ref<engine::Object>(&owner), outcome = std::move(outcome), timeScaleAfterwards] {
              if (timeScaleAfterwards) engine::Time::SetScale(*timeScaleAfterwards);
              if (owner && outcome) outcome();
            }};
  };
  sdk.ShowAd(EmRZSDKAdType::video, std::to_string(int(placement)), endWith(rewarded), endWith(failed));
}

}  // namespace

void RewardVideo::Play(ADPositon placement, engine::Object& owner, Callback rewarded, Callback failed) {
  Show(placement, owner, std::move(rewarded), std::move(failed), std::nullopt);
}

void RewardVideo::PlayWithTimeStopped(ADPositon placement, engine::Object& owner, Callback rewarded, Callback failed) {
  const float before = engine::Time::Scale();
  engine::Time::SetScale(0);
  Show(placement, owner, std::move(rewarded), std::move(failed), before);
}

}  // namespace game

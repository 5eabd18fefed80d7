#include "publisher/reward_video.h"

#include "engine/objects/time.h"
#include "publisher/sdk_center_manager.h"

namespace game {

namespace {

void Show(ADPositon placement, engine::Object& owner, RewardVideo::Callback rewarded, RewardVideo::Callback failed,
          bool stopTime) {
  SdkCenterManager& sdk = SdkCenterManager::Instance();
  sdk.EndLostVideo();  // a video covers the game, so whoever asks for the next one has seen it go
  const float timeScale = engine::Time::Scale();
  if (stopTime) engine::Time::SetScale(0);
  auto endWith = [&](RewardVideo::Callback& outcome) -> SdkCenterManager::Callback {
    return {&sdk, [=, owner = engine::Ref<engine::Object>(&owner), outcome = std::move(outcome)] {
              if (stopTime) engine::Time::SetScale(timeScale);
              if (owner && outcome) outcome();
            }};
  };
  sdk.ShowAd(EmRZSDKAdType::video, std::to_string(int(placement)), endWith(rewarded), endWith(failed));
}

}  // namespace

void RewardVideo::Play(ADPositon placement, engine::Object& owner, Callback rewarded, Callback failed) {
  Show(placement, owner, std::move(rewarded), std::move(failed), false);
}

void RewardVideo::PlayWithTimeStopped(ADPositon placement, engine::Object& owner, Callback rewarded, Callback failed) {
  Show(placement, owner, std::move(rewarded), std::move(failed), true);
}

}  // namespace game

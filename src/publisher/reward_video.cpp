#include "publisher/reward_video.h"

#include "engine/objects/per_root.h"
#include "engine/objects/time.h"
#include "publisher/sdk_center_manager.h"

namespace game {

namespace {

// Stands still for a video. Whoever sets another time scale meanwhile is right: it isn't set back.
struct Clock {
  void Stop() {
    scale = engine::Time::Scale();
    engine::Time::SetScale(0);
    stands = true;
  }
  void GoOn() {
    if (std::exchange(stands, false) && engine::Time::Scale() == 0) engine::Time::SetScale(scale);
  }
  bool stands = false;
  float scale = 1;
};
engine::PerRoot<Clock> gameClock;

void Show(ADPositon placement, engine::Object& owner, RewardVideo::Callback rewarded, RewardVideo::Callback failed,
          bool stopsTime) {
  SdkCenterManager& sdk = SdkCenterManager::Instance();
  auto endWith = [&](RewardVideo::Callback& outcome) -> SdkCenterManager::Callback {
    return {&sdk, [=, owner = engine::Ref<engine::Object>(&owner), outcome = std::move(outcome)] {
              if (stopsTime) gameClock->GoOn();
              if (owner && outcome) outcome();
            }};
  };
  sdk.ShowAd(EmRZSDKAdType::video, std::to_string(int(placement)), endWith(rewarded), endWith(failed));
}

}  // namespace

void RewardVideo::Play(ADPositon placement, engine::Object& owner, Callback rewarded, Callback failed) {
  SdkCenterManager::Instance().LeaveVideo();
  Show(placement, owner, std::move(rewarded), std::move(failed), false);
}

void RewardVideo::PlayWithTimeStopped(ADPositon placement, engine::Object& owner, Callback rewarded, Callback failed) {
  if (StopsTime()) return TouchedBeside();
  SdkCenterManager::Instance().LeaveVideo();
  gameClock->Stop();
  Show(placement, owner, std::move(rewarded), std::move(failed), true);
}

bool RewardVideo::StopsTime() { return gameClock->stands; }
void RewardVideo::TouchedBeside() { SdkCenterManager::Instance().LeaveVideo(); }
void RewardVideo::LetTimeGoOn() { gameClock->GoOn(); }

}  // namespace game

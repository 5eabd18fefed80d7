#include "publisher/reward_video.h"

#include <algorithm>
#include <map>

#include "engine/objects/per_root.h"
#include "engine/objects/time.h"
#include "foundation/text/localization_manager.h"
#include "publisher/sdk/device_sheet.h"
#include "publisher/sdk_center_manager.h"
#include "shell/overlays/create_show_msg_manager.h"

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

struct Requests {
  std::map<int, ADPositon> awaited;  // the placements of videos that still play, by request
  int count = 0;
  engine::Event<int> onPaid;
};
engine::PerRoot<Requests> requests;

void Show(ADPositon placement, engine::Object& owner, RewardVideo::Callback rewarded, RewardVideo::Callback failed,
          bool stopsTime) {
  SdkCenterManager& sdk = SdkCenterManager::Instance();
  const int request = ++requests->count;
  requests->awaited[request] = placement;
  if (rewarded) {
    rewarded = [rewarded = std::move(rewarded), request] {
      rewarded();
      requests->onPaid(request);
    };
  }
  auto endWith = [&](RewardVideo::Callback& outcome) -> SdkCenterManager::Callback {
    return {&sdk, [=, owner = engine::Ref<engine::Object>(&owner), outcome = std::move(outcome)] {
              requests->awaited.erase(request);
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

bool RewardVideo::IsAwaited(ADPositon placement) {
  return std::ranges::any_of(requests->awaited, [=](const auto& each) { return each.second == placement; });
}

bool RewardVideo::HoldsBack(ADPositon placement) {
  if (!IsAwaited(placement)) return false;
  TouchedBeside();
  CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, L10n::GetText("ad.not_ready"), 0);
  return true;
}

bool RewardVideo::StopsTime() { return gameClock->stands; }
void RewardVideo::TouchedBeside() {
  if (!DeviceSheet::IsOpen()) SdkCenterManager::Instance().LeaveVideo();  // on a desktop the sheet is the video
}
void RewardVideo::LetTimeGoOn() { gameClock->GoOn(); }
engine::Event<int>& RewardVideo::OnPaid() { return requests->onPaid; }

}  // namespace game

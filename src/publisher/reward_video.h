#pragma once
#include <functional>

#include "engine/objects/object.h"
#include "publisher/enums.h"

namespace game {

// The way to play a video for a reward:
//
//   RewardVideo::Play(ADPositon::boxFree, *uiController, [this] { OpenFreeBox(); });
//
// Exactly one of the two callbacks is called, perhaps before Play returns; why there is no video the player is told
// already. Neither is called when the owner has gone meanwhile: name the screen for what needs the screen, and a
// manager for a reward that must not get lost.
struct RewardVideo {
  using Callback = std::function<void()>;

  static void Play(ADPositon placement, engine::Object& owner, Callback rewarded, Callback failed = {});
  // The time scale is 0 meanwhile. It is back before either callback, and also when the owner has gone.
  static void PlayWithTimeStopped(ADPositon placement, engine::Object& owner, Callback rewarded, Callback failed = {});
};

}  // namespace game

#pragma once
#include <functional>

#include "engine/objects/object.h"
#include "publisher/enums.h"

namespace game {

// The way to play a video for a reward:
//
//   RewardVideo::Play(ADPositon::boxFree, *uiController, [this] { OpenFreeBox(); });
//
// `rewarded` is called once he has watched it to its end. `failed` is called when there is none, when he closes it, or
// when nothing is heard of it for long; in the last case it may still come, and `rewarded` with it, until the next
// video is asked for. Both may be called before Play returns; why there is no video the player is told already. Neither
// is called when the owner has gone meanwhile: name the screen for what needs the screen, and a manager for a reward
// that must not get lost.
struct RewardVideo {
  using Callback = std::function<void()>;

  static void Play(ADPositon placement, engine::Object& owner, Callback rewarded, Callback failed = {});
  // The time scale is 0 until the first callback, also when the owner has gone. Nothing happens while another video
  // stops the time, but that this counts as a touch beside it.
  static void PlayWithTimeStopped(ADPositon placement, engine::Object& owner, Callback rewarded, Callback failed = {});

  static bool IsAwaited(ADPositon placement);  // a video was asked for there, and neither callback has come yet
  // While one is awaited nobody can pay in another way for what it is for: true, and the player is told. His touch also
  // counts as one beside the video.
  static bool HoldsBack(ADPositon placement);

  static bool StopsTime();  // for a video that is on, or awaited
  // A video covers the game. So whoever touches the game has seen it go, if it had begun, although the SDK never told
  // of its end: the time goes on, and if the end is told after all, it still pays.
  static void TouchedBeside();
  static void LetTimeGoOn();  // what the video was for is left

  static engine::Event<int>& OnPaid();  // a reward was given; with the number of its request
};

}  // namespace game

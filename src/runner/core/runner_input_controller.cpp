#include "runner/core/runner_input_controller.h"

#include "engine/drawing/screen.h"
#include "engine/interface/event_system.h"
#include "engine/objects/time.h"
#include "publisher/reward_video.h"
#include "runner/character/character_path_kinematics.h"

namespace game {

using engine::Input;
using engine::Key;
using engine::Vec2;
using engine::Vec3;

CLASS(RunnerInputController);

void RunnerInputController::Describe(engine::Fields& f) {
  TouchController::Describe(f);
  f("CharacterPathKinematics", characterPathKinematics);
}

void RunnerInputController::Init(MainTouchController& touches) {
  mainTouchController = touches;
  touches.Register(*this);
}

void RunnerInputController::OnDisable() {
  if (mainTouchController) mainTouchController->Unregister(*this);
  Reset();
  SetSwipeSwipeSettings(false);
}

void RunnerInputController::SetSwipeSwipeSettings(bool special) {
  UsableVerticalAxisAngle = special ? 180 : 75;
  UsableHorizontalAxisAngle = special ? 0 : 105;
}

void RunnerInputController::Reset() {
  finger_ = -1;
  CanQueue = MoveHandled = false;
  PreviousDistanceFromSaved = 0;
  slowTime_ = 0;
}

void RunnerInputController::EnableInput(bool enabled) {
  InputEnabled = enabled;
  if (!enabled) characterPathKinematics->ClearInputQueue();
}

void RunnerInputController::DisableWhile(Lock& lock) {
  lock.Take(InputEnabled);
  characterPathKinematics->ClearInputQueue();
}

void RunnerInputController::OnUpdate() {
  if (!InputEnabled || std::exchange(keysFrame_, engine::Time::Frame()) == engine::Time::Frame()) return;
  const struct {
    Key arrow, letter;
    MoveActions move;
  } keys[] = {{Key::Up, Key::W, MoveActions::Up},
              {Key::Down, Key::S, MoveActions::Down},
              {Key::Left, Key::A, MoveActions::Left},
              {Key::Right, Key::D, MoveActions::Right}};
  for (auto& key : keys)
    if (Input::KeyPressed(key.arrow) || Input::KeyPressed(key.letter)) return Swipe(key.move, true);
}

bool RunnerInputController::HandleTouch(const TouchWrapper& touch) {
  using Phase = engine::TouchPhase;
  if (touch.Phase == Phase::Began) {
    if (InputEnabled && RewardVideo::StopsTime()) RewardVideo::TouchedBeside();  // of a skill
    Reset();
    finger_ = touch.FingerId;
    Dpi = std::max(50.0f, Input::DotsPerInch()) * engine::Screen::Instance().PixelsPerDot();
    start_ = PreviousTouch = touch;
    CanQueue = true;
    return true;
  }
  if (touch.FingerId != finger_ || touch.Phase == Phase::Stationary) return true;
  if (touch.Phase != Phase::Moved) {
    if (touch.Phase == Phase::Ended && !MoveHandled) TouchedToMove(touch, false);
    finger_ = -1;
    return true;
  }

  const Vec3 way = start_.Position - touch.Position, before = start_.Position - PreviousTouch.Position;
  const float distance = glm::length(way) / Dpi;
  const float angle = std::acos(std::clamp(glm::dot(engine::Normalized(way), engine::Normalized(before)), -1.0f, 1.0f));
  const bool turned =
      distance < PreviousDistanceFromSaved || (glm::length(before) > 0 && angle * engine::kRadiansToDegrees > 45);
  const float time = engine::Time::UnscaledDelta();
  const bool slow = glm::length(PreviousTouch.Position - touch.Position) / Dpi < SlowSpeed * time;
  PreviousDistanceFromSaved = distance;
  if (slow || turned) {
    if (MoveHandled || turned || slowTime_ >= MaxSlowTime) {
      MoveHandled = false;
      slowTime_ = 0;
      start_ = turned ? PreviousTouch : touch;
    } else {
      slowTime_ += time;
    }
  }
  PreviousTouch = touch;
  if (!MoveHandled && TouchedToMove(touch, true)) {
    CanQueue = false;
    MoveHandled = true;
  }
  return true;
}

bool RunnerInputController::TouchedToMove(const TouchWrapper& touch, bool whileMoving) {
  const Vec2 way(touch.Position - start_.Position);
  float angle = std::atan2(way.x, way.y) * engine::kRadiansToDegrees;  // clockwise from straight up
  if (angle < 0) angle += 360;
  const float up = UsableVerticalAxisAngle / 2, side = UsableHorizontalAxisAngle;
  const MoveActions move = angle <= up || angle >= 360 - up                    ? MoveActions::Up
                           : angle > 360 - up - side                           ? MoveActions::Left
                           : angle > 360 - up - side - UsableVerticalAxisAngle ? MoveActions::Down
                                                                               : MoveActions::Right;
  float needed = MinDistance;
  if (whileMoving) needed *= move == MoveActions::Up ? MinDragDistVertical : MinDragDistHorizontal;
  if (glm::length(way) / Dpi < needed) return false;
  // He steers, and doesn't mean the skill's card below his finger, nor the offer that comes up when he has crashed.
  if (auto* events = engine::EventSystem::Current()) events->TakePress(touch.FingerId);
  if (!InputEnabled) return false;
  Swipe(move, CanQueue);
  return true;
}

void RunnerInputController::Swipe(MoveActions move, bool canQueue) {
  if (RewardVideo::StopsTime()) RewardVideo::TouchedBeside();  // by a key
  if (SwipeIndex) {
    SwipeIndex(move == MoveActions::Up ? 1 : move == MoveActions::Down ? 2 : move == MoveActions::Left ? 3 : 4);
  }
  if (CanReciveSwipe) characterPathKinematics->QueueMoveAction(move, canQueue);
}

}  // namespace game

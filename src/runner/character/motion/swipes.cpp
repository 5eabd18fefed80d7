#include "runner/character/motion/swipes.h"

#include "data/save/login_body.h"
#include "engine/objects/time.h"
#include "publisher/log_records.h"
#include "publisher/sdk_center_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "shell/player_data.h"

namespace game {

static constexpr double kMoveRemembered = 0.5;  // seconds

void Swipes::Queue(MoveActions move, bool evenWhileMoving) {
  if (guided_) return QueueGuided(move);
  const MoveActions previous = std::exchange(offered_, move);
  if (hero_.HangsOn() || paused_) return;
  const bool sideways = move == MoveActions::Left || move == MoveActions::Right;
  const bool inTheAir = hero_.IsInTheAir() && (move == MoveActions::Down || (sideways && move != previous));
  if (!evenWhileMoving && !inTheAir && hero_.IsInMoveAnimation()) return;

  if (move == awaited_) {  // the guide has shown it while time went slowly
    hero_.runnerController->HideGuide();
    awaited_ = MoveActions::None;
  }
  next_ = last_ = move;
  forgetAt_.push_back(engine::Time::Seconds() + kMoveRemembered);
}

void Swipes::QueueGuided(MoveActions move) {
  if (move != awaited_) return;
  hero_.runnerController->HideGuide();
  hero_.runnerController->runnerInputController->EnableInput(false);  // until the next lesson, or the end of the last
  hero_.runnerController->Resume(0);
  SdkCenterManager::Instance().ReportAliCloudEvent(
      AliCloudEvent::guide_gamelevel_force_complete,
      AliCloudLogGameLeveGuideInfo(GuidesPlace.x, GuidesPlace.y, GuidesPlace.z));
  next_ = move;
  awaited_ = MoveActions::None;
  if (Record().isLastTutorialStep) guided_ = false;
}

MoveActions Swipes::Next() {
  while (!forgetAt_.empty() && engine::Reached(engine::Time::Seconds(), forgetAt_.front())) {
    forgetAt_.erase(forgetAt_.begin());
    last_ = MoveActions::None;
  }
  return std::exchange(next_, MoveActions::None);
}

void Swipes::OnlyRecActions(MoveActions move, bool force) {
  // A lesson takes the place of a hint that he hasn't followed, or the run would stand for a move that no one shows.
  if (!force || !guided_ || awaited_ == MoveActions::None) awaited_ = move;
  guided_ = force;
  forgetAt_.push_back(engine::Time::Seconds() + kMoveRemembered);
}

void Swipes::Reset() {
  paused_ = false;
  Allow(All);
}

// Whoever pauses while his moves are off already, such as the player on the way through a portal, leaves them off: what
// had switched them off ends with a Reset.
void Swipes::Pause() {
  pausedFilter_ = filter_;
  filter_ = 0;
  paused_ = true;
  Clear();
}

void Swipes::Resume() {
  paused_ = false;
  filter_ = pausedFilter_;
  Clear();
}

}  // namespace game

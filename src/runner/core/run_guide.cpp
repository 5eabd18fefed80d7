#include "runner/core/run_guide.h"

#include "engine/objects/time.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/hud/runner_ui_controller.h"

namespace game {

using engine::Vec3;

namespace {

MoveActions MoveOf(GuideFun fun) {
  switch (fun) {
    case GuideFun::Up:
      return MoveActions::Up;
    case GuideFun::Down:
      return MoveActions::Down;
    case GuideFun::Left:
      return MoveActions::Left;
    case GuideFun::Right:
      return MoveActions::Right;
    default:
      return MoveActions::None;
  }
}

}  // namespace

void RunGuide::ShowGuide(GuideFun fun, float backdrop) {
  HideGuide();  // the last hint, with its slow time
  run_.runnerInputController->EnableInput(true);
  shouGuide = true;
  run_.runnerUiController->ShowGuide(fun, backdrop);
}

void RunGuide::HideGuide() {
  run_.StopRoutine(routine_);  // or it would hide the next hint
  engine::Time::SetScale(1);
  shouGuide = false;
  run_.runnerUiController->HideGuide();
}

void RunGuide::OnlyRecActions(GuideFun fun, bool force) {
  run_.characterPathKinematics->OnlyRecActions(MoveOf(fun), force);
}

bool RunGuide::PreviousAction(GuideFun fun) const {
  const MoveActions last = run_.characterPathKinematics->GetPreviousAction();
  for (GuideFun move : {GuideFun::Up, GuideFun::Down, GuideFun::Left, GuideFun::Right})
    if (last == MoveOf(move)) return fun == move;
  return fun == GuideFun::SlowDown;
}

void RunGuide::TriggerPos(Vec3 position) { run_.characterPathKinematics->TriggerPos(position); }
void RunGuide::SetGuide() { run_.characterPathKinematics->SetGuide(); }
void RunGuide::ResetGuide() { run_.characterPathKinematics->ResetGuide(); }

void RunGuide::TimeScale(float speed, float seconds) {
  engine::Time::SetScale(speed);
  run_.StopRoutine(routine_);
  routine_ = run_.StartRoutine(RestoreTimeScale(seconds));
}

engine::Routine RunGuide::RestoreTimeScale(float seconds) {
  co_await engine::Seconds{seconds};
  HideGuide();
}

}  // namespace game

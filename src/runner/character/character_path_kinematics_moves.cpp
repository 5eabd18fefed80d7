// The hero's moves: which swipe counts, and how he gets from lane to lane.
#include "runner/character/character_path_kinematics.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/road_behaviour.h"

namespace game {

void CharacterPathKinematics::Play(CharacterAction action) {
  if (mainCharacterAnimationController) mainCharacterAnimationController->SetAnimationAction(action);
}

void CharacterPathKinematics::QueueMoveAction(MoveActions move, bool canQueue) {
  const MoveActions previous = std::exchange(PreviousMoveAction, move);
  if (InputPaused) return;
  const bool sideways = move == MoveActions::Left || move == MoveActions::Right;
  const bool rests = !IsInTheAir() && !ChangingLane && CanDuck();
  if (canQueue || rests || (IsInTheAir() && (move == MoveActions::Down || (sideways && move != previous))))
    MoveQueue = move;
}

void CharacterPathKinematics::PositionCharacterOnLane(int lane) { CurrentLane = lane; }
void CharacterPathKinematics::OnlyRecActions(MoveActions, bool) {}

void CharacterPathKinematics::ResetInput() {
  InputPaused = false;
  SetAllowedInputFilter(All);
}

void CharacterPathKinematics::PauseInput() {
  if (!InputPaused) PausedInputFilter = CurrentInputFilter;  // paused twice, the filter isn't lost
  CurrentInputFilter = 0;
  InputPaused = true;
  ClearInputQueue();
}

void CharacterPathKinematics::ResumeInput() {
  InputPaused = false;
  CurrentInputFilter = PausedInputFilter;
  ClearInputQueue();
}

// One move in a frame. What can't start yet queues itself again.
void CharacterPathKinematics::UpdateMoveQueue() {
  const MoveActions move = std::exchange(MoveQueue, MoveActions::None);
  if (!(int(move) & CurrentInputFilter)) return;
  switch (move) {
    case MoveActions::Left:
      return HandleSide(true);
    case MoveActions::Right:
      return HandleSide(false);
    case MoveActions::Up:
      return CanJump ? HandleUp() : void();
    case MoveActions::Down:
      return HandleDownAction();
    default:
      return;
  }
}

void CharacterPathKinematics::HandleSide(bool left) {
  if (!ChangingLane) PreviousJumpedLeft = PreviousJumpedRight = false;
  bool& same = left ? PreviousJumpedLeft : PreviousJumpedRight;
  if (same) {
    MoveQueue = left ? MoveActions::Left : MoveActions::Right;
    return;
  }
  if (ChangingLane) {
    ReverseChangeLane();
    ++ChangeLaneIndex;
  } else if (!ChangeLane(left)) {
    return;
  }
  same = true;
  Play(left ? CharacterAction::Left : CharacterAction::Right);
  (left ? OnActionLeft : OnActionRight)();
}

bool CharacterPathKinematics::ChangeLane(bool left) {
  const int lane = CurrentLane + (left ? -1 : 1);
  if (lane < 0 || lane >= RoadBehaviour::LaneCount()) return false;
  JumpingLeft = left;
  LaneOffsetProgress = PreviousLaneOffsetProgress = 0;
  ChangingLane = true;
  CurrentLane = lane;
  ++ChangeLaneIndex;
  return true;
}

void CharacterPathKinematics::SetLaneOffset(float step) {
  const float target = !ChangingLane ? 0 : JumpingLeft ? -LaneWidth : LaneWidth;
  LaneOffset = target;
  PreviousLaneOffsetProgress = LaneOffsetProgress;
  if (LaneOffsetProgress < 1) {
    LaneOffsetProgress = engine::Clamp01(LaneOffsetProgress + step);
    LaneOffset = engine::Lerp(PreviousLaneOffset, target, LaneOffsetProgress);
  }
  if (LaneOffsetProgress < 1) return;
  UpdateChangeLaneMesh();
  ChangingLane = false;
}

void CharacterPathKinematics::UpdateChangeLaneMesh() {
  LaneOffset = PreviousLaneOffset = 0;
  CurrentLaneIndex = CurrentLane;
}

// Back to where he came from, from where he is: his x is counted from the lane he had been going to.
void CharacterPathKinematics::ReverseChangeLane() {
  UpdateChangeLaneMesh();
  LaneOffsetProgress = PreviousLaneOffsetProgress = 1 - PreviousLaneOffsetProgress;
  CurrentLane += JumpingLeft ? 1 : -1;
  JumpingLeft = !JumpingLeft;
  SetLaneOffset(0);
}

}  // namespace game

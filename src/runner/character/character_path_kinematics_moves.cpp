// What the hero does at the player's swipes.
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/set_pieces/set_pieces.h"
#include "runner/core/runner_controller.h"
#include "runner/track/obstacles/collidable_object.h"
#include "runner/track/triggers/kite_controller.h"

namespace game {

// --- one move in a frame; what can't start yet queues itself again ---

void CharacterPathKinematics::UpdateMoveQueue() {
  // Taken before the test below, so a swipe that comes up while he can't move is dropped and does
  // not go off later.
  const MoveActions move = moves_.Next();
  // After a crash, and while he stands, only his clip leads on, and a move would cut it short.
  if (isOnWall() || GameOver || !CanMove) return;
  switch (move) {
    case MoveActions::Left:
      return HandleSide(true);
    case MoveActions::Right:
      return HandleSide(false);
    case MoveActions::Up:
      return HandleUpAction();
    case MoveActions::Down:
      return HandleDownAction();
    default:
      return;
  }
}

void CharacterPathKinematics::HandleUpAction() {
  if (moves_.Allows(MoveActions::Up) && CanJump) HandleUp();
}

void CharacterPathKinematics::HandleSide(bool left) {
  const MoveActions move = left ? MoveActions::Left : MoveActions::Right;
  const int outerLane = left ? 0 : 2;
  // Only an outward swipe from the outermost lane starts the wall, lane 0 to the left or lane 2 to
  // the right. It comes before the Allows test, so the move is then judged with the wall already
  // begun.
  if (lanes_.Last() == outerLane && pieces_->wall.IsOffered(outerLane)) pieces_->wall.Begin(left);
  if (!moves_.Allows(move)) return;
  if (IsKiting()) {
    KiteController& kite = *characterController->kiteController;
    left ? kite.KiteMoveLeft_Anim() : kite.KiteMoveRight_Anim();
  }
  // A second swipe the same way waits for the first lane change, so two quick swipes can cross two
  // lanes.
  if (lanes_.IsGoing(left)) return moves_.Wait(move);
  if (!lanes_.Go(left)) return;
  // The clip may be held back, but the callback below runs for every lane change that Go accepts.
  if (CanAnimateLeftOrRight()) Play(left ? CharacterAction::Left : CharacterAction::Right);
  (left ? OnActionLeft : OnActionRight)();
}

// In these states another clip has to go on playing; he still changes lanes, just without the
// sidestep.
bool CharacterPathKinematics::CanAnimateLeftOrRight() const {
  return !powers_.Throws() && !AnimateSuperJump && !AnimateCraneJump && !IsSwinging() && !InSnowball() &&
         !pieces_->kite.Sinks() && !runnerController->SprintTarget;
}

// --- lanes ---

void CharacterPathKinematics::PositionCharacterOnLane(int lane) {
  CurrentLane = lane;
  if (mainCharacterAnimationController) mainCharacterAnimationController->SetLaneIndex(lane);
}

// Also drops a lane change in progress and centres the lane position, but unlike
// PositionCharacterOnLane it does not pass the lane to the animation controller.
void CharacterPathKinematics::StandOnMiddleLane() {
  CurrentLane = 1;
  lanes_.GoStraightOn();
  CurrentLanePosition.x = 0;
}

void CharacterPathKinematics::JumpToRandomFreeLane() {
  // Swipes still waiting were meant for the old lane and would carry him off the new one.
  ClearInputQueue();
  lanes_.JumpToRandomFreeLane();
}

}  // namespace game

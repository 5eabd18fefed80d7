// The hero's moves: which swipe counts, and how he gets from lane to lane.
#include "data/save/net_mgr.h"
#include "engine/objects/time.h"
#include "foundation/util/static_random.h"
#include "publisher/log_records.h"
#include "publisher/sdk_center_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/set_pieces/set_pieces.h"
#include "runner/core/runner_controller.h"
#include "runner/core/streaming/road_behaviour.h"
#include "runner/track/obstacles/collidable_object.h"
#include "runner/track/triggers/kite_controller.h"

namespace game {

static constexpr double kMoveRemembered = 0.5;  // seconds

// --- what is let through ---

void CharacterPathKinematics::QueueMoveAction(MoveActions move, bool canQueue) {
  if (mGuideing) {
    if (move != mMoveAction) return;
    runnerController->HideGuide();
    runnerController->Resume(0);
    SdkCenterManager::Instance().ReportAliCloudEvent(
        AliCloudEvent::guide_gamelevel_force_complete,
        AliCloudLogGameLeveGuideInfo(mTriggerPos.x, mTriggerPos.y, mTriggerPos.z));
    MoveQueue = move;
    mMoveAction = MoveActions::None;
    if (NetMgr::Instance().m_body->isLastTutorialStep) mGuideing = false;
    return;
  }
  const MoveActions previous = std::exchange(PreviousMoveAction, move);
  if (pieces_->crane.BlocksMoves() || InputPaused) return;
  const bool sideways = move == MoveActions::Left || move == MoveActions::Right;
  const bool inTheAir = IsInTheAir() && (move == MoveActions::Down || (sideways && move != previous));
  if (!canQueue && !inTheAir && IsInMoveAnimation()) return;

  if (move == mMoveAction) {  // the guide has shown it while time went slowly
    runnerController->HideGuide();
    mMoveAction = MoveActions::None;
    engine::Time::SetScale(1);
  }
  MoveQueue = mCurMoveAction = move;
  MoveResets.push_back(engine::Time::Seconds() + kMoveRemembered);
}

void CharacterPathKinematics::ForgetLastMoves() {
  while (!MoveResets.empty() && engine::Reached(engine::Time::Seconds(), MoveResets.front())) {
    MoveResets.erase(MoveResets.begin());
    mCurMoveAction = MoveActions::None;
  }
}

void CharacterPathKinematics::OnlyRecActions(MoveActions move, bool force) {
  mGuideing = force;
  if (!force || mMoveAction == MoveActions::None) mMoveAction = move;
  MoveResets.push_back(engine::Time::Seconds() + kMoveRemembered);
}

void CharacterPathKinematics::ResetInput() {
  InputPaused = false;
  ClearAllowedInputFilter();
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

// --- one move in a frame; what can't start yet queues itself again ---

void CharacterPathKinematics::UpdateMoveQueue() {
  ForgetLastMoves();
  const MoveActions move = std::exchange(MoveQueue, MoveActions::None);
  if (isOnWall()) return;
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
  if (Allows(MoveActions::Up) && CanJump) HandleUp();
}

void CharacterPathKinematics::HandleSide(bool left) {
  const int outerLane = left ? 0 : 2;
  if (CurrentLaneIndex == outerLane && pieces_->wall.IsOffered(outerLane)) pieces_->wall.Begin(left);
  if (!Allows(left ? MoveActions::Left : MoveActions::Right)) return;
  if (!ChangingLane) PreviousJumpedLeft = PreviousJumpedRight = false;
  NormalJump(left);
}

void CharacterPathKinematics::NormalJump(bool left) {
  if (IsKiting()) {
    KiteController& kite = *characterController->kiteController;
    left ? kite.KiteMoveLeft_Anim() : kite.KiteMoveRight_Anim();
  }
  if (left ? PreviousJumpedLeft : PreviousJumpedRight) {
    MoveQueue = left ? MoveActions::Left : MoveActions::Right;
    return;
  }
  if (ChangingLane) {
    ReverseChangeLane();
    ++ChangeLaneIndex;
  } else if (!ChangeLane(left)) {
    return;
  }
  PreviousJumpedLeft = left;
  PreviousJumpedRight = !left;
  if (CanAnimateLeftOrRight()) Play(left ? CharacterAction::Left : CharacterAction::Right);
  (left ? OnActionLeft : OnActionRight)();
}

bool CharacterPathKinematics::CanAnimateLeftOrRight() const {
  return !AnimateKunaiAbility && !AnimateSuperJump && !AnimateCraneJump && !IsSwinging() && !InSnowball() &&
         !pieces_->kite.Sinks() && !runnerController->SprintTarget;
}

// --- lanes ---

void CharacterPathKinematics::PositionCharacterOnLane(int lane) {
  CurrentLane = lane;
  if (mainCharacterAnimationController) mainCharacterAnimationController->SetLaneIndex(lane);
}

void CharacterPathKinematics::StandOnMiddleLane() {
  CurrentLane = 1;
  LaneOffsetProgress = 1;
  UpdateChangeLaneMesh();
  CurrentLanePosition.x = 0;
}

bool CharacterPathKinematics::ChangeLane(bool left) {
  const int lane = CurrentLane + (left ? -1 : 1);
  if (lane < 0 || lane >= RoadBehaviour::LaneCount()) return false;
  JumpingLeft = left;
  LaneOffsetProgress = PreviousLaneOffsetProgress = 0;
  ChangingLane = true;
  ++ChangeLaneIndex;
  PositionCharacterOnLane(lane);
  if (InFever) runnerController->OnLaneChange(left);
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
  PositionCharacterOnLane(CurrentLane + (JumpingLeft ? 1 : -1));
  JumpingLeft = !JumpingLeft;
  SetLaneOffset(0);
}

void CharacterPathKinematics::JumpToRandomFreeLane() {
  ClearInputQueue();
  UpdateChangeLaneMesh();
  const int lanes = RoadBehaviour::LaneCount(), lane = (CurrentLane + StaticRandom::Next(1, lanes)) % lanes;
  JumpingLeft = lane < CurrentLane;
  PositionCharacterOnLane(lane);
  LaneOffsetProgress = PreviousLaneOffsetProgress = 0;
  ChangingLane = true;
  ++ChangeLaneIndex;
}

float CharacterPathKinematics::GetRandomDifferentLaneXPos(float x) const {
  if (std::abs(x) > LaneWidth / 2) return 0;
  return StaticRandom::NextBool() ? LaneWidth : -LaneWidth;
}

}  // namespace game

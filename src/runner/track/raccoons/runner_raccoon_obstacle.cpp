#include "runner/track/raccoons/runner_raccoon_obstacle.h"

#include "engine/objects/scene_object.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/track/pickups/coin.h"

namespace game {

using engine::Vec3;
using Animation = RaccoonCharacterController::AnimationState;

CLASS(RunnerRaccoonObstacle);
CLASS(RunnerRaccoonObstacleData);

namespace {
constexpr float kMinimumRunningSpeed = 12;
constexpr float kLaneChangeTime = 0.5f;  // seconds of the hero's way that a change of lanes takes it ahead
}  // namespace

void RunnerRaccoonObstacleData::Describe(engine::Fields& f) {
  PlaceableProxyData::Describe(f);
  f("TriggerDistance", TriggerDistance)("RunDistance", RunDistance)("ChangeLaneDistance", ChangeLaneDistance);
  f("CoinDropDistance", CoinDropDistance)("AccelerationCurve", AccelerationCurve);
}

void RunnerRaccoonObstacle::Describe(engine::Fields& f) {
  RaccoonObstacle::Describe(f);
  f("CoinData", CoinData)("CoinSpawnOffsetDistance", CoinSpawnOffsetDistance)("StartRunDistance", StartRunDistance);
}

const engine::ClassInfo& RunnerRaccoonObstacle::CorrespondingType() const {
  return engine::ClassOf<RunnerRaccoonObstacleData>();
}

void RunnerRaccoonObstacle::OnInstantiate() {
  RaccoonObstacle::OnInstantiate();
  raccoon->AnimationEvents().OnAlertEnd.Add(this, &RunnerRaccoonObstacle::StartRunning);
  CoinProxy.placeableData = CoinData;
}

void RunnerRaccoonObstacle::ApplyPlaceableProxyData(const PlaceableProxyData& data, Vec3 offset) {
  RaccoonObstacle::ApplyPlaceableProxyData(data, offset);
  const auto& own = static_cast<const RunnerRaccoonObstacleData&>(data);
  TriggerDistance = own.TriggerDistance;
  RunDistance = own.RunDistance;
  ChangeLaneDistance = own.ChangeLaneDistance;
  CoinDropDistance = own.CoinDropDistance;
  AccelerationCurve = &own.AccelerationCurve;
}

void RunnerRaccoonObstacle::ResetOnInit() {
  RaccoonObstacle::ResetOnInit();
  RunnerRaccoonState = State::Idling;
  ChangingLanePercent = DistanceRanPercent = DistanceRan = DistanceCoin = 0;
  MultiplyAdjusterForSpeed = 1;
  CompletedFirstRun = false;
}

void RunnerRaccoonObstacle::Trigger() {
  RaccoonObstacle::Trigger();
  RunnerRaccoonState = State::Alerting;
}

void RunnerRaccoonObstacle::OnFinalHit(ClearType type) {
  RaccoonObstacle::OnFinalHit(type);
  RunnerRaccoonState = State::Defeated;
}

void RunnerRaccoonObstacle::OffsetWorld(Vec3 offset) {
  RaccoonObstacle::OffsetWorld(offset);
  CurrentLanePosition += offset;
  NextLanePosition += offset;
}

// --- each frame ---

void RunnerRaccoonObstacle::OnUpdate(float deltaTime, CharacterPathKinematics& hero) {
  RaccoonObstacle::OnUpdate(deltaTime, hero);
  if (RunnerRaccoonState == State::Defeated) return;
  MultiplyAdjusterForSpeed = CurrentPlayerSpeed / kMinimumRunningSpeed;
  if (RunnerRaccoonState == State::Alerting && DistanceToCharacter < MultiplyAdjusterForSpeed * StartRunDistance)
    StartRunning();
  float step = 0;
  if (RunnerRaccoonState == State::Running)
    step = Run(deltaTime);
  else if (RunnerRaccoonState == State::ChangingLane)
    step = ChangeLane(deltaTime);
  TrySpawnCoin(step);
}

void RunnerRaccoonObstacle::StartRunning() {
  if (RunnerRaccoonState == State::Defeated) return;  // it was hit while it was still startled
  RunnerRaccoonState = State::Running;
  raccoon->SetAnimationState(Animation::Running);
}

float RunnerRaccoonObstacle::Run(float deltaTime) {
  if (DistanceRanPercent >= 1) {
    StartLaneChange(Hero().GetRandomDifferentLaneXPos(Node().Position().x));
    return 0;
  }
  const float step = CurrentPlayerSpeed * deltaTime * (1 + AccelerationCurve->Evaluate(DistanceRanPercent));
  Node().SetPosition(Node().Position() + Vec3(0, 0, step));
  DistanceRan += step;
  DistanceRanPercent = engine::Clamp01(DistanceRan / RunDistance * MultiplyAdjusterForSpeed);
  return step;
}

void RunnerRaccoonObstacle::StartLaneChange(float x) {
  RunnerRaccoonState = State::ChangingLane;
  CurrentLanePosition = Node().Position();
  NextLanePosition = {x, CurrentLanePosition.y, CurrentLanePosition.z + CurrentPlayerSpeed * kLaneChangeTime};
  const auto side = x >= CurrentLanePosition.x ? RaccoonChangeLane::Right : RaccoonChangeLane::Left;
  raccoon->raccoonAnimationController->SetChangeLane(side, raccoonType);
}

float RunnerRaccoonObstacle::ChangeLane(float deltaTime) {
  if (ChangingLanePercent >= 1) {
    OnChangeLaneEnd();
    return 0;
  }
  const float step = CurrentPlayerSpeed * deltaTime;
  ChangingLanePercent =
      engine::Clamp01(ChangingLanePercent + step * 3 / glm::distance(CurrentLanePosition, NextLanePosition));
  Node().SetPosition(engine::Lerp(CurrentLanePosition, NextLanePosition, ChangingLanePercent));
  return step;
}

// One of the second level runs once more.
void RunnerRaccoonObstacle::OnChangeLaneEnd() {
  ChangingLanePercent = 0;
  if (std::exchange(CompletedFirstRun, true) || CurrentLevel == RaccoonLevel::Level1) {
    RunnerRaccoonState = State::Idling;
    return raccoon->SetAnimationState(Animation::Recover);
  }
  DistanceRan = DistanceRanPercent = 0;
  RunDistance = ChangeLaneDistance;
  StartRunning();
}

void RunnerRaccoonObstacle::TrySpawnCoin(float step) {
  DistanceCoin += step;
  if (DistanceCoin < CoinDropDistance || !CoinData) return;
  DistanceCoin = 0;
  PlaceableObject* coin = CoinProxy.SpawnPlaceableObject(*runnerController, *runnerController->prefabPoolManager,
                                                         Node().Position() - Vec3(0, 0, CoinSpawnOffsetDistance),
                                                         Hero().WorldSpacePosition, Worlds::AllWorlds);
  if (coin) static_cast<Coin*>(coin)->PlayCoinSpawnAnimation();
}

}  // namespace game

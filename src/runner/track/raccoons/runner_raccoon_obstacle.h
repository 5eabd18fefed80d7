#pragma once
#include "runner/core/streaming/placeable_data.h"
#include "runner/track/raccoons/raccoon_obstacle.h"

namespace game {

// Distances in units; the first two are from the hero, for one who runs at 12.
class RunnerRaccoonObstacleData : public PlaceableProxyData {
 public:
  void Describe(engine::Fields&) override;
  float TriggerDistance = 30;       // it notices him
  float RunDistance = 40;           // how far it runs until its first change of lanes
  float ChangeLaneDistance = 30;    // and until its second
  float CoinDropDistance = 6;       // from coin to coin
  engine::Curve AccelerationCurve;  // over a run: how much faster than the hero it is
};

// It flees ahead of the hero, changes lanes and loses gold on the way. Out of breath, it waits for him.
class RunnerRaccoonObstacle : public RaccoonObstacle {
 public:
  enum class State { Idling, Alerting, Running, ChangingLane, Defeated };

  void Describe(engine::Fields&) override;
  const engine::ClassInfo& CorrespondingType() const override;
  void OnInstantiate() override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  void OffsetWorld(engine::Vec3 offset) override;
  State RunnerRaccoonState = State::Idling;

 protected:
  void ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) override;
  void ResetOnInit() override;
  float GetTriggerDistance(float) override { return TriggerDistance * MultiplyAdjusterForSpeed; }
  void Trigger() override;
  void OnFinalHit(ClearType type) override;

 private:
  void StartRunning();
  float Run(float deltaTime);
  float ChangeLane(float deltaTime);
  void StartLaneChange(float x);
  void OnChangeLaneEnd();
  void TrySpawnCoin(float step);

  engine::Ref<PlaceableData> CoinData;
  float CoinSpawnOffsetDistance = 1;  // behind it
  float StartRunDistance = 14;        // from the hero: then its alert is over

  PickupData CoinProxy;
  float TriggerDistance = 0, RunDistance = 0, ChangeLaneDistance = 0, CoinDropDistance = 0;  // as placed
  const engine::Curve* AccelerationCurve = nullptr;                                          // of the thing placed
  float DistanceRan = 0, DistanceCoin = 0, DistanceRanPercent = 0;
  engine::Vec3 CurrentLanePosition{0}, NextLanePosition{0};
  float ChangingLanePercent = 0;
  float MultiplyAdjusterForSpeed = 1;
  bool CompletedFirstRun = false;
};

}  // namespace game

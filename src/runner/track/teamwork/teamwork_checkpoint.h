#pragma once
#include "runner/track/raccoons/raccoon_obstacle.h"

namespace sequencing {
class PloverSequence;
}

namespace game {

// The guard of a teamwork checkpoint. He stands still and takes no damage; being rammed is all that he tells.
class BigTeamworkRaccoonObstacle : public RaccoonObstacle {
 public:
  void Describe(engine::Fields&) override;
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void OnRaccoonHit(ClearType type) override;
  void OnDeSpawn(PrefabPoolManager& pool) override;

  bool InRescue = false;  // a rescue moves him; else he is run over where he stands

 private:
  bool IsBreakable() const override { return false; }

  engine::Ref<sequencing::PloverSequence> RunOverSequence;
  bool rammed_ = false;
};

class TeamworkCheckpointData : public PlaceableProxyData {
 public:
  void Describe(engine::Fields&) override;
  PlaceableObject* SpawnPlaceableObject(RunnerController&, PrefabPoolManager&, engine::Vec3 offset,
                                        engine::Vec3 characterPosition, Worlds) override;
  void PreparePools(PrefabPoolManager& pool, Worlds world) override;

 private:
  engine::Ref<PlaceableProxyData> BigRaccoonObstacleData;  // its place is counted from the checkpoint's
};

// The stretch of track that a guard holds. The hero charges as he comes near it, and rams the guard if he is on the
// middle lane.
class TeamworkCheckpoint : public CollidableObject {
 public:
  void Describe(engine::Fields&) override;
  const engine::ClassInfo& CorrespondingType() const override { return engine::ClassOf<TeamworkCheckpointData>(); }
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  void OnCustomTriggerExit() override;
  void HandleClear(ClearType type, engine::Vec3 clearPosition) override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  ObstacleCollisionConfig CollisionConfig() const override { return ObstacleCollisionConfig::Trigger; }
  bool CanClearWithShockwave() const override { return true; }
  bool CanClearWithTeamworkFriendHit() const override { return false; }

  engine::Ref<BigTeamworkRaccoonObstacle> bigTeamworkRaccoonObstacle;

 private:
  bool IsBreakable() const override { return false; }
  void Leave();
  void StopChargeClip();

  float ChargingFOV = 0, ChargingSpeedIncrease = 0;
  bool Charging = false;
  bool Smashing = false;  // his impact has begun, or a shockwave came first
  bool left_ = false;
};

}  // namespace game

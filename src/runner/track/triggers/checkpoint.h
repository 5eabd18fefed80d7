#pragma once
#include "runner/track/obstacles/obstacle_group.h"

namespace sequencing {
class PloverSequence;
}

namespace game {

class CheckpointObstacleData : public ObstacleGroupData {};

// A gate across the track that the hero charges through. What stands with it is collected and hit as it bursts.
class Checkpoint : public ObstacleGroup {
 public:
  void Describe(engine::Fields&) override;
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  void OnCustomTriggerEnter() override;
  void HandleClear(ClearType type, engine::Vec3 clearPosition) override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  engine::Vec3 DeSpawnPosition() const override;
  ObstacleCollisionConfig CollisionConfig() const override { return ObstacleCollisionConfig::Trigger; }
  ParticleType GetDestructionType() const override { return ParticleType::CheckpointDestruction; }
  const engine::ClassInfo& CorrespondingType() const override;

  bool CanDespawnOnClearType(ClearType type) const override;
  bool CanClearWithJetbikeBlast() const override { return true; }
  bool CanClearWithSuperpowerHit() const override { return true; }
  bool CanClearWithRaccoonSmash() const override { return true; }

 private:
  void SmashCheckpoint();
  void EndCharge();
  void ShowDestructibleParts(bool shown);

  engine::Ref<sequencing::PloverSequence> Animation;  // of its bursting
  std::vector<engine::Ref<engine::SceneObject>> DestructibleParts;
  float CheckpointFOV = 0, SpeedIncrease = 0;  // of the charge
  bool Charging = false, Smashing = false, Smashed = false;
};

}  // namespace game

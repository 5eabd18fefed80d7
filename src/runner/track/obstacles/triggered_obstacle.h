#pragma once
#include "runner/track/obstacles/obstacle_group.h"

namespace game {

class Trigger;
class TriggerData;

class TriggeredObstacleData : public ObstacleGroupData {
 public:
  void Describe(engine::Fields&) override;
  void PlaceAt(engine::Vec3 position) override;
  void PreparePools(PrefabPoolManager& pool, Worlds world) override;

  engine::Vec3 TriggerPosition{0};       // from the level block's start
  engine::Ref<TriggerData> triggerData;  // of what sets it off instead; placed within the group

 protected:
  void SpawnChildren(ObstacleGroup& group, RunnerController&, PrefabPoolManager&, engine::Vec3 characterPosition,
                     Worlds) override;
};

// A group of obstacles that waits until the hero passes a point, or runs into its trigger.
class TriggeredObstacle : public ObstacleGroup {
 public:
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void OnPhysicsUpdate(engine::Vec3 playerPosition, float playerSpeed, float deltaTime) override;
  void OffsetWorld(engine::Vec3 offset) override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  const engine::ClassInfo& CorrespondingType() const override { return engine::ClassOf<TriggeredObstacleData>(); }
  virtual void TriggerAction(engine::Vec3 playerPosition, float playerSpeed, float deltaTime);

  engine::Ref<game::Trigger> Trigger;

 protected:
  void ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) override;
  engine::Vec3 TriggerPosition{0};
  bool Triggered = false;
};

}  // namespace game

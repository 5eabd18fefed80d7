#pragma once
#include "runner/track/obstacles/obstacle_group.h"
#include "runner/track/obstacles/oncoming_motion.h"

namespace game {

class MovingObstacleData : public ObstacleGroupData {
 public:
  void Describe(engine::Fields&) override;
  float MoveSpeed = 0;  // units a second
};

// A group of obstacles that comes towards the hero. They meet at its authored place, however fast he runs.
class MovingObstacle : public ObstacleGroup {
 public:
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void AfterChildrenSpawned() override;
  void OnPhysicsUpdate(engine::Vec3 playerPosition, float playerSpeed, float deltaTime) override;
  void OffsetWorld(engine::Vec3 offset) override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  const engine::ClassInfo& CorrespondingType() const override { return engine::ClassOf<MovingObstacleData>(); }
  float MoveSpeed() const { return motion_.MoveSpeed; }

 private:
  OncomingMotion motion_;
};

}  // namespace game

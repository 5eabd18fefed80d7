#pragma once
#include "runner/track/obstacles/collidable_object.h"

namespace game {

class PassByObstacleComponent;

struct TransformRotationPair {
  void Describe(engine::Fields&);
  engine::Ref<engine::SceneObject> Transform;
  engine::Vec3 RotationVector{0};  // degrees for each unit that the group moves
  engine::Quat StartRotation = engine::kNoRotation;
};

// An obstacle with parts that turn while its group moves: it rolls, or has wheels.
class RotatingObstacle : public CollidableObject {
 public:
  void Describe(engine::Fields&) override;
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void SetMoving(float speed);
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  void Deinit() override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  bool UpdateOnCrash() const override { return false; }

 private:
  std::vector<TransformRotationPair> TransformRotationPairs;
  engine::Ref<PassByObstacleComponent> passByObstacleComponent;
  float MoveSpeed = 0;
  bool IsMoving = false;
};

}  // namespace game

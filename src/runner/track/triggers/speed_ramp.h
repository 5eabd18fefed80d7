#pragma once
#include "engine/geometry/curve.h"
#include "runner/track/obstacles/collidable_object.h"

namespace game {

// A strip that makes the hero faster and faster, with a ramp at its end that throws him into a long jump. Who leaves it
// before its end runs on as he was.
class SpeedRamp : public CollidableObject {
 public:
  void Describe(engine::Fields&) override;
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  void OnCustomTriggerEnter() override;
  void OnCustomTriggerExit() override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  ObstacleCollisionConfig CollisionConfig() const override { return ObstacleCollisionConfig::TriggerAndCollision; }
  void ResetValues();
  void StartAccelerating() { IsAcceleratingCharacter = true; }

  engine::Curve LaunchCurve;  // the height of the jump
  int LaunchDistance = 0;
  engine::Vec3 LaunchPosition{0};  // from the ramp's place
  float TopSpeed = 0;              // added to his own speed, at most
  float SpeedIncreasePerTick = 0;  // speed gained in a second

 private:
  void LaunchCharacter();

  float CurrentSpeedIncrease = 0;
  bool IsAcceleratingCharacter = false, DidLaunchCharacter = false;
};

}  // namespace game

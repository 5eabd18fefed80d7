#pragma once
#include "runner/track/obstacles/collidable_object.h"

namespace engine {
class Material;
class Renderer;
}  // namespace engine

namespace game {

class PassByObstacleComponent;
class TurningIndicatorComponent;

// A vehicle. It sounds and shines once the group that brings it moves.
class ObstacleWithLights : public CollidableObject {
 public:
  void Describe(engine::Fields&) override;
  void OnInstantiate() override;
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void SetMoving(bool firstInQueue);
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  void Deinit() override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  bool UpdateOnCrash() const override { return false; }

 private:
  void ShowLights(bool on);

  engine::Ref<engine::Renderer> Lights, RearLights;  // each may be absent
  engine::Ref<PassByObstacleComponent> passByObstacleComponent;
  engine::Ref<TurningIndicatorComponent> turningIndicatorComponent;  // may be absent
  engine::Ref<engine::Material> LightsMaterial;
  bool IsMoving = false;
};

}  // namespace game

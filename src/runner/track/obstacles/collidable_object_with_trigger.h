#pragma once
#include "runner/track/obstacles/collidable_object.h"

namespace game {

ENUM(CameraTriggerType, EnableAnimatedCamera, EnableAnimatedCameraIfDucking)

// An obstacle that the hero passes with the camera of his animation.
class CollidableObjectWithTrigger : public CollidableObject {
 public:
  void Describe(engine::Fields&) override;
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void OnCustomTriggerEnter() override;
  void OnCustomTriggerStay() override { HandleTrigger(); }
  ObstacleCollisionConfig CollisionConfig() const override { return ObstacleCollisionConfig::TriggerAndCollision; }

 private:
  void HandleTrigger();
  CameraTriggerType Trigger = CameraTriggerType::EnableAnimatedCamera;
  bool Triggered = false;  // once for each placement
};

}  // namespace game

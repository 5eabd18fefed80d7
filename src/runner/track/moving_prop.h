/*
 * Declares scenery moved by an OncomingMotion, and the placement data that carries its speed.
 * CorrespondingType links the two, so that Init can tell whether its data has a MoveSpeed.
 */
#pragma once
#include "runner/track/obstacles/oncoming_motion.h"
#include "runner/track/prop.h"

namespace game {

class MovingPropData : public PlaceableProxyData {
 public:
  void Describe(engine::Fields&) override;
  // Units a second; Init copies it into the motion.
  float MoveSpeed = 0;
};

// Scenery that comes towards the hero.
class MovingProp : public Prop {
 public:
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void OnPhysicsUpdate(engine::Vec3 playerPosition, float playerSpeed, float deltaTime) override;
  void OffsetWorld(engine::Vec3 offset) override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  // A request to mirror it is ignored.
  void SetRenderFlipX(bool) override {}
  const engine::ClassInfo& CorrespondingType() const override;

 private:
  OncomingMotion motion_;
};

}  // namespace game

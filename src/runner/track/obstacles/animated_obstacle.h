#pragma once
#include "runner/track/obstacles/collidable_object.h"
#include "runner/track/obstacles/timeline.h"

namespace game {

class AnimatedObstacleData : public PlaceableProxyData {
 public:
  void Describe(engine::Fields&) override;
  int AnimationPreset = -1;  // the timeline that its group's start sets off; -1: none
};

// An obstacle with a small routine of its own: one while it waits, one more when the group that carries it sets off.
class AnimatedObstacle : public CollidableObject {
 public:
  void Describe(engine::Fields&) override;
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void OnPlaced() override;
  void TriggerStartAction() override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  const engine::ClassInfo& CorrespondingType() const override { return engine::ClassOf<AnimatedObstacleData>(); }

  std::vector<Timeline> Timelines;

 protected:
  void ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) override;

 private:
  bool Animate() const { return AnimationPreset >= 0 && size_t(AnimationPreset) < Timelines.size(); }

  Timeline IdleTimeLine;
  int AnimationPreset = -1;
  bool Triggered = false;
};

}  // namespace game

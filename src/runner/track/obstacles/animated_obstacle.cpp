/*
 * Runs an idle timeline from Init on, and a second one, picked by AnimationPreset, after
 * TriggerStartAction. Both depend on Animate(): it decides whether Init registers the obstacle for
 * updates, and so whether OnUpdate advances anything and OnDeSpawn has anything to undo.
 */
#include "runner/track/obstacles/animated_obstacle.h"

#include "runner/core/runner_controller.h"

namespace game {

CLASS(AnimatedObstacleData);
CLASS(AnimatedObstacle);

void AnimatedObstacleData::Describe(engine::Fields& f) {
  PlaceableProxyData::Describe(f);
  f("AnimationPreset", AnimationPreset);
}

void AnimatedObstacle::Describe(engine::Fields& f) {
  CollidableObject::Describe(f);
  f("Timelines", Timelines)("IdleTimeLine", IdleTimeLine);
}

void AnimatedObstacle::ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) {
  CollidableObject::ApplyPlaceableProxyData(data, offset);
  if (data.Class().IsA(CorrespondingType()))
    AnimationPreset = static_cast<const AnimatedObstacleData&>(data).AnimationPreset;
}

void AnimatedObstacle::Init(RunnerController& run, const PlaceableProxyData& data, engine::Vec3 offset,
                            engine::Vec3 characterPosition) {
  CollidableObject::Init(run, data, offset, characterPosition);
  // With three timelines, presets 0 to 2 pass; -1 or 3 leaves the obstacle without updates, and
  // even the idle timeline does not start.
  if (!Animate()) return;
  run.AddPlaceableToUpdate(*this);
  Timelines[size_t(AnimationPreset)].Init();
  IdleTimeLine.Init();
  IdleTimeLine.OnTrigger();
}

void AnimatedObstacle::OnPlaced() {
  CollidableObject::OnPlaced();
  Triggered = false;
}

void AnimatedObstacle::TriggerStartAction() {
  // The exchange lets only the first call after a placement start the timeline; later ones would
  // restart it midway.
  if (!std::exchange(Triggered, true) && Animate()) Timelines[size_t(AnimationPreset)].OnTrigger();
}

void AnimatedObstacle::OnUpdate(float deltaTime, CharacterPathKinematics&) {
  IdleTimeLine.OnUpdate(deltaTime);
  // The index needs no test here, because Init asks for updates only when Animate() holds.
  if (Triggered) Timelines[size_t(AnimationPreset)].OnUpdate(deltaTime);
}

void AnimatedObstacle::OnDeSpawn(PrefabPoolManager& pool) {
  CollidableObject::OnDeSpawn(pool);
  // Mirrors the test in Init, so the preset must not change between the two.
  if (!Animate()) return;
  runnerController->RemovePlaceableFromUpdate(*this);
  Timelines[size_t(AnimationPreset)].ResetAll();
  IdleTimeLine.ResetAll();
}

}  // namespace game

/*
 * Moves the node that carries a group's children through a list of timed changes once the group is
 * triggered. ApplyPlaceableProxyData puts the node in its starting state and keeps a reference to
 * the authored motion. TriggerAction starts the clock, and OnPhysicsUpdate advances it, applies
 * the changes and reports the end. The start position is in world space, so OffsetWorld has to
 * shift it with the world.
 */
#include "runner/track/obstacles/triggered_moving_obstacle.h"

#include "engine/objects/scene_object.h"
#include "runner/track/obstacles/obstacle_with_lights.h"

namespace game {

using engine::Vec3;
using Type = TransformationType;

CLASS(TriggeredMovingObstacleData);
CLASS(TriggeredMovingObstacle);

void TriggeredMovingObstacleData::Describe(engine::Fields& f) {
  TriggeredObstacleData::Describe(f);
  f("Time", motion.Time)("LoopType", motion.LoopType)("Transformations", motion.Transformations);
  f("AudioEventTrigger", motion.AudioEventTrigger)("AudioEventEnd", motion.AudioEventEnd);
  f("StartInvisible", motion.StartInvisible);
}

void TriggeredMovingObstacle::ApplyPlaceableProxyData(const PlaceableProxyData& data, Vec3 offset) {
  TriggeredObstacle::ApplyPlaceableProxyData(data, offset);
  // Copying its curves would take memory in a frame of the run.
  data_ = dynamic_cast<TriggeredMovingObstacleData*>(&const_cast<PlaceableProxyData&>(data));
  CurrentTime = 0;
  PlayedSoundEnd = false;
  engine::SceneObject& moved = *ChildrenTransform;
  // The node may still hold the pose of its last use. It goes back to the group's origin before
  // the start values are read, or they would include the old motion.
  moved.SetLocalPose(Vec3(0), engine::kNoRotation, Vec3(1));
  StartPosition = moved.Position();
  StartRotation = moved.Rotation();
  StartScale = moved.LocalScale();
  // Changes that begin at time 0 already show their first value while the group waits.
  ApplyTransformations(0);
  moved.SetActive(!Motion().StartInvisible);  // its trigger shows
}

bool TriggeredMovingObstacle::Has(Type type) const {
  return std::any_of(Motion().Transformations.begin(), Motion().Transformations.end(),
                     [&](auto& change) { return change.transformationType == type; });
}

void TriggeredMovingObstacle::AfterChildrenSpawned() {
  // Vehicles in a group that just turns or grows don't count as driving, so they stay dark and
  // silent.
  if (!Has(Type::Position)) return;
  for (auto& child : CollidableObjects)
    if (child->Class().IsA(engine::ClassOf<ObstacleWithLights>()))
      static_cast<ObstacleWithLights&>(*child).SetMoving(true);
}

void TriggeredMovingObstacle::TriggerCollidables(bool start) {
  for (auto& child : CollidableObjects) {
    if (!child->Class().IsA(engine::ClassOf<CollidableObject>())) continue;
    auto& collidable = static_cast<CollidableObject&>(*child);
    start ? collidable.TriggerStartAction() : collidable.TriggerEndAction();
  }
}

void TriggeredMovingObstacle::TriggerAction(Vec3 playerPosition, float playerSpeed, float deltaTime) {
  ChildrenTransform->SetActive(true);
  TriggerCollidables(true);
  Triggered = true;
  // The check runs once a physics step, so the hero is already past the point when it succeeds. At
  // 0.5 past it with a speed of 10, the motion starts 0.05 seconds in.
  TimeAdjustment = playerSpeed > 0 ? std::abs(playerPosition.z - TriggerPosition.z) / playerSpeed : 0;
  // When the point sets the group off, the same OnPhysicsUpdate then adds deltaTime, which brings
  // the first applied time to exactly TimeAdjustment.
  ElapsedTime = TimeAdjustment - deltaTime;
  Motion().AudioEventTrigger.Play();
  PlayedSoundEnd = false;
}

void TriggeredMovingObstacle::OnPhysicsUpdate(Vec3 playerPosition, float playerSpeed, float deltaTime) {
  // With a Trigger in place the point isn't checked, and the start has to come through a call of
  // TriggerAction.
  if (!Trigger) TriggeredObstacle::OnPhysicsUpdate(playerPosition, playerSpeed, deltaTime);
  if (!Triggered) return;
  ElapsedTime += deltaTime;
  // With a Time of 2, PingPong turns an elapsed 3 into 1, on the way back.
  CurrentTime = Motion().LoopType == LoopType::PingPong ? engine::PingPong(ElapsedTime, Motion().Time) : ElapsedTime;
  ApplyTransformations(CurrentTime);
  // Folded back, the time itself never gets to the end.
  if (ElapsedTime >= Motion().Time && !std::exchange(PlayedSoundEnd, true)) {
    Motion().AudioEventEnd.Play();
    TriggerCollidables(false);
  }
  if (Motion().LoopType == LoopType::Loop && ElapsedTime > Motion().Time) ElapsedTime = TimeAdjustment;
}

void TriggeredMovingObstacle::ApplyTransformations(float time) {
  engine::SceneObject& moved = *ChildrenTransform;
  // Each change is counted from the start values, not from the result of the one before, so of two
  // active changes of the same type the later in the list wins.
  for (const Transformation& change : Motion().Transformations) {
    const float start = change.TransformationStartTime, end = change.TransformationEndTime;
    // Outside its window a change is skipped and the node keeps what it last had. An end of 0
    // means that the window stays open.
    if (time < start || (end > 0 && time > end)) continue;
    const float span = end > 0 ? end - start : Motion().Time;
    // A window from 1 to 3 gives 0.5 at time 2. Without an end, Time is the span, counted from the
    // start; a span of 0 goes straight to the final value.
    const float t = span > 0 ? engine::Clamp01((time - start) / span) : 1;
    if (change.transformationType == Type::Scale)
      moved.SetLocalScale(StartScale + change.MoveOrScale(t));
    else if (change.transformationType == Type::Rotation)
      moved.SetRotation(StartRotation * change.Rotate(t));
    else if (change.transformationType == Type::Position)
      moved.SetPosition(StartPosition + change.MoveOrScale(t));
  }
}

void TriggeredMovingObstacle::OffsetWorld(Vec3 offset) {
  TriggeredObstacle::OffsetWorld(offset);
  StartPosition += offset;
}

}  // namespace game

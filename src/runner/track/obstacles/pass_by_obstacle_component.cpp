#include "runner/track/obstacles/pass_by_obstacle_component.h"

#include "engine/objects/scene_object.h"
#include "runner/character/character_path_kinematics.h"

namespace game {

CLASS(PassByObstacleComponent);

namespace {
constexpr float kHonksFrom = 14;    // it honks when he is so far away, and a second's run
constexpr float kNormalSpeed = 12;  // the hero's, at which it sounds as recorded
}  // namespace

void PassByObstacleComponent::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("AudioEventHorn", AudioEventHorn)("AudioEventPassBy", AudioEventPassBy)("PassBySfxDistance", PassBySfxDistance);
}

void PassByObstacleComponent::OnUpdate(float, CharacterPathKinematics& hero) {
  const engine::Vec3 distance = Node().Position() - hero.WorldSpacePosition;
  if (!IsHonking && distance.z > 0 && distance.z < hero.RunningSpeed + kHonksFrom &&
      std::abs(distance.x) < HalfLaneWidth) {
    IsHonking = true;
    AudioEventHorn.Play();
  }
  if (PassByPlayed || distance.z >= PassBySfxDistance) return;
  PassByPlayed = true;
  AudioEventPassBy.Pitch = hero.RunningSpeed / kNormalSpeed;
  AudioEventPassBy.Play();
}

}  // namespace game

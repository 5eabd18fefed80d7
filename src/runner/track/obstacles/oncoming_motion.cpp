/*
 * Ties an obstacle's place to the hero's own progress instead of to time, so that a change in his
 * speed doesn't shift where they meet.
 */
#include "runner/track/obstacles/oncoming_motion.h"

#include "engine/objects/scene_object.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"

namespace game {

void OncomingMotion::Begin(engine::SceneObject& node, const RunnerController& run) {
  CharacterEndPosition = TriggerObstaclePosition = node.Position();
  TriggerCharacterZPosition = run.characterPathKinematics->WorldSpacePosition.z;
  float speed = run.PlayerSpeedOnSpawningLevelBlock;
  // With the hero at z 0, the meeting place at 60, his speed 12 and MoveSpeed 6, he needs 5
  // seconds, so the obstacle starts 30 further on, at 90.
  if (speed > 0)
    TriggerObstaclePosition.z += std::abs(TriggerCharacterZPosition - CharacterEndPosition.z) / speed * MoveSpeed;
  node.SetPosition(TriggerObstaclePosition);
}

void OncomingMotion::Move(engine::SceneObject& node, float playerZ, float deltaTime) const {
  engine::Vec3 position = node.Position();
  if (playerZ >= position.z) {
    node.SetPosition(position - engine::Vec3(0, 0, MoveSpeed * deltaTime));
    return;
  }
  // With the hero at 30 in that example, left / whole is 0.5 and the node stands at 75.
  float whole = CharacterEndPosition.z - TriggerCharacterZPosition,
        left = std::max(0.0f, CharacterEndPosition.z - playerZ);
  node.SetPosition(engine::Lerp(TriggerObstaclePosition, CharacterEndPosition, whole > 0 ? 1 - left / whole : 1));
}

void OncomingMotion::OffsetWorld(engine::Vec3 offset) {
  TriggerObstaclePosition += offset;
  CharacterEndPosition += offset;
  TriggerCharacterZPosition += offset.z;
}

}  // namespace game

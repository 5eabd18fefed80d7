#include "runner/character/motion/figure_motion.h"

#include "engine/objects/scene_object.h"
#include "runner/character/character_figure.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/superpowers/superpower_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/powers/runner_gadgets_controller.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

void FigureMotion::Step(bool moves) {
  if (moves) {
    FCCharacterController& character = *hero_.characterController;
    character.CharacterTransform->SetPosition(hero_.WorldSpacePosition);
    character.CharacterTransform->SetRotation(hero_.WorldspaceRotation);
    character.figure->Glide(GameTime::DeltaTime());
  }
  FollowRootMotion();
  SetShadow();
}

// Some clips take him along: his root joint goes backwards while he gets forward.
void FigureMotion::FollowRootMotion() {
  engine::SceneObject& root = *hero_.characterController->RootJoint;
  Vec3 place = root.LocalPosition();
  if (place.z != 0) {
    const float offset = previousRootOffset_ - place.z;
    hero_.WorldSpacePosition.z += offset;
    if (hero_.runnerController->InSuperpower && hero_.characterController->superpowerController)
      hero_.characterController->superpowerController->OnOffset(offset);
  }
  previousRootOffset_ = place.z;
  place.z = 0;
  root.SetLocalPosition(place);
}

void FigureMotion::SetShadow() {
  constexpr float kOverEnd = 1.5f;  // seconds into the climb or the drop, from when his shadow lies at its end
  const float root = hero_.characterController->RootJoint->Position().y;
  float ground = std::max(hero_.RooftopHeight, hero_.GroundWorldSpacePosition.y);
  float distance = (root - (hero_.TransitionDownTime() > 0 ? hero_.RooftopHeight : ground)) * 4;
  if (hero_.TransitionDownTime() >= kOverEnd || hero_.TransitionUpTime() > kOverEnd) {
    ground = hero_.TransitionEndHeight();
    distance = (hero_.characterController->BodyJoint->Position().y - ground) * 0.045f;
  }
  const RunnerController& run = *hero_.runnerController;
  RunnerGadgetsController& gadgets = *run.runnerGadgetsController;
  // On his way to another world there is no ground.
  if (run.IsTeleporting() || (gadgets.Enabled && !run.InGadgetStage)) {
    distance = 1000;
    ground = -distance;
  }
  hero_.characterController->SetShadowValues(ground, distance);
  gadgets.TrySetShadowValues(ground, distance);
}

void FigureMotion::SnapToCamera(Vec3 place) {
  snapsTo_ = place;
  snapped_ = 0;
}

void FigureMotion::StepAfterCamera() {
  constexpr float kSpeed = 20;  // it takes 1/20 s
  if (!snapsTo_) return;
  snapped_ = std::min(snapped_ + kSpeed * GameTime::DeltaTime(), 1.0f);
  const Vec3 place = Camera().Node().PointToWorld(*snapsTo_);
  hero_.characterController->CharacterTransform->SetPosition(
      glm::mix(hero_.WorldSpacePosition, place, std::sqrt(snapped_)));
}

}  // namespace game

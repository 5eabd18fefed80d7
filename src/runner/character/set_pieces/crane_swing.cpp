#include "runner/character/set_pieces/crane_swing.h"

#include "engine/objects/scene_object.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"

namespace game {

void CraneSwing::Begin(engine::SceneObject& joint) {
  const bool goesOn = Active();  // he swings from one hook to the next
  CarryOff();
  joint_ = joint;
  handsFull_ = true;
  Hero().WasJumpTriggeredThisFrame = true;  // a landing in this frame would end it
  Camera().SetAnimatedCameraMode(9.5f, 10);
  if (!goesOn) Camera().SetAnimatedCameraStartBlend(0.25f);
  Play(CharacterAction::CraneJump);
  Animation().SetJumpType(JumpType::Crane);
}

void CraneSwing::Step(float) {
  if (joint_) Hero().AirPosition = joint_->Position().y;
}

void CraneSwing::End() {
  joint_ = nullptr;
  handsFull_ = false;
}

void CraneSwing::OnEndCraneJump() {
  Camera().SetAnimatedCameraMode(0.5f, 1.066f, {.lerpToNormalOnEnd = true, .clamped = true});
}

}  // namespace game

/*
 * Starts the animated camera when the hero passes, at most once after each Init. Entering and
 * staying both end in HandleTrigger, so the ducking variant can still start when he ducks after he
 * has come in.
 */
#include "runner/track/obstacles/collidable_object_with_trigger.h"

#include "engine/geometry/box_collider.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/camera/camera_follow_player.h"
#include "shell/main.h"

namespace game {

CLASS(CollidableObjectWithTrigger);

void CollidableObjectWithTrigger::Describe(engine::Fields& f) {
  CollidableObject::Describe(f);
  f("Trigger", Trigger);
}

void CollidableObjectWithTrigger::Init(RunnerController& run, const PlaceableProxyData& data, engine::Vec3 offset,
                                       engine::Vec3 characterPosition) {
  CollidableObject::Init(run, data, offset, characterPosition);
  // The object is used again for later placements; without this reset only its first would move
  // the camera.
  Triggered = false;
}

void CollidableObjectWithTrigger::OnCustomTriggerEnter() {
  CollidableObject::OnCustomTriggerEnter();
  HandleTrigger();
}

void CollidableObjectWithTrigger::HandleTrigger() {
  // A failed ducking test returns before the flag is set, which leaves the next call free to try
  // again.
  if (Triggered || (Trigger == CameraTriggerType::EnableAnimatedCameraIfDucking && !Hero().IsDucking)) return;
  Triggered = true;
  CameraFollowPlayer& camera = *Main::Instance().cameraFollowPlayer;
  camera.SetAnimatedCameraMode(2, 2.5f, {.clamped = false});
  camera.SetAnimatedCameraStartBlend(0.25f);
}

}  // namespace game

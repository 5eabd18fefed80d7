/*
 * Opens and closes the stretch where the hero can run along a wall. Entering an In trigger offers
 * him the wall; entering one of another type ends the side run, and leaving that one releases the
 * wall once more.
 */
#include "runner/track/triggers/side_run_trigger.h"

#include "runner/character/character_instance.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_state_data.h"
#include "shell/main.h"

namespace game {

CLASS(SideRunTrigger);

void SideRunTrigger::Describe(engine::Fields& f) {
  CollidableObject::Describe(f);
  f("CollidableInOut", CollidableInOut)("Side", Side);
  f("SideRunHeight", SideRunHeight)("SideRunCamOffsetHeight", SideRunCamOffsetHeight);
}

void SideRunTrigger::OnCustomTriggerEnter() {
  CollidableObject::OnCustomTriggerEnter();
  if (CollidableInOut == SideRunTriggerType::In) {
    const float camera = Main::Instance().cameraFollowPlayer->GetHeight();
    // The camera height is a sum: with the camera at 5, a run height of 2 and an offset of 1, it
    // is 5 + 2 + 1 = 8.
    return Hero().OfferWall(int(Side), SideRunHeight, camera + SideRunHeight + SideRunCamOffsetHeight);
  }
  ForceMoveToGround();
  LeaveWall();
}

void SideRunTrigger::OnCustomTriggerExit() {
  CollidableObject::OnCustomTriggerExit();
  // Leaving an In trigger must not take back the wall that was offered on entering it.
  if (CollidableInOut == SideRunTriggerType::In) return;
  LeaveWall();
}

void SideRunTrigger::ForceMoveToGround() {
  runnerController->runnerStateData->ActiveCharacter->mainCharacterAnimationController->EndSideRun();
}

void SideRunTrigger::LeaveWall() {
  runnerController->runnerInputController->EnableInput(true);
  Hero().LeaveWall();
}

}  // namespace game

#include "home/hub/home_camera_controller.h"

#include "runner/effects/builder_shader_controller.h"
#include "runner/effects/environment_shader_controller.h"
#include "sequencing/bound_members.h"
#include "shell/actions/game_action.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(HomeCameraController).Call("OnToBuilderFinish", &HomeCameraController::OnToBuilderFinish);
BIND_MEMBERS(HomeCameraController)
    .Call<&HomeCameraController::SetCameraModeCharacterSelection>("SetCameraModeCharacterSelection")
    .Call<&HomeCameraController::SetCameraModeHome>("SetCameraModeHome");

void HomeCameraController::OnToBuilderFinish() {
  Main& root = Main::Instance();
  root.environmentShaderController->BuilderShaderController->UpdateFogBlend(1);
  root.gameStateManager->FireAction(GameAction::EnterBuilder);
}

}  // namespace game

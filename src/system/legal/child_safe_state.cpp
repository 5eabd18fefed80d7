/*
 * Gives the parents' page its seal button, whose click sends OpenUrl with the seal's link as data,
 * so the state needs no action handler of its own.
 */
#include "system/legal/child_safe_state.h"

#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"
#include "system/settings/links.h"

namespace game {

CLASS(ChildSafeUIController);

void ChildSafeUIController::Describe(engine::Fields& f) {
  SettingsPageUIController::Describe(f);
  f("PrivoSealButton", PrivoSealButton);
}

void ChildSafeUIController::OnAwake() {
  SettingsPageUIController::OnAwake();
  PrivoSealButton->RegisterClick(*gameStateManager, GameAction::OpenUrl, Links::Get().ChildSafeSeal);
}

}  // namespace game

/*
 * Gives the page on personal data its seal button, whose click sends OpenUrl with the ePrivacy
 * link, so the state needs no action handler of its own.
 */
#include "system/legal/privacy_policy_state.h"

#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"
#include "system/settings/links.h"

namespace game {

CLASS(PrivacyPolicyUIController);

void PrivacyPolicyUIController::Describe(engine::Fields& f) {
  SettingsPageUIController::Describe(f);
  f("SealButton", SealButton);
}

void PrivacyPolicyUIController::OnAwake() {
  SettingsPageUIController::OnAwake();
  SealButton->RegisterClick(*gameStateManager, GameAction::OpenUrl, Links::Get().EPrivacy);
}

}  // namespace game

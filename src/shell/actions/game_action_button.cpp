/*
 * Connects controls to the state manager that takes their actions, and adds the tap callback and
 * default sound to GameActionButton. A control without a manager of its own gets the current one,
 * looked up anew at each call. Presses, cancels and clicks pass through FireGameAction, while a
 * release comes in through FireActionUp and fires the click action.
 */
#include "shell/actions/game_action_button.h"

#include "audio/game_audio_event_manager.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_controller_manager.h"

namespace game {

CLASS(GameActionButton);
CLASS(GameActionToggle);

namespace {
FCGameStateManager* Resolve(const engine::Ref<FCGameStateManager>& manager) {
  return manager ? manager.Get() : StateControllerManager::GetCurrentGameStateManager();
}
}  // namespace

bool TakesActions(const engine::Ref<FCGameStateManager>& manager) {
  return !*StateManager::StateChanging && !*StateManager::ActionTriggeredInUpdate && Resolve(manager)->CurrentState;
}
bool FireAction(const engine::Ref<FCGameStateManager>& manager, GameAction action, const engine::Value& data) {
  return Resolve(manager)->FireAction(action, data);
}

bool GameActionButton::FireGameAction(GameAction action) {
  if (ClickBranchCallBack) ClickBranchCallBack(Node());
  return GameActionControl::FireGameAction(action);
}

bool GameActionButton::FireActionUp() {
  // The callback hears of the release even if no click action is bound.
  if (ClickBranchCallBack) ClickBranchCallBack(Node());
  if (!IsClickActionSet()) return false;
  if (!AudioEventUp.audioEventData && ShouldPlaySoundIFPress)
    Main::Instance().gameAudioEventManager->PlayBtnPressSound();
  // The base version is called on purpose: this class's own override would run the callback a
  // second time.
  return GameActionControl::FireGameAction(ClickGameAction);
}

}  // namespace game

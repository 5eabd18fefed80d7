#include "progression/guide/guide_state.h"

#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "shell/actions/game_action.h"
#include "shell/main.h"

namespace game {

void GuideState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  if (const auto& hero = Main::Instance().characterManager->SelectedCharacter)
    hero->characterController->SetCharacterActive(true);
}

void GuideState::OnAction(GameAction action, const Value& data) {
  if (action != GameAction::GuideClose) return BaseGameState::OnAction(action, data);
  ChangeState(nullptr);
}

}  // namespace game

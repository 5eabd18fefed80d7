#include "popups/not_enough_gems_state.h"

#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(NotEnoughGemsUIController).MustBind();

void NotEnoughGemsUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("ButtonBoxes", ButtonBoxes)("ButtonClose", ButtonClose)("ButtonSkip", ButtonSkip);
}

void NotEnoughGemsUIController::OnAwake() {
  ButtonBoxes->RegisterClick(*gameStateManager, GameAction::Box);
  for (const auto& button : {ButtonClose, ButtonSkip}) button->RegisterClick(*gameStateManager, GameAction::Close);
}

}  // namespace game

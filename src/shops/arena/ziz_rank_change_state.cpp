/*
 * Turns a click on the close button into a Close action, which the state treats like the back key:
 * either one leads back to the state before.
 */
#include "shops/arena/ziz_rank_change_state.h"

#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(ZIZRankChangeUIController).MustBind();

void ZIZRankChangeState::OnAction(GameAction action, const Value&) {
  if (action == GameAction::Close || action == GameAction::BackButton) GoBack();
}

void ZIZRankChangeUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("btn_close", btn_close);
}

void ZIZRankChangeUIController::OnAwake() { btn_close->RegisterClick(*gameStateManager, GameAction::Close); }

}  // namespace game

#include "shell/states/closable_state.h"

#include "shell/actions/game_action.h"

namespace game {

void ClosableState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::BackButton || action == GameAction::Close)
    ChangeState(nullptr);
  else
    BaseGameState::OnAction(action, data);
}

}  // namespace game

#include "progression/events/events_banner_state.h"

#include "shell/actions/game_action.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

void EventsBannerState::OnUpdate() {
  BaseGameState::OnUpdate();
  if (BaseGameState* below = gameStateManager->GetParentState()) below->OnUpdate();
}

void EventsBannerState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::CloseEventBanner)
    ChangeState(nullptr);
  else if (gameStateManager->CurrentState != this || !NotifyStateBelow(action, data))
    BaseGameState::OnAction(action, data);  // below another state, the one under the uppermost is this one
}

bool EventsBannerState::NotifyStateBelow(GameAction action, const Value& data) {
  BaseGameState* below = gameStateManager->GetParentState();
  if (below) below->OnAction(action, data);
  return below != nullptr;
}

}  // namespace game

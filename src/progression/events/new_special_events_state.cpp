#include "progression/events/new_special_events_state.h"

#include <utility>

#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action.h"
#include "shell/states/ui_controller.h"

namespace game {

void NewSpecialEventsState::OnAction(GameAction action, const Value& data) {
  if (action != GameAction::BackButton && action != GameAction::Close) return BaseGameState::OnAction(action, data);
  if (std::exchange(AnimationPlaying, true)) return;
  auto* sequence = uiController->Get<sequencing::PloverSequence>();
  if (!sequence) return CloseNewSpecialEventsStateCallback();
  sequence->Play("Hide", false);
  sequence->e_OnEndDelegate.Add(this, [this](sequencing::PloverSequence&) { CloseNewSpecialEventsStateCallback(); });
}

void NewSpecialEventsState::OnUnload() { AnimationPlaying = false; }

void NewSpecialEventsState::CloseNewSpecialEventsStateCallback() {
  if (std::exchange(AnimationPlaying, false)) ChangeState(nullptr);
}

}  // namespace game

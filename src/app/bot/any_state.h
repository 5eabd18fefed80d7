#pragma once
#include "shell/states/game_states.h"

namespace game {

class BaseGameState;

// Enters a state from the hub with data that fits it, as the feature that it belongs to would. So tests and the monkey
// reach also those that the hub doesn't lead to.
void EnterAnyState(BaseGameState& state);
// Without the run or the event that it belongs to, that screen shows, but its buttons have nothing to work with.
bool NeedsMoreThanData(const BaseGameState& state);
// Nothing but the screen before it can open it: with what it has chosen, or within a run.
bool NeedsData(GameStates state);

}  // namespace game

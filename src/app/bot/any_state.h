#pragma once

namespace game {

class BaseGameState;

// Enters a state from the hub with data that fits it, as the feature that it belongs to would. So tests and the monkey
// reach also those that the hub doesn't lead to.
void EnterAnyState(BaseGameState& state);
// Without the run or the event that it belongs to, that screen shows, but its buttons have nothing to work with.
bool NeedsMoreThanData(const BaseGameState& state);

}  // namespace game

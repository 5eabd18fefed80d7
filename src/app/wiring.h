#pragma once
// Connects the events and delegates that lower layers offer to the features that answer them.

namespace game {

class ConfigDispatcher;
class FCGameStateManager;
class Main;

void ConnectLayers(Main& root);  // once its managers exist, before any is initialised

// Remote configurations then wait for a screen that allows them. For an edition that initialises the dispatcher.
void ConnectToStates(ConfigDispatcher& dispatcher, FCGameStateManager& states);

}  // namespace game

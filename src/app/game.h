#pragma once

namespace game {

// Brings the root object to life in the running world; the rest follows from it over the next frames.
void StartGame();

}  // namespace game

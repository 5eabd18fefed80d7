/*
 * Starts the game by loading the start scene into the world.
 */
#include "app/game.h"

#include "engine/objects/world.h"

namespace game {

void StartGame() { engine::World::Instance().LoadScene("scenes/start"); }

}  // namespace game

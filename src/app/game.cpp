#include "app/game.h"

#include "engine/resources.h"
#include "engine/world.h"

namespace game {

void StartGame() { engine::World::Instance().LoadScene("scenes/start"); }

}  // namespace game

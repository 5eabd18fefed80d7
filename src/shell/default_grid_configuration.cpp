#include "shell/default_grid_configuration.h"

#include "engine/objects/world.h"

namespace game {

CLASS(DefaultGridConfiguration);

void DefaultGridConfiguration::Init() {
  engine::Unbuilt("the default configuration of boxes, videos, prices and skins");
}

}  // namespace game

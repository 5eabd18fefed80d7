#pragma once
#include "engine/objects/component.h"
#include "engine/objects/world.h"

namespace game {

// The bosses' models.
class BossCharacterManager : public engine::Component {
 public:
  BossCharacterManager() { engine::Unbuilt("the bosses' models"); }
};

}  // namespace game

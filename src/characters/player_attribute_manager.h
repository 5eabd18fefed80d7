#pragma once
#include "engine/world.h"

namespace game {

// The player's lasting attributes: hit points, attack, bonuses.
class PlayerAttributeManager : public engine::Object {
 public:
  void Init() { engine::Unbuilt("the player's attributes"); }

  int m_BaseHp = 3, m_BaseAtk = 10;
};

}  // namespace game

#pragma once
#include "engine/objects/world.h"

namespace game {

// The player's lasting attributes: hit points, attack, bonuses.
class PlayerAttributeManager : public engine::Object {
 public:
  void Init() { engine::Unbuilt("the player's attributes"); }

  // Without skills and pickups that add to it, the hero's first hit ends the run.
  int m_BaseHp = 0, m_BaseAtk = 1;
  int m_BaseScoreAdd = 100;  // percent
  int ScoreAdd() const { return m_BaseScoreAdd; }
};

}  // namespace game

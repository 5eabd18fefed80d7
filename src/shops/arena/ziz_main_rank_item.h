#pragma once
#include "engine/objects/world.h"

namespace game {

// One row of the arena's leaderboard.
class ZIZMainRankItem : public engine::Component {
 public:
  void Refresh(int /*index*/) { engine::Unbuilt("the leaderboard's rows"); }
};

}  // namespace game

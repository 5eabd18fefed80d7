#pragma once
#include <memory>

#include "engine/objects/world.h"

namespace game {

struct ArenaInfo;

// The arena's client: season, leaderboard, scores.
class ZIZMainManager : public engine::Object {
 public:
  void Init() { engine::Unbuilt("the arena's seasons and scores"); }
  void RequestSubmitRank(int score);  // of an endless run
  int HistoryScore() const;           // the best of all; 0 before the login

  std::shared_ptr<ArenaInfo> m_ArenaInfo;  // the arena record's, from the login on
};

}  // namespace game

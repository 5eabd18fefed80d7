#pragma once
// How an ordinary player fares in a level: `simulate --level N` plays it again and again, with the fever and without a
// save-me. It shows whether the level can be won, and whether its goals tell good tries from others.
#include <cstdint>
#include <string>

namespace game {

class Session;

struct LevelTrialOptions {
  int level = 1;  // its Id
  int tries = 20;
  uint32_t seed = 1;
};

std::string TryLevel(Session& session, const LevelTrialOptions& options);

}  // namespace game

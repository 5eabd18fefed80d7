#pragma once
// A newcomer plays the game from an empty store, and what he reaches is written down with its time: to find where he
// gets stuck or has nothing to look forward to, and to tune prices and rewards by it.
#include <cstdint>

namespace game {

struct PlaythroughOptions {
  double hours = 8;  // of game time; he stops when nothing is left to reach
  uint32_t seed = 1;
};

// Prints as it goes, and how it went at the end. False when he got stuck, when an error was logged, or when the game
// isn't paced as it should be.
bool PlayThrough(const PlaythroughOptions& options);

}  // namespace game

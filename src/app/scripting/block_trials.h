#pragma once
// How an ordinary player fares on single level blocks: `simulate --blocks TEXT` plays each block whose path has that
// text over and over, at each speed at which a stage runs it. It shows an author of blocks what he asks of players.
#include <cstdint>
#include <string>

namespace game {

class Session;

struct BlockTrialOptions {
  std::string part;  // of the blocks' paths
  int passes = 20;   // of each block at each speed
  uint32_t seed = 1;
};

// A line for each block and speed; the deadliest comes last.
std::string TryBlocks(Session& session, const BlockTrialOptions& options);

}  // namespace game

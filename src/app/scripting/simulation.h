#pragma once
// A bot plays endless runs without a picture, through the same screens as a player: to find what breaks after a long
// time, and to compare speeds. The same seed gives the same hash.
#include <cstdint>

namespace game {

class Session;

struct SimulationResult {
  int runs = 0;  // that came to their end
  int64_t steps = 0;
  double seconds = 0;  // of the processor, in runs alone
  uint64_t hash = 0;   // of where the hero was and what he got
};

void LetBotPlay();  // for the coming frame, when a run is on

// World -1 is that of a new player; see Player::StartRunsIn.
SimulationResult Simulate(Session& session, int runs, int world = -1);

}  // namespace game

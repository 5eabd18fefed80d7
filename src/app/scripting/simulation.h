#pragma once
// A bot plays endless runs through the same screens as a player: to find what breaks after a long
// time, and to compare speeds. The same seed gives the same hash.
#include <cstdint>
#include <string>
#include <vector>

#include "runner/effects/performance_manager.h"

namespace game {

class Session;

struct SimulationOptions {
  int runs = 10;
  int seconds = 1200;  // after which a run is given up
  int world = -1;      // see Player::StartRunsIn; -1 is that of a new player
  bool draw = false;   // every frame is drawn and measured
  Quality quality = Quality::Undefined;
};

// What each drawn frame of the runs cost.
struct FrameCosts {
  std::vector<double> milliseconds;  // on the wall clock, until the picture is finished
  std::vector<double> draws;
  std::vector<double> triangles;
  double processorSeconds = 0;  // of all frames and all threads, so also those that draw in software
};

struct SimulationResult {
  std::string Report() const;  // lines for people

  int runs = 0;  // that came to their end
  int64_t steps = 0;
  double seconds = 0;  // of the processor, in runs alone
  uint64_t hash = 0;   // of where the hero was and what he got
  FrameCosts frames;
};

// For the coming frame, when a run is on. An eager bot also goes out of his way for boosts, tokens, kites and raccoons.
void LetBotPlay(bool eager = false);
// When an offer to go on, or a popup after the run, is open. He pays for the offer if he may, and then may no more.
void LetBotAnswer(bool& maySave);

SimulationResult Simulate(Session& session, const SimulationOptions& options);

}  // namespace game

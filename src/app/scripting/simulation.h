#pragma once
// A bot that is as good as an ordinary player plays endless runs through the same screens: to find what breaks after a
// long time, to compare speeds, and to tune the track and the prices. The same seed gives the same hash.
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
  uint32_t seed = 1;   // of the bot's luck
  Quality quality = Quality::Undefined;
};

// What each drawn frame of the runs cost.
struct FrameCosts {
  std::vector<double> milliseconds;  // on the wall clock, until the picture is finished
  std::vector<double> draws;
  std::vector<double> triangles;
  double processorSeconds = 0;  // of all frames and all threads, so also those that draw in software
};

// A run up to its first crash.
struct FirstLife {
  int seconds = 0, feverSeconds = 0, gold = 0, raccoons = 0;
};

struct SimulationResult {
  std::string Report() const;  // lines for people

  int runs = 0;
  int cutOff = 0;  // of them, after the seconds that one may last
  int64_t steps = 0;
  double seconds = 0;  // of the processor, in runs alone
  uint64_t hash = 0;   // of where the hero was at each step, what could be done to him, and what he got
  FrameCosts frames;
  std::vector<FirstLife> firstLives;
  std::vector<std::string> neverMet;  // kinds of things on the track
  std::string blocks;                 // what the road was like
};

void LetBotPlay();  // the one that overlooks nothing; for the coming frame, when a run is on
// When an offer to go on, or a popup after the run, is open. He pays for the offer if he may, and then may no more.
void LetBotAnswer(bool& maySave);
void UseFullFeverGauge();  // as soon as the run shows its button

SimulationResult Simulate(Session& session, const SimulationOptions& options);

}  // namespace game

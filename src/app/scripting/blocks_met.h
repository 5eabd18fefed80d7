#pragma once
#include <cstdint>
#include <map>
#include <string>

namespace game {

class LevelBlockBehaviour;
class LevelBlockData;
class RunnerController;

// What runs are made of: how often the road repeats itself, what it asks of the player, where he dies, and how many
// runs have a flight by kite. For the makers of blocks and stages.
class BlocksMet {
 public:
  void BeginRun();
  void Look(const RunnerController& run);  // in each frame
  std::string Report() const;              // a line for each block, the deadliest last, and the figures of all

 private:
  struct Passes {
    int count = 0, deaths = 0;
    float moves = 0;  // a minute, that the player can't avoid by any way
  };
  struct Fate {
    std::map<int, Passes> passes;  // by speed
    int returns = 0;               // within a minute
  };

  const LevelBlockBehaviour* current_ = nullptr;  // only to be compared
  int64_t frame_ = 0;
  std::map<const LevelBlockData*, int64_t> lastMet_;  // in this run
  std::map<const LevelBlockData*, Fate> fates_;
  bool repeats_ = false, flies_ = false, isDead_ = false;
  int runs_ = 0, repeating_ = 0, flying_ = 0;
};

}  // namespace game

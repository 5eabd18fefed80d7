#pragma once
#include <string>
#include <vector>

#include "app/bot/course.h"

namespace game {

class BossData;
class UniverseData;

// A level block with a speed that a stage runs it at, in the first world that does. Tests and `simulate --blocks` go
// through all of them.
struct BlockListing {
  const LevelBlockData* block;
  int speed;
  Worlds world;
  const BossData* boss = nullptr;  // who is met in that stage

  static std::vector<BlockListing> All(const UniverseData& universe);  // the fastest of a block last

  std::string Name() const;  // "track/blocks/common/hop at 14"
  Course Read() const;
  // How many moves a minute the block forces on a hero who moves only when he must; the mean of the three lanes on
  // which he may come in.
  float ForcedMoves() const;
};

}  // namespace game

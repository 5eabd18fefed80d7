#pragma once
#include "data/config/table.h"

namespace game {

// What a run adds to the bar of the next raccoon box.
struct RaccoonHarvest {
  int count = 0;
  int perBox = 0;
  int previousBalance = 0;  // in the bar before
  int previousBoxes = 0;    // held before
  bool boxWaited = false;   // one could be opened before
};

// What a run has brought, with what was there before. All of it is credited when the run is over: the screens that
// follow only show it.
struct RunReceipt {
  int64_t score = 0;
  int gold = 0;       // that a video doubles
  int tokenGold = 0;  // for a mission's tokens
  RaccoonHarvest raccoons;
  ItemPairs levelReward;  // of a won level
};

}  // namespace game

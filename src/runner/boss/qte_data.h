#pragma once
#include "engine/content/describe.h"
#include "runner/boss/enums.h"

namespace game {

// One window of a boss's final sequence. It always lasts its whole time; input only earns rewards.
struct QTEData {
  BossQTEType Qtetype = BossQTEType::hit;
  int StartIndex = 1;               // the clips of hero and boss before the window: 1 or 2
  int EndIndex = 1;                 // those after the last window
  int FailIndex = 1;                // those before the hero dies
  float QteTime = 3;                // seconds
  float QteRefreshTime = 0.3f;      // seconds without a swipe, after which one in the same direction counts again
  bool QTEFailDeath = false;        // its end kills the hero, so a boss with such a window can't be beaten
  float QTEBossProgress = 0;        // by which the click bar drops in a step
  float QteGoldRewardPerSlice = 0;  // gold for each tap, or raccoons for each swipe
  int BasicGoldReward = 0;          // raccoons for a window of swipes, whatever the player does
  DESCRIBE(Qtetype, StartIndex, EndIndex, FailIndex, QteTime, QteRefreshTime, QTEFailDeath, QTEBossProgress,
           QteGoldRewardPerSlice, BasicGoldReward)
};

}  // namespace game

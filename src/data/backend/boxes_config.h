#pragma once
// What reward boxes cost, how long they take and what they hold: a part of content/settings/grid.json.
#include <map>
#include <string>
#include <vector>

#include "data/enums.h"
#include "engine/content/describe.h"

namespace game {

class RZItemMgr;

ENUM(RZBoxType, FreeBox, RaccoonBox, Premium)

struct RZBoxesParametersConfig {
  int RaccoonBoxPrice = 0;            // gold
  int RaccoonBoxTimeToOpen = 0;       // minutes of cracking
  int OpenNowPrice = 0;               // gems for skipping all of those minutes
  int RaccoonBoxInBetweenVideo = 0;   // boxes to open on their timer before a video may skip one again
  int RaccoonsPerBox = 0;             // to be hit for one
  int FreeBoxTimeToReceive = 0;       // seconds from one free box to the next
  int MaxFreeBoxes = 0;               // a day
  int PremiumBoxPrice = 0;            // gems
  int FirstRaccoonBoxTimeToOpen = 3;  // seconds
  int MaxPremiumBoxes = 0;            // a day, on the premium timer
  int PremiumBoxTimeToReceive = 0;    // minutes
  DESCRIBE(RaccoonBoxPrice, RaccoonBoxTimeToOpen, OpenNowPrice, RaccoonBoxInBetweenVideo, RaccoonsPerBox,
           FreeBoxTimeToReceive, MaxFreeBoxes, PremiumBoxPrice, FirstRaccoonBoxTimeToOpen, MaxPremiumBoxes,
           PremiumBoxTimeToReceive)
};

struct RZRewardItem {
  int ItemId() const;  // of a skin; 0 for a currency

  RZRewardType Type = RZRewardType::None;
  int Amount = 1;
  std::string CustomData;  // a skin's item id, as a text
};

// One candidate of a box's table.
struct RZBoxsRewardItem : RZRewardItem {
  int Round = 1;
  int Priority = 1;     // a higher number is drawn from only when nothing is left of the lower ones
  int Probability = 1;  // its weight among those of its round and priority
  DESCRIBE(Type, Amount, CustomData, Round, Priority, Probability)
};

// The table of one kind of box. Each round gives at most one reward: never a kind that an earlier round gave, and
// never a skin that the player owns.
struct RZRewardBoxsConfig {
  using Rewards = std::vector<RZBoxsRewardItem>;

  void Init(RZBoxType boxType);
  // Draws one box and credits it; the caller saves. The rewards come in the order of their rounds, perhaps none. The
  // guide's box pays for the first repairs, whatever its table says.
  Rewards GetRewardListByBox(RZItemMgr& items, GameItemChangedReason reason, bool isGuideBox = false) const;
  // Those of a round's candidates that can still come when earlier rounds gave `drawn`.
  static Rewards FindCanRewardList(const RZItemMgr& items, const Rewards& drawn, Rewards candidates);

  RZBoxType BoxType = RZBoxType::FreeBox;
  int RandomTimes = 0;  // rounds
  Rewards Items;
  std::map<int, Rewards> RandomItems;  // by round, sorted by priority
  DESCRIBE(RandomTimes, Items)
};

struct RZBoxesManagerConfig {
  void Init();

  RZBoxesParametersConfig BoxesParametersConfig;
  RZRewardBoxsConfig FreeBoxRewardConfig, RaccoonBoxRewardConfig, PremiumBoxRewardConfig;
  DESCRIBE(BoxesParametersConfig, FreeBoxRewardConfig, RaccoonBoxRewardConfig, PremiumBoxRewardConfig)
};

}  // namespace game

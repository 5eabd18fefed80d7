#pragma once
// The grid configuration's two tables about reward videos: how often each kind may be watched, and what the video with
// a random reward can give.
#include <vector>

#include "data/items/reward_type.h"
#include "engine/content/describe.h"

namespace game {

ENUM(RewardedVideoType, RandomReward, SaveMe, RaccoonBox, Builder, FreeBox, Gadget, RewardRaccoonsBox, RewardPremiumBox,
     Last)

struct RewardedVideoData {
  RewardedVideoType Type = RewardedVideoType::RandomReward;
  int DailyCap = 0;
  int CooldownTime = 0;  // minutes between two videos
  DESCRIBE(Type, DailyCap, CooldownTime)
};

struct RewardedVideoConfig {
  std::vector<RewardedVideoData> RewardedVideosDatas;
  DESCRIBE(RewardedVideosDatas)
};

ENUM(Rarity, None, Normal, Jackpot)

struct Reward {
  RewardType Type = RewardType::None;
  int Amount = 0;
  DESCRIBE(Type, Amount)
};

// One bundle of the loot table.
struct RewardVideoItem {
  game::Rarity Rarity = game::Rarity::None;
  int Weight = 0;  // 0 to 10000
  std::vector<Reward> Rewards = {};
  DESCRIBE(Rarity, Weight, Rewards)

  void AddReward(Reward reward) { Rewards.push_back(reward); }
};

// The loot table. What it hands out points into Items.
struct RandomRewardVideoConfig {
  using Selection = std::vector<const RewardVideoItem*>;

  std::vector<RewardVideoItem> Items;
  DESCRIBE(Items)

  void AddToLoottable(RewardVideoItem item) { Items.push_back(std::move(item)); }
  const RewardVideoItem* JackpotItem() const;  // the first of that rarity, or null
  bool IsJackpot(const RewardVideoItem& item) const { return &item == JackpotItem(); }
  const RewardVideoItem* GetReward() const;  // drawn by weight; null when the table is empty
  // So many items for the fields of a wheel, shuffled. The selected one is among them; the jackpot only if selected.
  Selection GetDisplayRewards(int displayRewards, const RewardVideoItem& selectedItem) const;
  static void Shuffle(Selection& list);
};

}  // namespace game

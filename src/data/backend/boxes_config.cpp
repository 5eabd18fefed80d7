#include "data/backend/boxes_config.h"

#include "data/items/rz_item_mgr.h"
#include "engine/text/format.h"
#include "foundation/logging/bl_log.h"
#include "foundation/util/seeded_random.h"

namespace game {

namespace {

using Rewards = RZRewardBoxsConfig::Rewards;

constexpr int kGuideGold = 1000, kGuideGems = 25;

// By weight, from the first priority that has any; null when none has.
const RZBoxsRewardItem* DrawOne(const Rewards& candidates) {
  const auto first = std::ranges::find_if(candidates, [](auto& candidate) { return candidate.Probability > 0; });
  if (first == candidates.end()) return nullptr;
  const auto last =
      std::find_if(first, candidates.end(), [&](auto& other) { return other.Priority != first->Priority; });
  int total = 0;
  for (auto at = first; at != last; ++at) total += std::max(at->Probability, 0);
  int lot = SeededRandom(int(engine::DateTime::Now().ticks)).Next(total);
  for (auto at = first; at != last; ++at) {
    lot -= std::max(at->Probability, 0);
    if (lot < 0) return &*at;
  }
  return nullptr;
}

}  // namespace

int RZRewardItem::ItemId() const {
  int id = 0;
  engine::ParseNumber(CustomData, id);
  return id;
}

void RZRewardBoxsConfig::Init(RZBoxType boxType) {
  BoxType = boxType;
  RandomItems.clear();
  for (size_t i = 0; i < Items.size(); ++i) {
    if (Items[i].Priority <= 0) {
      BlLog::ErrorT("RZRewardBoxsConfig", "请检查配置文件(DefaultGridConfiguration) {0}类型，index：{1}的Priority值",
                    engine::NameOf(boxType), i);
    }
    RandomItems[Items[i].Round].push_back(Items[i]);
  }
  for (auto& [round, candidates] : RandomItems) std::ranges::stable_sort(candidates, {}, &RZBoxsRewardItem::Priority);
}

Rewards RZRewardBoxsConfig::FindCanRewardList(const RZItemMgr& items, const Rewards& drawn, Rewards candidates) {
  std::erase_if(candidates, [&](const RZBoxsRewardItem& candidate) {
    const bool kindWasDrawn = std::ranges::count(drawn, candidate.Type, &RZBoxsRewardItem::Type) > 0;
    return kindWasDrawn || (candidate.ItemId() != 0 && items.CheckIsHaveItemById(candidate.ItemId()));
  });
  return candidates;
}

Rewards RZRewardBoxsConfig::GetRewardListByBox(RZItemMgr& items, GameItemChangedReason reason, bool isGuideBox) const {
  Rewards drawn;
  for (const auto& [round, all] : RandomItems) {
    if (round < 1 || round > RandomTimes) continue;
    const Rewards candidates = FindCanRewardList(items, drawn, all);
    if (const RZBoxsRewardItem* winner = DrawOne(candidates)) drawn.push_back(*winner);
  }
  for (RZBoxsRewardItem& reward : drawn) {
    const ItemType type = RZItemMgr::GetCurrencyByRewardType(reward.Type);
    if (isGuideBox && type == ItemType::Gold) reward.Amount = kGuideGold;
    if (isGuideBox && type == ItemType::Gems) reward.Amount = kGuideGems;
    if (type != ItemType::Clothes) items.AddCurrency(type, reward.Amount, reason);
  }
  // A skin comes last, because putting it on saves the game: nothing of the box may be missing by then.
  for (const RZBoxsRewardItem& reward : drawn)
    if (reward.Type == RZRewardType::Skin) items.AddCurrency(ItemType::Clothes, reward.Amount, reason, reward.ItemId());
  return drawn;
}

void RZBoxesManagerConfig::Init() {
  FreeBoxRewardConfig.Init(RZBoxType::FreeBox);
  RaccoonBoxRewardConfig.Init(RZBoxType::RaccoonBox);
  PremiumBoxRewardConfig.Init(RZBoxType::Premium);
}

}  // namespace game

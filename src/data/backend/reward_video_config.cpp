#include "data/backend/reward_video_config.h"

#include <algorithm>

#include "engine/geometry/random.h"
#include "foundation/util/static_random.h"

namespace game {

namespace {

using Selection = RandomRewardVideoConfig::Selection;

Selection AllBut(const std::vector<RewardVideoItem>& items, const RewardVideoItem* leftOut) {
  Selection all;
  for (const RewardVideoItem& item : items) {
    if (&item != leftOut) all.push_back(&item);
  }
  return all;
}

// The last item also stands in when nothing has a weight.
const RewardVideoItem* Draw(const Selection& items) {
  if (items.empty()) return nullptr;
  int total = 0;
  for (const RewardVideoItem* item : items) total += item->Weight;
  int left = engine::Random::Shared().Range(0, total);
  for (const RewardVideoItem* item : items) {
    left -= item->Weight;
    if (left < 0) return item;
  }
  return items.back();
}

}  // namespace

const RewardVideoItem* RandomRewardVideoConfig::JackpotItem() const {
  const auto found = std::ranges::find(Items, Rarity::Jackpot, &RewardVideoItem::Rarity);
  return found == Items.end() ? nullptr : &*found;
}

const RewardVideoItem* RandomRewardVideoConfig::GetReward() const { return Draw(AllBut(Items, nullptr)); }

Selection RandomRewardVideoConfig::GetDisplayRewards(int displayRewards, const RewardVideoItem& selectedItem) const {
  if (displayRewards <= 0) return {};
  const Selection ordinary = AllBut(Items, JackpotItem());
  Selection list = IsJackpot(selectedItem) ? AllBut(Items, nullptr) : ordinary;
  while (std::ssize(list) < displayRewards) list.push_back(ordinary.empty() ? &selectedItem : Draw(ordinary));
  while (std::ssize(list) > displayRewards) {  // no item is in it twice, so there is always another than the selected
    const auto place = list.begin() + StaticRandom::Next(int(list.size()));
    if (*place != &selectedItem) list.erase(place);
  }
  Shuffle(list);
  return list;
}

void RandomRewardVideoConfig::Shuffle(Selection& list) {
  const int count = int(list.size());
  for (int i = 0; i + 1 < count; ++i) std::swap(list[size_t(i)], list[size_t(StaticRandom::Next(i, count))]);
}

}  // namespace game

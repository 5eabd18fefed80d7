#include "progression/rewards/reward_config.h"

#include "data/backend/remote_number.h"
#include "engine/geometry/random.h"
#include "engine/objects/per_root.h"

namespace game {

namespace {

// Of a list that isn't empty and has only positive weights.
template <class List, class Weight>
auto DrawByWeight(List& list, Weight weight) {
  int total = 0;
  for (const auto& entry : list) total += entry.*weight;
  auto at = list.begin();
  for (int lot = engine::Random::Shared().Range(0, total); lot >= (*at).*weight; ++at) lot -= (*at).*weight;
  return at;
}

}  // namespace

bool& RewardConfig::ForceSkinPartIfAvailable() {
  static engine::PerRoot<bool> force;
  return *force;
}

void RewardConfig::Reset(const std::set<RewardType>& bannedTypes) {
  available_.clear();
  for (const RewardItem& item : Items)
    if (!bannedTypes.contains(item.Type)) Offer(item);
}

void RewardConfig::Offer(const RewardItem& item) {
  if (item.RelativeProbability <= 0) return;
  auto kind = std::ranges::find(available_, item.Type, &Kind::type);
  if (kind == available_.end()) kind = available_.insert(kind, Kind{item.Type});
  kind->weight += item.RelativeProbability;
  kind->items.push_back(item);
}

std::vector<RewardItem> RewardConfig::GetBoxItems(int count, bool doubleRewards) {
  std::vector<RewardItem> drawn;
  while (int(drawn.size()) < count && !available_.empty()) {
    auto kind = std::ranges::find(available_, RewardType::SkinPart, &Kind::type);
    if (!ForceSkinPartIfAvailable() || kind == available_.end()) kind = DrawByWeight(available_, &Kind::weight);
    drawn.push_back(*DrawByWeight(kind->items, &RewardItem::RelativeProbability));
    if (doubleRewards && kind->type != RewardType::SkinPart) drawn.back().Amount *= 2;
    available_.erase(kind);
  }
  return drawn;
}

void BoxRewardConfig::Reset(const std::set<RewardType>& bannedTypes) {
  RewardConfig::Reset(bannedTypes);
  if (bannedTypes.contains(RewardType::SkinPart)) return;
  for (const SkinRewardItem& item : SkinItems) Offer({item.Type, item.Amount, item.RelativeProbability, item.SkinId});
}

void BountyBoxesConfigurationParser::FromJson(const engine::Json& json, const BoxRewardConfig& boxConfig) {
  for (const engine::Json& entry : json.GetItems()) {
    const int amount = RemoteNumber(entry["r"]["a"]);
    if (RemoteNumber(entry["p"]) > 0 && amount < 0)
      throw std::invalid_argument("Invalid amount " + std::to_string(amount));
  }
  if (boxConfig.Items.empty() && boxConfig.SkinItems.empty()) throw std::invalid_argument("No box rewards defined");
}

}  // namespace game

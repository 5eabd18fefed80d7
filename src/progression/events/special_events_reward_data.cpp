#include "progression/events/special_events_reward_data.h"

#include "data/config/mission_tables.h"
#include "data/config/text_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "engine/geometry/random.h"
#include "popups/ziz_shop_lottery_state.h"
#include "progression/stored_record.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

namespace {

struct SpecialEventsFirstDefaultConfig {
  bool IsOpen = false;
  std::vector<int> ItemId, Amound;
  DESCRIBE(IsOpen, ItemId, Amound)
};

}  // namespace

void SpecialEventsRewardData::Init() {
  const auto isSound = [](const SpecialEventsRewardInfo& stored) { return stored.FristRewardCount >= 0; };
  if (!LoadStoredRecord(PrefsRewardBuffer, SERewardBuffer, isSound)) SERewardBuffer = {};
  ResetProp();
  constexpr int kMostStars = 3;
  ItemPairs paid;
  for (int star = std::min(SERewardBuffer.StarsToOpen, kMostStars); star > 0; --star) {
    const SpecialEventsRewardItemInfo reward = GetSpecialEventRewardItemId();
    if (reward.ItemId != 0) paid.push_back({reward.ItemId, reward.amound});
  }
  SetStarsToOpen(0);
  if (!paid.empty()) Main::Instance().gameStateManager->StateOf<ZIZShopLotteryState>().SetReward(paid, nullptr);
}

void SpecialEventsRewardData::SetStarsToOpen(int stars) {
  SERewardBuffer.StarsToOpen = stars;
  SaveToPrefs();
}

void SpecialEventsRewardData::SaveToPrefs() const {
  UserPrefs::SetString(PrefsRewardBuffer, engine::RecordText(SERewardBuffer));
}

void SpecialEventsRewardData::SetWeights(int growths) {
  growths_ = growths;
  SERewardBuffer.RewardProbList.clear();
  for (const SpecialEventReward& row : SpecialEventRewardMgr::List()) {
    const bool isOwned = Items().CheckIsHaveItemById(row.RewardId);
    SERewardBuffer.RewardProbList.push_back(isOwned ? 0 : row.InitProb + growths * row.AddProb);
  }
}

void SpecialEventsRewardData::CheckCanGetRewardProp() {
  const auto rows = SpecialEventRewardMgr::List();
  if (SERewardBuffer.RewardProbList.size() != rows.size()) ResetProp();
  for (size_t i = 0; i < rows.size(); ++i)
    if (Items().CheckIsHaveItemById(rows[i].RewardId)) SERewardBuffer.RewardProbList[i] = 0;
}

std::optional<SpecialEventsRewardItemInfo> SpecialEventsRewardData::TakeFirstReward() {
  if (!SERewardBuffer.IsFristReward) return std::nullopt;
  SpecialEventsFirstDefaultConfig first;
  ReadConfigText("SpecialEventsFirst", DefaultConfigMgr::Get().SpecialEventsFirst, first);
  const size_t next = size_t(SERewardBuffer.FristRewardCount),
               count = std::min(first.ItemId.size(), first.Amound.size());
  if (!first.IsOpen || next >= count) return std::nullopt;
  SERewardBuffer.IsFristReward = size_t(++SERewardBuffer.FristRewardCount) < count;
  return SpecialEventsRewardItemInfo{first.ItemId[next], first.Amound[next]};
}

std::optional<size_t> SpecialEventsRewardData::DrawRow() const {
  const std::vector<int>& weights = SERewardBuffer.RewardProbList;
  int total = 0;
  for (int weight : weights) total += std::max(weight, 0);
  if (total == 0) return std::nullopt;
  int lot = engine::Random::Shared().Range(0, total);
  size_t row = 0;
  while ((lot -= std::max(weights[row], 0)) >= 0) ++row;
  return row;
}

SpecialEventsRewardItemInfo SpecialEventsRewardData::GetSpecialEventRewardItemId() {
  SERewardBuffer.StarsToOpen = std::max(SERewardBuffer.StarsToOpen - 1, 0);
  CheckCanGetRewardProp();
  std::optional<SpecialEventsRewardItemInfo> reward = TakeFirstReward();
  bool resetsWeights = false;
  if (const auto index = reward ? std::nullopt : DrawRow()) {
    const SpecialEventReward& row = SpecialEventRewardMgr::List()[*index];
    reward = {row.RewardId, row.RewardNum};
    resetsWeights = row.IsInit;
  }
  if (reward) {
    Items().AddCurrency(RZItemMgr::GetItemData(reward->ItemId).type, reward->amound,
                        GameItemChangedReason::SpecialEvent, reward->ItemId);
    if (resetsWeights)
      ResetProp();
    else
      RefreshProp();
  }
  SaveToPrefs();
  GameDataManager::SaveAll();
  return reward.value_or(SpecialEventsRewardItemInfo());
}

std::vector<int> SpecialEventsRewardData::GetMaybeRewardList() {
  constexpr size_t kShown = 3;
  std::vector<const SpecialEventReward*> rows;
  for (const SpecialEventReward& row : SpecialEventRewardMgr::List())
    if (!Items().CheckIsHaveItemById(row.RewardId)) rows.push_back(&row);
  std::ranges::stable_sort(rows, std::greater(), &SpecialEventReward::Priority);
  std::vector<int> items;
  for (size_t i = 0; i < std::min(kShown, rows.size()); ++i) items.push_back(rows[i]->RewardId);
  return items;
}

}  // namespace game

/*
 * Sells draws and pays out milestones, keeping the draw count and a bit mask of claimed milestones
 * in the player's record. TryLottery adds to the count, CanReceiveReward compares it with a
 * milestone's threshold, and TryReceiveReward sets the milestone's bit or, for the last one,
 * starts the record anew. The methods that change these numbers save before they return.
 */
#include "shops/arena/ziz_shop_manager.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "data/save/login_body.h"
#include "progression/rewards/treasure_state.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

namespace {

// Creates the record at first use, so even the const queries can add an empty one.
ZIZShopPlayerInfo& Info() {
  auto& info = Record().zizShopPlayerInfo;
  return info ? *info : info.emplace();
}

// Milestone 3 owns the value 8. Ids that lie 32 apart would share a bit.
int BitOf(int milestoneId) { return int(1u << (milestoneId & 31)); }

}  // namespace

const ZIZShopData& ZIZShopManager::GetZIZShopData(int id) {
  if (const auto* row = ZIZShopDataMgr::Find(id)) return *row;
  throw std::out_of_range("ZIZShopData 竞技商店表错误， 配置中未找到 ID=" + std::to_string(id));
}

const ZIZShopRewardData& ZIZShopManager::GetZIZShopRewardData(int id) {
  if (const auto* row = ZIZShopRewardDataMgr::Find(id)) return *row;
  throw std::out_of_range("ZIZShopRewardData 竞技商店奖励表错误， 配置中未找到 ID=" + std::to_string(id));
}

int ZIZShopManager::LotteryNum() const { return Info().lotteryNum; }
bool ZIZShopManager::CanAfford(int configId) const {
  return Main::Instance().rzItemMgr->JudgeItemEnnough(GetZIZShopData(configId).Cost);
}

ItemPairs ZIZShopManager::TryLottery(int configId) {
  if (!CanAfford(configId)) return {};
  const ZIZShopData& row = GetZIZShopData(configId);
  Main::Instance().rzItemMgr->SubItems(row.Cost, GameItemChangedReason::ArenaLottery);
  // With Num 5 and an extra id set, six boxes are opened but the count rises by five. The clamp
  // keeps a negative Num from turning into a huge size.
  std::vector boxes(size_t(std::max(row.Num, 0)), row.LotteryId);
  if (row.ExtraLotteryId != 0) boxes.push_back(row.ExtraLotteryId);
  Info().lotteryNum += row.Num;
  ItemPairs drawn = Main::Instance().gameStateManager->StateOf<TreasureState>().TryOpenGameLottey(
      boxes, GameItemChangedReason::ArenaLottery, false);
  GameDataManager::SaveAll();
  return drawn;
}

bool ZIZShopManager::IsRewardReceived(int id) const { return (Info().rewardState & BitOf(id)) > 0; }
bool ZIZShopManager::CanReceiveReward(int id) const {
  return !IsRewardReceived(id) && LotteryNum() >= GetZIZShopRewardData(id).Num;
}

// The id being claimed is left out because its bit is not set yet when TryReceiveReward asks.
bool ZIZShopManager::CheckAllReceived(int exceptId) const {
  for (const ZIZShopRewardData& row : ZIZShopRewardDataMgr::List())
    if (row.Id != exceptId && !IsRewardReceived(row.Id)) return false;
  return true;
}

ItemPairs ZIZShopManager::TryReceiveReward(int id) {
  if (!CanReceiveReward(id)) return {};
  ItemPairs rewards = Main::Instance().rzItemMgr->JudgeDebrisExchange(GetZIZShopRewardData(id).Rewards);
  // With milestones 1 to 3 and only 2 unclaimed, claiming 2 clears the bits and the count,
  // including draws beyond the last threshold.
  if (CheckAllReceived(id))
    Info() = {};
  else
    Info().rewardState |= BitOf(id);
  Main::Instance().rzItemMgr->AddItems(rewards, GameItemChangedReason::ArenaReward);
  GameDataManager::SaveAll();
  return rewards;
}

void ZIZShopManager::ResetLotteryInfo() {
  Info() = {};
  GameDataManager::SaveAll();
}

void ZIZShopManager::SetLotteryNum(int count) {
  Info().lotteryNum = count;
  GameDataManager::SaveAll();
}

void ZIZShopManager::SetRewardState(int bits) {
  Info().rewardState = bits;
  GameDataManager::SaveAll();
}

}  // namespace game

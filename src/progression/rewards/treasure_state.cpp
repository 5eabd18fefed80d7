/*
 * Turns gift and lottery ids into items for the player. Gifts are looked up, converted by
 * JudgeDebrisExchange and then granted at once or after a choice in the alert popup. Lotteries go
 * two ways: TryOpenGameLotteys queues chests to be opened on screen, while TryOpenGameLottey draws
 * and grants immediately. The immediate draw goes through GetGameLotteyRandomRewards, which asks
 * WeightRandomGroup for one prize per group.
 */
#include "progression/rewards/treasure_state.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "data/config/shop_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "engine/geometry/random.h"
#include "engine/platform/log.h"
#include "engine/text/format.h"
#include "popups/alert_state.h"
#include "popups/ziz_shop_lottery_state.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

using engine::Format;

void TreasureState::TryOpenGameGift(int giftId, CommonRewardUIType uiType, engine::Delegate<void()> onGranted) {
  const GameGift* gift = GameGiftMgr::Find(giftId);
  if (!gift) throw std::out_of_range(Format("GameGift 礼包表不存在该数据 Id={0}", giftId));
  // Converted once, so the list that is shown and the list that is granted are the same.
  const ItemPairs rewards = Items().JudgeDebrisExchange(gift->rewards);
  AlertState& popups = gameStateManager->StateOf<AlertState>();
  // Counts the entries after the exchange. With a rewardCnt of 2, three entries open the choice,
  // and a single one falls through to the branch below.
  if (gift->rewardType == GameGift::kChosen && int(rewards.size()) >= gift->rewardCnt) {
    // Captures onGranted by value, since the choice may arrive after this call has returned.
    auto onChosen = [this, onGranted](const ItemPairs& chosen) { OnSelectedGameGift(chosen, onGranted); };
    popups.ShowSelectReward(gift->rewardCnt, rewards, {this, onChosen});
  } else if (gift->rewardType == GameGift::kFixed || gift->rewardType == GameGift::kChosen) {
    // With too few to choose from he gets all of them.
    if (onGranted) onGranted();
    popups.ShowReward(rewards, uiType, true);
    Items().AddItems(rewards, Reason::FixedGift);
  }
}

void TreasureState::OnSelectedGameGift(const ItemPairs& chosen, const engine::Delegate<void()>& onGranted) {
  if (onGranted) onGranted();
  Items().AddItems(chosen, Reason::SelectedGift);
  // The choice comes later than the call that opened the gift, so its caller can't save for it.
  // Saving after the callback and AddItems covers the changes of both.
  GameDataManager::SaveAll();
  gameStateManager->StateOf<AlertState>().ShowReward(chosen, CommonRewardUIType::CommonPanel, true);
}

void TreasureState::TryOpenGameLotteys(const std::vector<int>& lotteryIds, Completion onQueueComplete,
                                       const Value& data) {
  ZIZShopLotteryState& chests = gameStateManager->StateOf<ZIZShopLotteryState>();
  // Returns before the callback is stored, so with no box at all it isn't called.
  if (lotteryIds.empty() && !chests.HasChests()) return;
  chests.SetQueueComplete(std::move(onQueueComplete), data);
  for (int id : lotteryIds) gameStateManager->StateOf<AlertState>().ShowOpenLotteryBox(id);
  // No new box was queued, but some still wait from before, so their state is entered directly.
  if (lotteryIds.empty()) ChangeState(&chests);
  GameDataManager::SaveAll();
}

void TreasureState::TryOpenGameLotteys(int lotteryId, int count, Completion onQueueComplete, const Value& data) {
  // A negative count would become a huge size_t, hence the clamp to 0. Id 7 with count 3 becomes
  // {7, 7, 7}.
  TryOpenGameLotteys(std::vector(size_t(std::max(count, 0)), lotteryId), std::move(onQueueComplete), data);
}

void TreasureState::TryOpenGameLottey(int lotteryId, int count, Reason reason, bool merge) {
  const ItemPairs drawn = TryOpenGameLottey(std::vector(size_t(std::max(count, 0)), lotteryId), reason, merge);
  gameStateManager->StateOf<AlertState>().ShowReward(drawn, CommonRewardUIType::BoxPanel, true);
}

ItemPairs TreasureState::TryOpenGameLottey(const std::vector<int>& lotteryIds, Reason reason, bool merge) {
  ItemPairs drawn;
  for (int id : lotteryIds) {
    for (const ItemPair& reward : GetGameLotteyRandomRewards(id)) {
      // A pair is an item id and its count. With merge, {5, 10} and {5, 20} become {5, 30};
      // without it both stay.
      const auto same = std::ranges::find(drawn, reward[0], [](const ItemPair& pair) { return pair[0]; });
      if (merge && same != drawn.end())
        (*same)[1] += reward[1];
      else
        drawn.push_back(reward);
    }
  }
  // Comes after merging, so the exchange sees the summed counts, and the returned list is exactly
  // what was granted.
  ItemPairs granted = Items().JudgeDebrisExchange(drawn);
  Items().AddItems(granted, reason);
  return granted;
}

ItemPairs TreasureState::GetGameLotteyRandomRewards(int lotteryId) {
  ItemPairs drawn;
  const GameLottey* lottery = GameLotteyMgr::Find(lotteryId);
  if (!lottery) {
    engine::LogWarning(Format("GameLottey 宝箱表不存在该数据 Id={0}", lotteryId));
    return drawn;
  }
  // The two lists run in parallel: cnt[i] holds the amount range for groups[i].
  if (lottery->groups.size() != lottery->cnt.size()) {
    engine::LogWarning(Format("GameLottey 宝箱表错误 cnt与groups长度不一致 ID={0}", lotteryId));
    return drawn;
  }
  for (size_t i = 0; i < lottery->groups.size(); ++i) {
    const std::vector<int>& range = lottery->cnt[i];
    if (range.size() != 2) {
      engine::LogWarning(Format("GameLottey 宝箱表错误 cnt[i].Length!=2 ID={0}", lotteryId));
      // Ends the draw at the first bad range but keeps the prizes of the groups before it.
      break;
    }
    const GameCage* prize = WeightRandomGroup(lottery->groups[i]);
    if (!prize) continue;
    const int amount = engine::Random::Shared().Range(range[0], range[1]);
    // The prize's amount is a percentage of the drawn one, rounded up: 3 at 50 gives 1.5, so 2
    // items.
    const int count = int(std::ceil(float(amount) * float(prize->amount) / 100));
    if (count != 0) {
      drawn.push_back({prize->itemId, count});
    } else {
      engine::LogWarning(Format("宝箱奖励物品数量为0 :: GameLotteyId={0} groupId={1} itemId={2}", lotteryId,
                                prize->groupId, prize->itemId));
    }
  }
  return drawn;
}

const GameCage* TreasureState::WeightRandomGroup(int groupId) {
  const auto prizes = GameCageMgr::OfType(groupId);
  int total = 0;
  for (const GameCage& prize : prizes) total += prize.weight;
  // Walks the weights until the lot falls inside one. With weights 10, 30 and 60, a lot of 35
  // passes the first, becomes 25 and picks the second. A prize of weight 0 isn't picked, as the
  // lot doesn't drop below 0.
  int lot = engine::Random::Shared().Range(0, total);
  for (const GameCage& prize : prizes) {
    if (lot < prize.weight) return &prize;
    lot -= prize.weight;
  }
  return nullptr;
}

}  // namespace game

#pragma once
#include <vector>

#include "data/config/table.h"
#include "data/enums.h"
#include "shell/states/base_game_state.h"
#include "shops/enums.h"

namespace game {

struct GameCage;

// Opens gifts and lottery boxes for other features; it is never entered itself. A gift (GameGift) is a fixed list, or
// one to choose from. A lottery (GameLottey) draws one item from each of its weighted groups (GameCage).
// What is granted within a call is saved by the caller, together with the price or the claim.
class TreasureState : public BaseGameState {
 public:
  using Reason = GameItemChangedReason;
  using Completion = engine::Delegate<void(const Value&)>;

  using BaseGameState::BaseGameState;

  // Shows and grants; throws for an unknown gift. `onGranted` isn't called when the player cancels his choice.
  void TryOpenGameGift(int giftId, CommonRewardUIType uiType, engine::Delegate<void()> onGranted = {});
  void OnSelectedGameGift(const ItemPairs& chosen, const engine::Delegate<void()>& onGranted = {});

  // A chest for each box, one after the other; then the callback gets `data`. Boxes that still wait open, too;
  // nothing happens without any.
  void TryOpenGameLotteys(const std::vector<int>& lotteryIds, Completion onQueueComplete, const Value& data = {});
  void TryOpenGameLotteys(int lotteryId, int count, Completion onQueueComplete, const Value& data = {});

  // Draws and grants at once. merge: equal items become one pair. The forms with one id also show what was drawn.
  ItemPairs TryOpenGameLottey(const std::vector<int>& lotteryIds, Reason reason, bool merge);
  void TryOpenGameLottey(int lotteryId, int count, Reason reason, bool merge);
  void TryOpenGameLottey(int lotteryId, Reason reason) { TryOpenGameLottey(lotteryId, 1, reason, false); }

  // The draw alone. What is wrong in the tables is a warning, and gives fewer items or none.
  static ItemPairs GetGameLotteyRandomRewards(int lotteryId);
  static const GameCage* WeightRandomGroup(int groupId);  // null when the group has no weight
};

}  // namespace game

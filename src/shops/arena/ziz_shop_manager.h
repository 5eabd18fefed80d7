#pragma once
#include "data/config/shop_tables.h"
#include "data/config/table.h"
#include "engine/objects/object.h"

namespace game {

// The arena's shop: draws for the arena's coin, and milestones that so many draws have earned. When the last of them
// is claimed the count begins again. The root owns it; its numbers stand in the save record.
class ZIZShopManager : public engine::Object {
 public:
  static constexpr int kCoinItem = 5;

  static const ZIZShopData& GetZIZShopData(int id);  // these two throw for an unknown id
  static const ZIZShopRewardData& GetZIZShopRewardData(int id);

  int LotteryNum() const;
  bool CanAfford(int configId) const;
  ItemPairs TryLottery(int configId);  // pays, draws and grants; nothing when he can't pay

  bool IsRewardReceived(int id) const;
  bool CanReceiveReward(int id) const;
  ItemPairs TryReceiveReward(int id);  // nothing when it can't be claimed
  bool CheckAllReceived(int exceptId) const;
  void ResetLotteryInfo();
  void SetLotteryNum(int count);
  void SetRewardState(int bits);
};

}  // namespace game

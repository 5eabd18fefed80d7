#pragma once
// The vocabulary of popups, chests and shops.
#include "engine/content/enum_names.h"

namespace game {

ENUM(CommonRewardUIType, BoxPanel, CommonPanel)      // the reward popup's look: with an open box, or with the friends
ENUM(RewardVideoType, None, Sign, Mail, EndlessBox)  // where its rewards came from; this decides what its video gives
ENUM(OpenBoxType, little = 1, middle, big)           // the size of a chest: the quality of its item
ENUM(ShopLotteryType, Once = 1, Five)                // rows of ZIZShopData

}  // namespace game

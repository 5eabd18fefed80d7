#pragma once
// Tables of shops, the arena, gifts and lottery boxes.
#include <string>

#include "data/config/table.h"

namespace game {

struct PayConfig {
  int Id = 0, Type = 0;
  std::string Title;
  ItemPairs Goods;
  int Price = 0;  // CNY
  bool IsDiscount = false;
  int DiscountPrice = 0;
  std::string ShowPrice, SpriteName, IapId;
  DESCRIBE(Id, Type, Title, Goods, Price, IsDiscount, DiscountPrice, ShowPrice, SpriteName, IapId)
  static constexpr const char* kGroup = "Type";
};

struct MallGoods {
  int Id = 0;
  ItemPairs goods;
  int moneyType = 0;
  double oldPrice = 0, moneyPrice = 0;
  int goodArea = 0;
  std::string goodTime;  // when a gift bag's offer ends
  int ColdTime = 0, LimitNumEveryDay = 0, limiteNum = 0;
  std::string goodTitle;
  std::vector<int> goodShow, goodDiss;
  double goodOff = 0;  // 0.8: a fifth off
  std::vector<int> cageSolution, refreshTime;
  int cageFree = 0, cageAdver = 0, bgId = 0, payId = 0;
  std::string icon;
  DESCRIBE(Id, goods, moneyType, oldPrice, moneyPrice, goodArea, goodTime, ColdTime, LimitNumEveryDay, limiteNum,
           goodTitle, goodShow, goodDiss, goodOff, cageSolution, refreshTime, cageFree, cageAdver, bgId, payId, icon)
};

struct ZIZShopData {
  int Id = 0;
  int Num = 0;  // lotteries for one purchase
  ItemPair Cost;
  int LotteryId = 0, ExtraLotteryId = 0;
  DESCRIBE(Id, Num, Cost, LotteryId, ExtraLotteryId)
};

struct ZIZShopRewardData {
  int Id = 0;
  int Num = 0;  // lotteries drawn in all
  ItemPairs Rewards;
  DESCRIBE(Id, Num, Rewards)
};

// The first row that fits a rank counts. MaxRank 0: all from MinRank on.
struct GameRank {
  int Id = 0, MinRank = 0, MaxRank = 0;
  ItemPairs Rewards;
  ItemPair ExtraReward;
  DESCRIBE(Id, MinRank, MaxRank, Rewards, ExtraReward)
};

struct GameGift {
  static constexpr int kFixed = 1, kChosen = 2;  // all of the rewards; the player chooses rewardCnt of them
  int Id = 0;
  int rewardType = 0;
  int rewardCnt = 0;
  ItemPairs rewards;
  std::string name;
  DESCRIBE(Id, rewardType, rewardCnt, rewards, name)
};

struct GameLottey {
  int Id = 0;
  std::vector<int> groups;            // one draw from each
  std::vector<std::vector<int>> cnt;  // [from, below] of the amount, for each group
  DESCRIBE(Id, groups, cnt)
};

struct GameCage {
  int Id = 0, groupId = 0, itemId = 0, weight = 0;
  int amount = 0;  // percent of the drawn amount
  DESCRIBE(Id, groupId, itemId, weight, amount)
  static constexpr const char* kGroup = "groupId";
};

struct SignInData {
  int Id = 0, index = 0;
  ItemPairs award;
  std::string icon;
  int iconNum = 0;
  DESCRIBE(Id, index, award, icon, iconNum)
};

// Kept for the document's sake; nothing reads these.
struct GameDivision {
  int Id = 0, rankID = 0, rankScroll = 0, rankCup = 0;
  std::string rankWord, rankSword, rankPath, rankSpath;
  double rankRed = 0, rankDamp = 0;
  DESCRIBE(Id, rankID, rankScroll, rankCup, rankWord, rankSword, rankPath, rankSpath, rankRed, rankDamp)
};
struct GameList {
  int Id = 0, listSeat = 0, listReward = 0;
  DESCRIBE(Id, listSeat, listReward)
};
struct StrengthBuyData {
  int Id = 0, Count = 0;
  ItemPair Cost;
  int StrengthNum = 0;
  DESCRIBE(Id, Count, Cost, StrengthNum)
};
struct NewPlayerGift {
  int Id = 0, GiveJade = 0, GiveCoin = 0, GiveTicket = 0, OldPrice = 0, NewPrice = 0;
  DESCRIBE(Id, GiveJade, GiveCoin, GiveTicket, OldPrice, NewPrice)
};

using PayConfigMgr = Table<PayConfig>;
using MallGoodsMgr = Table<MallGoods>;
using ZIZShopDataMgr = Table<ZIZShopData>;
using ZIZShopRewardDataMgr = Table<ZIZShopRewardData>;
using GameRankMgr = Table<GameRank>;
using GameGiftMgr = Table<GameGift>;
using GameLotteyMgr = Table<GameLottey>;
using GameCageMgr = Table<GameCage>;
using SignInDataMgr = Table<SignInData>;
using GameDivisionMgr = Table<GameDivision>;
using GameListMgr = Table<GameList>;
using StrengthBuyDataMgr = Table<StrengthBuyData>;
using NewPlayerGiftMgr = RecordTable<NewPlayerGift>;

}  // namespace game

#include <gtest/gtest.h>

#include <limits>

#include "data/config/mission_tables.h"
#include "test_data.h"

namespace game {
namespace {

using R = GameItemChangedReason;

// The events that the inventory fires, as they come: "-10095:500001".
class Heard : public engine::Object {
 public:
  Heard() {
    for (int id : {-10088, -10090, -10094, -10095, -20004, -20005}) {
      Main::Instance().eventBus->AddListener(id, {this, [this, id](const engine::Value& data) {
                                                    text += std::to_string(id) + ":" + data.ToText() + " ";
                                                  }});
    }
  }
  std::string Take() { return std::exchange(text, {}); }
  std::string text;
};

TEST(Items, CurrenciesStayWithinTheirLimits) {
  TestData game;
  game.EnterGame();
  RZItemMgr& items = game.Items();
  GameItemsData& gold = *GameItemsDataMgr::Find(2);
  struct {
    int balance, limit, change, left;
  } cases[] = {
      {900, 1000, 500, 1000},
      {900, -1, 500, 1400},
      {30, -1, -50, 30},
      {50, -1, -50, 0},
      {1500, 1000, 1, 1500},  // what one has stays
      {2147483000, -1, 2000, std::numeric_limits<int>::max()},
  };
  for (auto& c : cases) {
    items.GetItemInfo(2).Count = c.balance;
    gold.num = c.limit;
    items.AddCurrency(ItemType::Gold, c.change, R::Endless);
    EXPECT_EQ(items.GetCurrency(ItemType::Gold), c.left) << c.balance << " and " << c.change;
  }
}

TEST(Items, ChangesAreAnnouncedAndRefusedOnesAreNot) {
  TestData game;
  game.EnterGame();
  Heard heard;
  game.Items().AddCurrency(ItemType::Gold, 5, R::Endless);
  EXPECT_EQ(heard.Take(), "-10088: -10090:Gold -10095:2 -20004: -20005: ");
  EXPECT_TRUE(game.Items().AddItems(500001, 2, R::Endless));
  EXPECT_EQ(heard.Take(), "-10088: -10095:500001 ");
  EXPECT_FALSE(game.Items().SubItems(500001, 3, R::StrengthenWeapon));
  game.Items().SubCurrency(ItemType::Gems, 1000, R::SaveMe);
  game.Items().AddCurrency(ItemType::Gems, 0, R::SaveMe);
  EXPECT_EQ(heard.Take(), "");
  game.Items().AddItems(4, 7, R::Endless);
  EXPECT_EQ(heard.Take(), "-10088: -10094:Exp ");
}

TEST(Items, TicketsAreOneStackWhateverTheWay) {
  TestData game;
  game.EnterGame();
  game.Items().AddCurrency(ItemType::Ticket, 2, R::Video);
  game.Items().AddItems(6, 1, R::BuyTicket);
  EXPECT_EQ(game.Items().GetCurrency(ItemType::Ticket), 6);
  EXPECT_TRUE(game.Items().JudgeCurrencyEnnough(ItemType::Ticket, 6));
}

TEST(Items, AReceivedSkinIsWornAndOpensItsSuit) {
  TestData game;
  game.EnterGame();
  ViVivorSkinMgr& skins = game.Skins();
  auto state = [&](int id) { return skins.GetSkinInfoTypeBySkinId(id); };
  EXPECT_EQ(state(800003), SkinInfoType::CantUnlock) << "a chapter gives it";
  EXPECT_EQ(state(800011), SkinInfoType::Unlocking);
  EXPECT_EQ(state(800012), SkinInfoType::CantUnlock);
  game.Items().AddCurrency(ItemType::Clothes, 1, R::BuySkin, 800011);
  EXPECT_EQ(skins.GetCurWearingSkin(), 800011);
  EXPECT_EQ(state(800001), SkinInfoType::Unlocked);
  EXPECT_EQ(state(800012), SkinInfoType::Unlocking);
  EXPECT_TRUE(game.Items().CheckIsHaveItemById(800011));
  game.Close();
  game.Start();
  game.EnterGame();
  EXPECT_EQ(game.Skins().GetHasSkins(), (std::vector<int>{800001, 800011}));
}

TEST(Items, SkinsAreForSaleAsSoonAsTheTablesSellThem) {
  TestData game;
  game.EnterGame();
  ViVivorSkinMgr& skins = game.Skins();
  constexpr int kEventSkin = 800041;
  EXPECT_EQ(skins.GetSkinInfoTypeBySkinId(kEventSkin), SkinInfoType::CantUnlock);
  for (SpecialEventReward& reward : SpecialEventRewardMgr::List())
    if (reward.RewardId == kEventSkin) reward.RewardId = 2;
  std::erase_if(NetMgr::Instance().m_body->skinInfo, [](const SkinInfo& skin) { return skin.id == 800012; });
  game.Items().AddCurrency(ItemType::Clothes, 1, R::BuySkin, 800011);
  EXPECT_TRUE(skins.IsForSale(800012)) << "new in the tables, in a suit whose first skin he has";
  EXPECT_FALSE(skins.IsForSale(kEventSkin)) << "no event gives it any more, but it has no price";
  skin_configMgr::Find(kEventSkin)->priceType = int(ItemType::Token);
  skins.RefreshSkin();
  EXPECT_TRUE(skins.IsForSale(kEventSkin));
}

TEST(Items, ThreeOfAKindMakeTheNext) {
  TestData game;
  game.EnterGame();
  RZItemMgr& items = game.Items();
  items.AddItems(510001, 2, R::Endless);
  items.OnChangeItemByCompositeEquip(510001, 510002);
  EXPECT_EQ(items.GetItemInfo(510001).Count, 2);
  items.AddItems(510001, 1, R::Endless);
  EXPECT_THROW(items.OnChangeItemByCompositeEquip(510001, 12345), std::out_of_range);
  items.OnChangeItemByCompositeEquip(510001, 510002);
  EXPECT_EQ(items.GetItemInfo(510001).Count, 0);
  EXPECT_EQ(items.GetItemInfo(510002).Count, 1);
  EXPECT_EQ(items.GetItemEquipInfos().size(), 2u);
}

TEST(Items, BadPairsChangeNothing) {
  TestData game;
  game.EnterGame();
  EXPECT_THROW(game.Items().AddItems(ItemPair{2, 5, 1}, R::Endless), std::invalid_argument);
  EXPECT_THROW(game.Items().JudgeItemEnnough(ItemPair{2}), std::invalid_argument);
  EXPECT_THROW(game.Items().AddItems(424242, 1, R::Endless), std::out_of_range);
  EXPECT_EQ(game.Items().GetCurrency(ItemType::Gold), 500);
}

TEST(Items, AStackKeepsItsPlaceWhileOthersAreAdded) {
  TestData game;
  game.EnterGame();
  ItemInfo& gold = game.Items().GetItemInfo(2);
  for (int id = 1000; id < 3000; ++id) game.Items().GetItemInfo(id);
  EXPECT_EQ(&gold, &game.Items().GetItemInfo(2));
}

}  // namespace
}  // namespace game

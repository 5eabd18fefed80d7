// Item cells and their tips, the balances at the top, weapons and attributes.
#include "allocations.h"
#include "characters/grades/vi_vivor_mgr.h"
#include "characters/items/item_node.h"
#include "characters/items/player_attribute_manager.h"
#include "characters/items/top_currency.h"
#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "home/builder/builder_manager.h"
#include "shell/lists/cells.h"
#include "shell/overlays/top_panel.h"
#include "shell/text/image_text_controller.h"
#include "shops/popup_game.h"

namespace game {
namespace {

constexpr int kTokens = 1;
constexpr int kGold = 2;
constexpr int kNeedle = 600002;

class Items : public PopupGame {
 protected:
  template <class Widget>
  Widget& Show(const char* path) {
    return AddCell<Widget>(Main::MainUI(), *engine::Resources::Load<engine::SceneObject>(path));
  }
  static ViVivorWeaponMgr& Weapons() { return *Main::Instance().viVivorMgr->Weapon; }
  static int Shown(const std::string& currency) {
    return std::stoi(Player::TextOf("top_panel/" + currency + "/Amount"));
  }
};

TEST_F(Items, ATapOnACellOpensTipsWithARowForEachAttribute) {
  auto& cell = Show<ItemNode>("widgets/item_cell");
  cell.Init(520001, 3, true);
  const auto spriteOf = [](const char* path) { return Player::Find(path)->Get<engine::Image>()->GetSprite()->Name(); };
  EXPECT_EQ(spriteOf("item_cell/m_ItemLVImage"), "Frame1");
  EXPECT_EQ(spriteOf("item_cell/m_IconImage"), "KneePad1");
  EXPECT_EQ(Player::TextOf("item_cell/m_CountText"), "3");
  for (int opening = 0; opening < 2; ++opening) {
    player.Tap("item_cell");
    EXPECT_EQ(Player::TextOf("ItemShowTips/m_NameText"), "棉布护膝");
    EXPECT_EQ(Player::TextOf("ItemShowTips/m_LvText"), "(普通)");
    EXPECT_EQ(Player::Find("m_PropertyList")->ChildCount(), 2u);
    EXPECT_EQ(Player::TextOf("Attribute[2]"), "• 护盾时间 +1秒");
    Player::Find("ItemShowTips/m_CloseButton")->Get<engine::Button>()->Click();
  }
  cell.Init(kGold, 3, true);
  player.Tap("item_cell");
  EXPECT_TRUE(Player::Find("ItemShowTips"));
  EXPECT_FALSE(Player::Find("m_PropertyList"));
}

TEST_F(Items, ACellsHandlerTakesThePlaceOfTheTips) {
  auto& cell = Show<ItemNode>("widgets/item_cell");
  int tapped = 0;
  cell.Init(kGold, 3, true);
  cell.SetClickAction({&cell, [&](ItemNode& node) { tapped = node.ItemId(); }});
  player.Tap("item_cell");
  EXPECT_EQ(tapped, kGold);
  EXPECT_FALSE(Player::Find("ItemShowTips"));
}

TEST_F(Items, WhenACellShowsItsCount) {
  const struct {
    int count;
    bool equipped;
    FramIconBgType frame;
    const char* label;
  } cases[] = {{0, false, FramIconBgType::Default, "0"},
               {0, false, FramIconBgType::Fashion, ""},
               {2, true, FramIconBgType::Default, ""},
               {2, true, FramIconBgType::Fashion, "2"}};
  auto& cell = Show<ItemNode>("widgets/item_cell");
  for (const auto& c : cases) {
    cell.Init(510001, c.count, false, c.equipped, c.frame);
    EXPECT_EQ(Player::TextOf("item_cell/m_CountText"), c.label);
    EXPECT_EQ(Player::Find("m_IsEquippedGO") != nullptr, c.equipped);
  }
  EXPECT_THROW(cell.InitItemInfo({kGold}, true), std::invalid_argument);
}

TEST_F(Items, AGainCountsUpAfterASecondAndSpendingShowsAtOnce) {
  auto& panel = Show<TopPanel>("widgets/top_panel");
  Wait(2);
  const int gold = Count(kGold);
  Give(kGold, 100);
  Frames(58);
  EXPECT_EQ(Shown("Gold"), gold);
  Frames(5);
  const int early = Shown("Gold");
  Frames();
  EXPECT_GT(early, gold);
  EXPECT_EQ(Shown("Gold"), early + 5);
  Frames(18);
  EXPECT_EQ(Shown("Gold"), gold + 100);
  Give(kGold, -30);
  Frames();
  EXPECT_EQ(Shown("Gold"), gold + 70);

  const int64_t before = AllocationsSoFar();
  panel.FrameTick();
  EXPECT_EQ(AllocationsSoFar(), before);
}

TEST_F(Items, ACountBeginsAfterASecondAlsoWhenTheLastOneWasLeftWaiting) {
  auto& panel = Show<TopPanel>("widgets/top_panel");
  const int gold = Count(kGold);
  Give(kGold, 100);
  Wait(0.8);
  panel.Node().SetActive(false);
  Give(kGold, 100);
  panel.Node().SetActive(true);
  Wait(0.8);
  EXPECT_EQ(Shown("Gold"), gold + 100);
}

TEST_F(Items, WhatIsSpentWhereNoPanelIsDoesNotCountUpAgain) {
  auto& panel = Show<TopPanel>("widgets/top_panel");
  Wait(2);
  panel.Node().SetActive(false);
  const int gold = Count(kGold);
  Give(kGold, -200);
  Give(kTokens, -1);
  Give(kGold, 100);
  panel.Node().SetActive(true);
  Frames();
  EXPECT_EQ(Shown("Gold"), gold - 200);
  Wait(2);
  EXPECT_EQ(Shown("Gold"), gold - 100);
}

TEST_F(Items, AGainCountsUpEquallyFastInAnyFrameRate) {
  Show<TopPanel>("widgets/top_panel");
  Wait(2);
  for (int rate : {20, 60, 144}) {
    const int before = Count(kGold);
    Give(kGold, 100);
    for (int i = 0; i < rate * 6 / 5; ++i) Running().Frame(1.0 / rate);
    EXPECT_NEAR(Shown("Gold"), before + 60, 15) << rate << " frames a second";
    Wait(1);
  }
}

TEST_F(Items, TheFirstCurrencyToArriveEndsTheCount) {
  Show<TopPanel>("widgets/top_panel");
  Wait(2);
  Give(kGold, 7);
  Give(kTokens, 200);
  Frames(69);
  EXPECT_EQ(Shown("Token"), Count(kTokens));
}

TEST_F(Items, TheLevelSelectsBalancesFollowTheChosenItem) {
  Show<TopCurrency>("widgets/top_currency").SetViewToItem(500001);
  Give(500001, 4);
  Give(kGold, 9);
  const auto valueOf = [](const char* path) {
    return Player::Find(path)->Get<ImageTextController>()->GetCurrentValue();
  };
  EXPECT_EQ(valueOf("ilb_item"), 4);
  EXPECT_EQ(valueOf("ilb_gold"), Count(kGold));
}

TEST_F(Items, TheLevelSelectCountsAGainWhenItHasFlownToTheBalances) {
  const auto shown = [] { return Player::Find("GameLevel/ilb_gold")->Get<ImageTextController>()->GetCurrentValue(); };
  const int gold = Count(kGold);
  player.Open("GameLevel", {});
  player.Open("NoConnection", {});
  Give(kGold, 100);
  Frames();
  EXPECT_EQ(shown(), gold);
  player.Press(engine::Key::Escape);
  EXPECT_TRUE(Player::Find("GameLevel/coinBlock"));
  EXPECT_EQ(shown(), gold);
  player.Open("RZShopState", {});  // hides it while they are leaving
  Wait(1);
  player.Open("GameLevel", {});
  Wait(3);
  EXPECT_FALSE(Player::Find("GameLevel/coinBlock"));
  EXPECT_EQ(shown(), gold + 100);
  Give(kGold, -50);
  Frames();
  EXPECT_EQ(shown(), gold + 50);
}

TEST_F(Items, AWeaponItemUnlocksItsWeaponOnceAndForGood) {
  Give(kNeedle, 2);
  Restart();
  EnterHub();
  EXPECT_EQ(Count(kNeedle), 0);
  ASSERT_EQ(Weapons().TotalHasWeaponCnt(), 1);
  EXPECT_EQ(Weapons().GetWeaponInfo(kNeedle)->Level, 1);
  EXPECT_TRUE(Weapons().IsNew(kNeedle));
}

TEST_F(Items, OneWeaponIsWornAndGrowsToItsLastLevel) {
  ViVivorWeaponMgr& weapons = Weapons();
  const int ruler = ViVivorWeaponMgr::GetDefaultWeaponId();
  EXPECT_FALSE(weapons.StrengthenWeapon(kNeedle));
  weapons.SetWearingWeapon(kNeedle);
  EXPECT_EQ(weapons.GetWeaponAtk(), 0);
  EXPECT_FALSE(weapons.HaveNewWeaponItem(kNeedle));
  Give(kGold, 100000);
  EXPECT_TRUE(weapons.HaveNewWeaponItem(kNeedle));

  weapons.UnlockWeapon(ruler, false);
  weapons.UnlockWeapon(kNeedle, true);
  weapons.SetWearingWeapon(ruler);
  weapons.SetWearingWeapon(kNeedle);
  EXPECT_FALSE(weapons.GetWeaponInfo(ruler)->IsWearing);
  EXPECT_FALSE(weapons.IsNew(kNeedle));
  EXPECT_FALSE(weapons.CheckStrengthenWeaponItem(kNeedle)) << "it lacks the material";
  for (int material : {500001, 500002, 500003}) Give(material, 1000);
  while (weapons.CheckStrengthenWeaponItem(kNeedle)) weapons.StrengthenWeapon(kNeedle);
  EXPECT_TRUE(weapons.IsMax(kNeedle));
  EXPECT_EQ(weapons.GetWeaponAtk(), ViVivorWeaponMgr::GetWeaponConfig(kNeedle)->atkMax);
}

TEST_F(Items, EachRepairAddsAHundredPercentToTheScore) {
  const PlayerAttributeManager& attributes = *Main::Instance().playerAttributeManager;
  EXPECT_EQ(attributes.GetDisplayScorrAdd(), "100%");
  for (int attraction : {0, 0, 1}) Main::Instance().builderManager->BuilderLogic->UpgradeLevel(0, attraction);
  EXPECT_EQ(attributes.ScoreAdd(), 400);
  EXPECT_EQ(attributes.ScoreMultiplierAdd(), 4);
}

}  // namespace
}  // namespace game

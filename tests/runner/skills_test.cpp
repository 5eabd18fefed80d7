// The offer of skills at the start of a run: what is drawn, what it costs and what it does.
#include <gtest/gtest.h>

#include <set>

#include "data/config/run_tables.h"
#include "data/config/tables.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/image.h"
#include "engine/interface/slider.h"
#include "engine/interface/text.h"
#include "engine/objects/time.h"
#include "engine/platform/desk_device.h"
#include "foundation/events/common_events.h"
#include "publisher/sdk/rz_sdk.h"
#include "publisher/sdk_center_manager.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/rz_game_manager.h"
#include "runner/powers/buff_ui_controller.h"
#include "runner/powers/runner_skill_manager.h"
#include "runner/powers/skills/runner_skill_item.h"
#include "runner/raccoon_run.h"
#include "shell/fc_event_bus.h"

namespace game {
namespace {

struct SkillRun : RaccoonRun {
  SkillRun() {
    SetPurse(0);
    Offer().OpenView(RunnerSkillManager::kRunStartGroup);
    Frames(30);  // the cards come in
  }
  void SetPurse(int amount) {
    for (ItemType currency : {ItemType(1), ItemType(2)})
      items.RefreshItemCount(RZItemMgr::GetCurrencyData(currency).Id, amount);
  }
  static const SkillData& Row(SkillType type) {
    for (const SkillData& row : SkillDataMgr::List())
      if (row.funType == type) return row;
    throw std::runtime_error("no such skill");
  }
  void Toggle(SkillType type) {
    Player::Find("Runner/Card1")->Get<RunnerSkillItem>()->Init(Row(type));
    player.Tap("Runner/Card1");
  }
  void ToggleTheOneForAVideo() {
    hero->GodMode = true;
    Until([] { return SdkCenterManager::Instance().CheckIsHaveViedoCache(); }, 20);
    Offer().Close();
    Offer().OpenView(RunnerSkillManager::kRunStartGroup);
    Toggle(SkillType::Sprint);
  }
  float WaitForTheOffer() {
    return Until([] { return !Player::Find("Runner/Offer"); }, 6);
  }
  void Take(SkillType type) {
    items.RefreshItemCount(Row(type).ItemId, 1);
    Toggle(type);
    WaitForTheOffer();
    EXPECT_FALSE(items.JudgeItemEnnough(Row(type).ItemId, 1));
  }
  int Left(SkillType type) { return items.GetCurrency(ItemType(Row(type).costType)); }

  RZItemMgr& items = *Main::Instance().rzItemMgr;
  RunnerSkillManager& skills = *Main::Instance().runnerSkillManager;
};

TEST(Skills, ThreeDifferentOnesAreDrawnAndNeverHeal) {
  SkillRun test;
  std::set<SkillType> seen;
  for (int i = 0; i < 200; ++i) {
    const auto drawn = test.skills.WeightRandomGroup(RunnerSkillManager::kRunStartGroup);
    ASSERT_EQ(std::set(drawn.begin(), drawn.end()).size(), 3u);
    for (const SkillData* skill : drawn) seen.insert(skill->funType);
  }
  EXPECT_EQ(seen.size(), 7u);
  EXPECT_FALSE(seen.contains(SkillType::Heal));
  EXPECT_TRUE(test.skills.WeightRandomGroup(5).empty());
}

// As a download that comes while the game runs.
TEST(Skills, NewerTablesChangeTheOffer) {
  TestGame game;
  game.EnterHub();
  engine::Json tables = ShippedTables();
  engine::Json& skills = *tables.Find("DefaultGridConfiguration")->Find("SkillData")->Find("SkillData");
  for (engine::Json& row : skills.GetItems()) row.Set("costNum", 777);
  ASSERT_TRUE(InstallTables(tables, "test"));
  Main::Instance().eventBus->FireEvent(CommonEvents::RZ_FILE_CONFIG_DOWN_FINISH);
  for (const SkillData* skill :
       Main::Instance().runnerSkillManager->GetSkillDatas(RunnerSkillManager::kRunStartGroup, true))
    EXPECT_EQ(skill->costNum, 777);
}

TEST(Skills, ThoseThatLastShowTheirCardsPicture) {
  const std::pair<SkillType, const char*> cases[] = {{SkillType::Score, "Runner/Skill1/Picture"},
                                                     {SkillType::Gold, "Runner/Skill3/Picture"}};
  for (const auto& [skill, icon] : cases) {
    SkillRun test;
    test.Take(skill);
    EXPECT_EQ(Player::Find(icon)->Get<engine::Image>()->GetSprite(),
              RZItemMgr::GetBuffIconById(SkillRun::Row(skill).ItemId));
  }
}

TEST(Skills, TheToggledOneIsPaidWhenTheTimeIsUp) {
  SkillRun test;
  test.SetPurse(500);
  test.Toggle(SkillType::Shield);
  EXPECT_EQ(test.Left(SkillType::Shield), 500);
  EXPECT_NEAR(test.WaitForTheOffer(), 4.5f, 0.2f);
  EXPECT_EQ(test.Left(SkillType::Shield), 380);
  EXPECT_TRUE(Player::Find("Runner/Shield"));
  EXPECT_FALSE(Main::Instance().RZGameMgr->m_RunnerSkill);
  EXPECT_EQ(test.Errors(), "");
}

TEST(Skills, TooLittleMoneyTakesNothing) {
  SkillRun test;
  test.SetPurse(1);
  test.Toggle(SkillType::AddHp);
  test.WaitForTheOffer();
  EXPECT_EQ(test.Left(SkillType::AddHp), 1);
  EXPECT_FALSE(test.skills.GetSkillState(SkillType::AddHp));
}

TEST(Skills, ACrashClosesTheOfferForNothing) {
  SkillRun test;
  test.SetPurse(500);
  test.Toggle(SkillType::AddHp);
  test.Hit();
  test.Frames(300);
  EXPECT_EQ(test.Left(SkillType::AddHp), 500);
  EXPECT_FALSE(Main::Instance().RZGameMgr->m_RunnerSkill);
}

TEST(Skills, AVideoPaysOnlyWhenItIsWatched) {
  for (const bool watched : {false, true}) {
    SkillRun test;
    test.ToggleTheOneForAVideo();
    test.WaitForTheOffer();
    test.Frames(30);
    EXPECT_EQ(engine::Time::Scale(), 0);
    test.player.Tap(watched ? "DeviceSheet/Accept" : "DeviceSheet/Decline");
    test.Frames(20);
    EXPECT_EQ(engine::Time::Scale(), 1);
    EXPECT_EQ(test.skills.Sprint, watched);
    EXPECT_EQ(Player::State(), "Runner");
    EXPECT_FALSE(Main::Instance().RZGameMgr->m_RunnerSkill);
  }
}

TEST(Skills, ASwipeEndsTheWaitForAVideoWhoseEndIsNeverTold) {
  SkillRun test;
  test.ToggleTheOneForAVideo();
  dynamic_cast<engine::DeskDevice&>(engine::Device::Current()).AnswerNext("showRewardAd", {});
  test.WaitForTheOffer();
  engine::Device::Send(RZSDK::kReceiver, "adStatus", R"({"ad_status": "adShowSuccess", "ad_type": "reward"})");
  test.Frames(12 * 60);
  EXPECT_EQ(engine::Time::Scale(), 0);
  test.player.Swipe("left");
  test.Frames(2);
  EXPECT_EQ(engine::Time::Scale(), 1);
}

TEST(Skills, WithHealthHeSurvivesAHit) {
  SkillRun test;
  EXPECT_FALSE(Player::Find("Runner/HeroHealth"));
  test.Take(SkillType::AddHp);
  test.Frames();
  auto bar = [] { return Player::Find("Runner/HeroHealth/Bar")->Get<engine::Slider>()->Value(); };
  EXPECT_EQ(bar(), 5);
  test.Hit();
  EXPECT_FALSE(test.hero->GameOver);
  EXPECT_EQ(bar(), 4);
}

TEST(Skills, TheOfferWaitsWhileTheRunIsPaused) {
  SkillRun test;
  test.Frames(60);
  test.States().OnAppPause();
  test.Frames(600);
  EXPECT_EQ(Player::State(), "ZIZPause");
  test.States().FireAction(GameAction::Yes);
  EXPECT_NEAR(test.WaitForTheOffer(), 3.5f, 0.2f);
}

TEST(Skills, AttackAddsToHisBlows) {
  SkillRun test;
  const int attack = Main::Instance().runnerAttributeMgr->Attack();
  test.Take(SkillType::AddATK);
  EXPECT_EQ(Main::Instance().runnerAttributeMgr->Attack(), attack + 1);
}

TEST(Skills, GoldCountsMoreAndFractionsCarryOver) {
  SkillRun test;
  test.Take(SkillType::Gold);
  int bonus = 0;
  for (int i = 0; i < 10; ++i) bonus += test.skills.TakeGoldBonus(1);
  EXPECT_EQ(bonus, 5);
}

TEST(Skills, TheStormClearsHisWay) {
  SkillRun test;
  test.Take(SkillType::Storm);
  test.Put<PlaceableObject>("crate", 20);
  test.Frames(120);
  EXPECT_FALSE(test.hero->GameOver);
}

TEST(Skills, TheStormAndItsIconEndTogetherAlsoBehindAPortal) {
  SkillRun test;
  test.Take(SkillType::Storm);
  test.Frames(30);
  test.run->TriggerPortal(test.Data().CurrentWorld.Get(), PortalConfigType::Default, false);
  int blows = 0, shows = 0;
  for (int i = 0; i < 15 * 60; ++i) {
    test.FramesOnAClearRoad(1);
    blows += test.run->IsClearingWithPower();
    shows += BuffUIController::Instance()->IsCounting(BUFFTYPE::STORM) || test.run->IsTeleporting();
  }
  EXPECT_NEAR(blows, shows, 3);
}

TEST(Skills, ARowPaysOnceAndOnlyMarksItsSkill) {
  SkillRun test;
  test.SetPurse(500);
  auto& row = engine::Instantiate(*engine::Resources::Load<engine::SceneObject>("widgets/skills/row"));
  auto& item = *row.Get<RunnerSkillViewItem>();
  item.Init(SkillRun::Row(SkillType::Shield));
  item.OnClickSelect();
  item.OnClickSelect();
  EXPECT_EQ(test.Left(SkillType::Shield), 380);
  EXPECT_FALSE(Player::Find("Runner/Shield"));
  test.skills.SelectAllChosen();
  test.Frames();
  EXPECT_TRUE(Player::Find("Runner/Shield"));
}

}  // namespace
}  // namespace game

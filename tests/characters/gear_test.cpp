// Weapons, mounts, composing, grades, and the features behind the tab bar.
#include "characters/grades/vi_vivor_grade_tutorial_state.h"
#include "characters/grades/vi_vivor_mgr.h"
#include "characters/items/gear_trade.h"
#include "characters/mounts/mount_skill_manager.h"
#include "characters/mounts/mount_ui_controller.h"
#include "characters/weapons/vorod_skill_effect.h"
#include "data/config/mission_tables.h"
#include "data/config/run_tables.h"
#include "data/config/shop_tables.h"
#include "data/config/text_tables.h"
#include "engine/drawing/particle_system.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "home/hub/select_world_panel_ui_controller.h"
#include "progression/guide/vi_vivor_openfun_mgr.h"
#include "runner/core/runner_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/lists/cells.h"
#include "shell/states/game_states.h"
#include "shops/popup_game.h"

namespace game {

namespace {

constexpr int kGold = 2;

class Gear : public PopupGame {
 protected:
  static ViVivorWeaponMgr& Weapons() { return *Main::Instance().viVivorMgr->Weapon; }
  static void SetGold(int gold) { Give(kGold, gold - Count(kGold)); }
  static float FillOf(const char* path) { return Player::Find(path)->Get<engine::Image>()->FillAmount(); }
  template <class Screen>
  Screen& Open(GameStates state) {
    States().ChangeState(state);
    Wait(0.3);
    return *States().CurrentState->uiController->Get<Screen>();
  }
  void Fire(GameAction action, const engine::Value& data = {}) {
    EXPECT_TRUE(States().FireAction(action, data));
    Wait(0.3);
  }
  void OpenWeapons() {
    Open<UIController>(GameStates::Rerur);
    Fire(GameAction::tg_Weapon);
  }
};

TEST_F(Gear, TheWeaponTabGivesTheFirstWeaponAndSellsTheNextForItsExactPrice) {
  constexpr int kNeedle = 600002;
  EXPECT_FALSE(Weapons().GetWearingWeapon());
  OpenWeapons();
  EXPECT_EQ(Player::Find("m_WeaponListRoot/m_Content")->ChildCount(), 5u) << "skins aren't listed";
  SetGold(2999);
  Fire(GameAction::SelectedItem, kNeedle);
  EXPECT_EQ(Weapons().GetWearingWeapon()->Id, ViVivorWeaponMgr::GetDefaultWeaponId());
  player.Tap("m_BuyButton");
  ASSERT_TRUE(WaitForState("AlertDialog"));
  EXPECT_THAT(Player::TextOf("AlertDialog/m_Content"), testing::HasSubstr("换金纽扣×1"));
  EXPECT_EQ(Count(kGold), 2999);

  States().ChangeState(GameStates::Rerur);
  Frames();
  SetGold(3000);
  Fire(GameAction::SelectedItem, kNeedle);
  player.Tap("m_BuyButton");
  EXPECT_TRUE(WaitForState("AlertPrize"));
  EXPECT_EQ(Count(kGold), 0);
  EXPECT_EQ(Weapons().GetWearingWeapon()->Id, kNeedle);
}

TEST_F(Gear, AWornWeaponThatTheTablesHaveNoMoreGivesWayToTheFirst) {
  NetMgr::Instance().m_body->WeaponsInfo = {{.Id = 699999, .Level = 3, .IsWearing = true}};
  OpenWeapons();
  EXPECT_EQ(Weapons().GetWearingWeapon()->Id, ViVivorWeaponMgr::GetDefaultWeaponId());
  EXPECT_FALSE(Weapons().GetWeaponInfo(699999)->IsWearing);
}

TEST_F(Gear, StrengtheningTakesBothPricesOrNeitherAndEndsAtLevelFive) {
  OpenWeapons();
  SetGold(7300);
  player.Tap("m_StrengthenButton");
  ASSERT_TRUE(WaitForState("AlertDialog"));
  EXPECT_EQ(Count(kGold), 7300);
  States().ChangeState(GameStates::Rerur);
  Wait(0.3);
  for (int material : {500001, 500002, 500003}) Give(material, 12);
  for (int level = 1; level < 5; ++level) {
    player.Tap("m_StrengthenButton");
    Wait(0.3);  // a double click pays once
  }
  EXPECT_EQ(Weapons().GetWearingWeapon()->Level, 5);
  EXPECT_EQ(Count(kGold), 0);
  EXPECT_EQ(Count(500001), 0);
  EXPECT_TRUE(Player::Find("m_MaxButton"));
  EXPECT_FALSE(Player::Find("m_CostBgImage"));
}

TEST_F(Gear, FragmentsLowerAMountsPriceButNotBelowNothing) {
  GameItemsData& mount = *GameItemsDataMgr::Find(610001);
  mount.parameter = 1000;
  mount.switchitem = 100;
  auto& screen = Open<MountUIController>(GameStates::Mount);
  screen.mountPreview->InitView(States(), mount);
  Give(mount.composeitem[0], 3);
  EXPECT_EQ(Player::TextOf("m_PriceText"), "700");
  EXPECT_EQ(Player::TextOf("m_ProgressText"), "3/10");
  SetGold(750);
  Fire(GameAction::Buy, engine::Value::Of(mount));
  EXPECT_EQ(Count(kGold), 50);
  EXPECT_EQ(Count(mount.Id), 1);

  Give(mount.composeitem[0], 20);
  EXPECT_FALSE(Player::Find("mountPreview"));
  Fire(GameAction::Buy, engine::Value::Of(mount));
  EXPECT_EQ(Count(kGold), 50);
}

TEST_F(Gear, ComposingNeedsThreePiecesAndAResult) {
  Give(510001, 2);
  Open<UIController>(GameStates::Bag);
  Fire(GameAction::CompositeTab);
  player.Tap("Pieces/item_cell");
  EXPECT_FLOAT_EQ(FillOf("m_LightCircleImage"), 0.666f) << "the worn piece and the other one";
  Give(510001, 1);
  equip_synthesisMgr::Find(510001)->id2 = 519999;
  EXPECT_FALSE(TryCompose(510001));
  EXPECT_EQ(Count(510001), 3);
}

TEST_F(Gear, TheMallsPacksPromiseWhatThePayTableGives) {
  Open<UIController>(GameStates::Mall).Node().FindBelow("MagatamaModule")->SetActive(true);
  EXPECT_EQ(Player::TextOf("Mall/Pack[2]/Name"), "150勾玉");
  EXPECT_EQ(Player::TextOf("Mall/Pack[2]/AddMagaText"), "送10");
  for (const MallGoods& pack : MallGoodsMgr::List()) {
    if (pack.payId == 0) continue;
    int promised = 0;
    for (const ItemPair& goods : pack.goods) promised += goods[1];
    EXPECT_EQ(promised, PayConfigMgr::Find(pack.payId)->Goods[0][1]) << pack.Id;
  }
}

TEST_F(Gear, TheWorldPanelHidesDuringABossFightAndItsArrowsEndAtTheOpenWorlds) {
  auto& panel = AddCell<SelectWorldPanelUIController>(
      Main::MainUI(), *engine::Resources::Load<engine::SceneObject>("widgets/select_world"));
  const auto shows = [](const char* arrow) { return Player::Find(arrow)->Get<engine::Image>()->Enabled(); };
  panel.SetupUi(2, 2, false, true);
  panel.TrySetUiVisible(true);
  EXPECT_FALSE(Player::Find("select_world/ContentTransform"));
  panel.SetupUi(2, 2, false, false);
  panel.TrySetUiVisible(true);
  EXPECT_TRUE(shows("select_world/PreviousWorldButton"));
  EXPECT_FALSE(shows("select_world/NextWorldButton"));
}

TEST(FeatureOpening, ARowOpensByRunsOrByTheLevelThatIsNext) {
  const GameLevelInfo first{1}, second{2};
  const struct {
    int condition;
    const GameLevelInfo* next;
    int runs;
    bool isOpen;
  } cases[] = {{2, &second, 4, false}, {2, &first, 5, true},  {1, &first, 9, false},
               {1, &second, 0, true},  {1, nullptr, 0, true}, {3, nullptr, 9, false}};
  for (const auto& c : cases) {
    FunOpenData row;
    row.Condition = c.condition;
    row.Level = 2;
    row.RunTimes = 5;
    EXPECT_EQ(ViVivorOpenfunMgr::CheckOpen(row, c.next, c.runs), c.isOpen) << &c - cases;
  }
}

TEST_F(Gear, FeaturesThatAreDueAreAnnouncedOnceEach) {
  NetMgr::Instance().m_body->enterEndlessCount = 3;
  ViVivorOpenfunMgr& features = *Main::Instance().viVivorOpenfunMgr;
  int ends = 0;
  features.OpenPanel({&features, [&ends] { ++ends; }});
  EXPECT_EQ(Player::State(), "AlertOpenFun");
  Wait(7);
  EXPECT_EQ(ends, 1);
  EXPECT_TRUE(features.IsOpenFun(OpenFunType::Fashion));
  EXPECT_FALSE(features.IsOpenFun(OpenFunType::VorodMall));
}

TEST_F(Gear, TheGradeTutorialEndsWhenItsPiecesHaveBeenPutTogether) {
  Open<VorodGradeTutorialUIController>(GameStates::VorodGradeTutorial).nFinishCount = 3;
  player.Tap("CompositeButton");
  EXPECT_FALSE(Player::Find("ReceiveButton"));
  Wait(1.5);
  player.Tap("ReceiveButton");
  EXPECT_EQ(Player::State(), "Home");
}

TEST_F(Gear, ScreensThatMoveTheHeroTryARefusedChangeAgain) {
  for (const GameStates screen : {GameStates::Rerur, GameStates::Mount, GameStates::CharacterSelection}) {
    SCOPED_TRACE(engine::NameOf(screen));
    States().ChangeState(screen);
    *StateManager::StateChanging = true;  // until the end of the frame
    States().CurrentState->EnqueueStateChange(&States().StateOf(GameStates::Home));
    EXPECT_EQ(Player::State(), engine::NameOf(screen));
    Wait(0.1);
    EXPECT_EQ(Player::State(), "Home");
  }
}

TEST_F(Gear, SkillEffectsPlayHalfASecondApart) {
  VorodSkillEffect& effects = *VorodSkillEffect::Instance();
  const auto plays = [&](const char* name) {
    return effects.Node().Find(name)->Get<engine::ParticleSystem>()->Playing();
  };
  effects.PlaySkillEffect({SkillType::Gold, SkillType::Skill, SkillType::Heal});
  EXPECT_TRUE(plays("effect_Gold"));
  Wait(0.9);
  EXPECT_FALSE(plays("effect_Heal"));
  Wait(0.2);
  EXPECT_TRUE(plays("effect_Heal"));
}

TEST_F(Gear, CoinsChargeTheMountsSkill) {
  const_cast<DefaultConfig&>(DefaultConfigMgr::Get()).SkillPower = 50;
  LeaveHub();
  Wait(0.5);
  PickUpsController& pickUps = *Player::Run().pickUpsController;
  auto& mount = *engine::FindComponent<MountSkillManager>();
  const auto collect = [&](int coins) {
    for (int i = 0; i < coins; ++i) pickUps.PickupBoost(BoostType::Coin);
  };
  collect(60);  // there is no skill yet
  mount.SetSkill(*SkillDataMgr::Find(101), pickUps);
  collect(25);
  EXPECT_FLOAT_EQ(FillOf("MountBtn/ProgressImg"), 0.5f);
  collect(24);
  mount.ClickMount();
  EXPECT_FALSE(pickUps.ShieldInProgress);
  collect(1);
  EXPECT_TRUE(Player::Find("SkillsEffect"));
  mount.ClickMount();
  EXPECT_TRUE(pickUps.ShieldInProgress);
  EXPECT_FALSE(mount.IsCharged());
}

}  // namespace

}  // namespace game

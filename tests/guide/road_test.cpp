#include "characters/grades/vi_vivor_mgr.h"
#include "characters/skins/vi_vivor_skin_mgr.h"
#include "data/config/item_tables.h"
#include "data/config/run_tables.h"
#include "data/config/text_tables.h"
#include "data/items/rz_item_mgr.h"
#include "engine/content/fields_json.h"
#include "guide/new_player.h"
#include "home/builder/builder_manager.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "progression/rewards/boxes_manager.h"
#include "runner/powers/runner_skill_manager.h"
#include "shell/states/game_states.h"

namespace game {
namespace {

int Count(int item) { return Main::Instance().rzItemMgr->GetItemInfo(item).Count; }

// What the guide leaves behind, without what the player's runs and purchases add.
std::string GuideFields(const LoginBody& record) {
  LoginBody fields;
  fields.finishGuideStep = record.finishGuideStep;
  fields.doingGuideStep = record.doingGuideStep;
  fields.guideInfo = record.guideInfo;
  fields.GuideMissionInfos = record.GuideMissionInfos;
  fields.GuidefinishMissionType = record.GuidefinishMissionType;
  fields.UnlockSysInfo = record.UnlockSysInfo;
  fields.isPassBaseRunnerTutorial = record.isPassBaseRunnerTutorial;
  fields.isLastTutorialStep = record.isLastTutorialStep;
  fields.isFirstEnd = record.isFirstEnd;
  fields.isFirstOpenBox = record.isFirstOpenBox;
  fields.isFirstBuySkin = record.isFirstBuySkin;
  fields.isFirstSpecalEvent = record.isFirstSpecalEvent;
  fields.isFirstUpgradeAttractions = record.isFirstUpgradeAttractions;
  return engine::RecordText(fields);
}

TEST_F(NewPlayer, GetsThroughWithAKillAtEveryBranchAndEndsAsTheShortcutDoes) {
  std::set<std::string> killedAt;
  const auto killAtWhatIsNew = [&] {
    if (Finished() == GuideStep::Farewell) return true;
    const engine::SceneObject* button = Pointed();
    if (!button && !Sees("Guide/m_FullBtn") && !Sees("ComicBtn")) return false;
    if (killedAt.insert(std::to_string(Record().doingGuideStep) + (button ? button->Name() : "")).second) Kill();
    return false;
  };
  ASSERT_TRUE(PlayUntil(killAtWhatIsNew)) << "stuck after step " << Finished() << " in " << Player::State();
  EXPECT_GE(killedAt.size(), 26u);
  Kill();
  EnterHub();
  const std::string played = GuideFields(Record());

  Record() = LoginBody();
  Main::Instance().rzItemMgr->Init();  // its index pointed into the old record
  Player::FinishGuide();
  EXPECT_EQ(GuideFields(Record()), played);
}

TEST_F(NewPlayer, IsWaitedForAndKeepsHisControlsWhenTheFirstRunComesAgain) {
  ASSERT_TRUE(PlayUntil([] { return Sees("mUpArrow"); }));
  const auto place = [&] { return TheRun().characterPathKinematics->WorldSpacePosition.z; };
  const float atHint = place();
  player.Press(engine::Key::Down);
  Frames(300);
  EXPECT_EQ(place(), atHint);

  ASSERT_TRUE(PlayUntil([] { return Sees("Guide/m_FullBtn"); }));
  const float atTip = place();
  Frames(60);
  EXPECT_EQ(place(), atTip);
  ASSERT_TRUE(PlayTo(3));
  Kill();
  ASSERT_TRUE(PlayUntil([] { return Player::State() == "Runner" && Record().isPassBaseRunnerTutorial; }));
  EXPECT_TRUE(TheRun().runnerInputController->IsInputEnabled());
  EXPECT_TRUE(PlayTo(5));
}

TEST_F(NewPlayer, IsFreeWhenTheButtonThatHeIsShownCannotBeTouched) {
  ASSERT_TRUE(PlayUntil([] { return Pointed() != nullptr; }));
  Pointed()->SetLocalEuler({0, 90, 0});  // edge-on
  Frames(90);
  EXPECT_FALSE(Sees("Guide/bgMask"));
}

TEST_F(NewPlayer, GetsThroughByEveryDetour) {
  ASSERT_TRUE(PlayUntil([] { return Pointed() != nullptr; }));
  EXPECT_THROW(player.Tap("Home/BtnShop"), std::runtime_error);

  // He falls before the raccoon.
  ASSERT_TRUE(PlayUntil([] { return Sees("mLeftArrow"); }));
  player.Press(engine::Key::Left);
  TheRun().characterPathKinematics->MakeCharacterCrash(false);
  ASSERT_TRUE(PlayTo(3));
  EXPECT_EQ(Player::State(), "GameOver");

  // He leaves the boxes while the first one cracks.
  ASSERT_TRUE(PlayUntil([] { return Sees("BountyBoxes/TimeText"); }));
  player.Tap("BountyBoxes/ButtonClose");
  EXPECT_EQ(Record().doingGuideStep, GuideStep::WayToBoxes);
  const int gold = Count(int(ItemType::Gold));
  ASSERT_TRUE(PlayTo(5));
  EXPECT_EQ(Count(int(ItemType::Gold)), gold + 1000);

  // His second run misses the mission.
  collectsGold = false;
  ASSERT_TRUE(PlayUntil([] { return Finished() == 8 && Player::State() == "Home"; }));
  collectsGold = true;
  ASSERT_TRUE(PlayTo(9));

  // Restart and Boxes only pass through the hub, where the way to the reward is due.
  player.Tap("GameOver/ButtonRestart");
  Frames(20);
  EXPECT_FALSE(Sees("Guide/bgMask"));
  ASSERT_TRUE(PlayUntil([] { return Player::State() == "GameOver"; }));
  player.Tap("GameOver/ButtonBoxes");
  EXPECT_EQ(Player::State(), "BountyBoxes");
  EXPECT_EQ(Record().doingGuideStep, GuideStep::MissionDone);
  ASSERT_TRUE(PlayTo(15));

  // The hub waits for the swipe to the second world: the guide must not cover it.
  Main::Instance().builderManager->isFirstWorldUnlock = true;
  player.Tap("GameOver/GuideButtonClose");
  Frames(20);
  EXPECT_FALSE(Sees("Guide/bgMask"));
  player.Swipe("left");
  EXPECT_TRUE(PlayTo(20));
}

TEST_F(NewPlayer, GoesOnWhenHeHasSpentHisGoldOnRepairsBeforeHeIsShownThem) {
  ASSERT_TRUE(PlayTo(9));
  EXPECT_TRUE(Main::Instance().builderManager->BuyUpgrade(0, 0));
  Main::Instance().rzItemMgr->RefreshItemCount(int(ItemType::Gold), 0);
  EXPECT_TRUE(PlayTo(14));
}

TEST_F(NewPlayer, GetsTheFirstBoxOnceAndItsRulesEndWithIt) {
  ASSERT_TRUE(PlayUntil([] { return Sees("BountyBoxes/TimeText"); }));
  Kill();
  ASSERT_TRUE(PlayUntil([] { return Sees("BountyBoxes/TimeText") || Sees("BountyBoxes/RewardBtn"); }));
  BoxesManager& boxes = *Main::Instance().boxesManager;
  EXPECT_TRUE(boxes.IsFirstOpenRaccoonBox);
  EXPECT_FALSE(Sees("BountyBoxes/PremiumBtn"));
  const int gold = Count(int(ItemType::Gold));
  ASSERT_TRUE(PlayTo(5));
  EXPECT_EQ(Count(int(ItemType::Gold)), gold + 1000);

  // This step pays more, but only for the box that has finished it.
  EXPECT_EQ(Record().doingGuideStep, GuideStep::FirstBox);
  boxes.BuyRaccoonBox();
  boxes.SetRaccoonBoxOpening();
  EXPECT_FALSE(boxes.FinishRaccoonBoxOpen());
  const auto skipped = boxes.FinishRaccoonBoxOpenByVideo();
  ASSERT_TRUE(skipped);
  EXPECT_EQ(Count(int(ItemType::Gold)), gold + 1000 - boxes.RaccoonBoxPrice() + skipped->Rewards[0].Amount);
  EXPECT_LT(skipped->Rewards[0].Amount, 1000);
  Frames(300);
  player.Press(engine::Key::Escape);
  EXPECT_EQ(Player::State(), "Home");
}

TEST_F(NewPlayer, IsGivenThePriceOfHisFirstSkinOnceAndIsFreeWhenHeHasSpentItElsewhere) {
  Player::FinishGuide();
  EnterHub();
  Record().isFirstBuySkin = 0;
  Record().finishGuideStep = Record().doingGuideStep = GuideStep::WayToSkins;
  const skin_config& first = *skin_configMgr::Find(DefaultConfigMgr::Get().SkinFirstUnlock);
  for (int visit = 0; visit < 2; ++visit) {
    Main::Instance().rzItemMgr->RefreshItemCount(first.priceType, 0);
    States().ChangeState(GameStates::SkinState);
    EXPECT_EQ(Count(first.priceType), visit == 0 ? first.priceNum : 0);
    EXPECT_EQ(Finished(), visit == 0 ? GuideStep::WayToSkins : GuideStep::FirstSkin);
    States().ChangeState(GameStates::Home);
  }
  EXPECT_TRUE(Main::Instance().viVivorMgr->Skin->HasBoughtSkin());
}

TEST_F(NewPlayer, IsFreeToChooseWhenNewerTablesSellTheFirstSkinElsewhere) {
  Player::FinishGuide();
  EnterHub();
  Record().isFirstBuySkin = 0;
  Record().finishGuideStep = Record().doingGuideStep = GuideStep::WayToSkins;
  std::ranges::reverse(const_cast<skinSuit_config*>(skinSuit_configMgr::Find(kGuideSuit))->skins);
  States().ChangeState(GameStates::SkinState);
  EXPECT_EQ(Finished(), GuideStep::FirstSkin);
  EXPECT_TRUE(Main::Instance().viVivorMgr->Skin->HasBoughtSkin());
}

TEST_F(NewPlayer, LearnsEveryMoveWhateverSkillHeTakesInHisFirstRun) {
  for (SkillType type : {SkillType::Sprint, SkillType::Storm}) {
    SCOPED_TRACE(engine::NameOf(type));
    ASSERT_TRUE(PlayUntil([] { return Sees("Runner/Offer"); }));
    ASSERT_TRUE(PlayUntil([] { return !Sees("Runner/Offer"); }));
    for (const SkillData& skill : SkillDataMgr::List())
      if (skill.funType == type) Main::Instance().runnerSkillManager->SelectSkill(skill);
    for (const char* hint : {"mLeftArrow", "mRightArrow", "mUpArrow", "mDownArrow"}) {
      ASSERT_TRUE(PlayUntil([&] { return Sees(hint) || Player::State() != "Runner"; }) && Sees(hint)) << hint;
      EXPECT_FALSE(TheRun().characterPathKinematics->IsInMoveAnimation()) << hint << " comes too early";
    }
    ASSERT_TRUE(PlayUntil([] { return Record().isPassBaseRunnerTutorial == 1; }));
    EXPECT_TRUE(TheRun().runnerInputController->IsInputEnabled());
    Kill();  // the first run comes again
  }
}

TEST_F(NewPlayer, SkipsTheWayToAMissionThatHeHasClaimed) {
  ASSERT_TRUE(PlayTo(7));
  // Killed on the result, with the mission finished and step 9 still to come.
  ASSERT_TRUE(PlayUntil([] { return Player::State() == "GameOver"; }));
  Kill();
  EnterHub();
  ASSERT_EQ(Finished(), 8);
  player.Tap("Home/MainMissionButton");
  player.Tap("MainMission/GetMissionRewardBtn");
  player.Tap("MainMission/EndDialog");
  player.Tap("MainMission/EndDialog");
  EXPECT_EQ(Finished(), 11);
  EXPECT_TRUE(PlayTo(12));
}

}  // namespace
}  // namespace game

// The popups of the hub, as features call them.
#include "audio/game_audio_event_manager.h"
#include "characters/items/item_conversion.h"
#include "characters/model_to_ui_mgr.h"
#include "data/config/mission_tables.h"
#include "data/config/tables.h"
#include "data/save/net_mgr.h"
#include "engine/drawing/camera.h"
#include "engine/text/json.h"
#include "popups/alert_common_reward_state.h"
#include "popups/alert_dialog_state.h"
#include "shell/fc_event_bus.h"
#include "shell/states/game_states.h"
#include "shops/popup_game.h"

namespace game {
namespace {

constexpr int kTokens = 1;
constexpr int kGold = 2;
constexpr int kThread = 500001;

class Popup : public PopupGame {
 protected:
  static bool IsUsable(std::string_view path) { return Player::Find(path)->Get<engine::Selectable>()->CanBeUsed(); }
  void AnswerVideo(const std::string& button, const std::string& answer) {
    Wait(9);  // the next video is fetched
    player.Tap(button);
    Wait(0.5);
    player.Tap("DeviceSheet/" + answer);
    Wait(0.8);
  }
};

TEST_F(Popup, ADialogAnswersAfterItHasClosedSoTheAnswerCanAskAgain) {
  std::string answers;
  const AlertState::Answer second(&States(), [&](bool ok) { answers += ok ? "yes" : "no"; });
  Popups().ShowDialog("一", AlertState::Answer(&States(), [&](bool) { Popups().ShowDialog("二", second); }), false);
  Wait(0.3);
  EXPECT_EQ(Player::TextOf("AlertDialog/Title"), "提示");
  EXPECT_FALSE(Player::Find("m_CancelButton"));
  player.Tap("m_ConfirmButton");
  EXPECT_EQ(Player::TextOf("m_Content"), "二");
  player.Tap("m_CancelButton");
  EXPECT_EQ(answers, "no");
  EXPECT_EQ(Player::State(), "Home");
}

TEST_F(Popup, ADialogStillAnswersAfterAnotherPopupWasOverIt) {
  bool agreed = false;
  Popups().ShowDialog("走吗？", AlertState::Answer(&States(), [&](bool ok) { agreed = ok; }));
  Popups().ShowReward(kGold, 1, false);
  Wait(0.5);
  player.Tap("m_Close2");
  player.Tap("m_ConfirmButton");
  EXPECT_TRUE(agreed);
}

TEST_F(Popup, AConversionCostsTheRatioRoundedUp) {
  const struct {
    double ratio;
    int count, price;
  } cases[] = {{0.3, 5, 2}, {1, 5, 5}, {0.07, 100, 7}, {0.07, 101, 8}, {0.01, 1, 1}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.count);
    ItemProMgr::Find(kThread)->pro = c.ratio;
    Give(kTokens, c.price - Count(kTokens));
    const int before = Count(kThread);
    ASSERT_TRUE(Popups().ShowItemConversion(kThread, c.count));
    Wait(0.3);
    EXPECT_EQ(Player::TextOf("m_Content"),
              "花" + std::to_string(c.price) + "勾玉换棉线×" + std::to_string(c.count) + "？");
    player.Tap("m_ConfirmButton");
    EXPECT_EQ(Count(kTokens), 0);
    EXPECT_EQ(Count(kThread), before + c.count);
  }
}

TEST_F(Popup, AConversionThatCantBePaidTakesNothing) {
  Give(kTokens, 1 - Count(kTokens));
  EXPECT_FALSE(Popups().ShowItemConversion(510001, 1));
  Popups().ShowItemConversion(kThread, 5);
  Frames();
  player.Tap("m_ConfirmButton");
  Wait(0.8);
  EXPECT_EQ(Player::TextOf("ShowMsg/Text"), "勾玉不足");
  EXPECT_EQ(Count(kTokens), 1);
  EXPECT_EQ(Count(kThread), 0);
}

TEST_F(Popup, ChoosingTwoOfThree) {
  ItemPairs chosen;
  const ItemPairs offered = {{kGold, 10}, {kThread, 2}, {kTokens, 3}};
  const engine::Delegate<void(const ItemPairs&)> take(&States(), [&](const ItemPairs& pairs) { chosen = pairs; });
  Popups().ShowSelectReward(3, {offered[0], offered[1]}, take);
  EXPECT_EQ(Player::State(), "Home");

  Popups().ShowSelectReward(2, offered, take);
  Wait(0.3);
  player.Tap("m_Item[3]");
  EXPECT_EQ(Player::TextOf("m_ConfirmButton"), "确定（1/2）");
  EXPECT_FALSE(IsUsable("m_ConfirmButton"));
  player.Tap("m_Item[2]");
  player.Tap("m_Item[1]");  // one too many
  player.Tap("m_Item[2]");  // taken back
  player.Tap("m_Item[1]");
  player.Tap("m_ConfirmButton");
  EXPECT_EQ(chosen, (ItemPairs{offered[2], offered[0]}));
}

TEST_F(Popup, TheDoublingVideoGrantsOnceMoreAndOnlyWhenItWasWatched) {
  const int gold = Count(kGold);
  Popups().ShowReward(kGold, 40, true);
  AnswerVideo("m_Video2", "Decline");
  EXPECT_EQ(Count(kGold), gold);
  AnswerVideo("m_Video2", "Accept");
  EXPECT_EQ(Count(kGold), gold + 40);
  EXPECT_FALSE(Player::Find("m_Video2"));
  EXPECT_EQ(Player::TextOf("Content2/m_NameLable[2]"), "X40");

  Wait(9);
  States().FireAction(GameAction::WatchVideo);
  Wait(0.5);
  EXPECT_FALSE(Player::Find("DeviceSheet/Accept"));
  EXPECT_EQ(Count(kGold), gold + 40);
}

TEST_F(Popup, OneMoreBoxShowsAllThatItPays) {
  Popups().ShowReward({{kThread, 2}}, CommonRewardUIType::BoxPanel, true);
  const int gold = Count(kGold);
  AnswerVideo("m_Video", "Accept");
  EXPECT_EQ(Player::Find("BoxPanel/Content1")->ChildCount(), 3u) << "and a box holds two things";
  EXPECT_EQ(Player::TextOf("Content1/m_NameLable[2]"), "X" + std::to_string(Count(kGold) - gold));
}

TEST_F(Popup, ASkinOrAWeaponIsDoubledInGold) {
  constexpr int kPimmi = 800031, kScissors = 600004;
  const int gold = Count(kGold);
  Popups().ShowReward({{kPimmi, 1}, {kScissors, 1}}, CommonRewardUIType::CommonPanel, true);
  Give(kPimmi, 1);
  Give(kScissors, 1);
  AnswerVideo("m_Video2", "Accept");
  EXPECT_EQ(Count(kGold), gold + 2000);
}

TEST_F(Popup, AfterAnEndlessChestTheVideoStillDoesWhatItsButtonSays) {
  States().StateOf<AlertCommonRewardState>().RewardType = RewardVideoType::EndlessBox;
  const int tokens = Count(kTokens);
  Popups().ShowReward(kTokens, 40, true);
  AnswerVideo("m_Video2", "Accept");
  EXPECT_EQ(Count(kTokens), tokens + 40);
}

TEST_F(Popup, ExperienceHidesTheVideoAndLetsATapCloseAtOnce) {
  Popups().ShowReward(kGold, 1, true);
  Wait(0.5);
  EXPECT_FALSE(IsUsable("m_Mask1"));
  Wait(0.6);
  EXPECT_TRUE(IsUsable("m_Mask1"));
  player.Tap("m_Close2");
  Popups().ShowReward({{kGold, 1}, {int(ItemType::Exp), 5}}, CommonRewardUIType::CommonPanel, true);
  Frames();
  EXPECT_FALSE(Player::Find("m_Video2"));
  EXPECT_TRUE(IsUsable("m_Mask1"));
}

TEST_F(Popup, RewardsOfOneMomentShareAListWhoseClosingIsToldOnce) {
  int closed = 0;
  Popups().RewardCloseCallBack({&States(), [&] { ++closed; }});
  Popups().ShowReward(kGold, 1, false);
  Popups().ShowReward({{kThread, 2}, {kThread}}, CommonRewardUIType::BoxPanel, false);
  Wait(0.8);
  EXPECT_EQ(Player::Find("CommonPanel/Content2")->ChildCount(), 2u);
  player.Tap("m_Close2");
  Popups().ShowReward(kGold, 1, false);
  Frames();
  player.Tap("m_Close2");
  EXPECT_EQ(closed, 1);
}

TEST_F(Popup, TheTipLeadsToTheBoxesOnlyOnceTheGuideHasShownThem) {
  const struct {
    int step;
    std::deque<int> missions;
    bool open;
  } cases[] = {{1, {1, 1}, false}, {2, {1}, false}, {2, {1, 0}, false}, {2, {0, 1}, true}};
  LoginBody& record = *NetMgr::Instance().m_body;
  for (const auto& c : cases) {
    const ScopedValue<int> step(record.finishGuideStep, c.step);
    const ScopedValue<std::deque<int>> missions(record.GuideMissionInfos, c.missions);
    States().ChangeState(GameStates::NotMoneyTipUIState, ItemType::Gems);
    EXPECT_EQ(IsUsable("GotoBoxesBtn"), c.open);
    EXPECT_EQ(Player::Find("GotoBoxesBtn")->Get<engine::Graphic>()->GetMaterial() == nullptr, c.open) << "else grey";
    States().ChangeState(nullptr);
  }
}

TEST_F(Popup, AStoryWithAMissingPageSaysSoAndCloses) {
  DialogMgr::Find(1)->next = 999;
  player.Open("StoryDialogState", 1);
  player.Tap("BtnNext");
  EXPECT_EQ(Errors(), "对话内容不存在id:999\n");
  EXPECT_EQ(Player::State(), "Home");
  player.Open("StoryDialogState", 998);
  EXPECT_EQ(Errors(), "对话内容不存在id:998\n");
  EXPECT_EQ(Player::State(), "Home");
}

TEST_F(Popup, APrizeTurnsOnTheStageOnlyWhileItIsShown) {
  engine::SceneObject& root = Main::Instance().modelToUIMgr->ModelRoot();
  Popups().ShowPrizeReward(600004);
  Frames(30);
  EXPECT_EQ(root.ChildCount(), 1u);
  EXPECT_NEAR(root.Euler().y, 330, 2);
  EXPECT_TRUE(engine::FindObject("ModelCamera"));
  player.Tap("m_BackBtn");
  EXPECT_FALSE(engine::FindObject("ModelCamera"));

  Popups().ShowPrizeReward(610001);  // a board
  Frames();
  EXPECT_EQ(Player::TextOf("AlertPrize/m_NameText"), "弹簧滑板");
  EXPECT_EQ(root.ChildCount(), 0u);
}

TEST_F(Popup, TheSpecialOfferLeavesThePlayersMutesAsTheyWere) {
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  audio.SetMuteMusic(true);
  player.Open("SpecialOfferState", 1);
  EXPECT_TRUE(audio.MuteSfx());
  Main::Instance().eventBus->FireEvent(51);
  EXPECT_EQ(Player::State(), "Home");
  EXPECT_TRUE(audio.MuteMusic());
  EXPECT_FALSE(audio.MuteSfx());
}

TEST_F(Popup, TheMallLeavesOutGoodsThatItsCellsCantShow) {
  engine::Json document = ShippedTables();
  for (engine::Json& row :
       document.Find("DefaultGridConfiguration")->Find("MallGoods")->Find("MallGoods")->GetItems()) {
    if (row["Id"].AsInteger() == 21) row.Set("goodTime", "soon");
    if (row["Id"].AsInteger() / 10 == 1) row.Set("goods", engine::Json::Parse("[[3, 60]]"));
  }
  ASSERT_TRUE(InstallTables(document, "test"));
  player.Open("Mall", {});
  EXPECT_FALSE(Player::Find("Mall/GiftBagModule") || Player::Find("Mall/Pair"));
  EXPECT_TRUE(Player::Find("Mall/WeaponBoxModule"));
  EXPECT_TRUE(Logged("is no range of two dates") && !Logged("Exception with message"));
  Errors();
}

TEST_F(Popup, AScriptsRecordMustFitItsState) {
  EXPECT_THROW(player.Open("AlertDialog", engine::Json::Parse(R"({"Tilte": "x"})")), std::invalid_argument);
  EXPECT_THROW(player.Open("NotMoneyTipUIState", "Silver"), std::invalid_argument);
  EXPECT_THROW(player.Open("Exit", engine::Json::Parse("{}")), std::invalid_argument);
}

}  // namespace
}  // namespace game

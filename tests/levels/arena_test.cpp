#include "data/save/net_login_mgr.h"
#include "data/save/rz_time_date_mgr.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state_data.h"
#include "shops/arena/ziz_main_manager.h"
#include "shops/arena/ziz_shop_manager.h"
#include "shops/offers/weapon_trail_ui_mgr.h"
#include "shops/popup_game.h"

namespace game {
namespace {

class Arena : public PopupGame {
 protected:
  ZIZMainManager& arena = *Main::Instance().zizMainManager;
  ZIZShopManager& shop = *Main::Instance().zizShopManager;
  LoginBody& record = *NetMgr::Instance().m_body;

  static void ReplyText(const char* path, std::optional<std::string> text) {
    Main::Instance().Get<NetLoginMgr>()->AnswerNext(path, {std::move(text)});
  }
  static void Reply(const char* path, const std::string& body) {
    ReplyText(path, R"({"code": 0, "body": )" + body + "}");
  }
  void Season(const std::string& body) {
    Reply(Protocol::ArenaEnter, body);
    arena.RequestArenaInfo();
    Frames(2);
  }
};

TEST_F(Arena, ABadReplyChangesNothing) {
  Season(R"({"nowSeason": 4})");
  for (const char* text :
       {R"({"code": 1, "body": {"nowSeason": 9}})", R"({"code": 0})", "{", "[]", static_cast<const char*>(nullptr)}) {
    ReplyText(Protocol::ArenaEnter, text ? std::optional<std::string>(text) : std::nullopt);
    arena.RequestArenaInfo();
    Frames(2);
    EXPECT_EQ(arena.CurrentSeasonIndex(), 4);
  }
  record.isSignUpArena = true;
  ReplyText(Protocol::ArenaGetRankReward, R"({"code": 1})");
  arena.RequestRankReward(1);
  Frames(2);
  EXPECT_FALSE(record.isSignUpArena);
}

TEST_F(Arena, TellsTheSeasonsEndAndTakesNoSignUpCloseToIt) {
  for (auto [seconds, text] : {std::pair{90061, "1天"}, {3599, "59分钟"}, {1800, "30分钟"}}) {
    Season(R"({"countdown": )" + std::to_string(seconds) + "}");
    EXPECT_EQ(arena.GetSeasonTimeStr(), text);
    EXPECT_EQ(arena.TrySignUp(), seconds >= 3600);
  }
}

TEST_F(Arena, AScoreWithoutRankIsSentOnceMoreAndABetterRankIsNews) {
  Season(R"({"rankIdx": 15})");
  for (const char* body : {R"({"rankIdx": 0})", R"({"rankIdx": 0})", R"({"rankIdx": 12})"})
    Reply(Protocol::ArenaSubmitScore, body);
  arena.RequestSubmitRank(100);
  Frames(8);
  EXPECT_EQ(arena.GetSelfRankIndex(), 15);
  EXPECT_EQ(record.newrank, 0);
  arena.RequestSubmitRank(100);
  Frames(2);
  EXPECT_EQ(arena.GetSelfRankIndex(), 12);
  EXPECT_EQ(record.newrank, 1);
}

TEST_F(Arena, ASeasonsRewardIsGrantedOnce) {
  for (int i = 0; i < 2; ++i) {
    Reply(Protocol::ArenaGetRankReward, R"({"status": 1})");
    arena.RequestRankReward(1);
  }
  Frames(3);
  EXPECT_EQ(Count(ZIZShopManager::kCoinItem), 120);
}

TEST_F(Arena, ADrawIsPaidFirstAndTheLastMilestoneStartsAnew) {
  Give(ZIZShopManager::kCoinItem, 45);
  EXPECT_EQ(shop.TryLottery(2).size(), 6u);
  EXPECT_TRUE(shop.TryLottery(1).empty());
  EXPECT_EQ(shop.LotteryNum(), 5);
  ZIZShopDataMgr::Find(1)->Cost[1] = 0;  // newer tables may give one away
  EXPECT_FALSE(shop.TryLottery(1).empty());

  shop.SetLotteryNum(35);
  for (auto [id, gives] : {std::pair{1, true}, {2, true}, {2, false}, {3, false}})
    EXPECT_EQ(!shop.TryReceiveReward(id).empty(), gives) << id;
  EXPECT_EQ(record.zizShopPlayerInfo->rewardState, 6);
  shop.SetLotteryNum(100);
  for (int id : {4, 3}) shop.TryReceiveReward(id);
  EXPECT_EQ(record.zizShopPlayerInfo->rewardState, 0);
  EXPECT_EQ(shop.LotteryNum(), 0);
}

TEST_F(Arena, ThePauseIsAVisitAndCancelsTheRun) {
  LeaveHub();
  player.Open("ZIZPause", {});
  EXPECT_EQ(SdkUiVisitManager::Instance().GetCurrentUi(), SdkUiVisitType::Endless_Pause);
  Wait(0.3);
  player.Tap("ZIZPause/btn_goClose");
  EXPECT_EQ(Player::State(), "Runner");
  player.Open("ZIZPause", {});
  Wait(0.3);
  player.Tap("ZIZPause/btn_goMain");
  EXPECT_EQ(Player::State(), "GameOver");
  EXPECT_EQ(Main::Instance().runnerManager->runnerStateData->FinishType, "cancel");
}

TEST_F(Arena, AWeaponTrialLastsItsWholeHalfHour) {
  WeaponTrailUIMgr& trials = *Main::Instance().weaponTrailUIMgr;
  trials.BeginTrail();
  for (int seconds : {1800, 1801}) {
    trials.Info().trailTime = RZTimeDateMgr::GetNowTimeSpan(true) - seconds;
    trials.Dotimer();
    EXPECT_EQ(trials.Info().IsTrail, seconds == 1800);
  }
  trials.Info().IsTrail = true;
  trials.Init();
  EXPECT_FALSE(trials.Info().IsTrail) << "it ran out while the game was closed";
}

}  // namespace
}  // namespace game

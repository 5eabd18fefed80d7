// Reward videos, and when interstitials and the banner show.
#include "data/save/game_data_manager.h"
#include "data/save/net_mgr.h"
#include "engine/drawing/screen.h"
#include "engine/objects/time.h"
#include "engine/platform/input.h"
#include "engine/text/format.h"
#include "publisher/publisher_game.h"
#include "publisher/reward_video.h"
#include "publisher/rz_ad_mgr.h"
#include "runner/core/runner_state.h"

namespace game {
namespace {

using engine::Json;
using namespace ::testing;

struct Ads : Test, PublisherGame {
  Ads() { EnterHub(); }
  void Prefetch() {
    Skip(8);
    Frames(2);
  }
  void Play(ADPositon placement = ADPositon::saveMe) {
    RewardVideo::PlayWithTimeStopped(
        placement, *screen, [this] { outcome += "reward;"; }, [this] { outcome += "failure;"; });
  }
  // Watches the video that is ready; the next one comes only with the timer.
  void UseUp() {
    Desk().AnswerNext("fetchRewardAd", {});
    Play();
    Frames();
    player.Tap("DeviceSheet/Accept");
    Outcome();
    Desk().ClearJournal();
  }
  void Status(const char* status, const char* type = "reward", const char* placement = "1", bool complete = false) {
    const Json info = Json::Members{
        {"ad_status", status}, {"ad_type", type}, {"ad_position_id", placement}, {"is_complete", complete}};
    Message("adStatus", info.Write());
  }
  void Configure(const char* appId = "150") {
    const char* placements = R"({"1": {"ad_type": "1"}, "118": {"ad_type": "3"}, "119": {"ad_type": "2"}})";
    const Json entry = Json::Members{{"app_id", appId},
                                     {"platform_id", "1"},
                                     {"server_id", Json::Items{"1"}},
                                     {"end_time", 2000000000},
                                     {"ad_position", placements}};
    Message("load_ad_config_success", R"({"data": [)" + entry.Write() + "]}");
  }
  std::string Outcome() { return std::exchange(outcome, {}); }

  engine::Ref<engine::SceneObject> screen = engine::NewObject("Screen");
  std::string outcome;
};

TEST_F(Ads, TheSheetGivesTheRewardOrNotWhileTimeStandsStill) {
  Prefetch();
  Play();
  Wait(0.1);
  EXPECT_EQ(Player::TextOf("DeviceSheet/Message"), "桌面版没有广告");
  Skip(60);  // it has begun, so it may take as long as it likes
  EXPECT_EQ(engine::Time::Scale(), 0);
  player.Tap("DeviceSheet/Accept");
  EXPECT_EQ(Outcome(), "reward;");
  EXPECT_EQ(engine::Time::Scale(), 1);

  Play(ADPositon::skateLuxury);
  Frames();
  player.Tap("DeviceSheet/Decline");
  EXPECT_EQ(Outcome(), "failure;");

  Play();
  engine::Destroy(screen.Get());
  Frames();
  player.Tap("DeviceSheet/Accept");
  EXPECT_EQ(Outcome(), "");
  EXPECT_EQ(engine::Time::Scale(), 1);
  EXPECT_EQ(Errors(), "");
}

TEST_F(Ads, AVideoIsReadyFromTheStartAndAfterEachOne) {
  EXPECT_TRUE(Sdk().CheckIsHaveViedoCache());
  Play();
  Frames(2);
  EXPECT_TRUE(Sdk().CheckIsHaveViedoCache());
}

TEST_F(Ads, AVideoThatCantStartFailsAtOnce) {
  UseUp();
  Play();
  Wait(0.6);
  EXPECT_EQ(Player::TextOf("ShowMsg/Text"), "当前广告没准备好");
  Prefetch();
  Play(ADPositon::Banner);  // no placement of a video
  GameDataManager::Instance().HttpError = true;
  Play();
  EXPECT_EQ(Outcome(), "failure;failure;failure;");
  EXPECT_THAT(Calls("showRewardAd"), IsEmpty());
  EXPECT_EQ(engine::Time::Scale(), 1);
}

TEST_F(Ads, WhateverPlacementTheSdkNamesAVideoPaysOnce) {
  Configure();
  Prefetch();
  Desk().AnswerAlways("showRewardAd", {});
  Play();
  Sdk().ShowAd(EmRZSDKAdType::banner, "119");
  Status("adFetchFail", "banner", "119");
  Status("adFetchFail");  // of the next video
  Status("adClose", "interstitial", "");
  Message("adStatus", "{broken");
  EXPECT_THAT(Errors(), HasSubstr("解析字符串异常："));
  EXPECT_EQ(Outcome(), "");
  RewardVideo::Play(ADPositon::saveMe, *screen, {}, [this] { outcome += "second;"; });
  EXPECT_EQ(Outcome(), "second;");
  EXPECT_EQ(engine::Time::Scale(), 0);

  Status("adShowSuccess", "reward", "7");
  Status("adShowCmplete", "reward", "7");
  EXPECT_EQ(Outcome(), "reward;");
  Prefetch();
  Play();
  Status("adClose", "reward", "7", true);  // of the first one
  EXPECT_EQ(Outcome(), "");
  Status("adShowSuccess");
  Status("adClose", "reward", "1", true);
  Status("adShowCmplete");
  EXPECT_EQ(Outcome(), "reward;");
}

TEST_F(Ads, AVideoThatComesAfterTenSecondsOfSilenceStillPays) {
  Prefetch();
  Desk().AnswerNext("showRewardAd", {});
  Play();
  Skip(9.5);
  EXPECT_EQ(Outcome(), "");
  Wait(0.6);
  EXPECT_EQ(Outcome(), "failure;");
  engine::Time::SetScale(0.5f);
  Status("adShowSuccess");
  Status("adShowCmplete");
  EXPECT_EQ(Outcome(), "reward;");
  EXPECT_EQ(engine::Time::Scale(), 0.5f);
}

TEST_F(Ads, ATouchFreesTheGameFromAVideoWhoseEndGotLost) {
  Configure();
  Prefetch();
  Desk().AnswerAlways("showRewardAd", {});
  Play();
  RewardVideo::TouchedBeside();
  EXPECT_TRUE(RewardVideo::StopsTime());  // nothing says that it has begun
  Status("adShowSuccess");
  Skip(60);
  EXPECT_TRUE(RewardVideo::StopsTime());
  Play();  // his touch on the same button
  EXPECT_EQ(Outcome(), "failure;");
  EXPECT_EQ(engine::Time::Scale(), 1);
  Status("adShowCmplete");
  EXPECT_EQ(Outcome(), "reward;");
}

TEST_F(Ads, AnotherAppsConfigurationIsIgnored) {
  UseUp();
  Configure("199");
  Prefetch();
  EXPECT_FALSE(Sdk().CheckIsHaveViedoCache());
}

TEST_F(Ads, InterstitialsKeepTheirDistanceAndSpareNewPlayers) {
  constexpr int kCoolDown = 180, kProtection = 1800;  // as in the table
  RZADMgr& policy = RZADMgr::Instance();
  auto shownAfter = [&](const char* state, int secondsPlayed) {
    const size_t before = Calls("showInterAd").size();
    NetMgr::Instance().m_body->totalOnlineTime = secondsPlayed;
    policy.InitTutorialCount();
    policy.OnStateEntered(state, "Home");
    Frames(2);
    return Calls("showInterAd").size() > before;
  };
  Configure();
  Prefetch();
  EXPECT_FALSE(shownAfter("GameOver", kProtection + 1));  // the first cool-down runs
  Skip(kCoolDown);
  EXPECT_FALSE(shownAfter("GameOver", kProtection));
  EXPECT_FALSE(shownAfter("Exit", kProtection + 1));
  EXPECT_TRUE(shownAfter("GameOver", kProtection + 1));
  Skip(kCoolDown - 1);
  EXPECT_FALSE(shownAfter("GameOver", kProtection + 1));
  Skip(1);
  Configure();  // while the gate is open
  Skip(kCoolDown + 1);
  EXPECT_TRUE(shownAfter("GameOver", kProtection + 1));
}

TEST_F(Ads, AnInterstitialShowsBetweenARunsResultAndTheHub) {
  Configure();
  Prefetch();
  Skip(180);
  LeaveHub();
  States().StateOf<RunnerState>().TryToEndGame(true);
  for (int i = 0; i < 300 && Player::State() != "GameOver"; ++i) Frames();
  ASSERT_EQ(Player::State(), "GameOver");
  EXPECT_THAT(Calls("showInterAd"), IsEmpty());
  player.Open("Home", {});
  EXPECT_THAT(Calls("showInterAd"), ElementsAre("118"));
  EXPECT_EQ(Errors(), "");
}

TEST_F(Ads, AllMusicRestsUnderAnInterstitial) {
  for (const char* state : {"Home", "Settings"}) {  // the second has the menus' piece
    SCOPED_TRACE(state);
    player.Open(state, {});
    const std::string music = Music();
    EXPECT_NE(music, "");
    for (int i = 0; i < 2; ++i) Status("adShowSuccess", "interstitial");
    EXPECT_EQ(Music(), "");
    for (int i = 0; i < 2; ++i) Status("adClose", "interstitial");
    EXPECT_EQ(Music(), music);

    Status("adShowSuccess", "interstitial");  // its closing is never told
    EXPECT_EQ(Music(), "");
    engine::Input::TouchBegins(0, {1, 1});
    Frames(2);
    engine::Input::TouchEnds(0, {1, 1});
    EXPECT_EQ(Music(), music);
  }
  EXPECT_EQ(Errors(), "");
}

TEST_F(Ads, TheBannerStandsInTheMiddleBelowTheNotch) {
  Desk().AnswerAlways("getPhoneNotchInfo", Json::Parse(R"({"result": {"is_notch_screen": true, "notch_height": 80}})"));
  engine::Screen::Instance().ResizeWindow({1080, 1920});
  RZADMgr& policy = RZADMgr::Instance();
  Configure();
  policy.TutorialProtectBanner_NoAD = false;
  policy.OnStateEntered("Runner", "ZIZPause");
  EXPECT_FALSE(policy.IsCanShowBanner());  // headers stay up until there is one
  Frames(3);
  EXPECT_TRUE(policy.IsCanShowBanner());
  policy.OnStateEntered("ZIZPause", "Runner");
  EXPECT_FALSE(policy.IsCanShowBanner());
  policy.OnStateEntered("Runner", "ZIZPause");
  Frames(2);
  EXPECT_THAT(Calls("showBannerAd"), ElementsAre("180 80 119", "220 80 119"));  // its width is known the second time
  EXPECT_THAT(Calls("isShowBannerAd"), ElementsAre("True", "False", "True"));
}

}  // namespace
}  // namespace game

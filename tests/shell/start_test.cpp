#include <gtest/gtest.h>

#include "data/save/net_mgr.h"
#include "engine/platform/desk_device.h"
#include "foundation/events/common_events.h"
#include "foundation/prefs/user_prefs.h"
#include "publisher/sdk_center_manager.h"
#include "shell/fc_event_bus.h"
#include "shell/fc_eventing_app_session.h"
#include "shell/states/game_states.h"
#include "shell/test_game.h"
#include "system/start/rz_loading_state.h"

namespace game {
namespace {

TEST(Start, TheThirdFrameInitialisesAndTheLoadingBarLeadsToTheHub) {
  TestGame game;
  game.Frames(2);
  EXPECT_EQ(Player::State(), "");
  EXPECT_FALSE(game.States().OnBackPress());
  game.Frames();
  EXPECT_EQ(Player::State(), "RZLoading");
  EXPECT_FALSE(Main::Instance().IsInitSysteamMgr);
  game.Frames(15);  // the login takes a fifth of a second
  EXPECT_TRUE(Main::Instance().IsInitSysteamMgr);

  RZLoadingState& bar = game.States().StateOf<RZLoadingState>();
  int completed = 0;
  bar.OnLoadingProgressComplete.Add({&bar, [&] { ++completed; }});
  game.EnterHub();
  EXPECT_EQ(Player::State(), "Home");
  EXPECT_EQ(bar.Progress(), 100);
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(game.Errors(), "");
}

// Remembers what the host activity is told.
class HostActivity : public engine::DeskDevice {
 public:
  explicit HostActivity(std::string& told) : told_(told) {}
  engine::Value Call(const engine::DeviceObject&, std::string_view method,
                     const std::vector<engine::Value>& arguments) override {
    if (method == "ShowMessage") told_ += arguments.at(0).ToText() + " ";
    return {};
  }

 private:
  std::string& told_;
};

TEST(Start, AFailedLoginEntersTheGameToo) {
  std::string told;
  TestGame game;
  engine::Device::Use(std::make_unique<HostActivity>(told));
  game.Frames(3);
  EXPECT_EQ(told, "loadStart ");
  SdkCenterManager& sdk = SdkCenterManager::Instance();
  sdk.OnLoginErrorCallBack(7, "no account");
  EXPECT_TRUE(Main::Instance().IsInitSysteamMgr);
  sdk.OnLoginSuccessCallBack();  // later on it may still succeed: nothing starts again
  EXPECT_EQ(NetMgr::Instance().m_body->enterGameCount, 1);
  game.EnterHub();
  EXPECT_EQ(told, "loadStart loadEnd ");
}

TEST(Start, EveryStartIsCountedOnce) {
  TestGame game;
  game.EnterHub();
  EXPECT_EQ(NetMgr::Instance().m_body->enterGameCount, 1);
  game.Restart();
  game.EnterHub();
  EXPECT_EQ(NetMgr::Instance().m_body->enterGameCount, 2);
}

TEST(Start, APauseSavesWhatStillWaits) {
  std::vector<std::string> events;
  TestGame game;
  game.Running().SetPaused(true);  // before the first frame the app can't pause
  game.Running().SetPaused(false);
  game.EnterHub();
  EventBus& bus = *Main::Instance().eventBus;
  for (int id : {CommonEvents::APP_PAUSE, CommonEvents::APP_RESUME}) {
    bus.AddListener(
        id, {&bus, [&events, id](const engine::Value& data) { events.push_back(std::to_string(id) + data.ToText()); }});
  }
  NetMgr::Instance().m_body->firstEnter = 7;  // in the record only
  game.Running().SetPaused(true);
  EXPECT_NE(UserPrefs::GetString("all_message").find("\"firstEnter\":7"), std::string::npos);
  game.Running().SetPaused(false);
  EXPECT_EQ(events, (std::vector<std::string>{"-2False", "-1"}));
}

TEST(Start, TheRootCanBeBuiltTwentyTimes) {
  TestGame game;
  for (int i = 0; i < 20; ++i) {
    game.Frames(10);
    game.Restart();
  }
  game.EnterHub();
  EXPECT_EQ(game.Errors(), "");
}

TEST(AppSession, MarksOneVisitADay) {
  TestGame game;
  game.Frames();
  FCEventingAppSession& session = *Main::Instance().AppSession;  // which the game itself never starts
  session.Init();
  EXPECT_TRUE(session.IsFirstRun);
  const engine::DateTime first = session.LastSessionEventSentAt;
  EXPECT_EQ(UserPrefs::GetDateTime("LastSessionEventSentAt"), first);
  game.Running().MoveClock(23 * 3600);
  session.SendNewSessionUserData();
  EXPECT_EQ(session.LastSessionEventSentAt, first);
  game.Running().MoveClock(2 * 3600);
  session.SendNewSessionUserData();
  EXPECT_GT(session.LastSessionEventSentAt, first);
}

TEST(LoadingBar, StopsAtItsTargetAndCompletesByStepping) {
  TestGame game;
  game.EnterHub();
  RZLoadingState bar(game.States(), GameStates::RZLoading);
  int steps = 0, completed = 0;
  bar.OnLoadingProgressUpdate.Add({&bar, [&](float) { ++steps; }});
  bar.OnLoadingProgressComplete.Add({&bar, [&] { ++completed; }});
  auto tick = [&](int frames) {
    for (int i = 0; i < frames; ++i) bar.OnUpdate();
  };
  bar.SetProgress(100, 80, false);
  tick(200);
  EXPECT_EQ(bar.Progress(), 80);
  EXPECT_EQ(steps, 80);
  bar.SetProgress(130, false);  // cut to the maximum
  tick(200);
  EXPECT_EQ(bar.Progress(), 100);
  EXPECT_EQ(completed, 1);
  bar.SetProgress(100, 100, true);
  tick(5);
  EXPECT_EQ(steps, 100);
  EXPECT_EQ(completed, 1);

  bar.SetProgress(100, 0, true);
  bar.SetProgress(100, 80, false);
  game.Running().Frame(0.05);
  tick(1);
  EXPECT_NEAR(bar.Progress(), 3, 0.01) << "a long frame takes it further";
}

}  // namespace
}  // namespace game

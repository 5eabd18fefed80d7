// Signing in, the report of a logout, and the profile.
#include <atomic>

#include "data/save/net_mgr.h"
#include "engine/storage/files.h"
#include "foundation/events/common_events.h"
#include "loopback_server.h"
#include "publisher/publisher_game.h"
#include "shell/fc_event_bus.h"
#include "system/account/rz_player_info_mgr.h"
#include "system/start/rz_loading_state.h"

namespace game {
namespace {

using engine::Json;
using namespace ::testing;

TEST(Login, WaitsAndAsksAgainUntilItSucceedsOnce) {
  PublisherGame game;
  game.Desk().AnswerAlways("showLogin", {});
  game.Wait(2);
  EXPECT_EQ(game.States().StateOf<RZLoadingState>().Progress(), 80);
  EXPECT_EQ(game.Sdk().remainTime(), -1);
  game.Sdk().ReportClick(AliCloudClickEvent::login_open);
  EXPECT_THAT(game.Calls("sendAliyun"), IsEmpty());

  game.Message("loginError", "no account");
  EXPECT_THAT(game.log, HasSubstr("RZSDK Login Error result=no account"));
  for (const char* broken : {R"({"access_token": "SECRET", "open)", R"({"access_token": "SECRET"})", "[]", ""})
    game.Message("onLoginSuccess", broken);
  EXPECT_THAT(game.Calls("showLogin"), SizeIs(6));
  EXPECT_FALSE(game.Sdk().IsActivity());

  for (const char* method : {"onLoginSuccess", "loginSuccess"})
    game.Message(method, R"({"open_id": 4711, "access_token": "SECRET", "account_type": 2, "account_name": "Rufo"})");
  game.EnterHub();
  EXPECT_EQ(Player::State(), "Home");
  EXPECT_THAT(game.Calls("customizeEvent", "登录完成"), SizeIs(1));
  EXPECT_THAT(game.Calls("initPay"), ElementsAre("1 SECRET 2 Rufo 4711"));
  EXPECT_THAT(game.log, Not(HasSubstr("SECRET")));
  EXPECT_EQ(game.Errors(), "");
}

TEST(Login, WithoutSettingsNothingIsSignedOrSent) {
  PublisherGame game;
  game.EnterHub().Running().SetPaused(true);
  EXPECT_THAT(game.Calls("initAliyunParameter"), IsEmpty());
  EXPECT_THAT(game.Calls("GetSignature"), IsEmpty());
  EXPECT_THAT(game.log, Not(HasSubstr("Http Post")));
}

TEST(Login, ALogoutIsReportedOnlyToWhereNobodyElseReadsIt) {
  PublisherGame game;
  for (const char* address :
       {"http://reports.invalid", "http://localhost.invalid", "http://localhost:1@reports.invalid"}) {
    engine::WriteFileSafely(engine::AppFolders().persistent + "/publisher.json",
                            R"({"ReportRelease": ")" + std::string(address) + R"(", "SigningKey": "SECRET"})");
    game.Restart();
    game.EnterHub().Running().SetPaused(true);
    EXPECT_THAT(game.Calls("GetSignature"), IsEmpty()) << address;
  }
}

TEST(Login, APausePostsASignedLogoutWithoutWaitingForIt) {
  std::atomic<bool> arrived = false, mayAnswer = false;
  LoopbackServer::Request got;
  LoopbackServer server([&](const LoopbackServer::Request& request) {
    got = request;
    arrived = true;
    mayAnswer.wait(false);
    return LoopbackServer::Answer(200, "");
  });
  PublisherGame game;
  engine::WriteFileSafely(engine::AppFolders().persistent + "/publisher.json",
                          R"({"ReportRelease": ")" + server.url + R"(",
      "SigningKey": "SECRET", "LogChina": {"Endpoint": "logs", "KeyId": "id", "KeySecret": "SECRET2"}})");
  game.Restart();
  game.EnterHub();
  EXPECT_THAT(game.Calls("initAliyunParameter"), ElementsAre("logs id SECRET2"));
  game.Message("logoutSuccess", "");  // a second login must not double the report
  game.Wait(0.5);

  game.Running().SetPaused(true);
  game.Running().SetPaused(false);
  for (int i = 0; i < 1000 && !arrived; ++i) {
    game.Frames();
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  mayAnswer = true;
  mayAnswer.notify_all();
  ASSERT_TRUE(arrived);

  const Json body = Json::Parse(got.body);
  const std::string time = engine::ScalarText(body[0]["event_time"]);
  const std::string signature =
      game.Desk().Call({"Signer", ""}, "GetSignature", {"150" + time, "SECRET", "HmacSHA1"}).ToText();
  EXPECT_THAT(game.Calls("GetSignature"), SizeIs(2));  // the game's and this one
  EXPECT_EQ(got.path, "/v2/logs/common/150/roleLogout");
  EXPECT_THAT(got.headers,
              HasSubstr("x-pxlw1-sign: " + signature + "\r\nx-pxlw1-timestamp: " + time + "\r\nx-pxlw1-appId: 150"));
  EXPECT_EQ(body.Size(), 1u);
  EXPECT_EQ(body[0]["event_id"], Json(114));
  EXPECT_EQ(body[0]["sys_op_count"][0]["sys_name"], Json("Home"));
  EXPECT_EQ(body[0]["page_visit_count"], Json(1));
  EXPECT_THAT(game.log, Not(AnyOf(HasSubstr("SECRET"), HasSubstr(signature))));
}

TEST(Login, ClosingTheGamePostsOneLogout) {
  std::atomic<int> reports = 0;
  LoopbackServer server([&](const LoopbackServer::Request& request) {
    reports += request.path.ends_with("/roleLogout");
    return LoopbackServer::Answer(200, "");
  });
  PublisherGame game;
  engine::WriteFileSafely(engine::AppFolders().persistent + "/publisher.json",
                          R"({"ReportRelease": ")" + server.url + R"(", "SigningKey": "SECRET"})");
  for (bool inBackground : {false, true}) {
    game.Restart();
    game.EnterHub();
    reports = 0;
    game.Running().SetPaused(inBackground);
    game.Restart();
    EXPECT_EQ(reports, 1) << (inBackground ? "in the background" : "while he played");
  }
}

TEST(Login, TheNetworkTipClosesToTheScreenBelow) {
  PublisherGame game;
  game.EnterHub();
  game.player.Open("RZNetTip", {});
  game.player.Tap("RZNetTip/m_CloseBtn");
  EXPECT_EQ(Player::State(), "Home");
}

TEST(Profile, TheRecordKeepsWhenItWasMade) {
  PublisherGame game;
  game.EnterHub();
  const int64_t made = NetMgr::Instance().m_body->createTime;
  EXPECT_EQ(engine::DateTime::FromUnixSeconds(made / 1000).Year(), 2026);
  game.Running().MoveClock(86400);
  game.Restart();
  game.EnterHub();
  EXPECT_EQ(NetMgr::Instance().m_body->createTime, made);
}

TEST(Profile, ANewNameIsAnnouncedAndOutlivesARestart) {
  PublisherGame game;
  game.EnterHub();
  auto profile = []() -> RZPlayerInfoMgr& { return *Main::Instance().rzPlayerInfoMgr; };
  int announced = 0;
  EventBus& bus = *Main::Instance().eventBus;
  bus.AddListener(CommonEvents::RZ_PLAYERINFO_UPDATE, {&bus, [&](const engine::Value&) { ++announced; }});
  EXPECT_EQ(profile().GetPlayerName(), std::nullopt);
  profile().ChangePlayerName("小狐狸");
  EXPECT_EQ(announced, 1);

  game.Restart();
  game.EnterHub();
  profile().ChangePlayerHeadToSystem(7);
  game.Restart();
  game.EnterHub();
  EXPECT_EQ(profile().GetPlayerName(), "小狐狸");
  EXPECT_EQ(profile().GetChangeNameCount(), 1);
  EXPECT_EQ(profile().GetSystemHeadId(), 7);
  for (const char* head : {"a12", "12a", "99999999999"}) EXPECT_EQ(RZPlayerInfoMgr::GetSystemHeadId(head), -1) << head;
}

}  // namespace
}  // namespace game

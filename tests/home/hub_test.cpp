#include "allocations.h"
#include "animation/animation_layer.h"
#include "animation/animation_state_machine.h"
#include "data/config/tables.h"
#include "data/save/net_mgr.h"
#include "engine/interface/canvas.h"
#include "engine/platform/input.h"
#include "foundation/events/common_events.h"
#include "home/hub/home_state.h"
#include "home/hub/home_ui_controller.h"
#include "home/hub/play_time_check.h"
#include "home/town_game.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "shell/fc_event_bus.h"
#include "shell/states/game_states.h"

namespace game {
namespace {

HomeUIController& Screen(TestGame& game) { return *game.States().StateOf<HomeState>().homeUIController; }

TEST(Hub, StartsOneRunHoweverItIsAskedTo) {
  using enum HomeStateScenario;
  for (const HomeStateData& entry :
       {HomeStateData(GoDirectlyToRunner, false), HomeStateData(None, true), HomeStateData(GoDirectlyToRunner, true)}) {
    SCOPED_TRACE(entry.ToText());
    TownGame game;
    game.OpenBuilder();
    int runs = 0;
    game.States().OnStateEnter.Add(&game.States(),
                                   [&](BaseGameState*, const engine::Value&) { runs += Player::State() == "Runner"; });
    game.States().ChangeState(GameStates::Home, engine::Value::Of(entry));
    game.Seconds(2);
    EXPECT_EQ(runs, 1);
    EXPECT_EQ(game.Errors(), "");
  }
}

TEST(Hub, HasAButtonFromItsStepOfTheGuideOn) {
  TownGame game;
  LoginBody& record = *NetMgr::Instance().m_body;
  const std::pair<std::string, int> firstSteps[] = {
      {"BtnBox", GuideStep::FirstRun},        {"MainMissionButton", GuideStep::FirstBox},
      {"BtnMap", GuideStep::MissionReward},   {"SpecialEventButton", GuideStep::EventAnnounced},
      {"BtnSkin", GuideStep::SkinsAnnounced}, {"BtnLevels", GuideStep::Farewell}};
  for (auto& [button, first] : firstSteps) {
    for (int step : {first - 1, first}) {
      record.finishGuideStep = step;
      Screen(game).RefreshBtns();
      EXPECT_EQ(Player::Find("Home/" + button) != nullptr, step == first) << button << " at " << step;
    }
  }
  record.GuideMissionInfos.resize(1);
  Screen(game).RefreshBtns();
  EXPECT_FALSE(Player::Find("Home/BtnBox"));
}

TEST(Hub, FollowsNewerTables) {
  TownGame game;
  game.Seconds(4);
  EXPECT_TRUE(Player::Find("SpecialEventButton/RedDot"));
  engine::Json tables = ShippedTables();
  const auto rowsOf = [&](const char* table) -> std::vector<engine::Json>& {
    return tables.Find("DefaultGridConfiguration")->Find(table)->Find(table)->GetItems();
  };
  rowsOf("MainMission")[0].Set("detail", "mission.2");
  rowsOf("SpecialEventMian").clear();
  ASSERT_TRUE(InstallTables(tables, "test"));
  Main::Instance().eventBus->FireEvent(CommonEvents::RZ_FILE_CONFIG_DOWN_FINISH);
  EXPECT_EQ(Player::TextOf("Home/CurMainMissionTipsText"), "跳过4个障碍");
  EXPECT_FALSE(Player::Find("SpecialEventButton/RedDot"));
}

TEST(Hub, ItsHeroAnswersATapAndBreathesOn) {
  TownGame game;
  const AnimationLayer& body = Hero().animationStateMachine->Layers.front();
  const auto touch = [&](engine::Vec2 place) {
    game.player.Touch(place);
    return body.CurrentState->Name;
  };
  EXPECT_EQ(touch({100, 330}), "Idle");  // beside him
  EXPECT_NE(touch({270, 330}), "Idle");
  game.Seconds(2.5);
  EXPECT_EQ(body.CurrentState->Name, "Idle");
}

TEST(Hub, KeepsAButtonOutOfReachUntilItIsPresented) {
  TownGame game;
  const engine::SceneObject& map = *Player::Find("Home/BtnMap");
  const engine::Vec2 place = engine::WorldToScreen(map.Position(), engine::Canvas::Of(map)->GetCamera());
  const auto touch = [&] {
    engine::Input::TouchBegins(0, place);
    game.Frames();
    engine::Input::TouchEnds(0, place);
    game.Frames(2);
  };
  NetMgr::Instance().m_body->UnlockSysInfo = {true, false, true, true};
  Screen(game).RefreshBtns();
  EXPECT_FALSE(Player::Find("Home/BtnMap"));
  touch();
  EXPECT_EQ(Player::State(), "Home");

  Screen(game).UnlockBtn(UnlockSys::Map);
  game.Seconds(0.3);
  EXPECT_GT(map.LocalScale().x, 1.2f);
  game.Seconds(1);
  EXPECT_FLOAT_EQ(map.LocalScale().x, 1);
  touch();
  EXPECT_EQ(Player::State(), "BuilderState");
}

TEST(Hub, ChangesTheWorldForASwipeOfTenPixels) {
  TownGame game(kSecondWorld);
  const auto swipe = [&](float pixels) {
    const engine::Vec2 from(200, 600);
    engine::Input::TouchBegins(0, from);
    game.Frames();
    engine::Input::TouchEnds(0, from + engine::Vec2(pixels, 0));
    game.Frames();
    return game.Builder().SelectedWorldIndex();
  };
  EXPECT_EQ(swipe(-50), 1);  // the third world is locked
  EXPECT_EQ(swipe(9.9f), 1);
  EXPECT_EQ(swipe(10), 0);
  EXPECT_EQ(swipe(-10), 0);  // the clouds are still passing
  game.Seconds(0.5);
  EXPECT_EQ(swipe(-10), 1);
}

TEST(Hub, TakesNoMemoryAtRest) {
  TownGame game(kSecondWorld);
  game.Seconds(20);  // the tip has come and gone, and the publisher has answered
  const int64_t before = AllocationsSoFar();
  game.Seconds(8);
  EXPECT_EQ(AllocationsSoFar() - before, 0);
}

TEST(PlayTime, IsAllowedFromItsStartToItsEnd) {
  struct {
    int hour, minute, second;
    const char *start, *end;
    bool allowed;
  } cases[] = {{7, 59, 59, "", "", false},
               {8, 0, 0, "", "", true},
               {22, 0, 0, "", "", true},
               {22, 0, 1, "", "", false},
               {19, 59, 0, "20:00:00", "21:0:0", false},
               {20, 30, 0, "20:00:00", "21:0:0", true},
               {9, 0, 0, "20:00", "late", true}};
  for (auto& c : cases) {
    const auto now = engine::DateTime::Of(2026, 1, 5, c.hour, c.minute, c.second);
    EXPECT_EQ(PlayTimeCheck::IsAllowed(now, c.start, c.end), c.allowed) << c.hour << ":" << c.minute << " " << c.start;
  }
}

}  // namespace
}  // namespace game

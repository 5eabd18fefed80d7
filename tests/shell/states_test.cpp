#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/platform/system.h"
#include "foundation/events/common_events.h"
#include "home/hub/home_state.h"
#include "progression/guide/vi_vivor_openfun_mgr.h"
#include "shell/fc_event_bus.h"
#include "shell/states/game_states.h"
#include "shell/states/ui_controller.h"
#include "shell/test_game.h"

namespace game {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;

// A state without a screen that writes down what happens to it.
class Room : public BaseGameState {
 public:
  Room(FCGameStateManager& manager, const char* name, StateMode mode, std::vector<std::string>& log)
      : BaseGameState(manager, GameStates::Alert), log_(log) {
    Data.Name = name;
    Data.Mode = mode;
  }
  void OnLoad(BaseGameState* previous, const Value& data) override {
    BaseGameState::OnLoad(previous, data);
    log_.push_back(Name() + " loaded");
  }
  void OnEnter(BaseGameState* previous, const Value& data) override {
    BaseGameState::OnEnter(previous, data);
    log_.push_back(Name() + " entered " + data.ToText());
    if (passOnTo) ChangeState(std::exchange(passOnTo, nullptr));
  }
  void OnExit(BaseGameState*, const Value&) override { log_.push_back(Name() + " left"); }
  void OnUnload() override { log_.push_back(Name() + " unloaded"); }
  void OnAction(GameAction action, const Value& data) override {
    if (action == GameAction::Close) gameStateManager->FireAction(GameAction::Ok);  // refused: one is being handled
    if (action != takes) return BaseGameState::OnAction(action, data);
    log_.push_back(Name() + " got " + engine::NameOf(action));
  }
  GameAction takes = GameAction::Ok;
  BaseGameState* passOnTo = nullptr;

 private:
  std::vector<std::string>& log_;
};

class StatesTest : public ::testing::Test {
 protected:
  StatesTest() {
    home = &game.EnterHub().States().StateOf<HomeState>();
    EventBus& bus = *Main::Instance().eventBus;
    for (int id : {CommonEvents::RZ_STATE_LOAD, CommonEvents::RZ_STATE_UNLOAD}) {
      bus.AddListener(id, {&bus, [this, id](const engine::Value& name) {
                             log.push_back((id == CommonEvents::RZ_STATE_LOAD ? "+" : "-") + name.ToText());
                           }});
    }
  }
  std::vector<std::string> Log() { return std::exchange(log, {}); }
  std::string Stack() {
    std::string names;
    for (auto& state : states().ActiveStates) names += (names.empty() ? "" : " ") + state->Name();
    return names;
  }
  FCGameStateManager& states() { return game.States(); }
  bool Fire(GameAction action) {
    game.Frames();
    return states().FireAction(action);
  }

  std::vector<std::string> log;
  TestGame game;
  Room popup{states(), "Popup", StateMode::Stack, log}, page{states(), "Page", StateMode::Stack, log};
  Room mode{states(), "Mode", StateMode::Default, log};
  BaseGameState* home;
};

TEST_F(StatesTest, StackedStatesOpenOverTheOthersAndCloseBackToThem) {
  EXPECT_TRUE(states().ChangeState(&popup, 5));
  EXPECT_THAT(Log(), ElementsAre("Popup loaded", "Popup entered 5", "+Popup"));
  states().ChangeState(&page);
  EXPECT_THAT(Log(), ElementsAre("Page loaded", "Popup left", "Page entered ", "+Page"));
  EXPECT_EQ(Stack(), "Home Popup Page");
  EXPECT_EQ(states().GetParentState(), &popup);

  states().ChangeState(nullptr);
  EXPECT_THAT(Log(), ElementsAre("Page unloaded", "Page left", "Popup entered ", "-Page"));
  states().ChangeState(&page);
  Log();
  states().ChangeState(home);
  EXPECT_THAT(Log(), ElementsAre("Page unloaded", "Popup unloaded", "Page left", "-Page", "-Popup"));
  EXPECT_EQ(Stack(), "Home");
}

TEST_F(StatesTest, OthersCloseWhatIsOpenOrOnlyTheUppermost) {
  states().ChangeState(&popup);
  Log();
  EXPECT_TRUE(states().CloseAndChangeState(&page));
  EXPECT_THAT(Log(), ElementsAre("Popup unloaded", "Page loaded", "Popup left", "Page entered ", "-Popup", "+Page"));
  EXPECT_EQ(Stack(), "Home Page");

  states().ChangeState(&mode);
  EXPECT_THAT(Log(),
              ElementsAre("Page unloaded", "Mode loaded", "Page left", "Mode entered ", "-Page", "-Home", "+Mode"));
  EXPECT_EQ(Stack(), "Mode");
}

TEST_F(StatesTest, ClosingEverythingOpensAlsoTheCurrentStateAnew) {
  states().ChangeState(&popup);
  for (BaseGameState* next : {&popup, &mode}) {
    EXPECT_TRUE(states().CloseAllAndChangeState(next));
    EXPECT_EQ(states().CurrentState, next);
    EXPECT_EQ(Stack(), next->Name());
  }
}

TEST_F(StatesTest, ChangesWithinAnEntryAreCarriedOutAtOnce) {
  popup.passOnTo = &page;
  states().ChangeState(&popup);
  EXPECT_EQ(states().CurrentState, &page);
  EXPECT_EQ(Stack(), "Home Popup Page");
}

TEST_F(StatesTest, ActionsGoDownUntilAStateTakesThem) {
  states().ChangeState(&popup);
  states().ChangeState(&page);
  page.takes = GameAction::Skip;
  Log();
  EXPECT_TRUE(Fire(GameAction::Ok));
  EXPECT_FALSE(states().FireAction(GameAction::Skip)) << "one action a frame";
  EXPECT_TRUE(Fire(GameAction::Skip));
  EXPECT_THAT(Log(), ElementsAre("Popup got Ok", "Page got Skip"));
  EXPECT_EQ(game.Errors(), "");

  states().ChangeState(&mode);
  Log();
  EXPECT_TRUE(Fire(GameAction::Close));
  EXPECT_THAT(Log(), IsEmpty());
  EXPECT_THAT(game.Errors(), ::testing::HasSubstr("Unhandled action Close in Mode"));
}

TEST_F(StatesTest, ActionsPassABannerOnTheirWayDown) {
  states().ChangeState(GameStates::Banner);
  states().ChangeState(&popup);
  EXPECT_TRUE(Fire(GameAction::BackButton));
  EXPECT_EQ(Player::State(), "Exit");
}

TEST_F(StatesTest, OnlyWhatLiesOverAFullScreenIsSeenAndTicks) {
  page.Data.IsFullscreen = true;
  Room upper(states(), "Upper", StateMode::Stack, log);
  states().ChangeState(&page);
  states().ChangeState(&upper);
  EXPECT_FALSE(home->IsVisible);
  EXPECT_FALSE(home->uiController->Node().Active());
  EXPECT_TRUE(page.IsVisible && upper.IsVisible);
  states().ChangeState(nullptr);
  EXPECT_FALSE(home->IsVisible);
  states().ChangeState(nullptr);
  EXPECT_TRUE(home->IsVisible && home->uiController->Node().Active());
}

TEST_F(StatesTest, AWindowThatFadesAwayClosesAlsoUnderAnImpatientFinger) {
  for (GameStates window : {GameStates::Shop, GameStates::Settings}) {
    states().ChangeState(window);
    game.Frames(40);
    for (int i = 0; i < 40; ++i) Fire(GameAction::Close);
    EXPECT_EQ(Player::State(), "Home") << engine::NameOf(window);
  }
}

TEST_F(StatesTest, MissionsAndLinksLeadToTheirScreens) {
  home->ChangeStateByMissionRecordType(MissionRecordType::OpenBox_Total);
  EXPECT_EQ(Player::State(), "Home") << "the mall is closed";
  Main::Instance().viVivorOpenfunMgr->mVorodMall = true;
  home->ChangeStateByMissionRecordType(MissionRecordType::OpenBox_Total);
  EXPECT_EQ(Player::State(), "Mall");
  home->ChangeStateByMissionRecordType(MissionRecordType::Raccoon_Total);
  EXPECT_EQ(Player::State(), "GameLevel");

  engine::System::SetReach(engine::NetworkReach::None);
  home->OpenUrl("https://example.com");
  EXPECT_EQ(Player::State(), "NoConnection");
  engine::System::SetReach(engine::NetworkReach::LocalNetwork);
}

TEST_F(StatesTest, ClosingTheLastStateEndsTheApp) {
  states().ChangeState(nullptr);
  EXPECT_TRUE(game.Running().Over());
  EXPECT_FALSE(Fire(GameAction::Ok));
}

}  // namespace
}  // namespace game

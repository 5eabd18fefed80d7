#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/content/template_reader.h"
#include "shell/actions/game_action_button.h"
#include "shell/actions/game_delegate_button.h"
#include "shell/layout/ui_manager.h"
#include "shell/states/game_states.h"
#include "shell/test_game.h"
#include "shell/touch/main_touch_controller.h"

namespace game {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;

class Listener : public BaseGameState {
 public:
  explicit Listener(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Alert) {
    Data.Mode = StateMode::Stack;
  }
  void OnAction(GameAction action, const Value& data) override {
    got.push_back(engine::NameOf(action) + data.ToText());
  }
  std::vector<std::string> Got() { return std::exchange(got, {}); }
  std::vector<std::string> got;
};

// One control of the given class in the middle of the screen, over the hub.
class ControlsTest : public ::testing::Test {
 protected:
  template <class T>
  T& Make(const char* component) {
    game.EnterHub();
    listener = std::make_unique<Listener>(game.States());
    game.States().ChangeState(listener.get());
    auto json = engine::Json::Parse(
        std::string(R"({"name": "Control", "UiRect": {"Size": [400, 200]}, "Image": {}, )") + component + "}");
    template_ = engine::ReadTemplate(json, "test", owned_);
    T& control = *engine::Instantiate(*template_, &Main::MainUI()).Get<T>();
    game.Frames(2);
    return control;
  }
  void Touch(engine::Vec2 to = engine::Vec2(0)) {  // ends so far away
    game.player.Drag("Control", to);
  }

  TestGame game;
  std::unique_ptr<Listener> listener;

 private:
  engine::OwnedAssets owned_;
  std::unique_ptr<engine::SceneObject> template_;
};

TEST_F(ControlsTest, AButtonFiresItsActionOnceATap) {
  auto& button = Make<GameActionButton>(R"("GameActionButton": {})");
  button.RegisterUp(game.States(), GameAction::Buy, 3);
  std::string followed;
  button.ClickBranchCallBack = {&button, [&](engine::SceneObject& node) { followed += node.Name(); }};
  game.player.Tap("Control");
  EXPECT_THAT(listener->Got(), ElementsAre("Buy3"));
  EXPECT_EQ(followed, "Control");

  button.RegisterDown(game.States(), GameAction::Info);
  game.player.Tap("Control");
  EXPECT_THAT(listener->Got(), ElementsAre("Info3", "Buy3"));
  button.DelayedTouch = true;
  game.player.Tap("Control");
  EXPECT_THAT(listener->Got(), IsEmpty());
}

TEST_F(ControlsTest, AHastyTapPaysOnlyWhereTheGuidePoints) {
  auto& button = Make<GameActionButton>(R"("GameActionButton": { "Costs": true })");
  button.RegisterClick(game.States(), GameAction::Buy);
  button.Node().SetName("Before");
  game.player.Tap("Before");
  EXPECT_THAT(listener->Got(), ElementsAre("Buy"));
  button.Node().SetName("Control");
  game.Frames(20);
  game.player.Tap("Control");
  EXPECT_THAT(listener->Got(), IsEmpty());
  button.ClickBranchCallBack = {&button, [](engine::SceneObject&) {}};
  game.Frames(20);
  game.player.Tap("Control");
  EXPECT_THAT(listener->Got(), ElementsAre("Buy"));
}

TEST_F(ControlsTest, TheGameCanAskWhetherAFingerIsOnAButton) {
  auto& button = Make<GameActionButton>(R"("GameActionButton": {})");
  button.RegisterUp(game.States(), GameAction::Buy, 3);
  const MainTouchController& touches = *Main::Instance().uiManager->mainTouchController;
  engine::Input::TouchBegins(0, {270, 480});  // the middle of the picture
  game.Frames();
  EXPECT_TRUE(touches.WasJustADamnedButton(0));
  EXPECT_FALSE(touches.WasJustADamnedButton(1));
  button.Node().tag = "ReleaseTouches";
  EXPECT_FALSE(touches.WasJustADamnedButton(0));
}

TEST_F(ControlsTest, LeavingAPressedButtonCancels) {
  auto& button = Make<GameActionButton>(R"("GameActionButton": { "ClickGameAction": "Ok" })");
  button.RegisterCancel(GameAction::Cancel);
  Touch({0, 300});
  EXPECT_THAT(listener->Got(), ElementsAre("Cancel"));
  button.UnregisterAll();
  game.player.Tap("Control");
  EXPECT_THAT(listener->Got(), IsEmpty());
  button.RegisterClick(game.States(), GameAction::Ok);
  Touch({0, 300});
  EXPECT_THAT(listener->Got(), ElementsAre("Cancel")) << "UnregisterAll keeps it";
}

TEST_F(ControlsTest, AToggleTurnsOnlyWhenItsActionIsAccepted) {
  auto& toggle = Make<GameActionToggle>(R"("GameActionToggle": { "ClickGameAction": "ToggleSetting" })");
  game.player.Tap("Control");
  EXPECT_TRUE(toggle.IsOn());
  *StateManager::IsActionBlocked = true;
  game.player.Tap("Control");
  EXPECT_TRUE(toggle.IsOn());
  *StateManager::IsActionBlocked = false;
  game.player.Tap("Control");
  EXPECT_FALSE(toggle.IsOn());
  EXPECT_THAT(listener->Got(), ElementsAre("ToggleSetting", "ToggleSetting"));
}

TEST_F(ControlsTest, ADelegateButtonCallsBackAndMayWaitAtFirst) {
  auto& button = Make<GameDelegateButton>(R"("GameDelegateButton": { "DelayedTouch": true })");
  std::string told;
  button.RegisterDown({&button, [&] { told += "down "; }});
  button.RegisterClick({&button, [&] { told += "click "; }});
  button.RegisterCancel({&button, [&] { told += "cancel "; }});
  game.player.Tap("Control");
  EXPECT_EQ(told, "");
  game.Frames(20);  // 0.3 s are over
  game.player.Tap("Control");
  Touch({0, 300});
  EXPECT_EQ(told, "down click down cancel ");
}

}  // namespace
}  // namespace game

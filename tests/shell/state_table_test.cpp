// Opens every state of the game at three shapes of the screen.
#include <gtest/gtest.h>

#include <set>

#include "app/bot/any_state.h"
#include "engine/drawing/screen.h"
#include "engine/interface/canvas.h"
#include "engine/interface/mask.h"
#include "engine/interface/selectable.h"
#include "engine/interface/ui_rect.h"
#include "home/hub/home_state.h"
#include "shell/states/game_states.h"
#include "shell/states/ui_controller.h"
#include "shell/test_game.h"

namespace game {
namespace {

using engine::Vec2;

constexpr engine::Vec2i kShapes[] = {{540, 960}, {540, 1200}, {720, 960}};

// Controls that a finger can't reach: outside of the picture, or below something else. Those of lists may wait outside.
std::string OutOfReach(const engine::SceneObject& screen) {
  engine::Canvas::UpdateAll();
  const Vec2 size(engine::Screen::Instance().Size());
  std::string found;
  for (auto* control : screen.GetAllBelow<engine::Selectable>(false)) {
    const engine::SceneObject& node = control->Node();
    if (!control->CanBeUsed() || node.GetAbove<engine::RectMask>()) continue;
    const engine::Camera* camera = engine::Canvas::Of(node)->GetCamera();
    const engine::Rect area = node.Get<engine::UiRect>()->LocalRect();
    Vec2 place = area.Center();
    if (area.height >= engine::Canvas::Of(node)->Get<engine::UiRect>()->Size().y)
      place.y = area.y + 40;  // a backdrop is touched beside what lies on it
    const Vec2 middle = engine::WorldToScreen(node.PointToWorld({place, 0}), camera);
    const engine::Graphic* touched = engine::Canvas::GraphicAt(middle);
    if (middle.x < 0 || middle.y < 0 || middle.x >= size.x || middle.y >= size.y)
      found += node.Path() + " is outside\n";
    else if (!touched || !touched->Node().IsBelow(node))
      found += node.Path() + " is covered\n";
  }
  return found;
}

TEST(StateTable, EveryStateOpensAndItsControlsCanBeReached) {
  const std::set<GameStates> withoutScreen = {GameStates::Alert, GameStates::Treasure, GameStates::Loading,
                                              GameStates::NewsProxy, GameStates::AutoNewsProxy};  // by design
  TestGame game;
  game.EnterHub();
  // Else the popup of a new feature is followed by those that the runs of this test have opened.
  for (OpenFunInfo& feature : NetMgr::Instance().m_body->openFunInfo) feature.State = OpenFunInfoType::Done;
  FCGameStateManager& states = game.States();
  EXPECT_EQ(states.AllStates.size(), Main::Instance().StateData->States.size());  // one for each file
  for (auto& state : states.AllStates) {
    SCOPED_TRACE(state->Name());
    EnterAnyState(*state);
    game.Frames(2);
    for (engine::Vec2i shape : kShapes) {
      engine::Screen::Instance().SetResolution(shape);
      game.Frames();
      if (state->uiController && states.CurrentState == state.get()) {
        EXPECT_EQ(OutOfReach(state->uiController->Node()), "") << shape.x << " x " << shape.y;
      }
    }
    EXPECT_EQ(state->Data.UIController.empty(), withoutScreen.contains(state->GameState)) << "has it a screen?";
    states.ChangeState(&states.StateOf<HomeState>());
    game.Frames();
    EXPECT_EQ(states.ActiveStates.size(), 1u);
    EXPECT_EQ(game.Errors(), "");
  }
}

}  // namespace
}  // namespace game

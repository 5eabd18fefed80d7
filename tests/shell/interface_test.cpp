#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/interface/canvas.h"
#include "engine/interface/ui_rect.h"
#include "foundation/common/display_obstructions.h"
#include "foundation/logging/assert.h"
#include "shell/layout/aspect_ratio.h"
#include "shell/layout/screen_offset_adjuster.h"
#include "shell/layout/ui_manager.h"
#include "shell/test_game.h"
#include "shell/touch/main_touch_controller.h"

namespace game {
namespace {

using engine::Input;
using engine::TimeSpan;
using engine::Vec2;
using engine::Vec3;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

class Swipes : public TouchController {
 public:
  bool HandleTouch(const TouchWrapper& touch) override {
    got.push_back(std::to_string(touch.FingerId) + engine::NameOf(touch.Phase));
    return true;
  }
  void OnUpdate() override { ++updates; }
  std::vector<std::string> Got() { return std::exchange(got, {}); }
  std::vector<std::string> got;
  int updates = 0;
};

class TouchTest : public ::testing::Test {
 protected:
  TouchTest() {
    game.EnterHub();
    touches.Register(swipes);
  }
  TestGame game;
  MainTouchController& touches = *Main::Instance().uiManager->mainTouchController;
  Swipes& swipes = Main::Instance().Node().Add<Swipes>();
};

TEST_F(TouchTest, OneConsumerGetsFingersOrElseTheMouse) {
  Input::MouseButton(1, true);
  game.Frames();
  Input::TouchBegins(2, {5, 5});
  game.Frames();
  Input::TouchEnds(2, {5, 5});
  game.Frames(2);
  Input::MouseButton(1, false);
  game.Frames();
  EXPECT_THAT(swipes.Got(), ElementsAre("11Began", "2Began", "2Ended", "11Moved", "11Ended"));

  Swipes& other = Main::Instance().Node().Add<Swipes>();
  EXPECT_THROW(touches.Register(other), InvalidOperationError);
  touches.Unregister(other);  // it never was: the first one stays
  Input::TouchBegins(0, {5, 5});
  game.Frames();
  EXPECT_THAT(swipes.Got(), ElementsAre("0Began"));
}

TEST_F(TouchTest, WhoIsDownDuringALoadOrAPauseStaysOut) {
  Input::TouchBegins(0, {5, 5});
  game.Frames();
  touches.OnSceneLoaded();
  game.Frames(2);
  EXPECT_THAT(swipes.Got(), ElementsAre("0Began"));
  Input::TouchEnds(0, {5, 5});
  game.Frames();
  Input::TouchBegins(0, {5, 5});
  game.Frames();
  EXPECT_THAT(swipes.Got(), ElementsAre("0Began"));

  game.Running().SetPaused(true);
  game.Running().SetPaused(false);
  game.Frames();
  EXPECT_EQ(swipes.Got().front(), "0Canceled");
  touches.BlockTouches = true;
  const int before = swipes.updates;
  game.Frames(3);
  EXPECT_THAT(swipes.Got(), IsEmpty());
  EXPECT_EQ(swipes.updates, before);
}

TEST(Interface, CountdownsReadAsTheyShould) {
  TestGame game;
  game.Frames(3);
  auto span = [](double hours) { return TimeSpan::Seconds(hours * 3600); };
  EXPECT_EQ(UIManager::GetTimerText(span(-1)), "00:00");
  EXPECT_EQ(UIManager::GetTimerText(span(0.025)), "01:30");
  EXPECT_EQ(UIManager::GetTimerText(span(7.5)), "07:30");
  EXPECT_EQ(UIManager::GetTimerText(span(72)), "3天");
  EXPECT_EQ(UIManager::GetFormattedTimerText(span(24)), std::nullopt);
  EXPECT_EQ(UIManager::GetFormattedTimerText(span(7.5)), "7小时30分");
}

TEST(Interface, ScreensKeepClearOfWhatTheDeviceCovers) {
  TestGame game;
  game.Frames(2);
  UIManager& ui = *Main::Instance().uiManager;
  ui.displayObstructionsProvider->OnDisplayObstructionsInfoChange(
      R"({"orientation": "portrait", "obstructions": [{"x": 0, "y": 100, "width": 540, "height": 48, "transparent": true},
                                                      {"x": 0, "y": 101, "width": 540, "height": 24, "transparent": true}]})");
  game.Frames();
  EXPECT_EQ(ui.StatusBar, 48);
  EXPECT_EQ(ui.HomeIndicator, 24);

  engine::SceneObject& screen = engine::NewObject("Screen", &Main::MainUI());
  auto stretched = [&](const char* name) -> engine::UiRect& {
    auto& rect = engine::NewObject(name, &screen).Add<engine::UiRect>();
    rect.SetAnchors(Vec2(0), Vec2(1));
    rect.SetSizeDelta(Vec2(0));
    return rect;
  };
  auto& root = screen.Add<engine::UiRect>();
  root.SetSizeDelta({1080, 1920});
  auto &content = stretched("Content"), &header = stretched("Header"), &footer = stretched("Footer"),
       &back = stretched("Back");
  auto& adjuster = screen.Add<ScreenOffsetAdjuster>();
  adjuster.RootRect = root;
  adjuster.ContentsRect = {&content};
  adjuster.HeadersRect = {&header};
  adjuster.FootersRect = {{&footer, false}, {&back, true}, {}};
  adjuster.AddedBottomOffset = 10;
  adjuster.Init(ui);
  EXPECT_EQ(content.OffsetMax().y, -96);  // 1920 units are 960 pixels
  EXPECT_EQ(content.OffsetMin().y, 58);
  EXPECT_EQ(header.OffsetMax().y, 96);
  EXPECT_EQ(footer.SizeDelta().y, 58);
  EXPECT_EQ(back.OffsetMin().y, -58);
}

TEST(Interface, ThingsFitTheShapeOfTheScreen) {
  TestGame game;
  game.Frames();
  engine::SceneObject& node = engine::NewObject("Fitted");
  auto& fitter = node.Add<UiAspectRatioFitter>();
  fitter.Scale916 = Vec3(2);
  fitter.Scale23 = Vec3(3);
  fitter.Scale34 = Vec3(4);
  fitter.Scale45 = Vec3(5);
  fitter.Offset45 = {10, 0, 0};
  struct {
    int width, height;
    float scale;
  } shapes[] = {{360, 960, 1}, {540, 960, 2}, {640, 960, 3}, {720, 960, 4}, {900, 960, 5}};
  for (auto& shape : shapes) {
    engine::Screen::Instance().SetResolution({shape.width, shape.height});
    fitter.Init();
    EXPECT_NEAR(node.LocalScale().x, shape.scale, 1e-4) << shape.width;
  }
  EXPECT_EQ(node.LocalPosition().x, 10);

  auto& move = node.Add<AspectRatioMove>();
  move.ObjectToMove = node;
  move.AspectRationToPositions = {{0.5f, Vec3(1)}, {1.4f, Vec3(2)}};
  move.OnAwake();
  EXPECT_EQ(node.Position(), Vec3(1));
}

TEST(Interface, ScreensGetAtLeastTheSizeThatTheyAreMadeFor) {
  TestGame game;
  UIManager& ui = *Main::Instance().uiManager;
  struct {
    engine::Vec2i window;
    const char* size;
  } shapes[] = {
      {{400, 960}, "1080 2592"}, {{540, 960}, "1080 1920"}, {{600, 960}, "1200 1920"}, {{720, 960}, "1440 1920"}};
  for (const auto& shape : shapes) {
    engine::Screen::Instance().SetResolution(shape.window);
    game.Frames();
    for (const auto& canvas : {ui.MainCanvas, ui.OverlayCanvas}) {
      const Vec2 size = canvas->Get<engine::UiRect>()->Size();
      EXPECT_EQ(engine::Format("{0:F0} {1:F0}", size.x, size.y), shape.size);
    }
  }
}

TEST(Interface, CanvasesHangBeforeTheCameraOfTheScene) {
  TestGame game;
  game.EnterHub();
  UIManager& ui = *Main::Instance().uiManager;
  auto& camera = engine::NewObject("Camera").Add<engine::Camera>();
  ui.SetMainCamera(&camera, 3);
  EXPECT_EQ(ui.MainCanvas->GetCamera(), &camera);
  EXPECT_EQ(ui.OverlayCanvas->PlaneDistance(), 3);
  EXPECT_FALSE(ui.UICamera->Enabled());
  ui.EnableUICamera();
  EXPECT_EQ(ui.MainCanvas->GetCamera(), ui.UICamera.Get());
  EXPECT_TRUE(ui.UICamera->Enabled());
}

}  // namespace
}  // namespace game

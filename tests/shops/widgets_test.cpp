// The small components that screens are made of: long tables, swipes, links, digits.
#include "engine/content/template_reader.h"
#include "engine/drawing/camera.h"
#include "engine/interface/button.h"
#include "engine/interface/canvas.h"
#include "engine/interface/image.h"
#include "engine/interface/scroll_rect.h"
#include "engine/interface/sprite.h"
#include "engine/interface/sprite_renderer.h"
#include "engine/interface/text.h"
#include "shell/images/ui_animation.h"
#include "shell/lists/auto_scroll.h"
#include "shell/lists/ui_infinite_table.h"
#include "shell/text/base_image_text_controller.h"
#include "shell/text/clickable_text.h"
#include "shell/text/sprite_text_for_3d.h"
#include "shell/touch/screen_swipe_controller.h"
#include "shops/popup_game.h"

namespace game {
namespace {

using engine::SceneObject;
using engine::Vec2;

class Widgets : public PopupGame {
 protected:
  // Over a dialog, which drops every action.
  Widgets() { Popups().ShowDialog("", nullptr); }

  SceneObject& Make(const std::string& text) {
    engine::OwnedAssets owned;
    SceneObject& made =
        engine::Instantiate(*engine::ReadTemplate(engine::Json::Parse(text), "test", owned), &Main::MainUI());
    Frames();
    return made;
  }
  GameAction TakeAction() {
    Frames();
    return std::exchange(States().LastAction, GameAction::None);
  }
};

TEST_F(Widgets, ALongTableHasObjectsOnlyForTheRowsInView) {
  SceneObject& window = Make(R"({ "UiRect": { "Size": [400, 500] }, "ScrollRect": { "Content": "#Rows" }, "children": [
    { "name": "Row", "active": false, "UiRect": {} },
    { "name": "Rows", "UiRect": { "AnchorMin": [0, 1], "AnchorMax": [1, 1] },
      "UIInfiniteTable": { "mItemSize": [400, 100], "mSpcaing": [0, 10], "mTopSpcaing": 20, "tempItem": "#Row" } } ] })");
  auto& table = *window.GetBelow<UIInfiniteTable>();
  auto& content = *table.Get<engine::UiRect>();
  std::map<int, float> placed;
  table.onReposition = {&table, [&](SceneObject& row, int index, int) { placed[index] = row.LocalPosition().y; }};
  table.SetTableDataCount(1000);
  Frames(2);
  EXPECT_EQ(content.Size().y, 110010);
  EXPECT_EQ(placed.size(), 6u);
  EXPECT_EQ(placed[1], -180);
  EXPECT_EQ(table.GetSuggestPos(), 600);

  const struct {
    float scrolled;
    size_t handedOut;
  } steps[] = {{100, 0}, {120, 1}, {55000, 6}, {109510, 5}};
  for (const auto& step : steps) {
    placed.clear();
    content.SetAnchoredPosition({0, step.scrolled});
    Frames();
    EXPECT_EQ(placed.size(), step.handedOut) << step.scrolled;
  }
  EXPECT_EQ(placed.rbegin()->first, 999);
  EXPECT_EQ(table.Node().ChildCount(), 6u);
}

TEST_F(Widgets, OnlyAQuickAndLongEnoughDragTurnsThePage) {
  auto& area = *Make(R"({ "UiRect": {}, "ScreenSwipeController": {} })").Get<ScreenSwipeController>();
  const struct {
    Vec2 way;
    int frames;
    GameAction action;
  } cases[] = {{{61, 0}, 1, GameAction::Left},
               {{60, 0}, 1, GameAction::None},
               {{-61, 0}, 1, GameAction::Right},
               {{100, 120}, 1, GameAction::None},
               {{100, 0}, 125, GameAction::None}};
  for (const auto& c : cases) {
    engine::PointerEvent finger;
    finger.position = {200, 200};
    area.OnPointerDown(finger);
    area.OnBeginDrag(finger);
    for (int i = 0; i < c.frames; ++i) area.OnUpdate();
    finger.position += c.way;
    area.OnEndDrag(finger);
    EXPECT_EQ(TakeAction(), c.action) << c.way.x;
  }
}

TEST_F(Widgets, ALinkFiresOnlyBetweenItsMarks) {
  SceneObject& node = Make(R"({ "UiRect": { "Size": [900, 100] }, "Text": { "Text": "请读《条款》再玩", "Size": 60 },
    "ClickableText": { "Text": "#", "ClickableTextStartString": "《", "ClickableTextEndString": "》", "ClickGameAction": "Eula" } })");
  std::string fired;
  for (size_t sign = 0; sign < 8; ++sign) {
    engine::PointerEvent finger;
    finger.camera = engine::Canvas::Of(node)->GetCamera();
    const Vec2 middle = node.Get<engine::Text>()->BoxAt(sign * 3)->Center();
    finger.position = engine::WorldToScreen(node.PointToWorld({middle, 0}), finger.camera.Get());
    node.Get<ClickableText>()->OnPointerClick(finger);
    fired += TakeAction() == GameAction::Eula ? 'x' : '.';
  }
  EXPECT_EQ(fired, "...xx...");
}

TEST_F(Widgets, DigitsWithoutAnImageAreDropped) {
  auto& number = *Make(R"({ "include": "@widgets/digits" })").Get<BaseImageTextController>();
  const auto all = number.Node().Find("Digits")->GetAllBelow<engine::Image>();
  const BaseImageTextController::Images three(all.begin(), all.begin() + 3);
  EXPECT_EQ(number.SetDigitsForValue(three, 12345), 3);
  std::string shown;
  for (const auto& image : three) shown += image->GetSprite()->Name();
  EXPECT_EQ(shown, "345");
}

TEST_F(Widgets, ANumberInTheSceneStaysCentred) {
  auto& number = *Make(R"({ "include": "@widgets/digits_3d" })").Get<SpriteTextFor3D>();
  number.SetText(10);
  auto digits = number.Node().GetAllBelow<engine::SpriteRenderer>(false);
  ASSERT_EQ(digits.size(), 2u);
  EXPECT_EQ(digits[0]->Node().LocalPosition().x, -digits[1]->Node().LocalPosition().x);
  number.SetText(9);
  digits = number.Node().GetAllBelow<engine::SpriteRenderer>(false);
  ASSERT_EQ(digits.size(), 1u);
  EXPECT_EQ(digits[0]->GetSprite()->Name(), "9");
  EXPECT_EQ(digits[0]->Node().LocalPosition().x, 0);
}

TEST_F(Widgets, ASwitchWritesItsLabelDarkerWhileItIsChosen) {
  auto& toggle = *Make(R"({ "include": "@widgets/gear/switch", "label": "ninja.title" })").Get<engine::Toggle>();
  const auto& label = *toggle.Node().GetBelow<engine::Text>();
  const engine::Color off = label.GetColor();
  toggle.SetIsOn(true);
  EXPECT_LT(label.GetColor().r, off.r);
  toggle.SetIsOn(false);
  EXPECT_EQ(label.GetColor(), off);
}

TEST_F(Widgets, TheCurtainTellsOnceThatItHasClosed) {
  auto& curtain = *Make(R"({ "include": "@widgets/curtain" })").Get<StartAniController>();
  EXPECT_FALSE(curtain.Node().Active());
  int closed = 0;
  curtain.SetCloseWindow({&curtain, [&] { ++closed; }});
  Wait(0.2);
  EXPECT_EQ(closed, 0);
  Wait(1);
  EXPECT_EQ(closed, 1);
}

TEST_F(Widgets, AListRunsBackToItsBeginningByItself) {
  auto& scroll =
      *Make(R"({ "UiRect": { "Size": [400, 500] }, "ScrollRect": { "Content": "#Rows", "Movement": "Unrestricted" },
    "AutoScroll": { "minScroll": 100, "ScrollingEnabled": true },
    "children": [ { "name": "Rows", "UiRect": { "Pivot": [0.5, 1], "Size": [400, 900] } } ] })")
           .Get<AutoScroll>();
  const auto& content = *scroll.Node().Find("Rows")->Get<engine::UiRect>();
  scroll.Init();
  EXPECT_EQ(content.AnchoredPosition().y, 900);
  for (int i = 0; i < 600; ++i) scroll.OnUpdate();
  EXPECT_FALSE(scroll.ScrollingEnabled);
  EXPECT_NEAR(content.AnchoredPosition().y, 95, 6);
}

}  // namespace
}  // namespace game

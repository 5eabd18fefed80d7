#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/content/template_reader.h"
#include "engine/drawing/material.h"
#include "engine/interface/canvas.h"
#include "engine/interface/effects.h"
#include "engine/interface/sprite.h"
#include "shell/build_store.h"
#include "shell/images/canvas_atlas.h"
#include "shell/layout/canvas_components.h"
#include "shell/layout/tweens.h"
#include "shell/layout/ui_rect_helper.h"
#include "shell/test_game.h"
#include "shell/text/atlas_text.h"
#include "shell/text/localizer.h"
#include "shell/text/rich_text.h"
#include "shell/text/string_format_helper.h"
#include "shell/text/text_settings.h"

namespace game {
namespace {

using engine::SceneObject;
using engine::Vec2;
using ::testing::HasSubstr;

class KitTest : public ::testing::Test {
 protected:
  KitTest() { game.EnterHub(); }
  ~KitTest() override { EXPECT_EQ(game.Errors(), ""); }
  SceneObject& Make(const std::string& json) {
    templates_.push_back(engine::ReadTemplate(engine::Json::Parse(json), "test", owned_));
    SceneObject& made = engine::Instantiate(*templates_.back(), &Main::MainUI());
    game.Frames(2);
    return made;
  }
  // A row of images that shows numbers, with pictures for digits and the point.
  SceneObject& MakeRow(const std::string& component, int images) {
    std::string sprites, row;
    for (const char* sign : {"0", "1", "2", "3", "4", "5", "6", "7", "8", "9", "point"}) {
      sprites += (sprites.empty() ? "\"" : ", \"") + ("@sprites/digits/" + std::string(sign)) + "\"";
    }
    for (int i = 0; i < images; ++i) row += std::string(i ? ", " : "") + R"({ "UiRect": {}, "AtlasImage": {} })";
    return Make(R"({ "UiRect": {}, ")" + component + R"(, "TextCharacters": "0123456789.", "CharacterSprites": [)" +
                sprites + R"(] }, "children": [ { "name": "AtlasImages", "UiRect": {}, "children": [)" + row +
                "] } ] }");
  }
  static std::string Read(const SceneObject& row) {
    std::string all;
    for (SceneObject* image : row.Child(0).Children()) {
      if (!image->ActiveSelf()) continue;
      const std::string& name = image->Get<AtlasImage>()->GetSprite()->Name();
      all += name.ends_with("point") ? '.' : name.back();
    }
    return all;
  }

  TestGame game;

 private:
  engine::OwnedAssets owned_;
  std::vector<std::unique_ptr<SceneObject>> templates_;
};

TEST(StringFormatHelper, ShortensLargeAmounts) {
  struct {
    int amount;
    const char *shortest, *semiShort, *isSigned;
  } cases[] = {{9999, "9,999", "9,999", "+9,999"},        {10000, "10.0K", "10,000", "+10,000"},
               {999999, "999.9K", "999,999", "+999,999"}, {1234567, "1.2M", "1.2M", "+1,234,567"},
               {-20000, "-20,000", "-20,000", "-20,000"}, {0, "0", "0", "+0"}};
  for (auto& c : cases) {
    EXPECT_EQ(StringFormatHelper::FormatCurrencyAmountShort(c.amount), c.shortest);
    EXPECT_EQ(StringFormatHelper::FormatCurrencyAmountSemiShort(c.amount), c.semiShort);
    EXPECT_EQ(StringFormatHelper::FormatCurrencyAmountLongSigned(c.amount), c.isSigned);
  }
}

TEST(BuildStore, AnUnknownNameIsThePhonesOwnStore) {
  EXPECT_EQ(BuildStore::GetAndroidStoreGroup("chinageneral"), StoreGroup::China);
  EXPECT_EQ(BuildStore::GetAndroidStoreGroup("corner shop"), StoreGroup::GooglePlay);
}

TEST_F(KitTest, WholeNumbersFillTheirRowFromTheRight) {
  SceneObject& row = MakeRow(R"(AtlasInt": { "UseNumberGroupSeparator": true)", 9);
  auto& number = *row.Get<AtlasInt>();
  for (auto [value, text] : {std::pair(0, "0"), {100, "100"}, {1000, "1.000"}, {1234567, "1.234.567"}}) {
    number.SetNumber(value);
    EXPECT_EQ(Read(row), text);
  }
  EXPECT_EQ(game.Errors(), "");
  number.SetNumber(-5);
  EXPECT_EQ(Read(row), "");
  EXPECT_THAT(game.Errors(), HasSubstr("Not enough AtlasImages for characters"));
  number.SetNumber(12345678);
  EXPECT_EQ(Read(row), "2.345.678");
  EXPECT_THAT(game.Errors(), HasSubstr("Not enough AtlasImages for characters"));
}

TEST_F(KitTest, DecimalsCarryIntoTheWholePart) {
  SceneObject& row = MakeRow(R"(AtlasFloat": { "UseNumberGroupSeparator": true)", 12);
  auto& number = *row.Get<AtlasFloat>();
  for (auto [value, text] : {std::pair(0.5f, "0.50"),
                             {12.345f, "12.34"},
                             {1.999f, "2.00"},
                             {0.0f, "0.00"},
                             {1234.5f, "1.234.50"},
                             {1000001.0f, "1.000.001.00"}}) {
    number.SetNumber(value);
    EXPECT_EQ(Read(row), text);
  }
  EXPECT_EQ(game.Errors(), "");
  number.SetNumber(-0.5f);
  EXPECT_EQ(Read(row), "");
  EXPECT_THAT(game.Errors(), HasSubstr("Not enough AtlasImages for characters"));
}

TEST_F(KitTest, PicturesStandWhereTheTextLeavesRoom) {
  SceneObject& node = Make(
      R"({ "UiRect": { "Size": [600, 80] }, "RichText": { "Size": 48, "SpritesInfo": [{}], "Sprites": ["@sprites/icons/coin"] },
    "children": [ { "name": "ImageComponents", "UiRect": {}, "children": [ { "UiRect": {}, "Image": {} }, { "UiRect": {}, "Image": {} } ] } ] })");
  auto& text = *node.Get<RichText>();
  auto &first = *text.ImageComponents[0], &second = *text.ImageComponents[1];
  text.SetText("+ 50 <0>");
  game.Frames(2);
  EXPECT_EQ(text.GetText(), "+ 50 <0>");
  EXPECT_TRUE(first.Enabled());
  EXPECT_FALSE(second.Enabled());
  EXPECT_FLOAT_EQ(first.Area().Size().y, 47.5f);
  const float behind = first.Area().AnchoredPosition().x;
  EXPECT_GT(behind, 30);
  text.SetText("<0> 50");
  game.Frames(2);
  EXPECT_LT(first.Area().AnchoredPosition().x, -30);
  text.SetText("<1> 50 <0>");  // there is no such picture: that ends the search
  EXPECT_FALSE(first.Enabled());
  text.SetSpriteInfo(-1, Vec2(0));
  EXPECT_THAT(game.Errors(), HasSubstr("Setting sprite info index out of bounds"));
}

TEST_F(KitTest, TextsFollowTheirKeys) {
  L10n::LocalizationManagerInstance().AddRZKeyTranslations("test.price", "价格 {0}");
  L10n::LocalizationManagerInstance().AddRZKeyTranslations("test.hello", "你好");
  SceneObject& fixed = Make(R"({ "UiRect": {}, "Text": { "Text": "test.hello" }, "Localizer": {} })");
  EXPECT_EQ(fixed.Get<engine::Text>()->GetText(), "你好");
  EXPECT_THROW(fixed.Get<Localizer>()->Localize("test.price", 6), std::invalid_argument);
  SceneObject& dynamic =
      Make(R"({ "UiRect": {}, "Text": { "Text": "…" }, "Localizer": { "Dynamic": true, "Key": "test.price" } })");
  EXPECT_EQ(dynamic.Get<engine::Text>()->GetText(), "…");
  dynamic.Get<Localizer>()->LocalizeArguments(60);
  EXPECT_EQ(dynamic.Get<engine::Text>()->GetText(), "价格 60");
}

TEST_F(KitTest, ATextTakesANamedLook) {
  SceneObject& node = Make(
      R"({ "UiRect": {}, "Text": { "Size": 40 }, "Outline": {}, "Shadow": {}, "TextSettingController": { "TextSettings": { "Settings": [
    { "SettingName": "plain", "TextColor": "#FF0000" },
    { "SettingName": "rimmed", "TextColor": "#FFFFFF", "UseOutline": true, "OutlineColor": "#0000FF", "OutlineDistance": [3, 3] } ] } } })");
  auto& outline = *node.Get<engine::Outline>();
  EXPECT_EQ(node.Get<engine::Text>()->GetColor(), (engine::Color{1, 0, 0, 1}));
  node.Get<TextSettingController>()->SetTextSetting("rimmed");
  EXPECT_EQ(node.Get<engine::Text>()->GetColor(), engine::kWhite);
  EXPECT_TRUE(outline.Enabled());
  EXPECT_EQ(outline.EffectColor(), (engine::Color{0, 0, 1, 1}));
  node.Get<TextSettingController>()->SetTextSetting("plain");
  EXPECT_FALSE(outline.Enabled());
  node.Get<TextSettingController>()->SetTextSetting("unknown");
  EXPECT_EQ(node.Get<engine::Text>()->GetColor(), (engine::Color{1, 0, 0, 1}));
}

TEST_F(KitTest, TweensEaseAndTellOnceWhenTheyEnd) {
  SceneObject& node = Make(
      R"({ "UiRect": {}, "Image": {}, "GraphicFadeTween": {}, "MoveTween": { "From": [100, 0], "To": [500, 0] } })");
  auto& move = *node.Get<MoveTween>();
  auto x = [&] { return node.Get<engine::UiRect>()->AnchoredPosition().x; };
  int ends = 0;
  move.OnFinish = {&move, [&] { ++ends; }};
  move.StartAnimation(BaseTween::Type::Forward);
  game.Frames(30);
  EXPECT_NEAR(x(), 200, 1);
  game.Frames(60);
  EXPECT_FLOAT_EQ(x(), 500);
  EXPECT_EQ(ends, 1);
  move.StartAnimation(BaseTween::Type::Backward);
  game.Frames(30);
  EXPECT_NEAR(x(), 400, 1);

  auto& fade = *node.Get<GraphicFadeTween>();
  auto alpha = [&] { return node.Get<engine::Image>()->GetMaterial()->GetColor("_Color").a; };
  fade.StartAnimation(BaseTween::Type::Backward);
  game.Frames(65);
  EXPECT_FLOAT_EQ(alpha(), 0);
  fade.StartAnimation(BaseTween::Type::Forward);
  game.Frames(65);
  EXPECT_FLOAT_EQ(alpha(), 1) << "it comes back after it was faded out";
}

TEST_F(KitTest, TheEndOfATweenMayBeginItAnewOrTakeItsWidgetAway) {
  engine::Ref<SceneObject> node = Make(R"({ "UiRect": {}, "MoveTween": { "From": [100, 0], "To": [500, 0] } })");
  auto& move = *node->Get<MoveTween>();
  move.OnFinish = {&move, [&] { move.StartAnimation(BaseTween::Type::Forward); }};
  move.StartAnimation(BaseTween::Type::Forward);
  game.Frames(61);
  EXPECT_FLOAT_EQ(node->Get<engine::UiRect>()->AnchoredPosition().x, 100);
  move.OnFinish = {&move, [&] { engine::Destroy(node); }};
  game.Frames(65);
  EXPECT_FALSE(node);
}

TEST_F(KitTest, AWidgetFitsItsContentWithinItsTemplate) {
  SceneObject& node = Make(R"({ "UiRect": {}, "children": [ { "name": "Room", "UiRect": { "Size": [200, 50] } },
    { "name": "Free", "UiRect": {}, "LayoutElement": { "PreferredWidth": 350 }, "EmbeddedContentSizeFitter": { "m_HorizontalFit": true } },
    { "name": "Bound", "UiRect": {}, "LayoutElement": { "PreferredWidth": 350 }, "EmbeddedContentSizeFitter": { "m_HorizontalFit": true, "SizeTemplateUiRect": "#Room" } } ] })");
  EXPECT_FLOAT_EQ(node.Find("Free")->Get<engine::UiRect>()->Size().x, 350);
  EXPECT_FLOAT_EQ(node.Find("Bound")->Get<engine::UiRect>()->Size().x, 200);
}

TEST(UiRectHelper, EdgesBelongToARectangle) {
  auto rect = [](float x, float y, float w, float h) {
    return UiRectHelper::Corners{{{x, y, 0}, {x, y + h, 0}, {x + w, y + h, 0}, {x + w, y, 0}}};
  };
  const auto room = rect(0, 0, 4, 2);
  EXPECT_TRUE(UiRectHelper::IsRectIntersectingRect(room, rect(4, 0, 1, 1)));
  EXPECT_FALSE(UiRectHelper::IsRectIntersectingRect(room, rect(4.1f, 0, 1, 1)));
  EXPECT_TRUE(UiRectHelper::IsRectWholeInRect(room, room));
  EXPECT_FALSE(UiRectHelper::IsRectWholeInRect(room, rect(1, 0, 4, 2)));
  EXPECT_EQ(UiRectHelper::GetPointNormalizedPositionInRect({6, 1, 0}, room), Vec2(1.5f, 0.5f));
}

TEST_F(KitTest, ItemsShrinkAndFadeAwayFromTheMiddle) {
  SceneObject& item = Make(R"({ "UiRect": {}, "Text": { "Text": "1" }, "CenterDistanceResizer": {} })");
  auto& resizer = *item.Get<CenterDistanceResizer>();
  SceneObject& middle = engine::NewObject("Middle");
  middle.SetPosition(item.Position());
  resizer.SetParent(middle);
  game.Frames(2);
  EXPECT_FLOAT_EQ(item.LocalScale().x, 1);
  middle.SetPosition(item.Position() + engine::Vec3(0, 0.9f, 0));  // of about 1.1
  game.Frames(2);
  EXPECT_GT(item.LocalScale().x, 0.1f);
  EXPECT_LT(item.LocalScale().x, 0.3f);
  EXPECT_FLOAT_EQ(item.Get<engine::Text>()->GetColor().a, 0) << "gone before it is too small to read";
}

}  // namespace
}  // namespace game

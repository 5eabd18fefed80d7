// How texts are laid out: markup, Chinese line ends, sizes that fit, boxes of signs.
#include "engine/interface/text.h"

#include "engine/interface/font.h"
#include "engine/interface/interface_world.h"
#include "engine/interface/shown_text.h"

namespace engine {
namespace {

// The lines of a text in a room so many signs wide, divided by "|".
std::string Lines(const std::string& text, float signs) {
  TextLayout layout;
  TextStyle style;
  style.font = &Font::Default();
  style.size = 10;
  layout.SetText(text, style);
  layout.Arrange({signs * 10, 1000});
  std::string all;
  float line = 0;
  for (const TextLayout::Sign& sign : layout.Signs()) {
    if (!all.empty() && sign.pen.y != line) all += "|";
    line = sign.pen.y;
    if (sign.sign && sign.sign != '\n') all += text.substr(sign.at, sign.sign < 0x80 ? 1 : 3);
  }
  return all;
}

TEST(Text, BreaksLinesAsChineseWants) {
  TestWorld world;
  struct {
    const char* text;
    float signs;
    const char* lines;
  } cases[] = {
      {"收集五百枚金币", 4, "收集五百|枚金币"},
      {"完成第一关，领奖", 5, "完成第一|关，领奖"},        // no comma begins a line
      {"你好（每天一次）吧", 3, "你好|（每天|一次）|吧"},  // no bracket ends one
      {"狐狸……来了", 3, "狐|狸……|来了"},
      {"收集 500 枚 Pimmi", 4, "收集 500 |枚 |Pimmi"},  // words and numbers stay whole
      {"价格￥48元", 3.2f, "价格|￥48元"},
      {"一二   三", 2, "一二   |三"},         // spaces hang over the end
      {"Hippopotamus", 3, "Hippo|potam|us"},  // unless a word is longer than the line
      {"一\n\n二", 9, "一||二"},
  };
  for (auto& c : cases) EXPECT_EQ(Lines(c.text, c.signs), c.lines) << c.text;
  EXPECT_EQ(world.Errors(), "");
}

TEST(Text, ReadsItsMarkup) {
  TestWorld world;
  struct {
    const char* text;
    const char* shown;
  } cases[] = {
      // sign, then its colour, size and boldness where they differ
      {"a<color=#FF0000>b<size=20>c</size></color>d", "a b#FF0000 c#FF0000*2 d"},
      {"<b>a</b>b<color=red>c</color>", "aB b c#FF0000"},
      {"1 < 2 <0> <x>", "1 < 2 < 0 > < x >"},
      {"<color=#12>a</color>", "< c o l o r = # 1 2 > a < / c o l o r >"},
      {"a<quad name=coin width=1.5/>b", "a [15] b"},
  };
  for (auto& c : cases) {
    TextLayout layout;
    TextStyle style;
    style.font = &Font::Default();
    style.size = 10;
    layout.SetText(c.text, style);
    layout.Arrange({1000, 100});
    std::string shown;
    for (const TextLayout::Sign& sign : layout.Signs()) {
      if (sign.sign == ' ') continue;
      shown += (shown.empty() ? "" : " ") +
               (sign.sign ? std::string(1, char(sign.sign)) : "[" + std::to_string(int(sign.advance)) + "]");
      char color[10];
      snprintf(color, sizeof(color), "#%02X%02X%02X", int(sign.color.r * 255), int(sign.color.g * 255),
               int(sign.color.b * 255));
      if (sign.hasColor) shown += color;
      if (sign.size != 10) shown += "*" + std::to_string(int(sign.size / 10));
      if (sign.bold) shown += "B";
    }
    EXPECT_EQ(shown, c.shown);
  }
  EXPECT_EQ(ParseHtmlColor("#0f08")->a, 136 / 255.0f);
  EXPECT_FALSE(ParseHtmlColor("#zz0000"));
  EXPECT_FALSE(ParseHtmlColor("FFB71F"));
}

TEST(Text, FindsTheSizeThatFits) {
  InterfaceWorld world(
      R"({"name": "t", "UiRect": {"Size": [200, 50]}, "Text": {"Text": "狐狸狐狸", "Size": 30, "BestFit": true, "MinSize": 10, "MaxSize": 60}})");
  Text& text = world.On<Text>("t");
  EXPECT_EQ(text.UsedFontSize(), 42);  // one line of 1.17 times its size
  world.Area("t").SetSizeDelta({100, 100});
  EXPECT_EQ(text.UsedFontSize(), 42);  // two lines
  world.Area("t").SetSizeDelta({100, 20});
  EXPECT_EQ(text.UsedFontSize(), 17);
  world.Area("t").SetSizeDelta({20, 5});
  EXPECT_EQ(text.UsedFontSize(), 10);  // never smaller
  text.SetText("狐");
  world.Area("t").SetSizeDelta({900, 900});
  EXPECT_EQ(text.UsedFontSize(), 60);
}

TEST(Text, KnowsTheBoxesOfItsSigns) {
  InterfaceWorld world(R"({"name": "t", "UiRect": {"Size": [200, 100], "Pivot": [0, 0]},
                           "Text": {"Text": "<b>同意</b>条款", "Size": 20, "Alignment": "UpperLeft"}})");
  Text& text = world.On<Text>("t");
  std::optional<Rect> box = text.BoxAt(text.GetText().find("条"));
  ASSERT_TRUE(box);
  EXPECT_NEAR(box->x, 40, 0.01f);
  EXPECT_NEAR(box->width, 20, 0.01f);
  EXPECT_NEAR(box->y + box->height, 100, 0.01f);
  EXPECT_FALSE(text.BoxAt(1));  // within a tag

  text.SetTruncate(true);
  text.SetText("一\n二\n三\n四\n五\n六");
  EXPECT_TRUE(text.BoxAt(text.GetText().find("四")));
  EXPECT_FALSE(text.BoxAt(text.GetText().find("五")));  // cut off
}

TEST(Text, SaysOnceWhatTheFontLacks) {
  InterfaceWorld world(R"({"name": "t", "UiRect": {"Size": [200, 100]}, "Text": {"Text": "狐🦊🦊"}})");
  EXPECT_EQ(world.Errors(), "The font has no sign for 🦊: a box stands in its place.\n");
  EXPECT_EQ(FrameRecord::Last().Triangles(), 6);
  world.On<Text>("t").SetText("🦊");
  world.Frames();
  EXPECT_EQ(world.Errors(), "");
  EXPECT_EQ(FrameRecord::Last().Triangles(), 2);
}

TEST(Text, TranslatesTheGamesWordsAndNotAPlayers) {
  InterfaceWorld world(
      R"({ "name": "Label", "UiRect": {}, "Text": {} }, { "name": "Name", "UiRect": {}, "Text": { "Markup": false } })");
  const auto before = std::exchange(shownText, [](const std::string&) { return std::string("Gem"); });
  for (auto [path, signs] : {std::pair{"Label", 3}, {"Name", 2}}) {
    world.On<Text>(path).SetText("宝石");
    EXPECT_EQ(int(world.On<Text>(path).LaidOut().Signs().size()), signs) << path;
  }
  shownText = before;
}

TEST(Text, AsksForRoomInLayouts) {
  InterfaceWorld world(
      R"({"name": "t", "UiRect": {"Size": [100, 10]}, "SizeFitter": {"Height": "Preferred"}, "Text": {"Text": "狐狸", "Size": 20}})");
  EXPECT_EQ(world.Area("t").Size().y, 24);
  world.On<Text>("t").SetText("狐狸狐狸狐狸");
  world.Frames();
  EXPECT_EQ(world.Area("t").Size().y, 47);
}

}  // namespace
}  // namespace engine

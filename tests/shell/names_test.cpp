#include <gmock/gmock.h>

#include "engine/interface/input_field.h"
#include "engine/interface/interface_world.h"
#include "engine/interface/text.h"
#include "shell/text/filter_help.h"

namespace game {
namespace {

using ::testing::ElementsAre;

TEST(Names, TheWordListMayComeFromAnySystem) {
  for (const char* list : {"abc\rd e\r", "abc\r\nd e\r\n\r\n",
                           "\xEF\xBB\xBF"
                           "abc\nd e"})
    EXPECT_THAT(FilterHelp::Words(list), ElementsAre("abc", "d e"));
}

TEST(Names, AreLettersAndDigitsWithoutListedWords) {
  engine::TestWorld world{{"Filter.txt", "坏词\r\nabc\r\n"}};
  struct {
    const char *name, *refusal;
  } cases[] = {{"小狐狸二〇7", ""},
               {"Rufo٣é", ""},
               {"x坏词x", "角色名称存在敏感词"},
               {"xabcx", "角色名称存在敏感词"},
               {"ABC", ""},
               {"红 狐", "角色名称存在特殊字符"},
               {"red_fox", "角色名称存在特殊字符"},
               {"狐狸。", "角色名称存在特殊字符"},
               {"狐狸Ⅱ", "角色名称存在特殊字符"},
               {"狐😀", "角色名称存在特殊字符"}};
  for (auto& c : cases) EXPECT_EQ(FilterHelp::RefusalOf(c.name), c.refusal) << c.name;
}

TEST(Names, OnlyTheirSignsAreCheckedWithoutTheList) {
  engine::TestWorld world;
  EXPECT_EQ(FilterHelp::RefusalOf("坏词"), "");
  EXPECT_EQ(FilterHelp::RefusalOf("坏 词"), "角色名称存在特殊字符");
}

TEST(Names, EmojiDoNotComeIn) {
  engine::InterfaceWorld world(R"({"name": "Input", "UiRect": {"Size": [400, 100]}, "Image": {}, "InputField": {},
    "InputDelEmoji": {"tex": "#After", "tex1": "#Live"}, "children": [{"name": "Label", "UiRect": {}, "Text": {}}]},
    {"name": "After", "UiRect": {}, "Text": {}}, {"name": "Live", "UiRect": {}, "Text": {}})");
  world.Tap("Input");
  engine::Input::Types("狐😀✂a");
  world.Frames(2);
  EXPECT_EQ(world.On<engine::InputField>("Input").GetText(), "狐a");
  EXPECT_EQ(world.On<engine::Text>("Live").GetText(), "狐a");
  EXPECT_EQ(world.On<engine::Text>("After").GetText(), "");
  world.On<engine::InputField>("Input").Unfocus();
  EXPECT_EQ(world.On<engine::Text>("After").GetText(), "狐a");
}

}  // namespace
}  // namespace game

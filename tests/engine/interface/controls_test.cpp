// Buttons, toggles, sliders, scroll rectangles and input fields under real touches and keys.
#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/interface/input_field.h"
#include "engine/interface/interface_world.h"
#include "engine/interface/scroll_rect.h"
#include "engine/interface/slider.h"
#include "engine/interface/text.h"

namespace engine {
namespace {

class Panel : public Component {
 public:
  void Open(int id, const std::string& name) { opened += std::to_string(id) + name + " "; }
  std::string opened;
};
CLASS(Panel).Call("Open", &Panel::Open);

TEST(Button, ClicksOnlyWhileItCanBeUsed) {
  InterfaceWorld world(R"({"name": "panel", "Panel": {}, "UiRect": {"Size": [100, 100]}, "children": [
      {"name": "go", "UiRect": {"Size": [100, 100]}, "Image": {}, "Button": {"Click": [
        {"Target": "#panel", "Operation": "Open", "Arguments": [3, "x"]}, {"Target": "#go", "Operation": "Nothing"}]}}]})");
  auto& button = world.On<Button>("panel/go");
  int clicks = 0;
  button.OnClick.Add(Delegate<void()>(&button, [&] { ++clicks; }));
  world.Tap("panel/go");
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(world.On<Panel>("panel").opened, "3x ");
  EXPECT_EQ(world.Errors(), "Screen/panel/go has no operation Nothing with 0 arguments.\n");

  button.SetInteractable(false);
  world.Tap("panel/go");
  button.SetInteractable(true);
  auto& group = world.Node("panel").Add<CanvasGroup>();
  group.SetInteractable(false);
  EXPECT_EQ(button.State(), ControlState::Disabled);
  world.Tap("panel/go");
  EXPECT_EQ(clicks, 1);
  group.SetInteractable(true);
  Input::TouchBegins(0, world.Middle("panel/go"));
  world.Frames();
  Input::TouchEnds(0, {0, 0});  // let go elsewhere
  world.Frames();
  EXPECT_EQ(clicks, 1);
  world.Tap("panel/go");
  EXPECT_EQ(clicks, 2);
}

TEST(Button, GoesDownAndSpringsBack) {
  InterfaceWorld world(
      R"({"name": "go", "UiRect": {"Size": [100, 100]}, "Image": {}, "Button": {}, "children": [{"name": "Face", "UiRect": {"Position": [0, 5], "Size": [100, 100]}}]})");
  auto height = [&] { return world.Area("go/Face").AnchoredPosition().y; };
  Input::TouchBegins(0, world.Middle("go"));
  world.Frames(3);
  EXPECT_LT(height(), 5);
  EXPECT_GT(height(), -4);
  world.Frames(5);
  EXPECT_FLOAT_EQ(height(), -4);
  Input::TouchEnds(0, world.Middle("go"));
  float highest = 0;
  for (int i = 0; i < 12; ++i) {
    world.Frames();
    highest = std::max(highest, height());
  }
  EXPECT_GT(highest, 5);
  EXPECT_FLOAT_EQ(height(), 5);

  Input::TouchBegins(0, world.Middle("go"));
  world.Frames(8);
  world.On<Button>("go").ClearState();
  EXPECT_FLOAT_EQ(height(), 5);
}

TEST(Toggle, FlipsAndKeepsOneOfAGroupOn) {
  InterfaceWorld world(R"({"name": "tabs", "UiRect": {"Size": [100, 100]}, "ToggleGroup": {}, "children": [
      {"name": "a", "UiRect": {"Position": [-150, 0], "Size": [100, 100]}, "Image": {}, "Toggle": {"IsOn": true}, "children": [{"name": "On"}, {"name": "Off"}]},
      {"name": "b", "UiRect": {"Position": [150, 0], "Size": [100, 100]}, "Image": {}, "Toggle": {"Group": "#tabs"}}]},
      {"name": "single", "UiRect": {"Position": [0, 300], "Size": [100, 100]}, "Image": {}, "Toggle": {}})");
  std::string told;
  for (const char* path : {"tabs/a", "tabs/b", "single"}) {
    auto& toggle = world.On<Toggle>(path);
    toggle.OnValueChanged.Add(
        Delegate<void(bool)>(&toggle, [&told, &toggle](bool on) { told += toggle.Name() + (on ? "+ " : "- "); }));
  }
  EXPECT_TRUE(world.Node("tabs/a/On").ActiveSelf());
  EXPECT_FALSE(world.Node("tabs/a/Off").ActiveSelf());
  world.Tap("tabs/a");  // stays on
  EXPECT_EQ(told, "");
  world.Tap("tabs/b");
  EXPECT_EQ(told, "a- b+ ");
  EXPECT_FALSE(world.Node("tabs/a/On").ActiveSelf());
  world.On<Toggle>("tabs/a").SetIsOn(true);
  world.On<Toggle>("tabs/a").SetIsOn(true);
  EXPECT_EQ(told, "a- b+ b- a+ ");
  told = "";
  world.Tap("single");
  world.Tap("single");
  EXPECT_EQ(told, "single+ single- ");
}

TEST(Slider, MovesWithTheFingerAndAtOnceWithItsValue) {
  InterfaceWorld world(
      R"({"name": "slider", "UiRect": {"Size": [400, 40]}, "Image": {}, "Slider": {"Max": 10, "WholeNumbers": true}, "children": [
      {"name": "Fill", "UiRect": {"Size": [0, 0]}, "Image": {}}, {"name": "Handle", "UiRect": {"Size": [40, 40]}, "Image": {}}]})");
  auto& slider = world.On<Slider>("slider");
  float told = -1;
  slider.OnValueChanged.Add(Delegate<void(float)>(&slider, [&](float value) { told = value; }));
  slider.SetValue(5);
  EXPECT_FLOAT_EQ(world.Area("slider/Fill").Size().x, 200);
  EXPECT_FLOAT_EQ(world.Area("slider/Fill").WorldCorners()[2].x, 250);
  EXPECT_EQ(told, 5);
  slider.SetValue(99);
  EXPECT_EQ(told, 10);
  slider.SetValue(5);

  world.Drag(world.Middle("slider/Handle") + Vec2(8, 0), {62, 0});  // 20 pixels a step; it keeps its grip
  EXPECT_EQ(told, 8);
  world.Tap(world.Middle("slider") - Vec2(79, 0));
  EXPECT_EQ(told, 1);
  slider.SetRange(2, 4);
  EXPECT_EQ(told, 2);
}

// --- scrolling ---

constexpr const char* kList =
    R"({"name": "list", "UiRect": {"Size": [400, 400]}, "Image": {}, "RectMask": {}, "ScrollRect": {}, "children": [
    {"name": "Content", "UiRect": {"AnchorMin": [0, 1], "AnchorMax": [1, 1], "Pivot": [0.5, 1], "Size": [0, 1000]}, "children": [
      {"name": "row", "UiRect": {"AnchorMin": [0.5, 1], "AnchorMax": [0.5, 1], "Position": [0, -150], "Size": [300, 100]}, "Image": {}, "Button": {}}]}]})";

TEST(ScrollRect, FollowsTheFingerWithoutClicking) {
  InterfaceWorld world(kList);
  auto& list = world.On<ScrollRect>("list");
  int clicks = 0, changes = 0;
  auto& button = world.On<Button>("list/Content/row");
  button.OnClick.Add(Delegate<void()>(&button, [&] { ++clicks; }));
  list.OnValueChanged.Add(Delegate<void(Vec2)>(&list, [&](Vec2) { ++changes; }));
  EXPECT_FLOAT_EQ(list.NormalizedPosition().y, 1);

  world.Drag(world.Middle("list/Content/row"), {0, 100}, 10);
  EXPECT_EQ(clicks, 0);
  EXPECT_FLOAT_EQ(world.Area("list/Content").AnchoredPosition().x, 0);
  float let = world.Area("list/Content").AnchoredPosition().y;
  EXPECT_NEAR(let, 200, 30);
  EXPECT_GT(list.Velocity().y, 300);
  world.Run(0.5);
  EXPECT_GT(world.Area("list/Content").AnchoredPosition().y, let + 50);  // it glides on

  world.Run(4);
  EXPECT_EQ(list.Velocity(), Vec2(0));
  changes = 0;
  world.Frames(3);
  EXPECT_EQ(changes, 0);
  list.SetNormalizedPosition(Axis::Vertical, 0.5f);
  EXPECT_FLOAT_EQ(world.Area("list/Content").AnchoredPosition().y, 300);
  world.Frames();
  EXPECT_EQ(changes, 1);
}

TEST(ScrollRect, SpringsBackFromItsEnds) {
  InterfaceWorld world(kList);
  auto& list = world.On<ScrollRect>("list");
  auto y = [&] { return world.Area("list/Content").AnchoredPosition().y; };
  world.Drag(world.Middle("list"), {0, -100}, 10);
  EXPECT_LT(y(), -50);
  EXPECT_GT(y(), -200);  // less than the finger
  world.Run(1.5);
  EXPECT_NEAR(y(), 0, 0.5f);
  list.SetMovement(ScrollMovement::Clamped);
  world.Drag(world.Middle("list"), {0, -100}, 10);
  EXPECT_NEAR(y(), 0, 0.01f);
  list.SetVelocity({0, 9000});
  world.Run(2);
  EXPECT_FLOAT_EQ(y(), 600);
  EXPECT_NEAR(list.NormalizedPosition().y, 0, 1e-5f);
}

TEST(ScrollRect, GoesWithItsScrollbar) {
  InterfaceWorld world(
      std::string(kList) +
      R"(, {"name": "bar", "UiRect": {"Position": [300, 0], "Size": [40, 400]}, "Image": {}, "Scrollbar": {},
      "children": [{"name": "Handle", "UiRect": {"Size": [40, 0]}, "Image": {}}]})");
  auto& bar = world.On<Scrollbar>("bar");
  auto& list = world.On<ScrollRect>("list");
  list.SetBar(Axis::Vertical, &bar);
  world.Frames();
  EXPECT_FLOAT_EQ(bar.Size(), 0.4f);
  EXPECT_FLOAT_EQ(bar.Value(), 1);
  world.Drag(world.Middle("bar/Handle"), {0, -60});  // half of the way that is left
  EXPECT_NEAR(list.NormalizedPosition().y, 0.5f, 0.01f);
}

// --- typing ---

TEST(InputField, TakesWhatIsTyped) {
  InterfaceWorld world(
      R"({"name": "field", "UiRect": {"Size": [400, 60]}, "Image": {}, "InputField": {"MostCharacters": 4}, "children": [
      {"name": "Placeholder", "UiRect": {"Size": [100, 100]}}, {"name": "Label", "UiRect": {"Size": [380, 60]}, "Text": {"Alignment": "MiddleLeft"}}, {"name": "Caret", "UiRect": {"Size": [100, 100]}}]})");
  auto& field = world.On<InputField>("field");
  std::string told;
  field.OnValueChanged.Add(
      Delegate<void(const std::string&)>(&field, [&](const std::string& text) { told += text + ";"; }));
  field.OnEndEdit.Add(
      Delegate<void(const std::string&)>(&field, [&](const std::string& text) { told += "end " + text + ";"; }));
  field.OnValidate = Delegate<char32_t(const std::string&, size_t, char32_t)>(
      &field, [](const std::string&, size_t, char32_t sign) { return sign > 0xffff || sign == ' ' ? U'\0' : sign; });
  Input::Types("lost");
  world.Frames();
  EXPECT_EQ(field.GetText(), "");
  EXPECT_TRUE(world.Node("field/Placeholder").ActiveSelf());
  EXPECT_FALSE(world.Node("field/Caret").ActiveSelf());

  world.Tap("field");
  EXPECT_TRUE(field.Focused());
  EXPECT_EQ(field.Keyboard(), KeyboardStatus::Visible);
  EXPECT_TRUE(world.Node("field/Caret").ActiveSelf());
  Input::Types("小 🦊狐");
  Input::KeyChanges(Key::Left, true);
  Input::Types("红");
  Input::KeyChanges(Key::Home, true);
  Input::KeyChanges(Key::Delete, true);
  Input::Types("abcd");
  world.Frames();
  EXPECT_EQ(field.GetText(), "ab红狐");
  EXPECT_EQ(world.On<Text>("field/Label").GetText(), "ab红狐");
  EXPECT_FALSE(world.Node("field/Placeholder").ActiveSelf());
  world.Tap(world.Middle("field/Label") + Vec2(90, 0));  // behind the text
  Input::KeyChanges(Key::Backspace, true);
  Input::KeyChanges(Key::Return, true);
  world.Frames();
  EXPECT_EQ(field.Keyboard(), KeyboardStatus::Done);
  EXPECT_FALSE(field.Focused());
  EXPECT_EQ(told, "小狐;小红狐;红狐;ab红狐;ab红;end ab红;");

  told = "";
  world.Tap("field");
  Input::Types("x");
  Input::KeyChanges(Key::Escape, true);
  world.Frames();
  EXPECT_EQ(field.GetText(), "ab红");
  EXPECT_EQ(told, "ab红x;ab红;end ab红;");
  Input::KeyChanges(Key::Escape, false);
  world.Frames();
  EXPECT_FALSE(Input::KeyReleased(Key::Escape)) << "or the page below would close";
  world.Tap("field");
  world.Tap(Vec2(0));  // touched elsewhere
  EXPECT_EQ(field.Keyboard(), KeyboardStatus::LostFocus);
}

}  // namespace
}  // namespace engine

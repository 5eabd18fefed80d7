// What fingers hit, and what is sent to whom.
#include "engine/interface/button.h"
#include "engine/interface/interface_world.h"
#include "engine/interface/mask.h"
#include "engine/interface/scroll_rect.h"

namespace engine {
namespace {

std::string heard;

class Listener : public Component, public IPointerHover, public IPointerPress, public IPointerClick, public ISelection {
 public:
  void OnPointerEnter(PointerEvent&) override { Say("enter"); }
  void OnPointerExit(PointerEvent&) override { Say("exit"); }
  void OnPointerDown(PointerEvent&) override { Say("down"); }
  void OnPointerUp(PointerEvent&) override { Say("up"); }
  void OnPointerCancel(PointerEvent&) override { Say("cancel"); }
  void OnPointerClick(PointerEvent&) override { Say("click"); }
  void OnSelect() override { Say("select"); }
  void OnDeselect() override { Say("deselect"); }
  void Say(const std::string& what) { heard += (heard.empty() ? "" : " ") + Name() + "." + what; }
};
CLASS(Listener);

class DragListener : public Component, public IPointerDrag {
 public:
  void OnBeginDrag(PointerEvent&) override { heard += " begin"; }
  void OnDrag(PointerEvent&) override { heard += " drag"; }
  void OnEndDrag(PointerEvent&) override { heard += " end"; }
};
CLASS(DragListener);

std::string Heard() { return std::exchange(heard, {}); }

constexpr const char* kTwo = R"({"name": "below", "UiRect": {"Size": [400, 400]}, "Image": {}, "Listener": {}},
                                {"name": "above", "UiRect": {"Size": [200, 200]}, "Image": {}, "Listener": {}, "children": [
                                  {"name": "label", "UiRect": {"Size": [50, 50]}, "Image": {}}]})";

std::string HitInTheMiddle() {
  Graphic* hit = Canvas::GraphicAt({250, 250});
  return hit ? hit->Name() : "";
}

TEST(Touches, HitWhatIsSeenOnTop) {
  struct {
    const char* what;
    void (*change)(InterfaceWorld&);
    const char* hit;
  } cases[] = {
      {"nothing changed", [](InterfaceWorld&) {}, "label"},
      {"not for touches", [](InterfaceWorld& w) { w.On<Graphic>("above/label").SetTakesTouches(false); }, "above"},
      {"hidden", [](InterfaceWorld& w) { w.Node("above").SetActive(false); }, "below"},
      {"disabled", [](InterfaceWorld& w) { w.On<Graphic>("above/label").SetEnabled(false); }, "above"},
      {"turned edge-on",
       [](InterfaceWorld& w) {
         w.Node("above").SetLocalEuler({0, 90, 0});
       },
       "below"},
      {"shrunk to nothing", [](InterfaceWorld& w) { w.Node("above").SetLocalScale(Vec3(0)); }, "below"},
      {"moved away",
       [](InterfaceWorld& w) {
         w.Area("above").SetAnchoredPosition({150, 0});
       },
       "below"},
      {"in another order", [](InterfaceWorld& w) { w.Node("below").SetLastSibling(); }, "below"},
      {"in a canvas above",
       [](InterfaceWorld& w) {
         Canvas& canvas = w.Node("below").Add<Canvas>();
         canvas.SetOverrideSorting(true);
         canvas.SetSortingOrder(399);
       },
       "below"},
      {"in a canvas that is off", [](InterfaceWorld& w) { w.Node("above").Add<Canvas>().SetEnabled(false); }, "below"},
      {"masked away",
       [](InterfaceWorld& w) {
         w.Node("above").Add<RectMask>();
         w.Area("above").SetAnchoredPosition({190, 0});
         w.Area("above/label").SetAnchoredPosition({-190, 0});
       },
       "below"},
      {"masked by a shape",
       [](InterfaceWorld& w) {
         w.Node("above").Add<Mask>();
         w.Area("above").SetAnchoredPosition({190, 0});
         w.Area("above/label").SetAnchoredPosition({-190, 0});
       },
       "below"},
      {"in a group that lets touches through",
       [](InterfaceWorld& w) { w.Node("above").Add<CanvasGroup>().SetBlocksTouches(false); }, "below"},
      {"in a clear group", [](InterfaceWorld& w) { w.Node("above").Add<CanvasGroup>().SetAlpha(0); }, "label"},
      {"in a clear group without use",
       [](InterfaceWorld& w) {
         auto& group = w.Node("above").Add<CanvasGroup>();
         group.SetAlpha(0);
         group.SetInteractable(false);
       },
       "below"},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.what);
    InterfaceWorld world(kTwo);
    c.change(world);
    EXPECT_EQ(HitInTheMiddle(), c.hit);
    world.Frames();
    EXPECT_EQ(HitInTheMiddle(), c.hit);
  }
  heard.clear();
}

TEST(Touches, TellTheNearestWhoListens) {
  InterfaceWorld world(kTwo);
  world.Tap("above/label");
  EXPECT_EQ(Heard(), "above.enter above.down above.up above.click above.exit");
  EXPECT_FALSE(EventSystem::Current()->IsOverInterface(0));

  Input::TouchBegins(0, world.Middle("above"));
  world.Frames();
  EXPECT_TRUE(EventSystem::Current()->IsOverInterface(0));
  Input::TouchMoves(0, {100, 250});  // off everything
  world.Frames();
  EXPECT_FALSE(EventSystem::Current()->IsOverInterface(0));
  Input::TouchEnds(0, {100, 250});
  world.Frames();
  EXPECT_EQ(Heard(), "above.enter above.down above.exit above.up");

  Input::TouchBegins(0, world.Middle("above"));
  world.Frames();
  Input::TouchIsCanceled(0);
  world.Frames();
  EXPECT_EQ(Heard(), "above.enter above.down above.cancel above.exit");
}

TEST(Touches, ADragTakesThePress) {
  InterfaceWorld world(
      R"({"name": "list", "UiRect": {"Size": [400, 400]}, "Image": {}, "DragListener": {}, "children": [
                            {"name": "row", "UiRect": {"Size": [200, 100]}, "Image": {}, "Listener": {}}]})");
  world.Drag(world.Middle("list/row"), {0, 40}, 2);
  EXPECT_EQ(Heard(), "row.enter row.down row.cancel begin drag row.exit drag end");
  world.Drag(world.Middle("list/row"), {0, 4}, 1);  // a finger is never quite still
  EXPECT_EQ(Heard(), "row.enter row.down row.up row.click row.exit");
}

TEST(Touches, AreForgottenWhenTheSystemIsSwitchedOff) {
  InterfaceWorld world(kTwo);
  EventSystem& system = *EventSystem::Current();
  system.Select(&world.Node("below"));
  Input::TouchBegins(0, world.Middle("above"));
  world.Frames();
  EXPECT_EQ(Heard(), "below.select above.enter below.deselect above.down");
  system.Select(&world.Node("above"));
  system.SetEnabled(false);
  EXPECT_EQ(Heard(), "above.select above.cancel above.exit above.deselect");
  EXPECT_EQ(EventSystem::Current(), nullptr);
  system.SetEnabled(true);
  Input::TouchEnds(0, world.Middle("above"));
  world.Frames(2);
  EXPECT_EQ(Heard(), "");
  world.Tap("above");
  EXPECT_EQ(Heard(), "above.enter above.down above.up above.click above.exit");
}

TEST(Touches, TheMouseHoversAndClicks) {
  InterfaceWorld world(kTwo);
  Input::MouseMoves(world.Middle("above"));
  world.Frames(2);
  EXPECT_EQ(Heard(), "above.enter");
  Input::MouseButton(0, true);
  Input::MouseButton(0, false);
  world.Frames(2);
  EXPECT_EQ(Heard(), "above.down above.up above.click");
  Input::MouseMoves({0, 0});
  world.Frames();
  EXPECT_EQ(Heard(), "above.exit");
}

TEST(Touches, TheSecondHalfOfADoubleTapDoesNotReachWhatHasAppeared) {
  InterfaceWorld world(kTwo);
  world.Tap("above");
  EXPECT_EQ(Heard(), "above.enter above.down above.up above.click above.exit");
  world.Node("above").SetActive(false);
  world.Tap("below");
  EXPECT_EQ(Heard(), "below.enter below.exit");
  world.Tap(world.Middle("below") + Vec2(0, 60));  // elsewhere
  EXPECT_EQ(Heard(), "below.enter below.down below.up below.click below.exit");
  world.Node("above").SetActive(true);
  world.Frames(20);
  world.Tap("above");
  EXPECT_EQ(Heard(), "above.enter above.down above.up above.click above.exit");
}

TEST(Touches, ThatGoOnReachWhatHasAppearedAfterAMomentAndAPriceMuchLater) {
  struct {
    const char* what;
    bool costs;
    std::vector<int> pauses;  // frames before each further tap
    const char* answers;      // whether it was heard
  } cases[] = {
      {"a double tap", false, {12}, "-"},
      {"a second tap", false, {20}, "+"},
      {"three quick taps", false, {10, 10}, "--"},
      {"five taps a second", false, {12, 12, 12, 12}, "--++"},
      {"a second tap that pays", true, {20}, "-"},
      {"five taps a second that never pay", true, std::vector<int>(12, 12), "------------"},
      {"two taps a second, after a while", true, {31, 31, 31, 31, 31}, "---++"},
      {"a rest, some boxes in a row, and double clicks", true, {12, 38, 10, 10, 20, 20, 10}, "-+-+++-"},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.what);
    InterfaceWorld world(R"({"name": "next", "UiRect": {"Size": [300, 100]}, "Image": {}, "Button": {"Costs": )" +
                         std::string(c.costs ? "true" : "false") +
                         R"(}}, {"name": "first", "UiRect": {"Size": [300, 100]}, "Image": {}, "Button": {}})");
    auto& next = world.On<Button>("next");
    int heard = 0;
    next.OnClick.Add(Delegate<void()>(&next, [&] { ++heard; }));
    world.Tap("first");
    world.Node("first").SetActive(false);
    std::string answers;
    for (int pause : c.pauses) {
      world.Frames(pause - 2);
      world.Tap("next");
      answers += std::exchange(heard, 0) ? '+' : '-';
    }
    EXPECT_EQ(answers, c.answers);
  }
}

TEST(Touches, ThatGoOnDoNotPayWhenTheyMoveOrHitNothingMeanwhileButAfterADrag) {
  InterfaceWorld world(R"({"name": "price", "UiRect": {"Size": [300, 100]}, "Image": {}, "Button": {"Costs": true}},
                          {"name": "list", "UiRect": {"Size": [300, 100]}, "Image": {}, "DragListener": {}},
                          {"name": "first", "UiRect": {"Size": [300, 100]}, "Image": {}, "Button": {}})");
  auto& price = world.On<Button>("price");
  int paid = 0;
  price.OnClick.Add(Delegate<void()>(&price, [&] { ++paid; }));
  const Vec2 place = world.Middle("first");
  world.Tap(place);
  for (const char* above : {"first", "list", "price"}) world.Node(above).SetActive(false);
  world.Frames(28);
  world.Tap(place);  // on nothing
  price.Node().SetActive(true);
  for (float aside : {50.0f, -50.0f}) {
    world.Frames(28);
    world.Tap(place + Vec2(aside, 0));
  }
  EXPECT_EQ(paid, 0);

  world.Node("list").SetActive(true);
  world.Drag(place, {0, 30});
  heard.clear();
  world.Node("list").SetActive(false);
  world.Tap(place);
  EXPECT_EQ(paid, 1);
}

TEST(Touches, OnNothingDoNotPayForWhatAppearsThereButOneBesideAPriceOnlyMissedIt) {
  InterfaceWorld world(R"({"name": "price", "UiRect": {"Size": [300, 100]}, "Image": {}, "Button": {"Costs": true}})");
  auto& price = world.On<Button>("price");
  int paid = 0;
  price.OnClick.Add(Delegate<void()>(&price, [&] { ++paid; }));
  const Vec2 middle = world.Middle("price");
  price.Node().SetActive(false);
  world.Tap(middle);
  price.Node().SetActive(true);
  for (int i = 0; i < 6; ++i) {
    world.Frames(20);
    world.Tap(middle);
  }
  EXPECT_EQ(paid, 0);

  world.Frames(40);
  world.Tap(middle + Vec2(80, 0));
  world.Frames(10);
  world.Tap(middle + Vec2(70, 0));
  EXPECT_EQ(paid, 1);
}

TEST(Touches, ThatSwipeOverAPriceDoNotPayButATapThatSlipsDoes) {
  InterfaceWorld world(R"({"name": "price", "UiRect": {"Size": [300, 100]}, "Image": {}, "Button": {"Costs": true}})");
  auto& price = world.On<Button>("price");
  int paid = 0;
  price.OnClick.Add(Delegate<void()>(&price, [&] { ++paid; }));
  const Vec2 middle = world.Middle("price");
  world.Drag(middle, {50, 0});
  EXPECT_EQ(paid, 0);
  world.Drag(middle, {15, 0});
  EXPECT_EQ(paid, 1);
}

TEST(Touches, AListenerMayEndWhatItIsOn) {
  InterfaceWorld world(
      R"({"name": "panel", "UiRect": {"Size": [100, 100]}, "Image": {}, "Button": {}, "children": [{"name": "x", "UiRect": {"Size": [100, 100]}, "Image": {}, "Listener": {}}]})");
  Ref<SceneObject> panel(&world.Node("panel"));
  auto& button = world.Node("panel/x").Add<Button>();
  button.OnClick.Add(Delegate<void()>(&button, [&] { Destroy(panel); }));
  world.Tap("panel/x");
  EXPECT_FALSE(panel);
  world.Frames(2);
  EXPECT_EQ(world.Errors(), "");
  heard.clear();
}

}  // namespace
}  // namespace engine

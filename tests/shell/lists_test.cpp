#include <gmock/gmock.h>

#include "engine/interface/interface_world.h"
#include "engine/interface/layout_group.h"
#include "engine/interface/text.h"
#include "foundation/logging/assert.h"
#include "shell/lists/infinite_scroll_view_controller.h"
#include "shell/lists/scroll_view_controller.h"

namespace game {
namespace {

using engine::InterfaceWorld;
using engine::UiRect;
using engine::Vec2;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

class NumberCell : public AbstractCellController {};
class OtherCell : public AbstractCellController {};
class UnknownCell : public AbstractCellController {};
CLASS(NumberCell);
CLASS(OtherCell);
CLASS(UnknownCell);

template <class Cell = NumberCell>
struct Number : AbstractCellData {
  explicit Number(int n) : number(n) {}
  const engine::ClassInfo& CellControllerType() const override { return engine::ClassOf<Cell>(); }
  int number;
};
template <class Cell = NumberCell>
CellDataPtr Item(int number) {
  return std::make_shared<Number<Cell>>(number);
}

std::string Templates() {
  return R"({"name": "CellControllerPrefabList", "active": false, "children": [
    {"name": "Number", "UiRect": {"Size": [200, 100]}, "Image": {}, "NumberCell": {}},
    {"name": "Other", "UiRect": {"Size": [200, 300]}, "Image": {}, "OtherCell": {}}]})";
}

// 500 high: five rows of 100.
class ListTest : public ::testing::Test {
 protected:
  explicit ListTest(const std::string& fields = "") : world(Screen(fields)) {}
  static std::string Screen(const std::string& fields) {
    return R"({"name": "List", "UiRect": {"Size": [200, 500]}, "Image": {}, "ScrollRect": {"Content": "#Rows"},
      "ScrollViewController": {)" +
           fields + R"(}, "children": [
        {"name": "Rows", "UiRect": {"AnchorMin": [0, 1], "AnchorMax": [1, 1], "Pivot": [0.5, 1], "Size": [0, 0]},
         "ColumnLayout": {}, "SizeFitter": {"Height": "Preferred"}}, )" +
           Templates() + "]}";
  }
  void Fill(int count) {
    for (int i = 0; i < count; ++i) list.Add(Item(i));
    list.RefreshView();
    world.Frames(2);
  }
  std::vector<int> Shown() {
    std::vector<int> rows;
    for (int i = 0; i < list.Count(); ++i)
      if (list.At(i)->CellControllerRef) rows.push_back(static_cast<Number<>&>(*list.At(i)).number);
    return rows;
  }
  void ScrollTo(float units) {  // from the top
    list.Content().SetAnchoredPosition({0, units});
    world.Frames();
  }
  size_t Cells() { return world.screen.GetAllBelow<NumberCell>().size() - 1; }  // without the template

  InterfaceWorld world;
  ScrollViewController& list = world.On<ScrollViewController>("List");
};

TEST_F(ListTest, OnlyRowsThatCanBeSeenHaveWidgets) {
  list.RefreshView();
  EXPECT_THAT(Shown(), IsEmpty());
  Fill(10000);
  EXPECT_THAT(Shown(), ElementsAre(0, 1, 2, 3, 4));
  std::vector<std::string> log;
  for (int i : {0, 1, 5, 6}) {
    list.At(i)->OnSpawn = {&list, [&log, i](AbstractCellData&) { log.push_back("+" + std::to_string(i)); }};
    list.At(i)->OnDespawn = {&list, [&log, i](AbstractCellData&) { log.push_back("-" + std::to_string(i)); }};
  }
  ScrollTo(110);
  EXPECT_THAT(log, ElementsAre("-0", "+5", "+6"));  // row 1 is still seen by its lowest part
  EXPECT_THAT(Shown(), ElementsAre(1, 2, 3, 4, 5, 6));
  EXPECT_EQ(list.At(3)->CellControllerRef->Node().Parent(), &list.GetContainer(3)->Node());

  for (int i = 0; i < 200; ++i) ScrollTo(float(i) * 5000);
  EXPECT_THAT(Shown(), ElementsAre(9949, 9950, 9951, 9952, 9953, 9954));  // one only touches the edge
  EXPECT_LE(Cells(), 12u);
  EXPECT_EQ(world.Errors(), "");
}

TEST_F(ListTest, RowsComeGoAndChange) {
  Fill(8);
  list.Insert(0, Item(100));
  list.RefreshView();
  world.Frames();
  EXPECT_THAT(Shown(), ElementsAre(100, 0, 1, 2, 3));
  EXPECT_TRUE(list.Remove(*list.At(1)));
  EXPECT_FALSE(list.Remove(*Item(5)));
  world.Frames();
  EXPECT_THAT(Shown(), ElementsAre(100, 1, 2, 3, 4));
  for (int i = 0; i < list.Count(); ++i) EXPECT_EQ(list.GetContainer(i)->Node().SiblingIndex(), i);

  engine::Ref<AbstractCellController> cell = list.At(1)->CellControllerRef;
  list.Set(1, Item(200));  // of the same kind: the widget stays
  EXPECT_EQ(list.At(1)->CellControllerRef, cell);
  EXPECT_EQ(cell->Data(), list.At(1));
  list.Set(1, Item<OtherCell>(300));
  world.Frames(2);
  EXPECT_TRUE(list.At(1)->CellControllerRef->Node().Get<OtherCell>());
  EXPECT_EQ(list.GetContainer(1)->Size().y, 300);
  EXPECT_THAT(Shown(), ElementsAre(100, 300, 2));

  EXPECT_THROW(list.Add(Item<UnknownCell>(0)), InvalidOperationError);  // and changes nothing
  EXPECT_EQ(list.Count(), 8);
  EXPECT_EQ(list.Content().Node().ChildCount(), 8u);
  list.Clear();
  EXPECT_EQ(list.GetContainer(0), nullptr);
  Fill(3);
  EXPECT_THAT(Shown(), ElementsAre(0, 1, 2));
}

TEST_F(ListTest, MayBeFilledWhileItIsHidden) {
  Fill(20);
  list.Node().SetActive(false);
  list.Clear();
  for (int i = 0; i < 20; ++i) list.Add(Item(100 + i));
  list.RefreshView();
  EXPECT_THAT(Shown(), IsEmpty());
  list.CenterOnCell(10);
  list.Node().SetActive(true);
  world.Frames(2);
  EXPECT_THAT(Shown(), ElementsAre(107, 108, 109, 110, 111, 112));

  list.Node().SetActive(false);
  Fill(30);
  list.Node().SetActive(true);
  world.Frames(2);
  EXPECT_THAT(Shown(), ElementsAre(107, 108, 109, 110, 111, 112));  // further rows don't move it
}

TEST_F(ListTest, GoesToARowAtOnceOrOverSomeTime) {
  Fill(100);
  list.CenterOnCell(50);
  world.Frames(2);
  EXPECT_THAT(Shown(), ElementsAre(47, 48, 49, 50, 51, 52));
  list.CenterOnCell(-1);
  world.Frames(2);
  EXPECT_EQ(Shown().front(), 0);

  int ended = 0;
  list.OnCenteringEnded.Add({&list, [&] { ++ended; }});
  list.CenterOnCellAnimated(20, true);
  world.Frames(5);
  EXPECT_EQ(ended, 0);
  EXPECT_TRUE(list.IsBusy());
  world.Run(4);
  EXPECT_EQ(ended, 1);
  EXPECT_FALSE(list.IsBusy());
  EXPECT_NEAR(list.Content().AnchoredPosition().y, 1800, 1);

  list.CenterOnCellAnimated(80, false);
  world.Frames(5);
  world.Tap(world.Middle("List"));
  EXPECT_FALSE(list.IsBusy());  // a touch holds it
  EXPECT_EQ(ended, 1);

  list.SetLimits(0, 99);
  EXPECT_EQ(list.TargetIndex(), std::numeric_limits<int>::min());  // it doesn't snap
}

TEST_F(ListTest, RowsMayComeAndGoWhileTheyAreShown) {
  auto bringMore = [&](AbstractCellData& last) {
    last.OnSpawn = {};
    for (int i = 0; i < 40; ++i) list.Add(Item(100 + i));
    list.RefreshView();
  };
  list.Add(Item(0));
  list.At(0)->OnSpawn = {&list, bringMore};
  list.RefreshView();
  world.Frames(2);
  EXPECT_THAT(Shown(), ElementsAre(0, 100, 101, 102, 103));

  list.At(5)->OnSpawn = {&list, [](AbstractCellData& item) { engine::Destroy(&item.CellControllerRef->Node()); }};
  ScrollTo(110);
  EXPECT_THAT(Shown(), ElementsAre(100, 101, 102, 103, 105));
  list.ForceUpdateCells();
  ScrollTo(2000);
  ScrollTo(110);
  EXPECT_EQ(world.Errors(), "");
}

TEST_F(ListTest, StaysWithTheFingerThatHoldsIt) {
  Fill(100);
  const Vec2 finger = world.Middle("List");
  auto moveTo = [&](float pixels) {
    engine::Input::TouchMoves(0, finger + Vec2(0, pixels));
    world.Frames();
  };
  engine::Input::TouchBegins(0, finger);
  world.Frames();
  moveTo(40);
  list.CenterOnCellAnimated(50, false);
  moveTo(60);
  const float held = list.Content().AnchoredPosition().y;
  world.Frames(20);
  EXPECT_EQ(list.Content().AnchoredPosition().y, held);
  engine::Input::TouchEnds(0, finger);
  world.Frames();
}

TEST_F(ListTest, FindsItsRowThoughOthersComeOnTheWay) {
  Fill(20);
  list.CenterOnCellAnimated(10, true);
  world.Frames(5);
  Fill(20);
  EXPECT_TRUE(list.IsBusy());
  world.Run(4);
  EXPECT_NEAR(list.Content().AnchoredPosition().y, 800, 1);
  list.CenterOnCellAnimated(30, true);
  world.Frames(5);
  list.Clear();
  EXPECT_FALSE(list.IsBusy());
}

TEST_F(ListTest, IsCentredOnEachAxisThatScrolls) {
  Fill(20);
  list.GetScrollRect().SetAxes(true, true);
  list.Content().SetSize(engine::Axis::Horizontal, 1000);
  list.CenterOnNormalizedPosition({0.5f, 0.25f});
  world.Frames(2);
  EXPECT_NEAR(list.GetScrollRect().NormalizedPosition().x, 0.5f, 0.001f);
  EXPECT_NEAR(list.GetScrollRect().NormalizedPosition().y, 0.25f, 0.001f);
  list.CenterOnCellUiRect(*list.GetContainer(4));
  world.Frames(2);
  const engine::Vec3 off = list.GetContainer(4)->WorldCorners()[0] + list.GetContainer(4)->WorldCorners()[2] -
                           world.Area("List").WorldCorners()[0] - world.Area("List").WorldCorners()[2];
  EXPECT_NEAR(off.x, 0, 0.01f);
  EXPECT_NEAR(off.y, 0, 0.01f);
}

class PagesTest : public ListTest {
 protected:
  PagesTest() : ListTest(R"("Snap": true, "FullScreen": true)") {}
  int Swipe(float pixels, int frames) {  // the row that fills the window afterwards
    world.Drag(world.Middle("List"), {0, pixels}, frames);
    world.Run(4);
    const float row = list.Content().AnchoredPosition().y / 500;
    EXPECT_NEAR(row, std::round(row), 0.01f);
    EXPECT_FALSE(list.IsBusy());
    return int(std::round(row));
  }
};

TEST_F(PagesTest, SnapToWholeRows) {
  Fill(10);
  EXPECT_EQ(list.Content().Size().y, 5000);
  EXPECT_EQ(Swipe(110, 4), 1);  // a flick goes on by one
  EXPECT_EQ(Swipe(60, 60), 1);  // a slow drag stays with the nearest
  EXPECT_EQ(Swipe(150, 60), 2);
  EXPECT_EQ(Swipe(-110, 4), 1);
  for (int row : {1, 5}) {
    list.CenterOnCell(row);
    world.Frames(2);
    world.Tap(world.Middle("List"));
    world.Run(4);
    EXPECT_EQ(list.Content().AnchoredPosition().y, float(row) * 500);  // a tap moves nothing
  }
  list.CenterOnCell(1);
  world.Frames(2);

  list.SetLimits(9 - 3, 9);  // counted from the lower end: the first four
  list.CenterOnCell(3);
  world.Frames(2);
  EXPECT_EQ(Swipe(110, 4), 3);

  // A held button waits, then scrolls; the view settles when it is let go.
  list.CenterOnCell(0);
  world.Frames(2);
  list.PreviousContinuousStart();
  world.Run(0.25);
  EXPECT_EQ(list.Content().AnchoredPosition().y, 0);
  world.Run(0.15);
  list.PreviousContinuousEnd();
  world.Run(4);
  EXPECT_GT(Swipe(0, 1), 0);
}

TEST_F(PagesTest, SettleThoughRowsGoMeanwhile) {
  Fill(10);
  for (int rows : {6, 1}) {
    SCOPED_TRACE(rows);
    world.Drag(world.Middle("List"), {0, 110}, 4);
    EXPECT_TRUE(list.IsBusy());
    while (list.Count() > rows) list.RemoveAt(list.Count() - 1);
    world.Run(4);
    const float row = list.Content().AnchoredPosition().y / 500;
    EXPECT_NEAR(row, std::round(row), 0.01f);
    EXPECT_FALSE(list.IsBusy());
  }
}

// Cards of 200 in a window of 200.
class CarouselTest : public ::testing::Test {
 protected:
  explicit CarouselTest(const std::string& fields = R"("Snap": true)") : world(Screen(fields)) {}
  static std::string Screen(const std::string& fields) {
    std::string places;
    for (int i = 0; i < 5; ++i)
      places += std::string(i ? "," : "") + R"({"UiRect": {"Size": [200, 100]}, "LayoutElement": {}})";
    return R"({"name": "Ring", "UiRect": {"Size": [200, 100]}, "Image": {},
      "InfiniteScrollRect": {"Horizontal": true, "Vertical": false, "Content": "#Strip"},
      "InfiniteScrollViewController": {)" +
           fields + R"(}, "children": [
        {"name": "Strip", "UiRect": {"Size": [1000, 100]}, "RowLayout": {}, "SizeFitter": {"Width": "Preferred"},
         "children": [)" +
           places + "]}," + Templates() + "]}";
  }
  void Fill(int count) {
    for (int i = 0; i < count; ++i) ring.Add(Item(i));
    ring.RefreshView();
    world.Frames(2);
  }
  std::vector<int> Strip() {  // from left to right; -1 for an empty place
    std::vector<int> numbers;
    for (engine::SceneObject* place : ring.Content().Node().Children()) {
      if (!place->ActiveSelf()) continue;
      auto* cell = place->GetBelow<NumberCell>();
      numbers.push_back(cell ? static_cast<Number<>&>(*cell->Data()).number : -1);
    }
    return numbers;
  }
  int Middle() {  // what the player sees
    for (int i = 0; i < ring.Count(); ++i) {
      auto& cell = ring.At(i)->CellControllerRef;
      if (cell && std::abs(cell->Node().Position().x - ring.Node().Position().x) < 1) return i;
    }
    return -1;
  }
  InterfaceWorld world;
  InfiniteScrollViewController& ring = world.On<InfiniteScrollViewController>("Ring");
};

TEST_F(CarouselTest, GoesToAnyItemByTheShorterWay) {
  Fill(20);
  EXPECT_THAT(Strip(), ElementsAre(18, 19, 0, 1, 2));
  EXPECT_EQ(Middle(), 0);
  int forwards = 0, backwards = 0, ended = 0;
  ring.OnNextCell.Add({&ring, [&](int) { ++forwards; }});
  ring.OnPreviousCell.Add({&ring, [&](int) { ++backwards; }});
  ring.OnCenteringEnded.Add({&ring, [&] { ++ended; }});
  struct {
    int goal, forwards, backwards;
  } ways[] = {{10, 5, 0}, {8, 0, 2}, {18, 5, 0}, {1, 3, 0}, {19, 0, 2}};  // at most five cards pass
  for (auto& way : ways) {
    SCOPED_TRACE(way.goal);
    forwards = backwards = ended = 0;
    ring.CenterOnCellAnimated(way.goal, false);
    world.Run(4);
    EXPECT_EQ(ring.CurrentIndex(), way.goal);
    EXPECT_EQ(Middle(), way.goal);
    EXPECT_EQ(forwards, way.forwards);
    EXPECT_EQ(backwards, way.backwards);
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(ring.IsBusy());
  }
  EXPECT_EQ(ring.Next(), 0);
  world.Run(4);
  EXPECT_EQ(Middle(), 0);
  ring.CenterOnCell(7);
  world.Frames(2);
  EXPECT_EQ(Middle(), 7);
  ring.Clear();
  Fill(6);  // fewer than before
  EXPECT_EQ(ring.CurrentIndex(), 1);
  EXPECT_EQ(Middle(), 1);
  EXPECT_EQ(world.Errors(), "");
}

TEST_F(CarouselTest, GoesRoundHoweverFewItemsThereAre) {
  for (int count : {4, 3, 2}) {
    ring.Clear();
    Fill(count);
    for (int step : {1, 1, 1, 1, -1, -1, -1}) {
      const int wanted = step > 0 ? ring.Next() : ring.Previous();
      world.Run(3);
      EXPECT_EQ(Middle(), wanted) << count;
    }
  }
}

TEST_F(CarouselTest, ACardMayBringOthers) {
  Fill(6);
  ring.At(3)->OnSpawn = {&ring, [&](AbstractCellData&) {
                           for (int i = 0; i < 40; ++i) ring.Add(Item(100 + i));
                         }};
  for (int i = 0; i < 6; ++i) {
    ring.Next();
    world.Run(2);
  }
  EXPECT_THAT(Strip(), ElementsAre(4, 5, 100, 101, 102));
}

TEST_F(CarouselTest, KnowsWhatItShowsAfterAShortCutThatIsStopped) {
  Fill(20);
  for (int goal : {10, 0, 9}) {
    ring.CenterOnCellAnimated(goal, false);
    world.Frames(12);
    world.Tap(world.Middle("Ring"));
    world.Run(4);
    ASSERT_GE(Middle(), 0);
    EXPECT_EQ(ring.CurrentIndex(), Middle());
    EXPECT_EQ(Strip()[3], ring.GetNextIndex());
  }
  ring.CenterOnCellAnimated(19, false);
  world.Frames(12);
  ring.CenterOnCell(3);
  world.Frames(2);
  EXPECT_EQ(Middle(), 3);
}

TEST_F(CarouselTest, SettlesThoughItWasHiddenUnderTheFinger) {
  Fill(20);
  const Vec2 finger = world.Middle("Ring");
  engine::Input::TouchBegins(0, finger);
  for (float moved : {0.0f, 20.0f, 60.0f}) {
    engine::Input::TouchMoves(0, finger + Vec2(moved, 0));
    world.Frames();
  }
  ring.Node().SetActive(false);
  engine::Input::TouchEnds(0, finger);
  world.Frames();
  ring.Node().SetActive(true);
  world.Run(4);
  EXPECT_GE(Middle(), 0);
}

TEST_F(CarouselTest, SettlesOnACardAfterASwipe) {
  Fill(20);
  auto swipe = [&](float pixels) {
    world.Drag(world.Middle("Ring"), {pixels, 0}, 12);
    world.Run(4);
    return Middle();
  };
  EXPECT_EQ(swipe(-20), 0);  // too little, and too slow
  const int next = swipe(-90);
  EXPECT_GT(next, 0);
  EXPECT_LT(swipe(90), next);
  EXPECT_EQ(ring.CurrentIndex(), Middle());
}

class SingleSwipeTest : public CarouselTest {
 protected:
  SingleSwipeTest() : CarouselTest(R"("Snap": true, "OneCellPerSwipe": true)") {}
};

TEST_F(SingleSwipeTest, ForgetsTheFingerWhenItIsHidden) {
  Fill(20);
  const Vec2 middle = world.Middle("Ring");
  engine::Input::TouchBegins(0, middle);
  for (float moved : {-20.0f, -40.0f}) {
    engine::Input::TouchMoves(0, middle + Vec2(moved, 0));
    world.Frames();
  }
  EXPECT_TRUE(ring.IsBusy());
  ring.Node().SetActive(false);
  engine::Input::TouchEnds(0, middle);
  world.Frames();
  ring.Node().SetActive(true);
  EXPECT_FALSE(ring.IsBusy());
  world.Drag(middle, {-80, 0}, 8);
  world.Run(4);
  EXPECT_EQ(Middle(), 1);
}

TEST_F(SingleSwipeTest, GoesOnByOneCardHoweverFastItIs) {
  Fill(20);
  int card = 0;
  for (float pixels : {-80.0f, -120.0f, -160.0f}) {
    world.Drag(world.Middle("Ring"), {pixels, 0}, 8);
    world.Run(4);
    EXPECT_EQ(Middle(), ++card) << pixels;
    EXPECT_FALSE(ring.IsBusy());
  }
}

class StripTest : public CarouselTest {
 protected:
  StripTest() : CarouselTest(R"("Snap": true, "FiniteLogic": true)") {}
};

TEST_F(StripTest, EndsAtTheFirstAndTheLastItem) {
  Fill(9);
  EXPECT_THAT(Strip(), ElementsAre(0, 1, 2, 3, 4));
  EXPECT_EQ(Middle(), 0);
  for (int goal : {8, 1, 4, 0, 7}) {
    SCOPED_TRACE(goal);
    ring.CenterOnCellAnimated(goal, false);
    world.Run(5);
    EXPECT_EQ(Middle(), goal);
    EXPECT_FALSE(ring.IsBusy());
  }
  for (int card : {1, 4, 8}) {
    ring.CenterOnCell(card);
    ring.RefreshView();
    world.Frames(2);
    EXPECT_EQ(Middle(), card);
  }
  ring.Next();
  world.Run(5);
  EXPECT_EQ(Middle(), 8);
  EXPECT_FALSE(ring.IsBusy());

  ring.Clear();
  ring.CenterOnCell(0);
  Fill(3);
  EXPECT_THAT(Strip(), ElementsAre(0, 1, 2));
}

TEST_F(StripTest, ReachesEachItemHoweverFewThereAre) {
  for (int count : {4, 2, 1, 3}) {
    ring.Clear();
    Fill(count);
    for (int goal = count - 1; goal >= 0; --goal) {
      SCOPED_TRACE(std::to_string(goal) + " of " + std::to_string(count));
      ring.CenterOnCellAnimated(goal, false);
      world.Run(4);
      EXPECT_EQ(Middle(), goal);
    }
  }
  ring.CenterOnCellAnimated(2, false);
  world.Frames(5);
  Fill(4);  // the places are others now
  world.Run(4);
  EXPECT_GE(Middle(), 0);
}

}  // namespace
}  // namespace game

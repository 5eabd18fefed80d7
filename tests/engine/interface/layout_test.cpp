// Groups, fitters, and that nothing is laid out when nothing changed.
#include "engine/interface/layout_group.h"

#include "engine/interface/interface_world.h"

namespace engine {
namespace {

int measured = 0;

class Measured : public Component, public ILayoutElement {
 public:
  void Measure(Axis) override { ++measured; }
  LayoutSize SizeAlong(Axis axis) const override { return {-1, axis == Axis::Horizontal ? wide : 10, -1}; }
  float wide = 30;
};
CLASS(Measured);

// Children's places in their parent, from its upper left corner: "x y width height, …".
std::string Places(SceneObject& parent) {
  std::string all;
  Rect outer = parent.Get<UiRect>()->LocalRect();
  for (SceneObject* child : parent.Children()) {
    if (!child->ActiveSelf()) continue;
    Rect r = child->Get<UiRect>()->LocalRect();
    Vec2 at(child->LocalPosition());
    char text[80];
    snprintf(text, sizeof(text), "%.4g %.4g %.4g %.4g", at.x + r.x - outer.x,
             outer.y + outer.height - at.y - r.y - r.height, r.width, r.height);
    all += (all.empty() ? "" : ", ") + std::string(text);
  }
  return all;
}

TEST(Layout, GroupsPlaceTheirChildren) {
  struct {
    const char* group;
    const char* children;
    const char* places;
  } cases[] = {
      {R"("RowLayout": {"Spacing": 5, "Padding": [10, 0, 0, 3]})",
       R"({"UiRect": {"Size": [20, 20]}}, {"UiRect": {"Size": [30, 40]}})", "10 3 20 20, 35 3 30 40"},
      {R"("RowLayout": {"Spacing": 5, "Alignment": "MiddleRight"})",
       R"({"UiRect": {"Size": [20, 20]}}, {"UiRect": {"Size": [30, 40]}})", "145 40 20 20, 170 30 30 40"},
      {R"("ColumnLayout": {"Alignment": "LowerCenter"})",
       R"({"UiRect": {"Size": [20, 20]}}, {"active": false, "UiRect": {"Size": [100, 100]}}, {"UiRect": {"Size": [30, 40]}})",
       "90 40 20 20, 85 60 30 40"},
      {R"("RowLayout": {"ControlWidth": true, "ControlHeight": true, "ExpandHeight": true})",
       R"({"UiRect": {"Size": [100, 100]}, "LayoutElement": {"PreferredWidth": 40}}, {"UiRect": {"Size": [100, 100]}, "LayoutElement": {"MinWidth": 10, "FlexibleWidth": 1}},
          {"UiRect": {"Size": [7, 7]}, "LayoutElement": {"IgnoreLayout": true}})",
       "0 0 40 100, 40 0 160 100, 96.5 46.5 7 7"},
      {R"("RowLayout": {"ControlWidth": true})",  // too little room: between the smallest and the wanted size
       R"({"UiRect": {"Size": [0, 5]}, "LayoutElement": {"MinWidth": 50, "PreferredWidth": 150}},
          {"UiRect": {"Size": [0, 5]}, "LayoutElement": {"MinWidth": 50, "PreferredWidth": 150}})",
       "0 0 100 5, 100 0 100 5"},
      {R"("GridLayout": {"CellSize": [60, 30], "Spacing": [10, 5]})",
       R"({"UiRect": {"Size": [100, 100]}}, {"UiRect": {"Size": [100, 100]}}, {"UiRect": {"Size": [100, 100]}}, {"UiRect": {"Size": [100, 100]}})",
       "0 0 60 30, 70 0 60 30, 140 0 60 30, 0 35 60 30"},
      {R"("GridLayout": {"CellSize": [60, 30], "Columns": 2, "Alignment": "UpperCenter"})",
       R"({"UiRect": {"Size": [100, 100]}}, {"UiRect": {"Size": [100, 100]}}, {"UiRect": {"Size": [100, 100]}})",
       "40 0 60 30, 100 0 60 30, 40 30 60 30"},
      {R"("GridLayout": {"CellSize": [60, 30], "Rows": 2})",
       R"({"UiRect": {"Size": [100, 100]}}, {"UiRect": {"Size": [100, 100]}}, {"UiRect": {"Size": [100, 100]}})",
       "0 0 60 30, 0 30 60 30, 60 0 60 30"},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.group);
    InterfaceWorld world(R"({"name": "group", "UiRect": {"Size": [200, 100]}, )" + std::string(c.group) +
                         R"(, "children": [)" + c.children + "]}");
    EXPECT_EQ(Places(world.Node("group")), c.places);
    EXPECT_EQ(world.Errors(), "");
  }
}

TEST(Layout, FittersGrowWithTheirContent) {
  InterfaceWorld world(
      R"({"name": "list", "UiRect": {"Size": [200, 0]}, "ColumnLayout": {"Spacing": 2, "Padding": [0, 1, 0, 1]},
      "SizeFitter": {"Height": "Preferred"}, "children": [
        {"name": "row", "UiRect": {"Size": [200, 30]}, "RowLayout": {}, "SizeFitter": {"Width": "Preferred"}, "children": [
          {"name": "a", "UiRect": {"Size": [20, 10]}}]},
        {"name": "b", "UiRect": {"Size": [20, 10]}}]})");
  EXPECT_EQ(world.Area("list").Size(), Vec2(200, 44));
  EXPECT_EQ(world.Area("list/row").Size(), Vec2(20, 30));
  Instantiate(world.Node("list/row/a"), &world.Node("list/row"));
  world.Area("list/b").SetSizeDelta({20, 50});
  LayoutElement& spacer = NewObject("spacer", &world.Node("list")).Add<LayoutElement>();
  spacer.Node().Add<UiRect>().SetSizeDelta({5, 6});
  Canvas::UpdateAll();
  EXPECT_EQ(world.Area("list/row").Size(), Vec2(40, 30));
  EXPECT_EQ(Places(world.Node("list")), "0 1 40 30, 0 33 20 50, 0 85 5 6");
  EXPECT_EQ(world.Area("list").Size().y, 92);
}

TEST(Layout, CostsNothingAtRest) {
  InterfaceWorld world(
      R"({"name": "row", "UiRect": {"Size": [200, 100]}, "RowLayout": {"ControlWidth": true}, "children": [
                            {"name": "a", "UiRect": {"Size": [100, 100]}, "Measured": {}, "LayoutElement": {}}, {"name": "b", "UiRect": {"Size": [100, 100]}, "Measured": {}}]},
                          {"name": "other", "UiRect": {"Size": [100, 100]}, "Measured": {}})");
  EXPECT_EQ(Places(world.Node("row")), "0 0 30 100, 30 0 30 100");
  auto& element = world.On<LayoutElement>("row/a");
  measured = 0;
  world.Frames(3);
  world.Area("row").SetSizeDelta({200, 100});
  world.On<RowLayout>("row").SetSpacing(0);
  element.SetPreferred(Axis::Horizontal, -1);
  world.Frames();
  EXPECT_EQ(measured, 0);

  element.SetPreferred(Axis::Horizontal, 50);  // counts more than what the other component says
  world.Frames();
  EXPECT_EQ(measured, 4);
  EXPECT_EQ(Places(world.Node("row")), "0 0 50 100, 50 0 30 100");
  element.SetEnabled(false);
  world.On<Measured>("row/b").wide = 35;
  Layout::Rebuild(world.Area("row"));
  EXPECT_EQ(Places(world.Node("row")), "0 0 30 100, 30 0 35 100");
}

}  // namespace
}  // namespace engine

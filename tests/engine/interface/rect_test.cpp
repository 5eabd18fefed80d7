// Where rectangles are, and what follows when something above them or the node itself moves.
#include "engine/interface/interface_world.h"

namespace engine {
namespace {

std::string Text(const Rect& r) {
  char text[80];
  snprintf(text, sizeof(text), "%.4g %.4g %.4g %.4g", r.x, r.y, r.width, r.height);
  return text;
}

// In the parent, from its lower left corner.
std::string PlaceIn(UiRect& parent, UiRect& child) {
  Rect own = child.LocalRect(), outer = parent.LocalRect();
  Vec2 at(child.Node().LocalPosition());
  return Text({at.x + own.x - outer.x, at.y + own.y - outer.y, own.width, own.height});
}

TEST(UiRect, HangsByItsAnchors) {
  struct {
    const char* fields;
    const char* place;
  } cases[] = {
      {R"("Size": [40, 20])", "80 40 40 20"},
      {R"("AnchorMin": [0, 1], "AnchorMax": [0, 1], "Pivot": [0, 1], "Position": [10, -5], "Size": [40, 20])",
       "10 75 40 20"},
      {R"("AnchorMin": [0, 0], "AnchorMax": [1, 1], "Size": [-20, -10])", "10 5 180 90"},
      {R"("AnchorMin": [0, 0.5], "AnchorMax": [0.25, 0.5], "Pivot": [0, 0], "Position": [1, 2], "Size": [3, 4])",
       "1 52 53 4"},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.fields);
    InterfaceWorld world(R"({"name": "panel", "UiRect": {"Size": [200, 100], "Pivot": [0.2, 0.9]}, "children": [
                              {"name": "box", "UiRect": {)" +
                         std::string(c.fields) + "}}]}");
    EXPECT_EQ(PlaceIn(world.Area("panel"), world.Area("panel/box")), c.place);
  }
}

TEST(UiRect, FollowsItsParentAtOnce) {
  InterfaceWorld world(R"({"name": "panel", "UiRect": {"Size": [200, 100]}, "children": [
                            {"name": "wide", "UiRect": {"AnchorMin": [0, 0], "AnchorMax": [1, 0], "Pivot": [0.5, 0], "Size": [0, 10]},
                             "children": [{"name": "end", "UiRect": {"AnchorMin": [1, 0], "AnchorMax": [1, 0], "Size": [2, 2]}}]}]})");
  UiRect& end = world.Area("panel/wide/end");
  float before = end.WorldCorners()[0].x;
  world.Area("panel").SetSize(Axis::Horizontal, 300);
  EXPECT_FLOAT_EQ(world.Area("panel/wide").Size().x, 300);
  EXPECT_FLOAT_EQ(end.WorldCorners()[0].x - before, 25);  // half of 100 units, two of which are a pixel

  world.Area("panel/wide").SetOffsets({10, 5}, {-10, 15});
  EXPECT_EQ(PlaceIn(world.Area("panel"), world.Area("panel/wide")), "10 5 280 10");
  EXPECT_EQ(world.Area("panel/wide").OffsetMax(), Vec2(-10, 15));
}

TEST(UiRect, TakesUpWhatMovesTheNode) {
  InterfaceWorld world(R"({"name": "panel", "UiRect": {"Size": [200, 100]}, "children": [
                            {"name": "box", "UiRect": {"AnchorMin": [1, 1], "AnchorMax": [1, 1], "Position": [-20, -10], "Size": [4, 4]}}]})");
  SceneObject& box = world.Node("panel/box");
  UiRect& area = world.Area("panel/box");
  box.SetLocalPosition(box.LocalPosition() + Vec3(5, 1, 0));
  EXPECT_EQ(area.AnchoredPosition(), Vec2(-15, -9));
  world.Area("panel").SetSize(Axis::Horizontal, 300);
  EXPECT_EQ(area.AnchoredPosition(), Vec2(-15, -9));
  EXPECT_EQ(Vec2(box.LocalPosition()), Vec2(135, 41));

  SceneObject& copy = Instantiate(box, &world.Node("panel"));  // of what lives
  EXPECT_EQ(copy.Get<UiRect>()->AnchoredPosition(), Vec2(-15, -9));
  EXPECT_EQ(copy.LocalPosition(), box.LocalPosition());
}

TEST(UiRect, KeepsItsPlaceOrItsAnchorsUnderAnotherParent) {
  InterfaceWorld world(R"({"name": "small", "UiRect": {"Size": [100, 100]}, "children": [
                             {"name": "box", "UiRect": {"AnchorMin": [0, 0], "AnchorMax": [0, 0], "Position": [10, 10], "Size": [4, 4]}}]},
                          {"name": "large", "UiRect": {"Size": [400, 400]}})");
  SceneObject& box = world.Node("small/box");
  UiRect& area = world.Area("small/box");
  Vec3 place = box.Position();
  box.SetParent(&world.Node("large"), true);
  EXPECT_EQ(box.Position(), place);
  EXPECT_EQ(area.AnchoredPosition(), Vec2(160, 160));
  box.SetParent(&world.Node("small"), true);
  EXPECT_EQ(area.AnchoredPosition(), Vec2(10, 10));
  box.SetParent(&world.Node("large"), false);
  EXPECT_EQ(area.AnchoredPosition(), Vec2(10, 10));
  EXPECT_EQ(Vec2(box.LocalPosition()), Vec2(-190, -190));
}

TEST(Canvas, FitsThePicture) {
  struct {
    Vec2i picture;
    float match;
    const char* size;
    float pixels;
  } cases[] = {{{540, 960}, 0, "1080 1920", 0.5f},
               {{540, 1200}, 0, "1080 2400", 0.5f},
               {{540, 1200}, 1, "864 1920", 0.625f},
               {{1080, 1440}, 0.5f, "1247 1663", 0.866f}};
  InterfaceWorld world;
  Canvas& canvas = *world.screen.Get<Canvas>();
  auto& scaler = *world.screen.Get<CanvasScaler>();
  scaler.SetReferenceResolution({1080, 1920});
  for (auto& c : cases) {
    Screen::Instance().SetResolution(c.picture);
    scaler.SetMatch(c.match);
    world.Frames();
    char size[32];
    Vec2 found = world.screen.Get<UiRect>()->Size();
    snprintf(size, sizeof(size), "%.0f %.0f", found.x, found.y);
    EXPECT_STREQ(size, c.size);
    EXPECT_NEAR(canvas.PixelsPerUnit(), c.pixels, 0.001f);
    auto corners = world.screen.Get<UiRect>()->WorldCorners();
    EXPECT_NEAR(corners[2].x, c.picture.x, 0.01f);
    EXPECT_NEAR(corners[0].y, 0, 0.01f);
  }
  Screen::Instance().SetResolution({0, 0});
}

TEST(Canvas, LiesAcrossTheViewOfItsCamera) {
  InterfaceWorld world(
      R"({"name": "box", "UiRect": {"AnchorMin": [0, 1], "AnchorMax": [0, 1], "Pivot": [0, 1], "Size": [100, 100]}})");
  SceneObject& eye = NewObject("eye");
  Camera& camera = eye.Add<Camera>();
  eye.SetLocalPose({5, 3, -20}, EulerRotation({10, 140, 0}), Vec3(1));
  Canvas& canvas = *world.screen.Get<Canvas>();
  canvas.SetPlaneDistance(7);
  canvas.SetCamera(&camera);
  for (int round = 0; round < 2; ++round) {
    Vec3 corner = world.Area("box").WorldCorners()[1];
    Vec3 seen = camera.WorldToScreen(corner);
    EXPECT_NEAR(seen.x, 0, 0.01f);
    EXPECT_NEAR(seen.y, 500, 0.01f);
    EXPECT_NEAR(seen.z, 7, 0.001f);
    std::optional<Vec2> local = ScreenToLocal(world.Node("box"), {25, 475}, &camera);
    ASSERT_TRUE(local);
    EXPECT_NEAR(local->x, 50, 0.05f);
    EXPECT_NEAR(local->y, -50, 0.05f);
    eye.SetPosition({100, 0, 4});  // the canvas goes with it
    world.Frames();
  }
}

}  // namespace
}  // namespace engine

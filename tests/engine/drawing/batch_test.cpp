#include "engine/drawing/batch.h"

#include "engine/drawing/drawing_world.h"
#include "engine/drawing/frame_record.h"
#include "engine/drawing/texture.h"

namespace engine {
namespace {

std::vector<BatchVertex> Box(float x, float y, float width, float height, Color color) {
  uint32_t c = PackColor(color);
  return {{{x, y, 0}, {0, 0}, c},
          {{x, y + height, 0}, {0, 1}, c},
          {{x + width, y + height, 0}, {1, 1}, c},
          {{x + width, y, 0}, {1, 0}, c}};
}
constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1};

class Batches : public testing::Test {
 protected:
  DrawingWorld world_;
  BatchDrawer& batch_ = BatchDrawer::Instance();
  void Begin() { batch_.Begin(BatchDrawer::PixelProjection({60, 80})); }
};

TEST_F(Batches, DrawInOrderWithOneCallForEachState) {
  Texture& half = NewAsset<Texture>();
  half.SetImage({1, 2, {255, 255, 255, 255, 0, 0, 0, 255}});  // white below, black above
  half.SetFilter(TextureFilter::Point);
  Begin();
  batch_.Quads({}, Box(0, 0, 60, 80, kRed));
  batch_.Quads({}, Box(10, 10, 20, 20, kGreen));
  batch_.Quads({.texture = &half}, Box(40, 0, 20, 80, kBlue));
  batch_.Quads({.scissor = Rect{0, 60, 10, 10}}, Box(0, 0, 60, 80, kWhite));
  batch_.End();
  EXPECT_EQ(batch_.DrawCalls(), 3);
  Bitmap picture = Screen::Instance().Picture();
  EXPECT_EQ(HexAt(picture, 5, 5), "FF0000");
  EXPECT_EQ(HexAt(picture, 15, 15), "00FF00");
  EXPECT_EQ(HexAt(picture, 50, 10), "0000FF");
  EXPECT_EQ(HexAt(picture, 50, 70), "000000");
  EXPECT_EQ(HexAt(picture, 5, 65), "FFFFFF");
  EXPECT_EQ(HexAt(picture, 15, 65), "FF0000");
  EXPECT_EQ(world_.Errors(), "");
}

TEST_F(Batches, MasksLieOneWithinTheOther) {
  using Mask = BatchState::Mask;
  Texture& ring = NewAsset<Texture>();  // its right half is clear
  ring.SetImage({2, 1, {255, 255, 255, 255, 255, 255, 255, 0}});
  ring.SetFilter(TextureFilter::Point);
  auto everywhere = Box(0, 0, 60, 80, kRed), lower = Box(0, 0, 60, 40, kWhite);
  Begin();
  batch_.Quads({}, Box(0, 0, 60, 80, kBlack));
  batch_.Quads({.mask = Mask::Cover}, lower);
  batch_.Quads({.texture = &ring, .mask = Mask::Cover, .level = 1}, everywhere);
  batch_.Quads({.level = 2}, everywhere);
  batch_.Quads({.texture = &ring, .mask = Mask::Uncover, .level = 2}, everywhere);
  batch_.Quads({.level = 1}, Box(50, 0, 10, 80, kGreen));
  batch_.Quads({.mask = Mask::Uncover, .level = 1}, lower);
  batch_.Quads({}, Box(0, 70, 10, 10, kBlue));
  batch_.End();
  Bitmap picture = Screen::Instance().Picture();
  EXPECT_EQ(HexAt(picture, 10, 10), "FF0000");
  EXPECT_EQ(HexAt(picture, 40, 10), "000000");
  EXPECT_EQ(HexAt(picture, 55, 10), "00FF00");
  EXPECT_EQ(HexAt(picture, 10, 60), "000000");
  EXPECT_EQ(HexAt(picture, 55, 60), "000000");
  EXPECT_EQ(HexAt(picture, 5, 75), "0000FF");
}

TEST_F(Batches, GlyphsTakeTheColourOfTheirCorners) {
  Texture& glyphs = NewAsset<Texture>();
  glyphs.SetCoverage(4, 4);
  glyphs.GlTexture();
  const uint8_t glyph[] = {255, 255, 0, 0};  // the top row first
  glyphs.SetCoverage(0, 0, 2, 2, glyph);
  glyphs.SetFilter(TextureFilter::Point);
  Begin();
  batch_.Quads({}, Box(0, 0, 60, 80, kBlack));
  batch_.Quads({.texture = &glyphs}, Box(0, 0, 40, 40, kGreen));
  batch_.End();
  Bitmap picture = Screen::Instance().Picture();
  EXPECT_EQ(HexAt(picture, 5, 15), "00FF00");
  EXPECT_EQ(HexAt(picture, 5, 5), "000000");
  EXPECT_EQ(HexAt(picture, 30, 15), "000000");
}

TEST_F(Batches, MoreCornersThanOneCallTakes) {
  std::vector<BatchVertex> many;
  for (int i = 0; i < 20000; ++i) {
    auto box = Box(float(i % 60), float(i / 60 % 80), 1, 1, kGreen);
    many.insert(many.end(), box.begin(), box.end());
  }
  Begin();
  batch_.Quads({}, many);
  batch_.End();
  EXPECT_EQ(batch_.DrawCalls(), 2);
  EXPECT_EQ(HexAt(Screen::Instance().Picture(), 59, 79), "00FF00");
}

TEST(BatchesWithoutDisplay, AreRecorded) {
  TestWorld world;
  BatchDrawer& batch = BatchDrawer::Instance();
  batch.Begin(Mat4(1));
  batch.Quads({}, Box(0, 0, 1, 1, kRed));
  batch.End();
  ASSERT_EQ(FrameRecord::Last().draws.size(), 1u);
  EXPECT_EQ(FrameRecord::Last().Triangles(), 2);
  EXPECT_EQ(world.Errors(), "There is no shader \"interface\".\n");
}

}  // namespace
}  // namespace engine

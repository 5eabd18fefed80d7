// What canvases draw: pixels, order, and in how many calls.
#include "engine/drawing/material.h"
#include "engine/drawing/particle_system.h"
#include "engine/drawing/texture.h"
#include "engine/interface/image.h"
#include "engine/interface/interface_world.h"
#include "engine/interface/mask.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/text/unicode.h"

namespace engine {
namespace {

// A letter for the colour of each point of a row or column of the picture, from the lower left.
char ColorAt(const Bitmap& picture, int x, int y) {
  const uint8_t* p = picture.At(x, y);
  int bits = (p[0] > 127 ? 4 : 0) | (p[1] > 127 ? 2 : 0) | (p[2] > 127 ? 1 : 0);
  return ".bgcrmyw"[bits];
}
std::string Row(const Bitmap& picture, int y, int from, int step, int count) {
  std::string row;
  for (int i = 0; i < count; ++i) row += ColorAt(picture, from + i * step, y);
  return row;
}
Bitmap Picture(InterfaceWorld& world) {
  world.Frames();
  return Screen::Instance().Picture();
}

constexpr const char* kBlack =
    R"({"name": "black", "UiRect": {"AnchorMin": [0, 0], "AnchorMax": [1, 1], "Size": [0, 0]}, "Image": {"Color": [0, 0, 0, 1]}})";

// Red, green and blue from left to right, ten pixels each.
Sprite& Stripes(Vec4 border, bool stitched = false) {
  Texture& texture = NewAsset<Texture>();
  Bitmap bitmap{30, 1, {}};
  for (int x = 0; x < 30; ++x)
    for (int c = 0; c < 4; ++c) bitmap.pixels.push_back(c == 3 || c == x / 10 ? 255 : 0);
  texture.SetImage(std::move(bitmap));
  texture.SetFilter(TextureFilter::Point);
  Sprite& sprite = NewAsset<Sprite>();
  sprite.SetUp(&texture, {0, 0, 30, 1}, border, 1, stitched);
  return sprite;
}

TEST(Images, StretchRepeatAndFill) {
  InterfaceWorld world(std::string(kBlack) + R"(, {"name": "i", "UiRect": {"Size": [180, 100]}, "Image": {}})", true);
  auto& image = world.On<Image>("i");
  auto row = [&] { return Row(Picture(world), 250, 207, 5, 18); };
  EXPECT_EQ(row(), "wwwwwwwwwwwwwwwwww");
  image.SetSprite(&Stripes(Vec4(0)));
  EXPECT_EQ(row(), "rrrrrrggggggbbbbbb");
  image.SetSprite(&Stripes({10, 0, 10, 0}));
  EXPECT_EQ(row(), "rggggggggggggggggb");
  image.SetKind(ImageKind::Filled);
  image.SetFillAmount(0.5f);
  EXPECT_EQ(row(), "rgggggggg.........");
  image.SetFill(FillMethod::Horizontal, 1);
  EXPECT_EQ(row(), ".........ggggggggb");
  image.SetSprite(&Stripes(Vec4(0)));
  image.SetKind(ImageKind::Tiled);
  EXPECT_EQ(row(), "rgbrgbrgbrgbrgbrgb");
  image.SetSprite(nullptr);
  image.SetFill(FillMethod::Radial360, 2);
  image.SetFillAmount(0.25f);  // the first quarter of a clock
  Bitmap picture = Picture(world);
  EXPECT_EQ(Row(picture, 260, 207, 5, 18), ".........wwwwwwwww");
  EXPECT_EQ(Row(picture, 240, 207, 5, 18), "..................");
}

TEST(Masks, CutWhatIsBelowThem) {
  InterfaceWorld world(std::string(kBlack) + R"(,
      {"name": "rect", "UiRect": {"Position": [0, 200], "Size": [200, 100]}, "RectMask": {}, "children": [
        {"name": "red", "UiRect": {"Size": [600, 60]}, "Image": {"Color": [1, 0, 0, 1]}}]},
      {"name": "shape", "UiRect": {"Position": [0, -200], "Size": [400, 100]}, "Image": {}, "Mask": {"ShowGraphic": false}, "children": [
        {"name": "red", "UiRect": {"Size": [600, 60]}, "Image": {"Color": [1, 0, 0, 1]}},
        {"name": "inner", "UiRect": {"Position": [150, 0], "Size": [200, 20]}, "Image": {"Color": [0, 1, 0, 1]}, "Mask": {}, "children": [
          {"name": "blue", "UiRect": {"Position": [0, -50], "Size": [600, 100]}, "Image": {"Color": [0, 0, 1, 1]}}]}]},
      {"name": "after", "UiRect": {"Position": [300, -200], "Size": [100, 20]}, "Image": {}})",
                       true);
  Bitmap picture = Picture(world);
  EXPECT_EQ(Row(picture, 350, 25, 50, 10), "....rr....");
  EXPECT_EQ(Row(picture, 160, 25, 50, 10), "...rrrr...");
  EXPECT_EQ(Row(picture, 152, 25, 50, 10), "...rrggw..");
  EXPECT_EQ(Row(picture, 148, 25, 50, 10), "...rrbbw..");
  EXPECT_EQ(world.Errors(), "");
}

TEST(Canvases, LookTheSameAcrossTheViewOfACamera) {
  InterfaceWorld world(std::string(kBlack) + R"(,
      {"name": "a", "UiRect": {"AnchorMin": [0, 1], "AnchorMax": [0, 1], "Position": [200, -200], "Size": [200, 200]}, "Image": {"Color": [1, 0, 0, 1]}},
      {"name": "m", "UiRect": {"Position": [100, 0], "Size": [200, 200]}, "RectMask": {}, "children": [{"name": "t", "UiRect": {"Size": [400, 300]},
        "Text": {"Text": "狐狸", "Size": 150}}]})",
                       true);
  Bitmap over = Picture(world);
  SceneObject& eye = NewObject("eye");
  eye.SetLocalPose({4, 5, 6}, EulerRotation({20, 30, 0}), Vec3(1));
  world.screen.Get<Canvas>()->SetCamera(&eye.Add<Camera>());
  Bitmap across = Picture(world);
  int different = 0;
  for (size_t i = 0; i < over.pixels.size(); ++i)
    different += std::abs(int(over.pixels[i]) - int(across.pixels[i])) > 64;
  EXPECT_LT(different, 200);  // edges may fall to the neighbour
  EXPECT_EQ(ColorAt(across, 100, 400), 'r');
  eye.SetActive(false);
  world.Frames();
  EXPECT_EQ(FrameRecord::Last().draws.size(), 0u);
}

TEST(Canvases, KeepTheirTextsWhenOthersNeedManySignsOrTheWindowGrows) {
  InterfaceWorld world(std::string(kBlack) + R"(,
      {"name": "seen", "UiRect": {"Position": [0, 200], "Size": [400, 200]}, "Text": {"Text": "狐狸", "Size": 150}},
      {"name": "rests", "UiRect": {"Position": [0, -200], "Size": [400, 200]}, "Text": {"Text": "浣熊", "Size": 150}, "children": [
        {"name": "plain", "UiRect": {"Position": [300, 0], "Size": [100, 100]}, "Image": {}}]},
      {"name": "many", "UiRect": {"Position": [20000, 0], "Size": [20000, 20000]}, "Text": {"Size": 500}})",
                       true);
  const Bitmap alone = Picture(world);
  auto looksTheSameAfter = [&](auto change) {
    world.Node("rests").SetActive(false);
    change();
    world.Frames();
    world.Node("rests").SetActive(true);
    return Picture(world).pixels == alone.pixels;
  };
  Screen::Instance().SetResolution({250, 250});
  world.On<Text>("rests").MarkShape();  // as if it had got its words there
  world.Frames();
  EXPECT_TRUE(looksTheSameAfter([] { Screen::Instance().SetResolution({500, 500}); }));

  auto needMany = [&](char32_t first) {  // they fill more than half of the largest texture
    std::string signs;
    for (char32_t sign = first; sign < first + 200; ++sign) AppendCharacter(signs, sign);
    world.On<Text>("many").SetText(signs);
  };
  needMany(0x4e00);
  EXPECT_TRUE(Picture(world).pixels == alone.pixels);
  EXPECT_TRUE(looksTheSameAfter([&] { needMany(0x5000); }));
}

TEST(Canvases, DrawParticlesInTheirOrder) {
  InterfaceWorld world(std::string(kBlack) + R"(,
      {"name": "spark", "UiRect": {"Size": [100, 100]}, "ParticleSystem": {"Rate": 0, "Lifetime": [9, 9], "Speed": [0, 0], "Size": [200, 200], "Shape": "Point"}},
      {"name": "above", "UiRect": {"Size": [50, 50]}, "Image": {"Color": [1, 0, 0, 1]}})",
                       true);
  Camera& camera = NewObject("eye").Add<Camera>();
  world.screen.Get<Canvas>()->SetCamera(&camera);
  Material& plain = NewAsset<Material>();
  plain.SetShader(Shader::Find("particle"));
  plain.SetKeyword("_IGNOREFOG_ON", true);
  world.On<ParticleSystem>("spark").SetSharedMaterial(&plain);
  world.On<ParticleSystem>("spark").Emit(1);
  Bitmap picture = Picture(world);
  EXPECT_EQ(ColorAt(picture, 250, 250), 'r');
  EXPECT_EQ(ColorAt(picture, 275, 250), 'w');
  EXPECT_EQ(ColorAt(picture, 400, 250), '.');
  SceneObject& bare = NewObject("plain", &NewObject("plain", &world.Node("black")));
  SceneObject& second = Instantiate(world.Node("spark"), &bare);
  world.Frames();
  Destroy(&second);
  world.Node("spark").SetParent(nullptr);  // now it's the camera's, below everything
  picture = Picture(world);
  EXPECT_EQ(ColorAt(picture, 275, 250), '.');
}

// --- recorded only ---

TEST(Canvases, ForgetWhatLeavesOrEnds) {
  InterfaceWorld world(R"({"name": "plain", "children": [{"name": "i", "UiRect": {"Size": [100, 100]}, "Image": {}}]},
      {"name": "group", "CanvasGroup": {"Alpha": 0}, "children": [
        {"name": "inner", "Canvas": {"OverrideSorting": true}, "children": [
          {"name": "i", "UiRect": {"Size": [100, 100]}, "Image": {}}]}]})");
  auto shown = [&] {
    world.Frames();
    return FrameRecord::Last().Triangles();
  };
  EXPECT_EQ(shown(), 2);
  SceneObject& image = world.Node("plain/i");  // no UiRect above it tells
  image.SetParent(nullptr);
  EXPECT_EQ(shown(), 0);
  Destroy(&image);
  EXPECT_EQ(shown(), 0);
  Destroy(&world.On<CanvasGroup>("group"));
  EXPECT_EQ(shown(), 2);
  EXPECT_EQ(world.Errors(), "");
}

TEST(Canvases, DrawOnceForEachTexture) {
  std::string rows;
  for (int i = 0; i < 20; ++i) {
    rows += R"(, {"name": "row", "UiRect": {"Position": [0, )" + std::to_string(i * 40 - 400) +
            R"(], "Size": [300, 36]}, "Image": {}, "children": [
                 {"name": "t", "UiRect": {"Size": [100, 100]}, "Text": {"Text": "领取"}}, {"name": "icon", "UiRect": {"Position": [100, 0], "Size": [30, 30]}, "Image": {}}]})";
  }
  InterfaceWorld world(kBlack + rows);
  Sprite& sprite = Stripes(Vec4(0));
  for (Image* image : world.screen.GetAllBelow<Image>()) image->SetSprite(&sprite);
  world.Frames();
  EXPECT_EQ(FrameRecord::Last().draws.size(), 2u);
  EXPECT_EQ(FrameRecord::Last().Triangles(), 2 * (41 + 40));

  // What lies over another texture must stay over it.
  Instantiate(world.Node("row/icon"), &world.Node("row/t"));
  world.Frames();
  EXPECT_EQ(FrameRecord::Last().draws.size(), 2u);
  world.Node("row/t").Child(0).Get<UiRect>()->SetAnchoredPosition({0, 0});
  world.Frames();
  EXPECT_EQ(FrameRecord::Last().draws.size(), 3u);
}

TEST(Canvases, LeaveOutWhatCantBeSeen) {
  InterfaceWorld world(R"({"name": "i", "UiRect": {"Size": [100, 100]}, "Image": {}})");
  SceneObject& node = world.Node("i");
  auto shown = [&] {
    world.Frames();
    return FrameRecord::Last().Triangles() > 0;
  };
  EXPECT_TRUE(shown());
  node.SetLocalEuler({0, 90, 0});
  EXPECT_FALSE(shown());
  node.SetLocalEuler({0, 0, 0});
  EXPECT_TRUE(shown());
  world.Area("i").SetAnchoredPosition({600, 0});
  EXPECT_FALSE(shown());
  world.Area("i").SetAnchoredPosition({0, 0});
  auto& group = world.screen.Add<CanvasGroup>();
  group.SetAlpha(0);
  EXPECT_FALSE(shown());
  group.SetAlpha(1);
  EXPECT_TRUE(shown());
  node.Get<Image>()->SetEnabled(false);
  EXPECT_FALSE(shown());
}

}  // namespace
}  // namespace engine

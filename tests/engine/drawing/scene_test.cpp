#include "engine/drawing/camera.h"
#include "engine/drawing/drawing_world.h"
#include "engine/drawing/frame_record.h"
#include "engine/drawing/material.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/drawing/post_effect.h"
#include "engine/drawing/texture.h"
#include "engine/objects/scene_object.h"

namespace engine {
namespace {

// Colours that come out as they are given: no light, no fog, no bend.
constexpr const char* kPlain = R"(
#pragma value color _Color = 1 1 1 1
#pragma each color _Tint = 1 1 1 1
#pragma texture _MainTex
#pragma keyword _GREEN_ON
varying vec4 tint;
#pragma vertex
void main() { tint = _Color * _Tint; gl_Position = viewProjection * vec4(ToWorld(position), 1); }
#pragma fragment
void main() {
  result = tint;
#ifdef HAS_MainTex
  result *= texture(_MainTex, vec2(0.5));
#endif
#ifdef _GREEN_ON
  result = vec4(0, 1, 0, 1);
#endif
}
)";

class Scenes : public testing::Test {
 protected:
  void SetUp() override {
    world_->AddStep(World::Step::Draw, DrawScene);
    box_ = &NewAsset<Mesh>();
    AddShape(*box_, {.Size = Vec3(1)});
    box_->Changed();
  }
  Camera& AddCamera(Vec3 at = {0, 0.5f, -10}) {
    SceneObject& node = NewObject("Camera");
    node.SetPosition(at);
    return node.Add<Camera>();
  }
  Material& NewMaterial(Color color, const char* shader = "plain") {
    Material& material = NewAsset<Material>();
    material.SetShader(Shader::Find(shader));
    material.SetColor("_Color", color);
    return material;
  }
  MeshRenderer& AddBox(Vec3 at, Material* material) {
    SceneObject& node = NewObject("Box");
    node.SetPosition(at);
    node.Add<MeshFilter>().mesh = box_;
    MeshRenderer& renderer = node.Add<MeshRenderer>();
    if (material) renderer.SetSharedMaterial(material);
    return renderer;
  }
  Bitmap Draw() {
    world_.Frames();
    return Screen::Instance().Picture();
  }
  std::string Middle() { return HexAt(Draw(), 30, 40); }
  size_t Draws() {
    world_.Frames();
    return FrameRecord::Last().draws.size();
  }

  DrawingWorld world_{{TestFile{"shaders/plain.glsl", kPlain}}};
  Mesh* box_ = nullptr;
};
constexpr Color kRed{1, 0, 0, 1}, kBlue{0, 0, 1, 1};

TEST_F(Scenes, EqualThingsAreOneDraw) {
  AddCamera({0, 0, -30});
  Material& red = NewMaterial(kRed);
  ValueBlock tint, own;
  for (int i = 0; i < 300; ++i) {
    MeshRenderer& box = AddBox({i % 10 - 5, i / 100, i % 100}, &red);
    tint.SetColor("_Tint", {1, float(i) / 300, 1, 1});
    if (i % 2) box.SetValues(tint);
  }
  EXPECT_EQ(Draws(), 1u);
  EXPECT_EQ(FrameRecord::Last().draws[0].copies, 300);
  EXPECT_EQ(FrameRecord::Last().Triangles(), 3600);

  own.SetColor("_Color", kBlue);  // every copy of a draw has the same one
  AddBox({0, 0, 0}, &red).SetValues(own);
  AddBox({0, 0, 0}, &red).Node().SetLocalScale({-1, 1, 1});
  EXPECT_EQ(Draws(), 3u);
}

TEST_F(Scenes, OpaqueThingsComeNearestFirstAndClearOnesFarthestFirst) {
  AddCamera();
  Material &a = NewMaterial(kRed), &b = NewMaterial(kRed), &c = NewMaterial(kRed), &d = NewMaterial(kRed),
           &e = NewMaterial(kRed);
  c.SetRenderQueue(3000);
  d.SetRenderQueue(3000);
  AddBox({0, 0, 5}, &a);
  AddBox({0, 0, 2}, &b);
  AddBox({0, 0, 9}, &a);
  AddBox({0, 0, 1}, &c);
  AddBox({0, 0, 8}, &d);
  AddBox({0, 0, 0}, &e).order = 1;
  world_.Frames();
  std::vector<Material*> drawn;
  for (auto& draw : FrameRecord::Last().draws) drawn.push_back(draw.material.Get());
  EXPECT_EQ(drawn, (std::vector<Material*>{&b, &a, &d, &c, &e}));
}

TEST_F(Scenes, CamerasChooseLayersAndDrawByTheirOrder) {
  Camera &second = AddCamera(), &first = AddCamera();
  second.order = 1;
  second.clear = CameraClear::Depth;
  second.cullingMask = 1 << 8;
  first.cullingMask = ~(1 << 8);
  first.background = kBlue;
  AddBox({0, 0, 0}, &NewMaterial(kRed));
  EXPECT_EQ(Middle(), "FF0000");
  AddBox({0, 0, 20}, &NewMaterial(kWhite)).Node().layer = 8;  // behind, but drawn later
  Bitmap picture = Draw();
  EXPECT_EQ(HexAt(picture, 30, 40), "FFFFFF");
  EXPECT_EQ(HexAt(picture, 2, 2), "0000FF");
  second.viewport = {0.5f, 0, 0.5f, 1};
  EXPECT_EQ(Middle(), "FF0000");
}

TEST_F(Scenes, ACameraDrawsIntoATexture) {
  RenderTexture& texture = NewAsset<RenderTexture>();
  texture.SetUp(60, 40, 4);
  Camera& small = AddCamera();
  small.target = &texture;
  small.background = kBlue;
  small.SetEnabled(false);
  AddBox({0, 0, 0}, &NewMaterial(kRed));
  small.Draw();
  Bitmap image = texture.Read();
  EXPECT_EQ(HexAt(image, 30, 20), "FF0000");
  EXPECT_EQ(HexAt(image, 0, 0), "0000FF");

  AddCamera();
  Material& screen = NewMaterial(kWhite);
  screen.SetTexture("_MainTex", &texture);
  AddBox({0, 0, -2}, &screen);
  EXPECT_EQ(Middle(), "FF0000");
}

TEST_F(Scenes, FramesThatNobodySeesAreOnlyRecorded) {
  RenderTexture& texture = NewAsset<RenderTexture>();
  texture.SetUp(60, 40, 0);
  AddCamera();
  AddCamera().target = &texture;
  MeshRenderer& box = AddBox({0, 0, 0}, &NewMaterial(kRed));
  EXPECT_EQ(Middle(), "FF0000");
  Screen::Instance().ShowFrames(false);
  box.SetSharedMaterial(&NewMaterial(kBlue));
  EXPECT_EQ(Middle(), "FF0000");
  EXPECT_EQ(FrameRecord::Last().draws.size(), 2u);
  EXPECT_EQ(HexAt(texture.Read(), 30, 20), "0000FF");
  Screen::Instance().ShowFrames(true);
  EXPECT_EQ(Middle(), "0000FF");
}

TEST_F(Scenes, LooseMeshesAreDrawnInOneFrame) {
  Camera &camera = AddCamera(), &other = AddCamera();
  other.clear = CameraClear::Nothing;
  other.order = 1;
  Material& material = NewMaterial(kRed, "instanced");
  std::vector<Vec4> rows(30);  // the first of ten copies; the mesh has one, so the others' rows don't matter
  for (int i = 0; i < 3; ++i) rows[size_t(i)][i] = 1;
  ValueBlock values;
  values.SetVectors("_InstanceData", rows);
  DrawMesh(*box_, Mat4(1), material, 5, &camera, 0, &values);
  DrawMesh(*box_, Mat4(1), NewMaterial(kRed), 6);
  camera.cullingMask = other.cullingMask = ~(1 << 6);
  EXPECT_NE(Middle(), "000000");
  EXPECT_EQ(FrameRecord::Last().draws.size(), 1u);
  EXPECT_EQ(Middle(), "000000");
}

TEST_F(Scenes, ARendererCanHaveMaterialsOfItsOwn) {
  AddCamera();
  Material& shared = NewMaterial(kRed);
  MeshRenderer &box = AddBox({0, 0, 0}, &shared), &other = AddBox({0, 5, 0}, &shared);
  box.OwnMaterial()->SetColor("_Color", kBlue);
  EXPECT_EQ(Middle(), "0000FF");
  EXPECT_EQ(shared.GetColor("_Color"), kRed);
  EXPECT_EQ(other.SharedMaterial(), &shared);
  EXPECT_EQ(box.OwnMaterial(), box.SharedMaterial());

  Ref<Material> own = box.OwnMaterial();
  box.SetSharedMaterials({own, &shared});  // it stays in use with another one appended
  EXPECT_TRUE(own);
  box.SetSharedMaterial(&shared);
  EXPECT_EQ(box.SharedMaterials()[0], &shared);
  EXPECT_FALSE(own);
  EXPECT_EQ(Middle(), "FF0000");
}

TEST_F(Scenes, ValuesOfOneRendererLeaveTheOthersAlone) {
  AddCamera();
  Material& red = NewMaterial(kRed);
  MeshRenderer& box = AddBox({0, 0, 0}, &red);
  AddBox({0, 3, 0}, &red);
  for (const char* name : {"_Color", "_Tint"}) {
    ValueBlock values;
    values.SetColor(name, {0.2f, 1, 1, 1});
    box.SetValues(values);
    Bitmap picture = Draw();
    EXPECT_EQ(HexAt(picture, 30, 40), std::string(name) == "_Color" ? "33FFFF" : "330000");
    EXPECT_EQ(HexAt(picture, 30, 61), "FF0000");
  }
}

// Placed objects look the other way by their values alone, so that they stay in the draw of the others.
TEST_F(Scenes, AFlippedThingShowsItsFrontAtTheOtherSide) {
  AddCamera();
  Mesh& sign = NewAsset<Mesh>();  // one side, right of the middle, seen from the front alone
  AddShape(sign, {.Kind = ShapeKind::Plane, .Size = {2, 1, 2}, .At = {2, 0, 0}, .Turn = {-90, 0, 0}});
  sign.Changed();
  Material& material = NewMaterial(kRed, "track");
  MeshRenderer& renderer = AddBox({0, 0, 0}, &material);
  renderer.Node().Get<MeshFilter>()->mesh = &sign;
  for (bool flipped : {false, true}) {
    ValueBlock values;
    values.SetFloat("_FlipX", flipped ? -1 : 1);
    values.SetInt("_Cull", flipped ? 1 : 2);
    renderer.SetValues(values);
    Bitmap picture = Draw();
    EXPECT_EQ(HexAt(picture, 30 + 14, 37) != "000000", !flipped);
    EXPECT_EQ(HexAt(picture, 30 - 14, 37) != "000000", flipped);
  }
}

TEST_F(Scenes, WhatIsMissingIsSeenAndNamedOnce) {
  AddCamera();
  Material& gone = NewMaterial(kRed);
  MeshRenderer& box = AddBox({0, 0, 0}, &gone);
  Destroy(&gone);
  EXPECT_NE(Middle(), "000000");  // until it gets another
  EXPECT_EQ(world_.Errors(), "");
  box.SetSharedMaterials({});
  EXPECT_EQ(Middle(), "FF00CC");
  EXPECT_EQ(Middle(), "FF00CC");
  EXPECT_EQ(world_.Errors(), "Box has no material.\n");
  box.SetSharedMaterial(&NewMaterial(kRed, "velvet"));
  EXPECT_EQ(Middle(), "FF00CC");
  EXPECT_EQ(world_.Errors(), "There is no shader \"velvet\".\n");
}

TEST(Textures, ComeFromFiles) {
  Bitmap red{2, 3, std::vector<uint8_t>(24, 255)};
  red.At(1, 2)[1] = 0;
  TestWorld world({{"pictures/a.png", EncodePng(red)},
                   {"pictures/torn.png", "PNG"},
                   {"pictures/b.json", R"({ "class": "Texture", "Picture": "pictures/a.png", "Wrap": "Repeat" })"}});
  Texture* a = Resources::Load<Texture>("pictures/a");
  ASSERT_TRUE(a);
  EXPECT_EQ(Vec2i(a->Width(), a->Height()), Vec2i(2, 3));
  EXPECT_EQ(HexAt(a->Pixels(), 1, 2), "FF00FF");
  EXPECT_FALSE(a->LoadImage("no picture"));
  EXPECT_EQ(a->Width(), 2);
  EXPECT_EQ(Resources::Load<Texture>("pictures/b")->Wrap(), TextureWrap::Repeat);
  EXPECT_EQ(world.Errors(), "");
  EXPECT_EQ(HexAt(Resources::Load<Texture>("pictures/torn")->Pixels(), 0, 0), "FF00CC");
  EXPECT_NE(world.Errors().find("pictures/torn.png can't be read."), std::string::npos);
}

TEST(Textures, AreReadAgainWhenTheirPixelsWereUploaded) {
  Bitmap red{2, 3, std::vector<uint8_t>(24, 255)};
  red.At(1, 2)[1] = 0;
  DrawingWorld world({{"pictures/a.png", EncodePng(red)}});
  Texture& texture = *Resources::Load<Texture>("pictures/a");
  const unsigned uploaded = texture.GlTexture();
  EXPECT_NE(uploaded, 0u);
  EXPECT_EQ(HexAt(texture.Pixels(), 1, 2), "FF00FF");
  EXPECT_EQ(texture.GlTexture(), uploaded);
  texture.ForgetPixels();
  GlHandle::SetContext(true);  // another one
  EXPECT_NE(texture.GlTexture(), 0u);
  EXPECT_EQ(HexAt(texture.Pixels(), 1, 2), "FF00FF");
  EXPECT_EQ(world.Errors(), "");
}

TEST(Textures, HaveSmallerOnesForTheDistance) {
  Bitmap image{5, 2, std::vector<uint8_t>(40, 100)};
  image.At(0, 0)[0] = image.At(1, 1)[0] = 200;
  const std::vector<Bitmap> smaller = SmallerOnes(image);
  ASSERT_EQ(smaller.size(), 2u);
  EXPECT_EQ(Vec2i(smaller[0].width, smaller[0].height), Vec2i(2, 1));
  EXPECT_EQ(HexAt(smaller[0], 0, 0), "966464");
  EXPECT_EQ(HexAt(smaller[0], 1, 0), "646464");
  EXPECT_EQ(HexAt(smaller[1], 0, 0), "7D6464");
}

TEST_F(Scenes, KeywordsChangeTheShader) {
  AddCamera();
  Material& red = NewMaterial(kRed);
  AddBox({0, 0, 0}, &red);
  EXPECT_EQ(Middle(), "FF0000");
  red.SetKeyword("_GREEN_ON", true);
  EXPECT_EQ(Middle(), "00FF00");
  red.SetKeyword("_GREEN_ON", false);
  EXPECT_EQ(Middle(), "FF0000");
  ShaderGlobals::SetKeyword("_GREEN_ON", true);
  EXPECT_EQ(Middle(), "00FF00");
}

TEST_F(Scenes, BonesMoveASkinnedMesh) {
  AddCamera();
  Mesh& mesh = NewAsset<Mesh>();
  std::vector<MeshBone> bones{{"Left", "", {-2, 0, 0}}, {"Right", "", {2, 0, 0}}};
  AddShape(mesh, {.Size = Vec3(1), .At = {-2, 0, 0}, .Bone = "Left"}, bones);
  AddShape(mesh, {.Size = Vec3(1), .At = {2, 0, 0}, .Bone = "Right"}, bones);
  for (const MeshBone& bone : bones) mesh.bindPoses.push_back(glm::translate(Mat4(1), -bone.At));
  mesh.Changed();
  SceneObject& node = NewObject("Figure");
  auto& renderer = node.Add<SkinnedMeshRenderer>();
  renderer.mesh = &mesh;
  renderer.localBounds.extents = Vec3(5);
  renderer.SetSharedMaterial(&NewMaterial(kRed));
  for (const MeshBone& bone : bones) {
    renderer.bones.push_back(&NewObject(bone.Name, &node));
    renderer.bones.back()->SetLocalPosition(bone.At);
  }
  EXPECT_EQ(Middle(), "000000");
  renderer.bones[0]->SetLocalPosition({0, 0, 0});
  Bitmap picture = Draw();
  EXPECT_EQ(HexAt(picture, 30, 40), "FF0000");
  EXPECT_EQ(HexAt(picture, 30 + 14, 40), "FF0000");
  EXPECT_EQ(HexAt(picture, 30 - 14, 40), "000000");
}

TEST_F(Scenes, APostEffectChangesWhatItsCameraDrew) {
  Camera& camera = AddCamera();
  auto& effect = camera.Node().Add<MaterialEffect>();
  AddBox({0, 0, 0}, &NewMaterial(kRed));
  EXPECT_EQ(Middle(), "FF0000");
  Material& blue = NewMaterial({0.5f, 0, 1, 1}, "interface");
  effect.material = &blue;
  EXPECT_EQ(Middle(), "800000");
}

TEST_F(Scenes, ScreenPointsLeadBack) {
  Camera& camera = AddCamera();
  camera.Node().SetEuler({10, 30, 0});
  camera.viewport = {0.25f, 0, 0.5f, 0.5f};
  for (float size : {0.0f, 4.0f}) {
    camera.orthographicSize = size;
    Vec3 point = camera.Node().PointToWorld({0.5f, -0.3f, 7});
    Vec3 screen = camera.WorldToScreen(point);
    EXPECT_NEAR(screen.z, 7, 1e-4);
    EXPECT_GT(screen.x, 30);
    EXPECT_LT(screen.y, 20);
    EXPECT_LT(glm::length(camera.ScreenToWorld(screen) - point), 1e-3);
  }
}

// The run's camera turns with the track, but is to keep what lies straight ahead: the view is turned back before
// culling.
TEST_F(Scenes, ACullingMatrixOfItsOwnDecidesWhatIsDrawn) {
  Camera& camera = AddCamera();
  float yaw = 70;
  camera.Node().SetEuler({0, yaw, 0});
  AddBox({0, 0, 20}, &NewMaterial(kRed));
  EXPECT_EQ(Draws(), 0u);
  Mat4 back = glm::mat4_cast(EulerRotation({0, yaw, 0}));
  camera.SetCullingMatrix(camera.Projection() * back * camera.WorldToCamera());
  EXPECT_EQ(Draws(), 1u);
  camera.ResetCullingMatrix();
  EXPECT_EQ(Draws(), 0u);
}

TEST_F(Scenes, WhatTheWorldsBendBringsIntoViewIsDrawn) {
  AddCamera();
  AddBox({60, 0, 60}, &NewMaterial(kRed, "track")).Node().SetLocalScale(Vec3(8));
  EXPECT_EQ(Draws(), 0u);
  ShaderGlobals::SetFloat("_OneOverWorldCurvatureDistance", 1.0f / 60);
  ShaderGlobals::SetVector("_WorldCurvatureFactor", {-60, 0, 0, 0});
  EXPECT_NE(Middle(), "000000");
  EXPECT_EQ(Draws(), 1u);
}

}  // namespace
}  // namespace engine

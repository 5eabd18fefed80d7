#include "engine/drawing/mesh.h"

#include <gtest/gtest.h>

#include "engine/test_world.h"

namespace engine {
namespace {

float VolumeOf(const Mesh& mesh) {  // positive only when every side of a closed body looks outwards
  float volume = 0;
  for (auto& triangles : mesh.subMeshes) {
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
      Vec3 a = mesh.vertices[triangles[i]], b = mesh.vertices[triangles[i + 1]], c = mesh.vertices[triangles[i + 2]];
      volume += glm::dot(a, glm::cross(b, c)) / 6;
    }
  }
  return volume;
}

TEST(MeshShapes, SimplerOnesStayWithinTheirError) {
  TestWorld world;
  const MeshShape ball{.Kind = ShapeKind::Ball, .Size = Vec3(2), .Sides = 48};
  size_t corners = SIZE_MAX;
  for (float error : {0.005f, 0.02f, 0.1f}) {
    Mesh mesh;
    AddShape(mesh, *Simplified(ball, error));
    EXPECT_LT(mesh.vertices.size(), std::exchange(corners, mesh.vertices.size()));
    EXPECT_GT(VolumeOf(mesh), 4.19f * std::pow(1 - 2 * error, 3.0f));  // off in both directions of its grid
  }
  EXPECT_FALSE(Simplified(ball, 1.5f));
  EXPECT_TRUE(Simplified({.Kind = ShapeKind::Cylinder, .Size = {0.02f, 3, 0.02f}}, 0.1f))
      << "a thin pole is still seen";
}

TEST(MeshShapes, AreClosedAndLookOutwards) {
  TestWorld world;
  const std::vector<Vec2> arrow{{-1, 0}, {0, 1}, {1, 0}, {0, 0.5f}};  // hollow, area 0.5
  struct {
    MeshShape shape;
    float volume;
  } cases[] = {
      {{.Size = {1, 2, 3}}, 6},
      {{.Kind = ShapeKind::Rod, .At = {0, 0.07f, 0}, .Round = 0.2f, .Path = {{0, 0, 0}, {0, 10, 0}}}, 0.316f},
      {{.Kind = ShapeKind::Group, .Shapes = {{.Size = {1, 2, 3}, .Mirror = true}}}, 12},
      {{.Kind = ShapeKind::Group, .Size = {-1, 2, 3}, .Shapes = {{.Kind = ShapeKind::Cone, .Sides = 48}}}, 1.57f},
      {{.Size = {1, 2, 3}, .Round = 0.2f}, 5.6f},
      {{.Kind = ShapeKind::Ball, .Size = Vec3(2), .Sides = 48}, 4.19f},
      {{.Kind = ShapeKind::Cylinder, .Size = {2, 1, 2}, .Sides = 48}, 3.14f},
      {{.Kind = ShapeKind::Cone, .Size = {2, 3, 2}, .Sides = 48}, 3.14f},
      {{.Kind = ShapeKind::Capsule, .Size = {2, 3, 2}, .Sides = 48}, 7.33f},
      {{.Kind = ShapeKind::Ring, .Size = {3, 1, 3}, .Round = 1, .Sides = 48}, 4.93f},
      {{.Kind = ShapeKind::Prism, .Size = {1, 1, 2}, .Outline = arrow}, 1},
      {{.Kind = ShapeKind::Prism, .Size = {1, 1, 2}, .Outline = {arrow.rbegin(), arrow.rend()}}, 1},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(NameOf(c.shape.Kind));
    for (bool mirror : {false, true}) {
      Mesh mesh;
      c.shape.Mirror = mirror;
      AddShape(mesh, c.shape);
      mesh.Changed();
      float volume = c.volume * (mirror ? 2 : 1);
      EXPECT_NEAR(VolumeOf(mesh), volume, volume * 0.03f);
      EXPECT_NEAR(mesh.GetBounds().Min().y, 0, 1e-4);
      auto& t = mesh.subMeshes[0];
      for (size_t i = 0; i + 2 < t.size(); i += 3) {
        Vec3 across =
            glm::cross(mesh.vertices[t[i + 1]] - mesh.vertices[t[i]], mesh.vertices[t[i + 2]] - mesh.vertices[t[i]]);
        ASSERT_GT(glm::dot(across, mesh.normals[t[i]]), -1e-6) << i;
      }
    }
  }
}

TEST(MeshShapes, APatchClearsTheBallThatItLiesOn) {
  TestWorld world;
  const MeshShape ball{.Kind = ShapeKind::Ball, .Size = {2, 4, 2}, .At = {0, 1, 0}, .Sides = 18};
  MeshShape patch = ball;
  patch.Kind = ShapeKind::Patch;
  for (bool clockwise : {true, false}) {
    patch.Outline = {{-40, 0}, {0, 40}, {40, 0}, {0, -40}};
    if (!clockwise) std::ranges::reverse(patch.Outline);
    Mesh mesh;
    AddShape(mesh, patch);
    const auto& t = mesh.subMeshes.at(0);
    ASSERT_FALSE(t.empty());
    for (size_t i = 0; i < t.size(); i += 3) {
      const Vec3 a = mesh.vertices[t[i]], b = mesh.vertices[t[i + 1]], c = mesh.vertices[t[i + 2]];
      EXPECT_GT(glm::length(((a + b + c) / 3.0f - Vec3(0, 3, 0)) / Vec3(1, 2, 1)), 1);
      EXPECT_LT(glm::cross(b - a, c - a).z, 0) << "it looks to the front";
    }
  }
}

TEST(MeshShapes, TakeColoursInTurnAndTheirGroupsPlace) {
  TestWorld world;
  const Color red{1, 0, 0, 1}, blue{0, 0, 1, 1};
  const MeshShape bead{.Kind = ShapeKind::Ball, .Size = Vec3(0.2f), .At = {0, 0, 2}};
  const std::vector<Vec2> tube{{1, -1}, {1, 0}, {1, 1}};
  struct {
    const char* what;
    MeshShape shape;
    Vec3 redSide;  // every red triangle lies to that side of `middle`, every blue one to the other
    Vec3 middle;
  } cases[] = {
      {"copies",
       {.Kind = ShapeKind::Group, .Colors = {red, blue}, .Shapes = {bead}, .Count = 2, .TurnStep = {0, 180, 0}},
       kForward,
       Vec3(0)},
      {"steps", {.Kind = ShapeKind::Lathe, .Outline = tube, .Colors = {red, blue}}, -kUp, kUp},
      {"gores", {.Kind = ShapeKind::Lathe, .Outline = tube, .Colors = {red, blue}, .Gores = 2}, kForward, Vec3(0)},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.what);
    Mesh mesh;
    AddShape(mesh, c.shape);
    const auto& corners = mesh.subMeshes.at(0);
    ASSERT_FALSE(corners.empty());
    for (size_t i = 0; i < corners.size(); i += 3) {
      const Vec3 at =
          (mesh.vertices[corners[i]] + mesh.vertices[corners[i + 1]] + mesh.vertices[corners[i + 2]]) / 3.0f;
      const Color expected = glm::dot(at - c.middle, c.redSide) > 0 ? red : blue;
      for (size_t corner = i; corner < i + 3; ++corner) ASSERT_EQ(mesh.colors[corners[corner]], expected);
    }
  }
}

TEST(Meshes, AreCombined) {
  TestWorld world;
  Mesh box, ball, all;
  AddShape(box, {.Size = Vec3(1)});
  AddShape(ball, {.Kind = ShapeKind::Ball, .Tint = {1, 0, 0, 1}});
  box.colors.clear();
  box.Changed();
  ball.Changed();
  Mesh::Part parts[] = {{&box, -1, Transformation({5, 0, 0}, kNoRotation, {-1, 1, 1})}, {&ball}};
  all.Combine(parts, true);
  EXPECT_EQ(all.SubMeshCount(), 1u);
  EXPECT_EQ(all.vertices.size(), box.vertices.size() + ball.vertices.size());
  EXPECT_EQ(all.TriangleCount(0), box.TriangleCount(0) + ball.TriangleCount(0));
  EXPECT_EQ(all.colors.front(), kWhite);
  EXPECT_EQ(all.colors.back(), (Color{1, 0, 0, 1}));
  EXPECT_NEAR(VolumeOf(all), VolumeOf(box) + VolumeOf(ball), 1e-4);  // a mirrored part still looks outwards
  EXPECT_NEAR(all.GetBounds().Max().x, 5.5f, 1e-4);
  all.Combine(parts, false);
  EXPECT_EQ(all.SubMeshCount(), 2u);
}

TEST(Meshes, CombinedFiguresKeepTheirBones) {
  TestWorld world;
  std::vector<MeshBone> bones{{"A", ""}, {"B", ""}};
  Mesh hat, shoes, all;
  for (Mesh* mesh : {&hat, &shoes}) {
    AddShape(*mesh, {.Bone = "B"}, bones);
    mesh->bindPoses.resize(2, Mat4(1));
    mesh->Changed();
  }
  Mesh::Part parts[] = {{&hat}, {&shoes}};
  all.Combine(parts, true);
  EXPECT_EQ(all.bindPoses.size(), 4u);
  EXPECT_EQ(all.joints.front().bones[0], 1);
  EXPECT_EQ(all.joints.back().bones[0], 3);
}

TEST(Meshes, ComeFromContent) {
  TestWorld world({{"meshes/hat.json", R"({ "class": "Mesh", "Bones": [ { "Name": "Head" } ], "Shapes": [
      { "Size": [2, 1, 1], "Count": 3, "Step": [0, 1, 0], "Color": "#FF0000", "Bone": "Head" },
      { "Kind": "Ball", "SubMesh": 1, "Bone": "Hed" } ] })"}});
  Mesh* hat = Resources::Load<Mesh>("meshes/hat");
  ASSERT_TRUE(hat);
  EXPECT_EQ(hat->GetBounds(), (Bounds{{0, 1.5f, 0}, {1, 1.5f, 0.5f}}));
  EXPECT_EQ(hat->SubMeshCount(), 2u);
  EXPECT_TRUE(hat->Skinned());
  EXPECT_EQ(world.Errors(), "The mesh hat has no bone Hed.\n");
}

}  // namespace
}  // namespace engine

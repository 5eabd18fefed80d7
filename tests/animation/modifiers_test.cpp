#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "animation/modifiers/bind.h"
#include "animation/modifiers/cloth_animation_modifier.h"
#include "animation/modifiers/inverse_kinematics.h"
#include "engine/content/template_reader.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/objects/scene_object.h"
#include "engine/test_world.h"

namespace game {
namespace {

using engine::Vec3;

class Modifiers : public testing::Test {
 protected:
  void Make(const std::string& text) {
    model = engine::Instantiate(*engine::ReadTemplate(engine::Json::Parse(text), "model.json", owned));
  }
  engine::SceneObject& Node(const char* name) { return *model->FindBelow(name); }
  float Distance(const char* name, Vec3 from) { return glm::distance(Node(name).Position(), from); }

  // A free point, 1 to the right of the fixed one that it hangs on.
  void MakePendulum(const std::string& cloth, const std::string& point = "", const std::string& more = "") {
    Make(R"({ "name": "Model", "ClothAnimationModifier": { "ColliderRootTransform": "#", )" + cloth +
         R"( }, "children": [
        { "name": "Pin", "ClothPoint": { "Fixed": true } },
        { "name": "Bob", "position": [1, 0, 0], "ClothPoint": { "Damping": 0.9, "Constraints": [ { "Point": "#Pin" } ])" +
         point + "} }" + more + "] }");
  }

  engine::TestWorld world;
  engine::OwnedAssets owned;
  engine::Ref<engine::SceneObject> model;
};

TEST_F(Modifiers, AnOrderRunsEachOnceInItsOwnOrder) {
  Make(R"({ "TransformOffset": [ { "OffsetEulerRotation": [90, 0, 0] }, { "OffsetEulerRotation": [0, 90, 0] } ],
            "AnimationModifierOrder": {} })");
  auto& pitch = static_cast<TransformOffset&>(*model->Components()[0]);
  auto& yaw = static_cast<TransformOffset&>(*model->Components()[1]);
  auto& order = *model->Get<AnimationModifierOrder>();
  auto frameTurnsBy = [&](engine::Quat wanted) {
    model->SetLocalRotation(engine::kNoRotation);
    world.Frames();
    return engine::AngleBetween(model->LocalRotation(), wanted) < 0.1f;
  };
  EXPECT_TRUE(frameTurnsBy(pitch.OffsetRotation * yaw.OffsetRotation));
  order.AddAnimationModifier(yaw);
  order.AddAnimationModifier(pitch);
  EXPECT_TRUE(frameTurnsBy(yaw.OffsetRotation * pitch.OffsetRotation));
  order.RemoveAnimationModifier(pitch);
  EXPECT_TRUE(frameTurnsBy(pitch.OffsetRotation * yaw.OffsetRotation));
}

TEST_F(Modifiers, ClothBlendsInAndComesToHang) {
  MakePendulum(R"("ResetIterationCount": 600)");
  world.Frames();
  EXPECT_LT(Distance("Bob", {1, 0, 0}), 0.001f);
  world.Frames(30);
  EXPECT_LT(Distance("Bob", {0.75f, -0.25f, 0}), 0.01f);
  world.Run(1);
  EXPECT_LT(Distance("Bob", {0, -1, 0}), 0.01f);
}

TEST_F(Modifiers, ClothKeepsItsOwnTime) {
  for (auto [frame, left] : {std::pair(0.03, 0.01f), {0.05, 0.0f}, {0.07, 0.03f}}) {
    MakePendulum(R"("FrameRate": 50)");
    world.Frames();
    world.Frames(1, frame);
    EXPECT_NEAR(model->Get<ClothAnimationModifier>()->CurrentFrameTime, left, 1e-5f) << frame;
  }
}

TEST_F(Modifiers, ClothStaysNearItsRestAndOutOfColliders) {
  MakePendulum(R"("ResetBlendInTime": 0)", R"(, "MaxRestOffset": 0.25)");
  world.Run(2);
  EXPECT_NEAR(Distance("Bob", {1, 0, 0}), 0.25f, 0.001f);
  MakePendulum(R"("ResetBlendInTime": 0)", "", R"(, { "position": [0, -1, 0], "scale": 0.5, "ClothCollider": {} })");
  world.Run(4);
  EXPECT_NEAR(Distance("Bob", {0, -1, 0}), 0.5f, 0.001f);
  MakePendulum(R"("ResetBlendInTime": 0)", R"(, "Gravity": 0)", R"(, { "position": [1, 0, 0], "ClothCollider": {} })");
  world.Frames(5);
  EXPECT_EQ(Distance("Bob", {1, 0, 0}), 0) << "at the very centre it stays";
}

TEST_F(Modifiers, WhatCannotWorkIsSaidOnceAndSkipped) {
  Make(R"({ "name": "Model", "children": [ { "name": "Foreign", "ClothPoint": {} },
      { "name": "Cloth", "ClothAnimationModifier": {}, "children": [ { "name": "Bob", "ClothPoint": { "Constraints": [ { "Point": "#Foreign" } ] } } ] },
      { "name": "Chain", "IKChain": { "Joints": [ { "Transform": "#" } ], "TransformEffector": "#Tip" }, "children": [ { "name": "Tip" } ] } ] })");
  world.Frames(3);
  EXPECT_EQ(world.Errors(),
            "Model/Cloth/Bob is tied to a point of another cloth; that constraint is skipped.\n"
            "Model/Chain has no target; its chain is skipped.\n");
}

std::string Arm(const std::string& modifier) {
  return R"({ "name": "Model", )" + modifier + R"(, "children": [ { "name": "Target", "position": [0, 2, 0] },
      { "name": "Upper", "children": [ { "name": "Lower", "position": [1, 0, 0], "children": [ { "name": "Hand", "position": [1, 0, 0] } ] } ] } ] })";
}

TEST_F(Modifiers, TwoJointsReachWithinTheirLimitsAndLetGo) {
  Make(Arm(
      R"("IK3Point": { "TransformTarget": "#Target", "SpeedInDegrees": false, "TransformA": { "Transform": "#Upper" },
      "TransformB": { "Transform": "#Lower" }, "TransformEffector": { "Transform": "#Hand" } })"));
  IK3Point& ik = *model->Get<IK3Point>();
  auto run = [&] {
    for (int frame = 0; frame < 120; ++frame) {
      for (const char* joint : {"Upper", "Lower"}) Node(joint).SetLocalRotation(engine::kNoRotation);  // as a clip does
      world.Frames();
    }
  };
  Node("Target").SetPosition({0, 9, 0});
  run();
  EXPECT_LT(Distance("Hand", {0, 2, 0}), 0.01f) << "stretched towards what is too far";
  ik.TransformA.Limit = {-30, 30};
  run();
  EXPECT_TRUE(ik.LimitReachedA);
  EXPECT_LT(Distance("Lower", {0.866f, 0.5f, 0}), 0.01f);
  ik.TransformTarget = nullptr;
  run();
  EXPECT_LT(Distance("Hand", {2, 0, 0}), 0.01f);
}

TEST_F(Modifiers, AChainReachesAtItsSpeedAndWithinItsSwing) {
  Make(Arm(R"("IKChain": { "TransformTarget": "#Target", "TransformEffector": "#Hand", "Joints": [
      { "Transform": "#Upper", "SwingLimit": 170 }, { "Transform": "#Lower", "SwingLimit": 170 } ] })"));
  Node("Target").SetPosition({0.3f, 1, 0.8f});
  world.Frames();
  EXPECT_LE(engine::AngleBetween(Node("Lower").LocalRotation(), engine::kNoRotation), 6.01f);
  world.Run(1);
  EXPECT_LT(Distance("Hand", Node("Target").Position()), 0.01f);
  model->Get<IKChain>()->Joints[0].SwingLimit = 0;
  world.Run(1);
  EXPECT_LT(Distance("Lower", {1, 0, 0}), 0.01f);
}

TEST_F(Modifiers, AMeshIsBoundToAnotherSkeletonAndToExtraBones) {
  Make(R"({ "name": "Model", "children": [ { "name": "Other", "children": [ { "name": "Hips" } ] }, { "name": "Bare" },
      { "name": "Look", "Bind": { "Root": "#Bare", "ParentJoint": "#Other" }, "children": [ { "name": "Extra", "position": [0.5, 0, 0.3], "BindTransform": {} } ],
        "SkinnedMeshRenderer": { "Mesh": { "Bones": [ { "Name": "rig:old:Hips" } ], "Shapes": [ { "Kind": "Plane", "Bone": "rig:old:Hips" } ] } } } ] })");
  auto& renderer = *Node("Look").Get<engine::SkinnedMeshRenderer>();
  const engine::Ref<engine::Mesh> shared = renderer.mesh;
  world.Frames();
  EXPECT_EQ(renderer.mesh, shared) << "that skeleton lacks the bone";
  Node("Look").Get<Bind>()->BindTo(Node("Other"));
  EXPECT_THAT(renderer.bones, testing::ElementsAre(&Node("Hips"), &Node("Extra")));
  EXPECT_EQ(Node("Extra").Parent(), &Node("Other"));
  EXPECT_EQ(shared->bindPoses.size(), 1u);
  for (size_t i = 0; i < renderer.mesh->vertices.size(); ++i) {
    const bool isNear = renderer.mesh->vertices[i] == Vec3(0.5f, 0, 0.5f);
    EXPECT_NEAR(renderer.mesh->joints[i].weights[1], isNear ? 0.4f / 1.4f : 0, 1e-4f);
  }
}

}  // namespace
}  // namespace game

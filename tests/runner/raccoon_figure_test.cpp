// What a raccoon's model can have and most lack: eyes that look about, and props in its hand.
#include <gtest/gtest.h>

#include "engine/content/template_reader.h"
#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"
#include "engine/objects/scene_object.h"
#include "runner/track/raccoons/raccoon_character_controller.h"
#include "shell/test_game.h"

namespace game {
namespace {

using Type = RaccoonAnimationType;

struct Figure : TestGame {
  explicit Figure(const std::string& handle) {
    const std::string text = R"({ "include": "@track/prefabs/raccoons/small",
        "RaccoonAnimationController": { "class": "FeverEnemyAnimationController", "AnimationPropPairs": [
          { "AnimationType": "JackHammer", "RaccoonPropData": { "Prop": "@attractions/raccoons/can", )" +
                             handle + R"( } } ] },
        "RaccoonCharacterController": { "EyeMaterial": "@materials/prop", "EyeRendererL": "#EyeL", "EyeRendererR": "#EyeR",
          "LeftEyeCustomDataJoint": "#LookL", "RightEyeCustomDataJoint": "#LookR" },
        "children": [ { "name": "Hand" }, { "name": "EyeL", "MeshRenderer": {} }, { "name": "EyeR", "MeshRenderer": {} },
          { "name": "LookL", "position": [0.1, 0.2, 0], "scale": [0.5, 0.25, 1] }, { "name": "LookR" } ] })";
    node = engine::Instantiate(*engine::ReadTemplate(engine::Json::Parse(text), "raccoon.json", owned));
    raccoon = node->Get<RaccoonCharacterController>();
  }
  engine::Vec4 Eye(const char* name) {
    return node->FindBelow(name)->Get<engine::Renderer>()->SharedMaterial()->Vector("_MainTex_ST");
  }
  engine::OwnedAssets owned;
  engine::Ref<engine::SceneObject> node;
  engine::Ref<RaccoonCharacterController> raccoon;
};

TEST(RaccoonFigure, LooksAboutAndHoldsThePropOfWhatItDoes) {
  Figure test(R"("PropHandle": "#Hand")");
  test.raccoon->Preload();
  test.raccoon->Init(true, 0, RaccoonType::Fever);
  const engine::SceneObject& hand = *test.node->FindBelow("Hand");
  ASSERT_EQ(hand.ChildCount(), 1u) << "it idles with its hammer";
  EXPECT_TRUE(hand.Child(0).ActiveSelf());
  RaccoonAnimationController& animation = *test.raccoon->raccoonAnimationController;
  animation.SetAnimationType(Type::Baseball);
  EXPECT_FALSE(hand.Child(0).ActiveSelf());
  animation.SetAnimationType(Type::JackHammer);
  EXPECT_TRUE(hand.Child(0).ActiveSelf());
  EXPECT_EQ(hand.ChildCount(), 1u);

  test.raccoon->OnUpdate(0.1f);
  EXPECT_EQ(test.Eye("EyeL"), engine::Vec4(0.5f, 0.25f, -10, 20));
  EXPECT_EQ(test.Eye("EyeR"), engine::Vec4(1, 1, 0, 0));
  EXPECT_EQ(test.Errors(), "");
}

TEST(RaccoonFigure, SaysWhatHasNoHandForItsProp) {
  Figure test(R"("HandleType": "Undefined")");
  test.raccoon->Preload();
  try {
    test.raccoon->Init(true, 0, RaccoonType::Fever);
    FAIL();
  } catch (const std::exception& error) {
    EXPECT_STREQ(error.what(), "PropHandle for Can is null");
  }
}

}  // namespace
}  // namespace game

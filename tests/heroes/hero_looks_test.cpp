// What is seen of each hero in a run.
#include <gtest/gtest.h>

#include "engine/drawing/camera.h"
#include "engine/drawing/mesh_renderer.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/superpowers/superpower_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_state_data.h"
#include "runner/effects/performance_manager.h"
#include "runner/hero_run.h"

namespace game {
namespace {

struct ClearRun : HeroRun {
  explicit ClearRun(const std::string& character = {}) : HeroRun(character) {}
  void Seconds(float seconds) {
    for (int i = 0; i < int(seconds * 60 + 0.5f); ++i) {
      ClearRoad();
      Frames();
    }
  }
  FCCharacterController& Model() { return *Data().ActiveCharacter->characterController; }
  // In the picture, from 0 at its bottom to 1 at its top.
  static float Seen(engine::Vec3 point) {
    const engine::Vec4 clip = Main::Instance().cameraFollowPlayer->camera->CullingMatrix() * engine::Vec4(point, 1);
    return (clip.y / clip.w + 1) / 2;
  }
  float SeenRoad(float ahead) { return Seen({0, 0, hero->WorldSpacePosition.z + ahead}); }
  // The highest point of body and clothes, as he is posed.
  float SeenTop() {
    float top = 0;
    for (auto& renderer : {Model().BodyRenderer, Model().GearBodyRenderer}) {
      const auto& skin = *renderer->Get<engine::SkinnedMeshRenderer>();
      const engine::Mesh& mesh = *skin.mesh;
      for (size_t i = 0; i < mesh.vertices.size(); i += 5) {
        const size_t bone = mesh.joints[i].bones[0];
        top = std::max(
            top, Seen(skin.bones[bone]->PointToWorld(engine::TransformPoint(mesh.bindPoses[bone], mesh.vertices[i]))));
      }
    }
    return top;
  }
};

std::vector<std::string> SkinIds() {
  TestGame game;
  game.EnterHub();
  return Main::Instance().characterManager->State.CharacterIdAtPosition;
}

TEST(HeroLooks, EachSuperpowerPlaysFromStartToEnd) {
  for (const char* id : {"RZ_Vorod_Male_001", "RZ_Vorod_Female_010", "Bodo", "Pimmi", "Oskar"}) {
    SCOPED_TRACE(id);
    ClearRun test(id);
    const SuperpowerController& power = *test.Model().superpowerController;
    const float speed = test.hero->CurrentSpeed;
    EXPECT_FALSE(power.Node().Active());
    test.run->StartSuperpower();
    test.Seconds(1.5f);
    EXPECT_TRUE(power.InProgress);
    EXPECT_GT(test.hero->CurrentSpeed, speed);
    test.Seconds(4);
    EXPECT_FALSE(power.InProgress || power.Node().Active());
    EXPECT_EQ(test.hero->CurrentSpeed, speed);
    EXPECT_EQ(test.Errors(), "");
  }
}

TEST(HeroLooks, EverySkinIsSmallEnoughToSeeWhatComes) {
  for (const std::string& id : SkinIds()) {
    SCOPED_TRACE(id);
    ClearRun test(id);
    float running = 0;
    for (int i = 0; i < 30; ++i) {
      test.Seconds(1 / 60.0f);
      running = std::max(running, test.SeenTop());
    }
    EXPECT_LT(running - test.SeenRoad(0), 0.2f);
    const float ahead = id == "Bodo_Baker" || id == "Oskar_Sweater" ? 16 : 14;  // their hats stand high
    float hidden = -1;
    for (int frame = 0; frame < 5 * 60; ++frame) {  // some of five jumps are somersaults
      if (frame % 60 == 0) test.Move(MoveActions::Up);
      test.Seconds(1 / 60.0f);
      hidden = std::max(hidden, test.SeenTop() - test.SeenRoad(ahead));
    }
    EXPECT_LT(hidden, 0) << "the road a second ahead";
  }
}

TEST(HeroLooks, WeakerDevicesShowOnlyTheRoundShadow) {
  for (Quality quality : {Quality::Low, Quality::Mid, Quality::High}) {
    SCOPED_TRACE(int(quality));
    ClearRun test;
    test.Model().EnableShadow(quality);
    test.Seconds(0.5f);
    const bool cast = quality == Quality::High;
    EXPECT_EQ(test.Model().BodyRenderer->SharedMaterials().size(), cast ? 2u : 1u);
    if (!cast) {
      EXPECT_TRUE(test.Model().Node().FindBelow("RoundShadow")->Get<engine::Renderer>()->Enabled());
    }
  }
}

}  // namespace
}  // namespace game

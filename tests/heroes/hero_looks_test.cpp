// What is seen of each hero in a run.
#include <gtest/gtest.h>

#include "engine/drawing/camera.h"
#include "engine/drawing/renderer.h"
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
  float Seen(float height, float ahead = 0) {
    const engine::Vec3 point(0, height, hero->WorldSpacePosition.z + ahead);
    const engine::Vec4 clip = Main::Instance().cameraFollowPlayer->camera->CullingMatrix() * engine::Vec4(point, 1);
    return (clip.y / clip.w + 1) / 2;
  }
};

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

TEST(HeroLooks, HeIsSmallEnoughToSeeWhatComes) {
  constexpr float kHeight = 1.375f;
  ClearRun test;
  test.Seconds(1);
  EXPECT_LT(test.Seen(kHeight) - test.Seen(0), 0.2f);
  test.Move(MoveActions::Up);
  for (int i = 0; i < 40; ++i) {
    test.Seconds(1 / 60.0f);
    EXPECT_LT(test.Seen(test.hero->WorldSpacePosition.y + kHeight), test.Seen(0, 14)) << "the road a second ahead";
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

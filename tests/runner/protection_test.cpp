// What stands between a hit and the end of a run.
#include <gtest/gtest.h>

#include "runner/raccoon_run.h"
#include "runner/track/pickups/pick_ups_controller.h"

namespace game {
namespace {

TEST(Protection, ARulerCostsNoShield) {
  for (const char* thing : {"rope", "ramp", "step"}) {
    for (const int speed : {14, 24}) {
      SCOPED_TRACE(testing::Message() << thing << " at " << speed);
      RaccoonRun test;
      test.SetStageSpeed(speed);
      test.run->pickUpsController->StartShield(60);
      test.Put<PlaceableObject>(thing, 20);
      bool slid = false;
      test.Until(
          [&] {
            slid |= test.hero->IsSliding();
            return test.hero->GameOver;
          },
          4);
      EXPECT_EQ(slid, thing == std::string("rope"));
      EXPECT_TRUE(test.run->pickUpsController->ShieldInProgress);
      EXPECT_EQ(test.Data().BeHurtCnt, 0);
    }
  }
}

TEST(Protection, ARopeGoesWithItsRuler) {
  RaccoonRun test;
  test.Put<PlaceableObject>("rope", 20);
  test.run->ClearObstaclesDisHit(22);
  test.Until([&] { return test.hero->GameOver; }, 4);
  EXPECT_FALSE(test.hero->GameOver || test.hero->IsSliding());
  EXPECT_EQ(test.Errors(), "");
}

TEST(Protection, TheShieldThatLastsLongerStays) {
  RaccoonRun test;
  PickUpsController& boosts = *test.run->pickUpsController;
  boosts.StartShield(15);
  test.Frames(60);
  boosts.PickupBoost(BoostType::Shield);
  EXPECT_NEAR(boosts.ShieldDurationLeft, 14, 0.1f);
}

// The shield sends a wave over the raccoon. A wave of his own stays over it for some frames.
TEST(Protection, AShieldTakesTheBlowOfASpecialRaccoon) {
  for (bool attacks : {false, true}) {
    RaccoonRun test;
    PickUpsController& boosts = *test.run->pickUpsController;
    boosts.StartShield(60);
    auto& special = test.Put("special_raccoon", 12);
    if (attacks) test.run->Shockwave(false, false);
    test.Until([&] { return test.Ahead(special) < -5; });
    EXPECT_FALSE(boosts.ShieldInProgress || special.Cleared);
    EXPECT_EQ(test.Data().BeHurtCnt, 0);
  }
}

TEST(Protection, WhoIsHitOnTheRoofsCanJumpAlsoOffAGap) {
  struct {
    float hitAt;
    int framesLater;
    float jumpsAt;
  } cases[] = {{60, 6, 61}, {70, 36, 78}};  // the gap is from 76 to 80
  for (auto& c : cases) {
    SCOPED_TRACE(c.jumpsAt);
    LaidRun test;
    test.Lay("denim_street/rooftops");
    for (int i = 0; i < 600 && test.Covered() < c.hitAt; ++i) test.Frames();
    Main::Instance().runnerAttributeMgr->RunningBeHit(+5);
    test.Hit();
    test.Frames(c.framesLater);
    ASSERT_TRUE(test.hero->GodMode && test.hero->RooftopHeight > 0);
    EXPECT_NEAR(test.Covered(), c.jumpsAt, 1);
    EXPECT_NEAR(test.hero->WorldSpacePosition.y, 8, 0.05f);
    test.Move(MoveActions::Up);
    EXPECT_TRUE(test.hero->AnimateJump);
  }
}

TEST(Falls, AMissedSwipeAtABossSplashesNotLikeTheLastOne) {
  RaccoonRun test;
  test.hero->CurrentCrashMode = CrashMode::FallWater;
  test.hero->MakeCharacterCrash(true);
  EXPECT_EQ(test.hero->CurrentCrashMode, CrashMode::Normal);
}

}  // namespace
}  // namespace game

// The backdrop of a run.
#include <gtest/gtest.h>

#include "runner/marker_run.h"

namespace game {
namespace {

// It makes the special elements a copy of the street's own, so that a world with both kinds
// exists.
struct Horizons : MarkerRun {
  Horizons() {
    // A reference, not a copy: config points into the loaded world itself, so what a test changes
    // there has to be undone at its end.
    WorldData& street = *engine::Resources::Load<WorldData>("track/worlds/denim_street");
    config = &street.EnvironmentConfig;
    // This has to come before Begin, which hands the universe to the horizon controller.
    config->SpecialHorizonElements = config->HorizonElements;
    Begin();
    horizon = run->horizonController;
  }
  ~Horizons() { config->SpecialHorizonElements.clear(); }
  // The places of those that are seen, in the order of their making: the street's own is the first, its special one
  // next.
  std::vector<size_t> Shown() {
    std::vector<size_t> shown;
    for (size_t i = 0; i < horizon->Node().ChildCount(); ++i)
      if (horizon->Node().Child(i).ActiveSelf()) shown.push_back(i);
    return shown;
  }
  EnvironmentConfig* config;
  engine::Ref<HorizonController> horizon;
};

using Places = std::vector<size_t>;

TEST(Horizon, FadesFromTheSpecialOneToTheWorldsOwn) {
  Horizons test;
  EXPECT_EQ(test.Shown(), Places{0});
  ASSERT_TRUE(test.horizon->CurrentWorldHasSpecialHorizon());
  test.horizon->ToggleSpecialHorizont(true);
  EXPECT_EQ(test.Shown(), Places{1});
  test.horizon->SetEnvironmentConfig(*test.config);  // no other world: it stays
  EXPECT_EQ(test.Shown(), Places{1});
  test.horizon->StartFadingSpecialHorizon(2);
  // 110 frames are about 1.83 of the 2 seconds, so the fade is still going on and both are seen.
  // The 12 frames after that make 122, or about 2.03 seconds, and the special one is gone.
  for (int i = 0; i < 110; ++i) test.horizon->OnUpdate(1 / 60.0f);
  EXPECT_EQ(test.Shown(), (Places{0, 1}));
  for (int i = 0; i < 12; ++i) test.horizon->OnUpdate(1 / 60.0f);
  EXPECT_EQ(test.Shown(), Places{0});

  test.horizon->ToggleSpecialHorizont(true);
  test.horizon->Reset();  // another run
  test.horizon->SetEnvironmentConfig(*test.config);
  EXPECT_EQ(test.Shown(), Places{0});
}

TEST(Horizon, DriftsRoundAndRound) {
  Horizons test;
  // Kept whole and written back at the end, because the changes below go into the loaded world.
  const EnvironmentConfig before = *test.config;
  test.config->BackgroundPanSpeed = 1;
  test.config->TilableBackground = true;
  test.config->WidestHorizonElementBounds = engine::Bounds{engine::Vec3(0), {20, 1, 1}};
  test.run->characterPathKinematics->CurrentSpeed = 10.5f;
  const engine::SceneObject& street = test.horizon->Node().Child(0);
  const float start = street.LocalPosition().x;
  // The way is speed times pan speed times time: 10.5 * 1 * 0.9 = 9.45.
  test.horizon->OnUpdate(0.9f);
  EXPECT_NEAR(street.LocalPosition().x, start + 9.45f, 0.001f);
  test.horizon->OnUpdate(0.1f);
  // The whole way is now 10.5, and a tilable background jumps back by its width of 20: 10.5 - 20 =
  // -9.5.
  EXPECT_NEAR(street.LocalPosition().x, start - 9.5f, 0.001f);
  *test.config = before;
}

TEST(Horizon, NeedsOneThatWasBuilt) {
  Horizons test;
  EnvironmentConfig unknown;
  EXPECT_THROW(test.horizon->SetEnvironmentConfig(unknown), ArgumentError);
  // With an id the argument itself will do, but no horizon was built under that id, hence the
  // other kind of error.
  unknown.HorizonId = "moon";
  EXPECT_THROW(test.horizon->SetEnvironmentConfig(unknown), InvalidOperationError);
}

}  // namespace
}  // namespace game

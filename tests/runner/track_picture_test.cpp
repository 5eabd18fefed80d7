// What a player sees of the track.
#include <gtest/gtest.h>

#include "data/config/mission_tables.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "runner/marker_run.h"

namespace game {
namespace {

// Renders a run offscreen and compares pictures from before and after the world is moved back to
// its origin. The fixture opens a small screen, adds drawing to the world's steps and hangs a
// camera on the node that follows the player. The test flies far out, takes a picture, forces the
// shift and takes another.
struct DrawnRun : MarkerRun {
  DrawnRun() : MarkerRun(1) {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    EXPECT_TRUE(engine::Screen::Instance().Open({.size = {270, 480}}));
    engine::World::Instance().AddStep(engine::World::Step::Draw, engine::DrawScene);
    MainMissionUnlockMgr::m_ins = nullptr;
    Record().enterEndlessCount = 100;
    Begin();
    engine::SceneObject& follower = Main::Instance().cameraFollowPlayer->Node();
    follower.SetLocalEuler({11.5f, 0, 0});
    auto& camera = follower.Add<engine::Camera>();
    camera.fieldOfView = 58;
    camera.farClip = 92;
  }
  ~DrawnRun() { engine::Screen::Instance().Close(); }
};

// The share of pixels that clearly differ.
float Difference(const engine::Bitmap& a, const engine::Bitmap& b) {
  // Compares the second of every four bytes only. Both pictures must have the same size, as b is
  // read at the indices of a.
  size_t differing = 0;
  for (size_t i = 0; i < a.pixels.size(); i += 4)
    differing += std::abs(int(a.pixels[i + 1]) - int(b.pixels[i + 1])) > 12;
  return float(differing) * 4 / float(a.pixels.size());
}

TEST(TrackPicture, AShiftOfTheOriginCantBeSeen) {
  DrawnRun test;
  engine::Screen& screen = engine::Screen::Instance();
  screen.ShowFrames(false);
  while (test.HeroZ() < 900) test.Fly(24);
  screen.ShowFrames(true);
  auto picture = [&](float seconds) {
    test.Fly(24, seconds);
    return screen.Picture();
  };
  engine::Bitmap before = picture(0);
  test.run->characterPathKinematics->CurrentLanePosition.z = 4001;  // it is time for one
  engine::Bitmap after = picture(0);
  // Proves that the shift took place; without it two equal pictures would say nothing.
  EXPECT_LT(test.HeroZ(), 100);
  EXPECT_LT(Difference(before, after), 0.002f);
  EXPECT_GT(Difference(after, picture(0.1f)), 0.02f);  // while a tenth of a second can be seen
}

}  // namespace
}  // namespace game

// The clock of a run: long frames, pauses, slow motion.
#include "runner/core/game_time.h"

#include <gtest/gtest.h>

#include "engine/objects/time.h"
#include "engine/test_world.h"

namespace game {
namespace {

constexpr float kFrame = 1 / 32.0f;

TEST(RunClock, LongFramesAndPausesDontCount) {
  engine::TestWorld world;
  GameTime::Reset();
  GameTime::Advance(0.25f);
  EXPECT_FLOAT_EQ(GameTime::Time(), 0.1f);
  EXPECT_FLOAT_EQ(GameTime::NonScaledTime(), 0.1f);
  GameTime::Pause();
  GameTime::Advance(0.05f);
  EXPECT_EQ(GameTime::DeltaTime(), 0);
  EXPECT_FLOAT_EQ(GameTime::NonScaledTime(), 0.1f);
  GameTime::Resume(1);
  GameTime::Advance(0.05f);
  EXPECT_FLOAT_EQ(GameTime::Time(), 0.15f);
}

TEST(RunClock, SlowsDownForAWhile) {
  engine::TestWorld world;
  GameTime::Reset();
  std::vector<float> changes;
  struct Listener : engine::Object {
    std::vector<float>* changes;
    void Hear(float scaling) { changes->push_back(scaling); }
  } listener;
  listener.changes = &changes;
  GameTime::GameTimeChanged().Add(&listener, &Listener::Hear);
  GameTime::StartSlowMotion(1, 0.3f, 0.5f);
  std::string scalings;  // at the end of each quarter of a second
  for (int frame = 1; frame <= 64; ++frame) {
    GameTime::Advance(kFrame);
    if (frame % 8 == 0) scalings += GameTime::DeltaTime() == kFrame ? "1" : "s";
  }
  EXPECT_EQ(scalings, "11ssss11");
  ASSERT_GE(changes.size(), 2u);
  EXPECT_EQ(changes.front(), 0.3f);
  EXPECT_EQ(changes.back(), 1);
}

TEST(RunClock, EasesToAStandstill) {
  engine::TestWorld world;
  GameTime::Reset();
  GameTime::LerpToPause(5);
  int frames = 0;
  for (; !GameTime::Paused() && frames < 100; ++frames) GameTime::Advance(1 / 30.0f);
  EXPECT_EQ(frames, 26);
}

TEST(RunClock, TheEnginesOwnSlowMotionEndsWithTheRun) {
  engine::TestWorld world;
  GameTimeScale::StartSlowMotion(0.5f, 0.2f, 0);
  for (int frame = 0; frame < 16; ++frame) GameTimeScale::Advance(kFrame);
  EXPECT_NEAR(engine::Time::Scale(), 0.6f, 0.05f);
  GameTimeScale::EndSlowMotion();
  GameTimeScale::Advance(kFrame);
  EXPECT_EQ(engine::Time::Scale(), 1);
}

}  // namespace
}  // namespace game

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "engine/objects/scene_object.h"
#include "engine/test_world.h"
#include "foundation/logging/assert.h"
#include "foundation/threading/executor.h"

namespace game {
namespace {

using namespace engine;
using ::testing::ElementsAre;

struct ExecutorTest : ::testing::Test {
  ExecutorTest() { Clock::Use(&clock); }
  ~ExecutorTest() override { Clock::Use(nullptr); }
  Action Say(std::string word) {
    return {nullptr, [this, word] { log.push_back(word); }};
  }
  SteppedClock clock{DateTime::Of(2026, 1, 5), 0};
  TestWorld world;
  std::shared_ptr<Looper> looper = Looper::OfCurrentThread();
  Executor executor;
  std::vector<std::string> log;
};

TEST_F(ExecutorTest, RunsWhatIsDueInTheOrderOfTheQueue) {
  executor.PostDelayed(Say("two seconds"), 2);
  executor.PostDelayed(Say("one second"), 1);
  executor.PostDelayed(Say("later"), 5);
  executor.PostAtFrontQueue(Say("front"));
  executor.Post({nullptr, [this] { executor.Post(Say("posted inside")); }});
  clock.Advance(2);
  EXPECT_EQ(looper->LoopOnce(), 4);
  EXPECT_THAT(log, ElementsAre("front", "two seconds", "one second"));
  EXPECT_EQ(looper->LoopOnce(), 1);
  EXPECT_EQ(log.back(), "posted inside");
}

// A save that waits while the device's clock is corrected would otherwise hold up all later ones.
TEST_F(ExecutorTest, NothingWaitsForAClockSetBack) {
  executor.Post(Say("now"));
  executor.PostDelayed(Say("soon"), 1.2);
  clock.Advance(-3600);
  EXPECT_EQ(looper->LoopOnce(), 2);
}

TEST_F(ExecutorTest, TakesActionsBack) {
  Action again = Say("again");
  for (int i = 0; i < 3; ++i) executor.Post(again);
  EXPECT_EQ(executor.RemoveAllSchedules(again), 3);
  EXPECT_EQ(looper->LoopOnce(), 0);
}

TEST_F(ExecutorTest, APassCantBeRunWithinAPass) {
  executor.Post({nullptr, [this] { EXPECT_EQ(looper->LoopOnce(), 0); }});
  looper->LoopOnce();
  executor.Post({nullptr, [this] { looper->LoopOnce(); }});
  executor.PostDelayed(Say("waiting"), 9);
  EXPECT_THROW(looper->LoopOnce(), InvalidOperationError);
  executor.Post(Say("goes on"));
  EXPECT_EQ(looper->LoopOnce(), 1);
}

TEST_F(ExecutorTest, NeedsALooperOnItsThread) {
  std::thread([] { EXPECT_THROW(Executor(), InvalidOperationError); }).join();
}

// The queue's results are there when the root makes its own frame step.
struct Root : Component {
  void StartUp() override { executor = &Node().Add<MainExecutor>(); }
  void FrameTick() override { seen.push_back(results); }
  Ref<MainExecutor> executor;
  int results = 0;
  std::vector<int> seen;
};

TEST_F(ExecutorTest, TheMainQueueIsDoneBeforeTheRootsStep) {
  SetConsoleLog(false);
  Root& root = NewObject("Main").Add<Root>();
  std::thread([&] {
    root.executor->RunOnMainThread({nullptr, [&] { ++root.results; }});
    root.executor->Post({nullptr, [] { throw std::runtime_error("a bad answer"); }});
    root.executor->Post({nullptr, [&] { ++root.results; }});
  }).join();
  EXPECT_EQ(root.results, 0);
  world.Frames(2);
  EXPECT_THAT(root.seen, ElementsAre(2, 2));
  EXPECT_THAT(world.Errors(), testing::HasSubstr("a bad answer"));
  root.executor->RunOnMainThread({nullptr, [&] { ++root.results; }});
  EXPECT_EQ(root.results, 3);
}

}  // namespace
}  // namespace game

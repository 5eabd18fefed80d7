// A resting frame allocates nothing: timers wait, the main queue is empty, a state ticks, nobody listens to an event.
#include <gtest/gtest.h>

#include "allocations.h"
#include "engine/objects/scene_object.h"
#include "engine/test_world.h"
#include "foundation/events/event_bus.h"
#include "foundation/prefs/app_timing.h"
#include "foundation/state/game_state_manager.h"
#include "foundation/threading/executor.h"
#include "foundation/threading/timer_manager.h"

namespace game {
namespace {

using namespace engine;

ENUM(NoAction, None);

struct Resting : StateMachine<Resting, NoAction>::State {
  using State::State;
  void OnEnter(Resting*, const Value&) override {}
  void OnExit(Resting*, const Value&) override {}
  void OnAction(NoAction, const Value&) override {}
};

struct Machine : GameStateManager<Resting, NoAction> {
  bool CanLoadLevel() override { return false; }
  std::string LoadLevelName() override { return {}; }
  Pair<Resting*, Value> GetEntryStateAndData() override { return {}; }
  bool OnBackPress() override { return false; }
  void ToNullState() override {}
};

TEST(Foundation, ARestingFrameAllocatesNothing) {
  TestWorld world;
  NewObject("Main").Add<MainExecutor>().PostDelayed({nullptr, [] {}}, 1000);
  Machine machine;
  Resting state(machine);
  machine.ChangeState(&state);
  EventBus bus;
  AppTiming timing;
  for (int i = 0; i < 30; ++i) TimerManager::Instance().DoTimer(100, {nullptr, [](float) {}}, 0);
  auto frame = [&] {
    world.Frames();
    TimerManager::Instance().Tick();
    machine.Tick();
    timing.UtcNow();
    bus.FireEvent(-1, true);
    StateManager::AfterUpdate();
    machine.OnLateUpdate();
  };
  for (int i = 0; i < 3; ++i) frame();
  const int64_t before = AllocationsSoFar();
  for (int i = 0; i < 100; ++i) frame();
  EXPECT_EQ(AllocationsSoFar(), before);
}

}  // namespace
}  // namespace game

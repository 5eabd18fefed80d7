#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/objects/time.h"
#include "engine/test_world.h"
#include "foundation/events/common_events.h"
#include "foundation/events/event_bus.h"
#include "foundation/logging/assert.h"
#include "foundation/threading/timer_manager.h"

namespace game {
namespace {

using namespace engine;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

struct Listener : Object {
  explicit Listener(EventBus& b) : bus(b) {}
  void Hear(const Value& data) { heard.push_back(data.ToText()); }
  void HearOnce(const Value&) {
    heard.push_back("once");
    bus.RemoveListener(1, {this, &Listener::HearOnce});
    bus.AddListener(1, {this, &Listener::Hear});
  }
  EventBus& bus;
  std::vector<std::string> heard;
};

TEST(EventBus, HoldsAListenerOnceForEachIdAndKey) {
  EventBus bus;
  Listener listener(bus);
  bus.AddListener(CommonEvents::RZ_FILE_CONFIG_DOWN_FINISH, {&listener, &Listener::Hear});
  bus.AddListener(CommonEvents::RZ_MISSION_LVAWARD_CHANGED, {&listener, &Listener::Hear});
  bus.AddListener("-1", {&listener, &Listener::Hear});
  bus.FireEvent(-10100, 5);
  bus.FireEvent(-1, "the id, not the key");
  bus.FireEvent("-1", "key");
  EXPECT_THAT(listener.heard, ElementsAre("5", "key"));
  bus.RemoveListener(-10100, {&listener, &Listener::Hear});
  bus.RemoveListener(-7, {&listener, &Listener::Hear});
  bus.FireEvent(-10100);
  EXPECT_EQ(listener.heard.size(), 2);
  EXPECT_THROW(bus.AddListener(1, {}), ArgumentNullError);
}

TEST(EventBus, ChangesDuringAFiringCountFromTheNext) {
  EventBus bus;
  Listener listener(bus);
  bus.AddListener(1, {&listener, &Listener::HearOnce});
  bus.FireEvent(1, "first");
  EXPECT_THAT(listener.heard, ElementsAre("once"));
  bus.FireEvent(1, "second");
  EXPECT_THAT(listener.heard, ElementsAre("once", "second"));
}

struct TimerTest : ::testing::Test {
  struct Owner : Object {
    void Fire(float seconds) { log->push_back("fire " + std::to_string(int(seconds * 10 + 0.5f))); }
    void Complete() { log->push_back("complete"); }
    void FireAgain(float) {
      log->push_back("again");
      TimerManager::Instance().DoTimer(1, {this, &Owner::FireAgain}, 1);
    }
    std::vector<std::string>* log;
  };
  TimerTest() { owner->log = &log; }
  void Pass(double seconds, double step = 0.1) {
    for (int i = 0; i < int(seconds / step + 0.5); ++i) {
      world.Frames(1, step);
      timers.Tick();
    }
  }
  TestWorld world;
  TimerManager& timers = TimerManager::Instance();
  std::vector<std::string> log;
  std::unique_ptr<Owner> owner = std::make_unique<Owner>();
};

TEST_F(TimerTest, FiresSoOftenThenCompletes) {
  int id = timers.DoTimer(1, {owner.get(), &Owner::Fire}, 2, {owner.get(), &Owner::Complete});
  Pass(0.9);
  EXPECT_THAT(log, IsEmpty());
  Pass(1.1);
  EXPECT_THAT(log, ElementsAre("fire 10", "fire 10", "complete"));
  EXPECT_FALSE(timers.IsExists(id));
  EXPECT_FALSE(timers.Remove(id));
}

TEST_F(TimerTest, StandsStillWithTheGameClockUnlessItCountsFrames) {
  timers.DoTimer(0.5f, {owner.get(), &Owner::Fire}, 0);
  Time::SetScale(0);
  Pass(2);
  EXPECT_THAT(log, IsEmpty());
  timers.DoFrame(2, {owner.get(), &Owner::Fire}, 1);  // one callback, one timer
  Pass(0.3);
  EXPECT_THAT(log, ElementsAre("fire 0"));
}

TEST_F(TimerTest, ALateTimerCatchesUpTickByTick) {
  timers.DoTimer(1, {owner.get(), &Owner::Fire}, 0);
  Pass(3, 3);
  EXPECT_THAT(log, ElementsAre("fire 30"));
  Pass(0.2);
  EXPECT_THAT(log, ElementsAre("fire 30", "fire 1", "fire 1"));
}

TEST_F(TimerTest, ACallbackMayStartItselfAnew) {
  int first = timers.DoTimer(1, {owner.get(), &Owner::FireAgain}, 1, {owner.get(), &Owner::Complete});
  Pass(1);
  EXPECT_THAT(log, ElementsAre("again", "complete"));
  EXPECT_FALSE(timers.IsExists(first));
  EXPECT_TRUE(timers.IsExists({owner.get(), &Owner::FireAgain}));
  Pass(1);
  EXPECT_THAT(log, ElementsAre("again", "complete", "again"));
}

TEST_F(TimerTest, EndsWithItsObjectAndRefusesNonsense) {
  int id = timers.DoTimer(1, {owner.get(), &Owner::Fire}, 0);
  EXPECT_EQ(timers.DoTimer(-1, {owner.get(), &Owner::Fire}, 0), -1);
  EXPECT_EQ(timers.DoTimer(1, {owner.get(), &Owner::Fire}, -1), -1);
  EXPECT_EQ(timers.DoTimer(1, {}, 0), -1);
  EXPECT_TRUE(timers.IsExists(id));
  owner.reset();
  Pass(1);
  EXPECT_FALSE(timers.IsExists(id));
}

TEST(CountdownTimer, FiresOnceUnlessPaused) {
  int fired = 0;
  CountdownTimer countdown({nullptr, [&] { ++fired; }});
  countdown.Start(2);
  countdown.OnUpdate(1.5f);
  countdown.Pause();
  countdown.OnUpdate(1.5f);
  EXPECT_TRUE(countdown.IsTimerSet() && !countdown.IsCountingDown());
  countdown.Resume();
  countdown.OnUpdate(1.5f);
  countdown.OnUpdate(1.5f);
  EXPECT_EQ(fired, 1);
  EXPECT_EQ(countdown.Timer(), 0);
  countdown.Start(0);
  EXPECT_EQ(fired, 2);
}

}  // namespace
}  // namespace game

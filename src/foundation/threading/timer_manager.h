#pragma once
// The app's timers. The root ticks them first thing in every frame; time-based ones stand still while the time scale is
// 0, frame-based ones count ticks.
#include <memory>
#include <vector>

#include "engine/objects/delegate.h"
#include "foundation/threading/singleton.h"

namespace game {

struct TimerHandler;

class TimerManager : public Singleton<TimerManager> {
 public:
  using PerFire = engine::Delegate<void(float)>;  // gets the seconds since the last fire, or since the start
  using Completion = engine::Delegate<void()>;    // called after the last fire

  // Fires after `delay` and then every `delay` again: `repeatCount` times, 0 until removed. A callback has one timer at
  // most, so this replaces the one it had. A timer ends with its callback's object. Returns the timer's id, or -1 for a
  // negative delay or count.
  int DoTimer(float delay, PerFire method, int repeatCount, Completion complete = {});  // seconds of the game clock
  int DoFrame(float delay, PerFire method, int repeatCount, Completion complete = {});  // frames
  bool Remove(int id);
  bool Remove(const PerFire& method);
  bool IsExists(int id) const;
  bool IsExists(const PerFire& method) const;
  void Tick();

 protected:
  void Init() override;

 private:
  int Create(bool useFrame, float delay, int repeatCount, PerFire method, Completion complete);

  std::vector<std::shared_ptr<TimerHandler>> handlers_;
  std::vector<int> finished_;  // timers that end with the sweep that runs
  double time_ = 0;            // at the last tick
  int frame_ = 0;
  int lastId_ = 0;
};

// A countdown that its owner drives.
class CountdownTimer {
 public:
  explicit CountdownTimer(engine::Delegate<void()> action) : action_(std::move(action)) {}
  void Start(float duration);  // anew when it runs; fires at once for 0 and less
  void Pause() { paused_ = true; }
  void Resume() { paused_ = false; }
  void Reset();  // without firing
  void OnUpdate(float deltaTime);
  void Fire() { action_(); }
  void FireAndReset();  // so a Start within the action doesn't last

  float Timer() const { return timer_; }  // seconds left
  bool Started() const { return started_; }
  bool IsTimerSet() const { return timer_ > 0; }
  bool IsCountingDown() const { return timer_ > 0 && !paused_; }

 private:
  engine::Delegate<void()> action_;
  float timer_ = 0;
  bool paused_ = false, started_ = false;
};

}  // namespace game

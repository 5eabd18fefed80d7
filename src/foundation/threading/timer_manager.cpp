/*
 * Fires callbacks after delays counted in game seconds or in ticks. DoTimer and DoFrame both go
 * through Create, which appends a handler; Tick advances the clock and frame count, fires each due
 * handler once, and removes the ended ones after the sweep. CountdownTimer stands apart: its owner
 * feeds it elapsed time through OnUpdate until it fires and resets.
 */
#include "foundation/threading/timer_manager.h"

#include "engine/objects/time.h"

namespace game {

using namespace engine;

struct TimerHandler {
  int Id = 0;
  double Delay = 0;     // seconds or frames
  bool Repeat = false;  // it fires again and again until it is removed
  int RepeatCount = 0;  // how often it still fires when it doesn't repeat for ever
  bool UseFrame = false;
  double ExeTime = 0;   // when the next fire is due
  double DealTime = 0;  // the last fire, always in seconds
  TimerManager::PerFire Method;
  TimerManager::Completion ComplateMethod;
};

namespace {

template <class F>
bool RemoveFirst(std::vector<std::shared_ptr<TimerHandler>>& timers, F matches) {
  auto found = std::find_if(timers.begin(), timers.end(), matches);
  if (found == timers.end()) return false;
  timers.erase(found);
  return true;
}

}  // namespace

// Takes the clock at once, so that a timer made before the first tick isn't counted from 0.
void TimerManager::Init() { time_ = Time::Seconds(); }

int TimerManager::DoTimer(float delay, PerFire method, int repeatCount, Completion complete) {
  return Create(false, delay, repeatCount, std::move(method), std::move(complete));
}
int TimerManager::DoFrame(float delay, PerFire method, int repeatCount, Completion complete) {
  return Create(true, delay, repeatCount, std::move(method), std::move(complete));
}

int TimerManager::Create(bool useFrame, float delay, int repeatCount, PerFire method, Completion complete) {
  // Written as !(delay >= 0), the test also turns away NaN, which delay < 0 would let through.
  if (repeatCount < 0 || !(delay >= 0) || !method) return -1;
  // The replaced timer goes without its completion being called, and the new one gets a new id.
  Remove(method);
  auto timer = std::make_shared<TimerHandler>();
  timer->Id = ++lastId_;
  timer->Delay = double(delay);
  timer->Repeat = repeatCount == 0;
  timer->RepeatCount = repeatCount;
  timer->UseFrame = useFrame;
  // Counts from the last tick: at frame 10, a delay of 3 frames is due at frame 13.
  timer->ExeTime = (useFrame ? frame_ : time_) + timer->Delay;
  timer->DealTime = time_;
  timer->Method = std::move(method);
  timer->ComplateMethod = std::move(complete);
  handlers_.push_back(std::move(timer));
  return lastId_;
}

void TimerManager::Tick() {
  ++frame_;
  time_ = Time::Seconds();
  for (size_t i = 0; i < handlers_.size(); ++i) {        // callbacks may add and remove timers
    std::shared_ptr<TimerHandler> timer = handlers_[i];  // even this one
    if (!timer->Method) {                                // its object is gone
      finished_.push_back(timer->Id);
      continue;
    }
    if (!Reached(timer->UseFrame ? frame_ : time_, timer->ExeTime)) continue;
    timer->Method(float(time_ - timer->DealTime));
    timer->DealTime = time_;
    // With a delay of 1 and a fire due at 5, a tick at 7.5 fires once and sets 6; the next two
    // ticks fire as well and set 7 and 8, after which the timer waits again.
    timer->ExeTime += timer->Delay;  // keeps its phase; a late timer catches up over the next ticks
    if (timer->Repeat) continue;
    // With a count of 3, the first two fires lower it to 2 and 1; the third finds 1, calls the
    // completion and ends the timer.
    if (timer->RepeatCount > 1) {
      --timer->RepeatCount;
      continue;
    }
    if (timer->ComplateMethod) timer->ComplateMethod();
    finished_.push_back(timer->Id);
  }
  // Removing by id after the loop spares a timer that the callback set up anew for itself during
  // its last fire, since that one has a different id.
  for (int id : finished_) Remove(id);
  finished_.clear();
}

bool TimerManager::Remove(int id) {
  return RemoveFirst(handlers_, [&](auto& timer) { return timer->Id == id; });
}
bool TimerManager::Remove(const PerFire& method) {
  return RemoveFirst(handlers_, [&](auto& timer) { return timer->Method == method; });
}
bool TimerManager::IsExists(int id) const {
  return std::any_of(handlers_.begin(), handlers_.end(), [&](auto& timer) { return timer->Id == id; });
}
bool TimerManager::IsExists(const PerFire& method) const {
  return std::any_of(handlers_.begin(), handlers_.end(), [&](auto& timer) { return timer->Method == method; });
}

void CountdownTimer::Start(float duration) {
  // This also ends a countdown that was already running.
  if (duration <= 0) return FireAndReset();
  timer_ = duration;
  started_ = true;
  paused_ = false;
}
void CountdownTimer::Reset() {
  timer_ = 0;
  started_ = paused_ = false;
}
void CountdownTimer::OnUpdate(float deltaTime) {
  // Without this check, an idle countdown at 0 would fire on every update.
  if (!IsCountingDown()) return;
  timer_ -= deltaTime;
  if (timer_ <= 0) FireAndReset();
}
void CountdownTimer::FireAndReset() {
  Fire();
  Reset();
}

}  // namespace game

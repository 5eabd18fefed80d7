#pragma once
// A queue of actions with due times that belongs to one thread. Any thread may post; the owner's LoopOnce runs what is
// due, in the order of the queue and not of the due times. When the device's clock is set back, what waits is due at
// once: better too early than hours late.
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/objects/delegate.h"
#include "engine/platform/date_time.h"

namespace game {

using Action = engine::Delegate<void()>;

class BlThread {
 public:
  static int CurrentThreadId();  // small, and never used twice in a process
};

class Looper {
 public:
  // The calling thread's own, made when it is first asked for; it lives until the root ends.
  static std::shared_ptr<Looper> OfCurrentThread();
  static bool DoesLooperExistForCurrentThread();

  void Schedule(Action action, engine::DateTime when, bool atFrontQueue = false);
  // The number of actions run. What they post waits for the next pass. The first error ends the pass and reaches the
  // caller, unless `onError` takes it: then the others still run.
  int LoopOnce(const std::function<void(const std::exception&)>& onError = {});
  int RemoveAllSchedules(const Action& action);  // how many waited; what a running pass has taken still runs

 private:
  struct Task {
    Action action;
    engine::DateTime when, posted;  // UTC
  };
  std::mutex lock_;
  std::vector<Task> queue_;
  std::vector<Task> ready_;  // taken by the pass that runs
};

}  // namespace game

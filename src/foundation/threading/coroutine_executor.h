#pragma once
// Long work of the main thread in small steps: one step a frame, one task after the other.
#include <vector>

#include "engine/objects/component.h"
#include "engine/platform/date_time.h"

namespace game {

using Steps = engine::Delegate<bool()>;  // does a piece of the work; true while more remains

// Unused in this edition.
class EnumeratorLooper {
 public:
  void Schedule(Steps task, engine::DateTime when);
  bool LoopOnce();                            // one step; whether work remains
  int RemoveAllSchedules(const Steps& task);  // one that has begun goes on to its end

 private:
  struct Task {
    Steps steps;
    engine::DateTime when;  // UTC
  };
  std::vector<Task> queue_;  // by due time
  Steps current_;
};

// Unused in this edition.
class CoroutineExecutor : public engine::Object {
 public:
  explicit CoroutineExecutor(engine::Component* component);  // a routine of this component does the steps
  void Post(Steps task) { PostAtTime(std::move(task), engine::DateTime::UtcNow()); }
  void PostDelayed(Steps task, double delaySecs) {
    PostAtTime(std::move(task), engine::DateTime::UtcNow().AddSeconds(delaySecs));
  }
  void PostAtTime(Steps task, engine::DateTime when);
  int RemoveAllSchedules(const Steps& task) { return looper_.RemoveAllSchedules(task); }

 private:
  engine::Routine Run();
  engine::Ref<engine::Component> component_;
  EnumeratorLooper looper_;
  bool running_ = false;
};

}  // namespace game

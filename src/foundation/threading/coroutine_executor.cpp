/*
 * Carries out long tasks piecemeal. PostAtTime hands a task to the looper, which keeps its queue
 * sorted by due time, and starts the Run routine on the component if none is running. Run waits
 * for a frame, lets LoopOnce take one step, and repeats until no work is left.
 */
#include "foundation/threading/coroutine_executor.h"

#include "foundation/logging/assert.h"

namespace game {

using namespace engine;

void EnumeratorLooper::Schedule(Steps task, DateTime when) {
  Assert::NotNull(task, "enumerator");
  when = when.ToUtc();
  // The task goes before the first one due strictly later, so tasks with equal times keep their
  // order of posting.
  auto later = std::find_if(queue_.begin(), queue_.end(), [&](const Task& t) { return t.when > when; });
  queue_.insert(later, {std::move(task), when});
}

bool EnumeratorLooper::LoopOnce() {
  if (!current_) {
    if (queue_.empty()) return false;
    if (queue_.front().when > DateTime::UtcNow()) return true;
    current_ = std::move(queue_.front().steps);
    queue_.erase(queue_.begin());
  }
  const Steps task = std::exchange(current_, {});  // one that fails isn't tried again
  if (!task()) return !queue_.empty();
  current_ = task;
  return true;
}

int EnumeratorLooper::RemoveAllSchedules(const Steps& task) {
  Assert::NotNull(task, "enumerator");
  return int(std::erase_if(queue_, [&](const Task& t) { return t.steps == task; }));
}

CoroutineExecutor::CoroutineExecutor(Component* component) : component_(component) {
  Assert::NotNull(component_, "component");
}

void CoroutineExecutor::PostAtTime(Steps task, DateTime when) {
  looper_.Schedule(std::move(task), when);
  if (!running_) component_->StartRoutine(Run());
}

Routine CoroutineExecutor::Run() {
  struct Running {  // also when the component is switched off
    Ref<CoroutineExecutor> executor;
    // Runs however the routine ends, so that the next post can start a new one.
    ~Running() {
      if (executor) executor->running_ = false;
    }
  } running{this};
  running_ = true;
  do co_await NextFrame{};
  while (running.executor && looper_.LoopOnce());
}

}  // namespace game

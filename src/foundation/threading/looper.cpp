/*
 * Keeps one looper per asking thread in a map under a global lock, and runs the actions queued in
 * it. Schedule adds a task under the looper's own lock; LoopOnce moves the due ones to ready_
 * under that lock but runs them after releasing it, so an action may itself post or remove
 * schedules.
 */
#include "foundation/threading/looper.h"

#include <atomic>
#include <unordered_map>

#include "engine/objects/per_root.h"
#include "foundation/logging/assert.h"

namespace game {

using namespace engine;

namespace {

std::mutex guard;                                                   // of the loopers
PerRoot<std::unordered_map<int, std::shared_ptr<Looper>>> loopers;  // by thread id

}  // namespace

int BlThread::CurrentThreadId() {
  static std::atomic<int> last = 0;
  thread_local const int id = ++last;
  return id;
}

std::shared_ptr<Looper> Looper::OfCurrentThread() {
  std::lock_guard lock(guard);
  std::shared_ptr<Looper>& looper = (*loopers)[BlThread::CurrentThreadId()];
  if (!looper) looper = std::make_shared<Looper>();
  return looper;
}

bool Looper::DoesLooperExistForCurrentThread() {
  std::lock_guard lock(guard);
  return loopers.Exists() && loopers->contains(BlThread::CurrentThreadId());
}

void Looper::Schedule(Action action, DateTime when, bool atFrontQueue) {
  Assert::NotNull(action, "action");
  Task task{std::move(action), when.ToUtc(), DateTime::UtcNow()};
  std::lock_guard lock(lock_);
  queue_.insert(atFrontQueue ? queue_.begin() : queue_.end(), std::move(task));
}

int Looper::LoopOnce(const std::function<void(const std::exception&)>& onError) {
  {
    std::lock_guard lock(lock_);
    if (queue_.empty()) return 0;
    // Tasks left in ready_ mean a pass is still under way, for instance when an action calls
    // LoopOnce itself.
    Assert::State(ready_.empty(), "Concurrent call is not allowed");
    const DateTime now = DateTime::UtcNow();
    size_t kept = 0;
    for (Task& task : queue_) {
      // A task posted at 12:00 for 12:05 also runs when the clock reads 11:00, as that lies before
      // its posting. Those that stay close the gaps in order: if only the second of three is due,
      // the third moves to index 1 and kept ends at 2.
      if (task.when <= now || now < task.posted)
        ready_.push_back(std::move(task));
      else if (Task& place = queue_[kept++]; &place != &task)
        place = std::move(task);
    }
    queue_.resize(kept);
  }
  // Empties ready_ on a rethrown error too; otherwise the leftovers would trip the assertion above
  // in a later pass.
  struct Clearing {
    std::vector<Task>& ready;
    ~Clearing() { ready.clear(); }
  } clearing{ready_};
  for (const Task& task : ready_) {
    try {
      task.action();
    } catch (const std::exception& error) {
      if (!onError) throw;
      onError(error);
    }
  }
  return int(ready_.size());
}

int Looper::RemoveAllSchedules(const Action& action) {
  Assert::NotNull(action, "action");
  std::lock_guard lock(lock_);
  return int(std::erase_if(queue_, [&](const Task& task) { return task.action == action; }));
}

}  // namespace game

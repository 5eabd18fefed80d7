/*
 * Passes posted actions on to the looper taken at construction. MainExecutor also runs one pass of
 * that looper in FrameTick, which is how work posted by other threads gets done there.
 */
#include "foundation/threading/executor.h"

#include "engine/platform/log.h"
#include "foundation/logging/assert.h"

namespace game {

using namespace engine;

CLASS(MainExecutor);

Executor::Executor() {
  Assert::State(Looper::DoesLooperExistForCurrentThread(), "Looper does not exist for current thread");
  looper_ = Looper::OfCurrentThread();
}

void Executor::PostAtTime(Action action, DateTime when) { looper_->Schedule(std::move(action), when); }
// Of two actions posted this way before a pass, the later one runs first.
void Executor::PostAtFrontQueue(Action action) { looper_->Schedule(std::move(action), DateTime::UtcNow(), true); }
int Executor::RemoveAllSchedules(const Action& action) { return looper_->RemoveAllSchedules(action); }

void MainExecutor::FrameTick() {
  static const std::function<void(const std::exception&)> report = [](const std::exception& error) {
    LogException(error, "MainExecutor");
  };
  looper_->LoopOnce(report);
}

void MainExecutor::RunOnMainThread(const Action& action) {
  if (IsMainThread())
    action();
  else
    Post(action);
}

}  // namespace game

/*
 * Runs queued actions on a dedicated thread, and single jobs through std::async. A ThreadExecutor
 * starts its thread, which binds a looper and then alternates a pass over the queue with a pause.
 * Quit sets isQuit_, which ends that loop and turns later posts away.
 */
#include "foundation/threading/thread_executor.h"

#include <future>

#include "engine/objects/per_root.h"
#include "foundation/logging/assert.h"
#include "foundation/logging/engine_log_handler.h"

namespace game {

using namespace engine;

ThreadExecutor::ThreadExecutor(std::string name) : Executor(nullptr), name_(std::move(name)) {
  std::promise<std::shared_ptr<Looper>> bound;
  thread_ = std::thread([&] {
    bound.set_value(Looper::OfCurrentThread());
    Run();
  });
  // Blocks until the new thread has delivered its looper, so posting works as soon as the
  // constructor returns.
  looper_ = bound.get_future().get();
}

ThreadExecutor::~ThreadExecutor() {
  Quit();
  thread_.join();
}

void ThreadExecutor::SetSleepMillis(int value) {
  Assert::IsTrue(value >= 0, "value must be >= 0");
  sleepMillis_ = value;
}

void ThreadExecutor::Quit() {
  // Changing the flag under the lock keeps the notification from falling between the waiter's
  // check and its sleep, where it would be lost and the thread would sleep out its whole pause.
  std::lock_guard lock(lock_);
  isQuit_ = true;
  quit_.notify_all();
}

void ThreadExecutor::PostAtTime(Action action, DateTime when) {
  if (!isQuit_) Executor::PostAtTime(std::move(action), when);
}
void ThreadExecutor::PostAtFrontQueue(Action action) {
  if (!isQuit_) Executor::PostAtFrontQueue(std::move(action));
}

void ThreadExecutor::Run() {
  const std::shared_ptr<Looper> looper = Looper::OfCurrentThread();
  while (!isQuit_) {
    try {
      looper->LoopOnce();
    } catch (const std::exception& error) {
      EngineLogHandler::HandleException("Inside ThreadExecutor named '" + name_ + "': " + error.what(), error);
      Quit();
    }
    std::unique_lock lock(lock_);
    quit_.wait_for(lock, std::chrono::milliseconds(sleepMillis_), [this] { return isQuit_.load(); });
  }
}

namespace {

std::mutex jobsLock;
PerRoot<std::vector<std::future<void>>> jobs;

}  // namespace

void SimpleWorker::RunAsync(std::function<void()> job) {
  Assert::NotNull(job, "job");
  std::lock_guard lock(jobsLock);
  // Drops only futures whose job has ended: destroying one from std::async waits for its job,
  // which would hold up the caller.
  std::erase_if(*jobs,
                [](auto& running) { return running.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
  jobs->push_back(std::async(std::launch::async, std::move(job)));
}

}  // namespace game

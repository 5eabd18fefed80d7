#pragma once
// Work beside the main thread. Results come back through the main executor or a wrapped task feedback.
#include <condition_variable>
#include <functional>
#include <string>
#include <thread>

#include "foundation/threading/executor.h"

namespace game {

// A named thread with a queue of its own, which it looks through after each pause. An action that fails is reported and
// ends the thread; what is still queued then is dropped. Unused in this edition.
class ThreadExecutor : public Executor {
 public:
  explicit ThreadExecutor(std::string name);
  ~ThreadExecutor() override;  // waits for the action that runs

  int SleepMillis() const { return sleepMillis_; }
  void SetSleepMillis(int value);
  void Quit();  // posting does nothing from now on
  void PostAtTime(Action action, engine::DateTime when) override;
  void PostAtFrontQueue(Action action) override;

 private:
  void Run();

  const std::string name_;
  std::atomic<int> sleepMillis_ = 50;
  std::atomic<bool> isQuit_ = false;
  std::mutex lock_;
  std::condition_variable quit_;
  std::thread thread_;
};

class SimpleWorker {
 public:
  // One job on a thread of its own; an error it raises is dropped. The root waits for it at its end.
  static void RunAsync(std::function<void()> job);
};

}  // namespace game

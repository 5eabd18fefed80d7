#pragma once
// Posts actions to a thread's looper: now, after a delay, at a point of the device's clock, or ahead of the others.
#include <memory>
#include <stop_token>

#include "engine/objects/component.h"
#include "foundation/threading/looper.h"

namespace game {

class Executor {
 public:
  Executor();  // to the calling thread's looper, which must exist
  virtual ~Executor() = default;

  void Post(Action action) { PostAtTime(std::move(action), engine::DateTime::UtcNow()); }
  void PostDelayed(Action action, double delaySecs) {
    PostAtTime(std::move(action), engine::DateTime::UtcNow().AddSeconds(delaySecs));
  }
  virtual void PostAtTime(Action action, engine::DateTime when);
  virtual void PostAtFrontQueue(Action action);
  int RemoveAllSchedules(const Action& action);

 protected:
  explicit Executor(std::shared_ptr<Looper> looper) : looper_(std::move(looper)) {}
  std::shared_ptr<Looper> looper_;
};

// Runs the main thread's queue once a frame. The root adds it to itself in its StartUp, so that the queue is done
// before the root's own frame step. An action that fails is reported; the others still run.
class MainExecutor : public engine::Component, public Executor {
 public:
  MainExecutor() : Executor(Looper::OfCurrentThread()) {}
  void FrameTick() override;
  void OnDestroy() override { ended_.request_stop(); }
  std::stop_token Ended() const { return ended_.get_token(); }  // for threads that wait for what they posted

  bool IsMainThread() const { return BlThread::CurrentThreadId() == mainThreadId_; }
  void RunOnMainThread(const Action& action);  // at once there, posted from elsewhere

 private:
  int mainThreadId_ = BlThread::CurrentThreadId();
  std::stop_source ended_;
};

}  // namespace game

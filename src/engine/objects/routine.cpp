#include "engine/objects/routine.h"

#include "engine/objects/time.h"

namespace engine {

bool Routine::Run::GoesThrough(const Object& object) const {
  for (Handle at = current; at; at = at.promise().outer)
    if (at.promise().self.Get() == &object) return true;
  return false;
}

bool Routine::Run::Orphaned() const {
  for (Handle at = current; at; at = at.promise().outer)
    if (at.promise().self.WasSet() && !at.promise().self) return true;
  return false;
}

std::coroutine_handle<> Routine::Finish::await_suspend(Handle ended) const noexcept {
  promise_type& promise = ended.promise();
  promise.run->current = promise.outer;
  if (promise.outer) return promise.outer;
  return std::noop_coroutine();
}

std::coroutine_handle<> Routine::Nested::await_suspend(Handle outer) noexcept {
  inner.promise().outer = outer;
  inner.promise().run = outer.promise().run;
  inner.promise().run->current = inner;
  return inner;
}

void Routine::Nested::await_resume() {
  if (inner && inner.promise().error) std::rethrow_exception(inner.promise().error);
}

Routine::Pause Routine::promise_type::await_transform(NextFrame) {
  run->wait = {Wait::Kind::Frame, double(Time::Frame() + 1), {}};
  return {};
}
Routine::Pause Routine::promise_type::await_transform(EndOfFrame) {
  run->wait = {Wait::Kind::End, 0, {}};
  return {};
}
Routine::Pause Routine::promise_type::await_transform(engine::Seconds wait) {
  run->wait = {Wait::Kind::Scaled, Time::Seconds() + double(wait.seconds), {}};
  return {};
}
Routine::Pause Routine::promise_type::await_transform(UnscaledSeconds wait) {
  run->wait = {Wait::Kind::Unscaled, Time::UnscaledSeconds() + double(wait.seconds), {}};
  return {};
}
Routine::Pause Routine::promise_type::await_transform(Until until) {
  run->wait = {Wait::Kind::Condition, 0, std::move(until.condition)};
  return {};
}

}  // namespace engine

#pragma once
// How asynchronous work reports: the start, then exactly one of cancel, finish and error, on the thread it runs on.
#include <exception>

#include "foundation/logging/assert.h"
#include "foundation/threading/executor.h"

namespace game {

struct Null {};  // the result of work that has none

template <class V>
class TaskFeedback {
 public:
  using FinishCallback = engine::Delegate<void(V)>;
  using ErrorCallback = engine::Delegate<void(std::exception_ptr)>;

  TaskFeedback() : TaskFeedback({nullptr, [] {}}, {nullptr, [](V) {}}, {nullptr, [](std::exception_ptr) {}}) {}
  // All but the start must be there.
  TaskFeedback(Action onStart, Action onCancel, FinishCallback onFinish, ErrorCallback onError)
      : OnStart(std::move(onStart)),
        OnCancel(std::move(onCancel)),
        OnFinish(std::move(onFinish)),
        OnError(std::move(onError)) {
    Assert::NotNull(OnCancel, "onCancel");
    Assert::NotNull(OnFinish, "onFinish");
    Assert::NotNull(OnError, "onError");
    if (!OnStart) OnStart = Action(nullptr, [] {});
  }
  TaskFeedback(Action onCancel, FinishCallback onFinish, ErrorCallback onError)
      : TaskFeedback({}, std::move(onCancel), std::move(onFinish), std::move(onError)) {}

  Action OnStart;
  Action OnCancel;
  FinishCallback OnFinish;
  ErrorCallback OnError;
};

template <class V>
class ProgressTaskFeedback : public TaskFeedback<V> {
 public:
  using ProgressCallback = engine::Delegate<void(int)>;
  ProgressTaskFeedback(TaskFeedback<V> feedback, ProgressCallback onProgressChange)
      : TaskFeedback<V>(std::move(feedback)), OnProgressChange(std::move(onProgressChange)) {
    Assert::NotNull(OnProgressChange, "onProgressChange");
  }
  ProgressCallback OnProgressChange;
};

// Brings each report to another thread: the callbacks only post the given ones there, in the order of their calls.
template <class V>
class ExecutorTaskFeedbackWrapper : public TaskFeedback<V> {
 public:
  // To the constructing thread, unless an executor is given.
  explicit ExecutorTaskFeedbackWrapper(const TaskFeedback<V>& feedback, const Executor& executor = Executor())
      : TaskFeedback<V>(Posting(feedback.OnStart, executor), Posting(feedback.OnCancel, executor),
                        Posting(feedback.OnFinish, executor), Posting(feedback.OnError, executor)) {}

 private:
  template <class... A>
  static engine::Delegate<void(A...)> Posting(engine::Delegate<void(A...)> callback, Executor executor) {
    return {nullptr, [=](A... arguments) mutable { executor.Post({nullptr, [=] { callback(arguments...); }}); }};
  }
};

}  // namespace game

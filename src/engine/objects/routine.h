#pragma once
// Work that runs over frames. A routine is a member function that takes its arguments by value:
//
//   Routine HomeScreen::OpenBoxes(int count) {
//     for (int i = 0; i < count; ++i) { ShowGift(i); co_await Seconds{0.5f}; }
//     co_await Until([this] { return !gifts_; });
//   }
//
// Its first segment runs at once. It ends with the component that started it, and with each object in whose member
// functions it goes on. With g++ 12, put name lists, texts and capturing lambdas on the line before a co_await when
// they have destructors.
#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <utility>

#include "engine/objects/object.h"

namespace engine {

struct NextFrame {};
struct EndOfFrame {};  // after drawing
struct Seconds {
  float seconds;
};  // scaled
struct UnscaledSeconds {
  float seconds;
};
struct Until {
  explicit Until(std::function<bool()> c) : condition(std::move(c)) {}
  std::function<bool()> condition;  // asked once a frame
};

struct RoutineHandle {
  uint64_t id = 0;  // 0: none; the handle of an ended routine does no harm
};

class Routine {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  struct Wait {
    enum class Kind : uint8_t { Ready, Frame, End, Scaled, Unscaled, Condition } kind = Kind::Ready;
    double until = 0;
    std::function<bool()> condition;
  };
  struct Run {  // one started routine with those it waits for
    Handle current;
    Wait wait;
    bool GoesThrough(const Object& object) const;  // one of their member functions
    bool Orphaned() const;                         // an object that it goes through has ended
  };

  struct Pause {
    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<>) const noexcept {}
    void await_resume() const noexcept {}
  };
  struct Finish {
    bool await_ready() const noexcept { return false; }
    std::coroutine_handle<> await_suspend(Handle ended) const noexcept;
    void await_resume() const noexcept {}
  };
  struct Nested {
    explicit Nested(Handle h) : inner(h) {}
    Nested(const Nested&) = delete;
    Handle inner;
    bool await_ready() const noexcept { return !inner; }
    std::coroutine_handle<> await_suspend(Handle outer) noexcept;
    void await_resume();
    ~Nested() {
      if (inner) inner.destroy();
    }
  };

  struct promise_type {
    Run* run = nullptr;
    Handle outer;
    AnyRef self;  // whose member function it is; without one, its first argument if that refers to an object
    std::exception_ptr error;

    promise_type() = default;
    template <class T, class... A>
    explicit promise_type(T& object, const A&...) {
      using Type = std::remove_cvref_t<T>;  // g++ 12 takes T for a reference
      if constexpr (std::is_base_of_v<Object, Type>) self = const_cast<Type*>(&object);
    }

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    Finish final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }

    Pause await_transform(NextFrame);
    Pause await_transform(EndOfFrame);
    Pause await_transform(Seconds);
    Pause await_transform(UnscaledSeconds);
    Pause await_transform(Until);
    Nested await_transform(Routine inner) { return Nested(std::exchange(inner.handle_, {})); }
    // Anything that can say Done(): requests, downloads, loading.
    template <class T, class = decltype(std::declval<const T&>().Done())>
    Pause await_transform(T operation) {
      return await_transform(Until([operation] { return operation.Done(); }));
    }
  };

  Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, {})) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Routine() {
    if (handle_) handle_.destroy();
  }
  Handle Release() { return std::exchange(handle_, {}); }

 private:
  explicit Routine(Handle handle) : handle_(handle) {}
  Handle handle_;
};

}  // namespace engine

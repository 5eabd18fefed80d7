#pragma once
// A mutable static that lives as long as the running engine: made at its first use, destroyed with the root in reverse
// order of making. Creating one during the teardown is an error. An owner that several threads share locks for itself.
#include <memory>
#include <utility>

namespace engine {

bool RootIsEnding();  // nothing new can be made any more

namespace detail {
void RequireRoot();  // throws std::logic_error during the teardown
void OnRootEnd(void (*destroy)(void*), void* owner);
void ForgetRootEnd(void* owner);
void EndRoot();  // called by the engine, last of all
}  // namespace detail

template <class T>
class PerRoot {
 public:
  constexpr PerRoot() = default;
  PerRoot(const PerRoot&) = delete;

  T& operator*() {
    if (!value_) Make();
    return *value_;
  }
  T* operator->() { return &**this; }
  bool Exists() const { return value_ != nullptr; }  // without making it
  void Reset() {
    if (!value_) return;
    detail::ForgetRootEnd(this);
    Destroy(this);
  }

 private:
  void Make() {
    detail::RequireRoot();
    auto made = std::make_unique<T>();  // what it uses itself is made, and so registered, before it
    detail::OnRootEnd(&PerRoot::Destroy, this);
    value_ = made.release();
  }
  static void Destroy(void* self) { delete std::exchange(static_cast<PerRoot*>(self)->value_, nullptr); }

  T* value_ = nullptr;
};

}  // namespace engine

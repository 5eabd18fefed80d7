#pragma once
// A mutable static that lives as long as the running engine: made at its first use, destroyed with the root in reverse
// order of making. Creating one during the teardown is an error.
#include <functional>
#include <memory>
#include <mutex>

namespace engine {

namespace detail {
void OnRootEnd(void (*destroy)(void*), void* owner);  // throws std::logic_error during the teardown
void EndRoot();                                       // called by the engine, last of all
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
  void Reset() { delete std::exchange(value_, nullptr); }

 private:
  void Make() {
    if (!registered_) detail::OnRootEnd(&PerRoot::Destroy, this);
    registered_ = true;
    value_ = new T();
  }
  static void Destroy(void* self) {
    auto* owner = static_cast<PerRoot*>(self);
    owner->registered_ = false;
    owner->Reset();
  }
  T* value_ = nullptr;
  bool registered_ = false;
};

}  // namespace engine

#pragma once
#include <utility>

namespace game {

// Gives a member a value for the time of a block and clears it at its end, also when an exception ends it.
template <class T>
class ScopedValue {
 public:
  ScopedValue(T& member, T value) : member_(member) { member_ = std::move(value); }
  ~ScopedValue() { member_ = T{}; }
  ScopedValue(const ScopedValue&) = delete;

 private:
  T& member_;
};

}  // namespace game

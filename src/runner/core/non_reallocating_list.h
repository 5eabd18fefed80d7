#pragma once
#include <algorithm>
#include <vector>

#include "foundation/logging/assert.h"

namespace game {

// The list of the run's frame steps: it reserves what its role needs when it is made and keeps that when it is cleared,
// so the steps ask for no memory. Past its capacity it grows like any other.
template <class T>
class NonReallocatingList : public std::vector<T> {
 public:
  explicit NonReallocatingList(int capacity) {
    if (capacity <= 0) throw ArgumentRangeError("Capacity of the list should be more than 0", "capacity");
    this->reserve(size_t(capacity));
  }
  int IndexOf(const T& item) const {
    auto found = std::find(this->begin(), this->end(), item);
    return found == this->end() ? -1 : int(found - this->begin());
  }
  bool Contains(const T& item) const { return IndexOf(item) >= 0; }
  bool Remove(const T& item) {  // the first equal one
    int index = IndexOf(item);
    if (index >= 0) this->erase(this->begin() + index);
    return index >= 0;
  }
};

}  // namespace game

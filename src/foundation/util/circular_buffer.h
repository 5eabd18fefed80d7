#pragma once
// Keeps only the newest items.
#include <deque>
#include <string>

#include "foundation/logging/assert.h"

namespace game {

template <class T>
class CircularBuffer {
 public:
  explicit CircularBuffer(int maxSize) : MaxSize(maxSize) { Assert::IsTrue(maxSize > 0, "maxSize must be > 0"); }
  template <class C>
  CircularBuffer(const C& items, int maxSize) : CircularBuffer(maxSize) {
    for (const T& item : items) Add(item);
  }

  int MaxSize;  // a smaller one counts from the next Add on

  void Add(T item) {
    items_.push_back(std::move(item));
    while (Count() > MaxSize) items_.pop_front();
  }
  bool Remove(const T& item) {  // the first equal one
    auto found = std::find(items_.begin(), items_.end(), item);
    if (found == items_.end()) return false;
    items_.erase(found);
    return true;
  }
  void Clear() { items_.clear(); }
  bool Contains(const T& item) const { return std::find(begin(), end(), item) != end(); }
  int Count() const { return int(items_.size()); }
  auto begin() const { return items_.begin(); }  // oldest first
  auto end() const { return items_.end(); }
  std::string ToText() const {
    return engine::Format("[CircularBuffer: {0}]", StringUtils::CollectionToCommaDelimitedString(items_));
  }

 private:
  std::deque<T> items_;
};

}  // namespace game

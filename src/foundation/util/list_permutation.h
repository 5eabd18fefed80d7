#pragma once
// Hands out items one by one in a shuffled order, again and again, and never the same one twice in a row.
#include <string>
#include <vector>

#include "engine/geometry/random.h"
#include "foundation/util/collection_utils.h"

namespace game {

template <class T>
class ListPermutation {
 public:
  ListPermutation() = default;
  explicit ListPermutation(std::vector<T> items) : items_(std::move(items)) {}

  bool ShuffleItemsWhenEndReached = true;
  bool IsEndlessPermutation = true;
  bool EnsureEndAndStartItemDontRepeat = true;

  // False at the end, and always when it is empty. Must come before CurrentItem.
  bool MoveToNextItem() {
    if (items_.empty()) return false;
    if (++currentIndex_ < Count()) return true;
    if (!IsEndlessPermutation) {
      currentIndex_ = Count();
      return false;
    }
    if (ShuffleItemsWhenEndReached) Shuffle();
    currentIndex_ = 0;
    return true;
  }
  const T& CurrentItem() const {
    Assert::State(currentIndex_ != -1,
                  "currentIndex == -1. You have to call MoveToNextItem() at least once after intialization, reset or "
                  "shuffling.");
    return items_.at(size_t(currentIndex_));
  }

  int Count() const { return int(items_.size()); }
  bool IsEmpty() const { return items_.empty(); }
  T& operator[](int index) { return items_.at(size_t(index)); }
  auto begin() const { return items_.begin(); }
  auto end() const { return items_.end(); }

  void Restart() { currentIndex_ = -1; }
  void Clear() {
    items_.clear();
    Restart();
  }
  void Shuffle() {
    if (items_.empty()) return;
    const T last = items_.back();
    CollectionUtils::Shuffle(items_);
    Restart();
    if (EnsureEndAndStartItemDontRepeat && items_.front() == last) std::swap(items_.front(), items_.back());
  }
  void AddItem(T item) { items_.push_back(std::move(item)); }
  void AddItemRandomly(T item) {  // never at the end
    items_.insert(items_.begin() + engine::Random::Shared().Range(0, Count()), std::move(item));
  }
  bool RemoveItem(const T& item) {
    auto found = std::find(items_.begin(), items_.end(), item);
    if (found == items_.end()) return false;
    items_.erase(found);
    return true;
  }
  std::string ListItems() const {
    std::string text;
    for (const T& item : items_) text += engine::Format("{0},\n", item);
    return text;
  }

 private:
  std::vector<T> items_;
  int currentIndex_ = -1;
};

}  // namespace game

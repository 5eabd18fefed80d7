#pragma once
// Questions about collections that the standard library doesn't answer in one call. A collection is anything that can
// be walked; a set decides for itself what it contains.
#include <algorithm>
#include <vector>

#include "foundation/logging/assert.h"
#include "foundation/util/static_random.h"

namespace game {

class CollectionUtils {
 public:
  template <class C, class E>
  static bool Contains(const C& collection, const E& element) {
    if constexpr (requires { collection.contains(element); })
      return collection.contains(element);
    else
      return std::find(std::begin(collection), std::end(collection), element) != std::end(collection);
  }
  template <class C, class D>
  static bool ContainsAll(const C& target, const D& source) {
    return std::all_of(std::begin(source), std::end(source),
                       [&](const auto& element) { return Contains(target, element); });
  }
  // The same size and the same members; how often each one occurs doesn't count.
  template <class C, class D>
  static bool EqualsAll(const C& first, const D& second) {
    return std::size(first) == std::size(second) && ContainsAll(first, second) && ContainsAll(second, first);
  }
  // Whether all elements are one and the same, leaving out absent ones at the begin. Numbers and texts never are.
  template <class C>
  static bool HasUniqueObject(const C& collection) {
    auto first = std::find_if(std::begin(collection), std::end(collection), [](const auto& element) {
      if constexpr (requires { element != nullptr; }) return element != nullptr;
      return true;
    });
    return !std::empty(collection) &&
           std::all_of(first, std::end(collection), [&](const auto& element) { return element == *first; });
  }
  // The first element of `source` that `candidates` contain, or null.
  template <class C, class D>
  static auto FindFirstMatch(const C& source, const D& candidates) -> decltype(&*std::begin(source)) {
    for (const auto& element : source) {
      if (Contains(candidates, element)) return &element;
    }
    return nullptr;
  }
  template <class C>
  static const auto& EnumerateElementAtIndex(const C& sequence, int index) {
    auto at = std::begin(sequence);
    for (int i = 0; i < index && at != std::end(sequence); ++i) ++at;
    if (index < 0 || at == std::end(sequence)) throw ArgumentRangeError("There is no such element.", "index");
    return *at;
  }
  template <class T>
  static void Shuffle(std::vector<T>& list) {
    for (int n = int(list.size()); n > 1; --n) std::swap(list[size_t(StaticRandom::Next(n))], list[size_t(n - 1)]);
  }
};

}  // namespace game

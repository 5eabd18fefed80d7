#pragma once
// Small helpers of the library.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry/math.h"

namespace sequencing {

struct PloverUtility {
  // XXH64 of the bytes with the seed 4919: the keys of bound members, the same on every machine.
  static uint64_t HashString(std::string_view text);
  static uint64_t InvalidHash();  // the key of a property that is bound to nothing
};

struct ListExtensions {
  // The place of an equal element, or where the item belongs. `compare(element, item)` is below, at or above 0; the
  // search covers the list from `first` on. Which of several equal elements it meets depends on their number.
  template <class T, class Compare>
  static size_t FindSorted(const std::vector<T>& list, const T& item, Compare compare, bool& equal, size_t first = 0) {
    size_t low = first, high = list.size();
    equal = false;
    while (low < high) {
      size_t middle = low + (high - 1 - low) / 2;
      int order = compare(list[middle], item);
      if (order == 0) {
        equal = true;
        return middle;
      }
      if (order < 0)
        low = middle + 1;
      else
        high = middle;
    }
    return low;
  }
  // An item goes before the equal element that the search meets. Returns its place.
  template <class T, class Compare>
  static size_t AddSorted(std::vector<T>& list, const T& item, Compare compare, size_t first = 0) {
    bool equal;
    size_t place = FindSorted(list, item, compare, equal, first);
    list.insert(list.begin() + long(place), item);
    return place;
  }
  template <class T>
  static size_t AddSorted(std::vector<T>& list, const T& item) {
    return AddSorted(list, item, NaturalOrder<T>);
  }
  template <class T, class Compare>
  static bool RemoveSorted(std::vector<T>& list, const T& item, Compare compare) {
    bool equal;
    size_t place = FindSorted(list, item, compare, equal);
    if (equal) list.erase(list.begin() + long(place));
    return equal;
  }
  template <class T>
  static bool RemoveSorted(std::vector<T>& list, const T& item) {
    return RemoveSorted(list, item, NaturalOrder<T>);
  }

 private:
  template <class T>
  static int NaturalOrder(const T& a, const T& b) {
    return a < b ? -1 : b < a ? 1 : 0;
  }
};

struct StringExtensions {
  // The text with the first occurrence at or after `start` replaced; `position` is its place, -1 when there is none.
  static std::string ReplaceFirst(std::string_view text, std::string_view search, std::string_view replacement,
                                  int& position, size_t start = 0);
};

struct VectorConversionExtensions {
  static engine::Vec4 ToVector4(const engine::Quat& q) { return {q.x, q.y, q.z, q.w}; }
  static engine::Quat ToQuaternion(engine::Vec4 v) { return engine::Quat(v.w, v.x, v.y, v.z); }
  static engine::Vec4 ToVector4(const engine::Rect& r) { return {r.x, r.y, r.width, r.height}; }
  static engine::Rect ToRect(engine::Vec4 v) { return {v.x, v.y, v.z, v.w}; }
};

}  // namespace sequencing

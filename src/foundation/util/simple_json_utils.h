#pragma once
// For documents in which a member may hold one value or a list of values.
#include <span>
#include <string>
#include <unordered_set>
#include <vector>

#include "engine/text/json.h"

namespace game {

class SimpleJsonUtils {
 public:
  // The items of an array, or the node itself as the only one; none for null and for missing members.
  static std::span<const engine::Json> EnsureJsonArray(const engine::Json& node);
  static engine::Json CreateJsonArray(const std::vector<std::string>& items);
  static bool IsTrue(const engine::Json& node);  // the word, quoted or bare, in any letter case
  // The values as texts, whether they were quoted or not.
  static std::vector<std::string> CreateList(const engine::Json& node);
  static std::unordered_set<std::string> CreateHashSet(const engine::Json& node);
};

}  // namespace game

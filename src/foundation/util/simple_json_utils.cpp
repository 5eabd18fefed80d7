#include "foundation/util/simple_json_utils.h"

#include <algorithm>

namespace game {

using namespace engine;

std::span<const Json> SimpleJsonUtils::EnsureJsonArray(const Json& node) {
  if (node.IsNull()) return {};
  if (node.IsArray()) return node.GetItems();
  return {&node, 1};
}

bool SimpleJsonUtils::IsTrue(const Json& node) {
  return std::ranges::equal(ScalarText(node), std::string_view("true"), {},
                            [](unsigned char c) { return std::tolower(c); });
}

Json SimpleJsonUtils::CreateJsonArray(const std::vector<std::string>& items) {
  return Json(Json::Items(items.begin(), items.end()));
}

std::vector<std::string> SimpleJsonUtils::CreateList(const Json& node) {
  std::vector<std::string> list;
  for (const Json& item : EnsureJsonArray(node)) list.push_back(ScalarText(item));
  return list;
}

std::unordered_set<std::string> SimpleJsonUtils::CreateHashSet(const Json& node) {
  std::unordered_set<std::string> set;
  for (const Json& item : EnsureJsonArray(node)) set.insert(ScalarText(item));
  return set;
}

}  // namespace game

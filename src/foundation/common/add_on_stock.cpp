/*
 * Holds the saved side of the add-ons as plain ids and counts, and turns the bought ones into
 * short texts and back. Reading filters out unusable entries and SetBoughtItem erases at zero, so
 * through these paths BoughtItems keeps only positive counts.
 */
#include "foundation/common/add_on_stock.h"

#include "foundation/common/add_on_item.h"
#include "foundation/util/string_utils.h"

namespace game {

using namespace engine;

AddOnStock::AddOnStock(const Texts& compactBoughtItems, const Texts& enabledItems, const Texts& newlyUnlockedItems)
    : BoughtItems(ConvertCompactBoughtItems(compactBoughtItems)),
      EnabledItems(enabledItems.begin(), enabledItems.end()),
      NewlyUnlockedItems(newlyUnlockedItems.begin(), newlyUnlockedItems.end()) {}

// Copies the count that the item has now, so the item must be updated before this call.
void AddOnStock::SetBoughtItem(const AddOnItem& item) {
  if (item.Stock() > 0)
    BoughtItems[item.Id] = item.Stock();
  else
    BoughtItems.erase(item.Id);
}

AddOnStock::Texts AddOnStock::GetCompactBoughtItems() const {
  Texts items;
  for (auto& [id, count] : BoughtItems) items.push_back(StringUtils::CombineStringWithCount(id, count));
  return items;
}

// A blank id or a count below 1 is skipped. When an id comes twice the last count wins: "rocket=3"
// followed by "rocket=5" gives 5.
std::map<std::string, int> AddOnStock::ConvertCompactBoughtItems(const Texts& items) {
  std::map<std::string, int> bought;
  for (const std::string& item : items) {
    // Both are declared inside the loop, so an entry that cannot be parsed does not inherit the id
    // or count of the one before.
    std::string id;
    int count = 0;
    StringUtils::TryParsingCombinedStringWithCount(item, id, count);
    if (StringUtils::HasText(id) && count > 0) bought[id] = count;
  }
  return bought;
}

std::string AddOnStock::ToText() const {
  std::vector<std::string> bought;
  for (auto& [id, count] : BoughtItems) bought.push_back(Format("[{0}, {1}]", id, count));
  return Format("[AddOnStock: BoughtItems=[{0}], EnabledItems=[{1}], NewlyUnlockedItems=[{2}]]",
                StringUtils::CollectionToCommaDelimitedString(bought),
                StringUtils::CollectionToCommaDelimitedString(EnabledItems),
                StringUtils::CollectionToCommaDelimitedString(NewlyUnlockedItems));
}

}  // namespace game

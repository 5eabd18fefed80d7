#pragma once
// The player's add-ons.
#include <map>
#include <set>
#include <string>
#include <vector>

namespace game {

class AddOnItem;

// Unused in this edition.
struct AddOnStock {
  using Texts = std::vector<std::string>;
  AddOnStock() = default;
  AddOnStock(const Texts& compactBoughtItems, const Texts& enabledItems, const Texts& newlyUnlockedItems);

  void SetBoughtItem(const AddOnItem& item);  // none left: it is no longer bought
  // As stores keep them: "magnet", or "rocket=3" for several.
  Texts GetCompactBoughtItems() const;
  static std::map<std::string, int> ConvertCompactBoughtItems(const Texts& items);  // leaves out what makes no sense
  std::string ToText() const;

  std::map<std::string, int> BoughtItems;  // at least 1 of each
  std::set<std::string> EnabledItems, NewlyUnlockedItems;
};

struct AddOnStockStore {
  virtual ~AddOnStockStore() = default;
  virtual AddOnStock LoadAddOnStock() = 0;
  virtual void SaveAddOnStock(const AddOnStock& stock, bool boughtChanged, bool enabledChanged,
                              bool newlyUnlockedChanged) = 0;
};

}  // namespace game

#pragma once
// The catalogue of add-ons and what the player has of it. A download replaces definitions, never what ships with the
// app or what was bought. The owner sets the members, then calls Init.
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "foundation/common/add_on_cache_handler.h"
#include "foundation/common/add_on_factory.h"
#include "foundation/common/add_on_stock.h"

namespace game {

class EventBus;

// Each operation that takes `write` saves at once when it is true, else the change waits for the next WriteChanges.
// Unused in this edition.
class AddOnManager : public engine::Object {
 public:
  using Items = std::vector<AddOnItem*>;
  void Init(const std::optional<AddOnStock>& stock = std::nullopt);  // the store's, when none is given
  AddOnItem* GetAddOn(const std::string& id);                        // null when there is none

  void BuyAddOn(AddOnItem& item, bool write);
  void BuyOneConsumableAddOn(AddOnItem& item, bool write);
  void ConsumeOneAddOn(AddOnItem& item, bool write);
  bool SetAsPreBoughtAddOn(AddOnItem& item, int count, bool write);  // false when it was so
  void EnableAddOn(AddOnItem& item, bool write);
  bool SetAsPreEnabledAddOn(AddOnItem& item, bool write);
  void DisableAddOn(AddOnItem& item, bool write);
  void UnlockAndBuyAllAddOns(bool write);

  void SetNewlyUnlockedAddOns(const Items& items, bool write);
  void RemoveNewlyUnlockedAddOns(const Items& items, bool write);
  bool IsAddOnNewlyUnlocked(const AddOnItem& item) const { return Stock.NewlyUnlockedItems.contains(item.Id); }
  int NewlyUnlockedAddOnsCount() const { return int(Stock.NewlyUnlockedItems.size()); }
  bool IsAddOnUnlockedInLevel(const AddOnItem& item, int level) const;
  bool IsAddOnIgnored(const AddOnItem& item) const;
  int BoughtAddOnsBoosterSum();

  bool AreChanges() const { return boughtChanges_ || enabledChanges_ || newlyUnlockedChanges_; }
  bool WriteChanges(bool force);  // whether it saved
  void ClearChanges() { boughtChanges_ = enabledChanges_ = newlyUnlockedChanges_ = false; }

  void UpdateItemsCache(const std::string& url);
  static const engine::Json& FindGridConfig(const engine::Json& document);  // null when there is none
  void UpdateIgnoredItems(const engine::Json& configuration);

  AddOnStock Stock;
  engine::Ref<EventBus> eventBus;
  engine::Ref<MainExecutor> mainExecutor;
  std::shared_ptr<AddOnCacheHandler> addOnCacheHandler;
  std::shared_ptr<AddOnFactory> addOnFactory;
  AddOnStockStore* addOnStockStore = nullptr;  // the owner's; outlives this

 private:
  using Catalogue = std::shared_ptr<AddOnItems>;
  void LoadAllItems();
  static void UpdateItemsFromCache(AddOnItems& items, const AddOnItems& downloaded);
  void CheckAndFixItemsIntegrity();
  void ReadDownload(const Catalogue& catalogue, const std::string& url, const engine::Json& document);
  void SetReady(AddOnItem& item);
  void SetStock(AddOnItem& item, int stock);
  void Written(bool write) {
    if (write) WriteChanges(false);
  }

  Catalogue allItems_;  // another one after each full load: what a download began with is out of date then
  std::unique_ptr<CoroutineExecutor> coroutineExecutor_;
  bool boughtChanges_ = false, enabledChanges_ = false, newlyUnlockedChanges_ = false;
  std::optional<int> boosterSum_;
};

}  // namespace game

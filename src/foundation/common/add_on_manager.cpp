/*
 * Keeps two things in step: the catalogue, where each item has its state and stock, and Stock, the
 * record that gets saved. Init loads the catalogue first and then lays the stock over it, dropping
 * ids the catalogue does not know. Later operations change item and record together and raise a
 * flag for the part they touched, and WriteChanges hands those flags to the store. A download
 * updates items in place, and only while the catalogue it started with is still the current one.
 * The booster sum is computed on demand and must be reset wherever an item enters or leaves it.
 */
#include "foundation/common/add_on_manager.h"

#include "foundation/events/common_events.h"
#include "foundation/events/event_bus.h"
#include "foundation/io/build_config.h"
#include "foundation/logging/assert.h"
#include "foundation/util/simple_json_utils.h"

namespace game {

using namespace engine;
using enum AddOnItemState;

// --- the catalogue ---

void AddOnManager::Init(const std::optional<AddOnStock>& stock) {
  // Flags left from an earlier stock must go first, because the integrity check at the end saves
  // whatever is flagged by then.
  ClearChanges();
  LoadAllItems();
  Stock = stock ? *stock : addOnStockStore->LoadAddOnStock();
  CheckAndFixItemsIntegrity();
}

// Builds a new map instead of refilling the old one, so a download still under way can tell by the
// pointer that its catalogue has been replaced.
void AddOnManager::LoadAllItems() {
  allItems_ = std::make_shared<AddOnItems>(addOnFactory->UnmarshalBundledAddOns());
  const Json cached = addOnCacheHandler->LoadAddOnsCache();
  if (cached.IsNull()) return;
  const Steps steps = addOnFactory->UnmarshalCachedAddOns(
      cached, [&](const AddOnItems& items) { UpdateItemsFromCache(*allItems_, items); });
  // Runs all the steps here and now, so the cached definitions are in place before Init applies
  // the stock. ReadDownload posts the same kind of steps to an executor instead.
  while (steps()) {
  }
}

// Goes by the ids of the download but changes only items that are already there; an unknown id
// adds nothing, and an item the download leaves out stays as it was.
void AddOnManager::UpdateItemsFromCache(AddOnItems& items, const AddOnItems& downloaded) {
  for (auto& [id, item] : downloaded) {
    if (auto found = items.find(id); found != items.end()) found->second->Update(*item);
  }
}

// Copies the saved stock into the items and drops entries that no longer fit. Bought items come
// before enabled ones, since the second pass accepts only items that are Ready: an id that is
// enabled but was never made Ready is dropped. If anything was dropped, the shortened stock is
// saved at once.
void AddOnManager::CheckAndFixItemsIntegrity() {
  boughtChanges_ |= std::erase_if(Stock.BoughtItems, [&](auto& bought) {
                      AddOnItem* item = GetAddOn(bought.first);
                      if (!item) return true;
                      item->State = Ready;
                      item->SetStock(bought.second);
                      return false;
                    }) > 0;
  boosterSum_.reset();
  enabledChanges_ |= std::erase_if(Stock.EnabledItems, [&](const std::string& id) {
                       AddOnItem* item = GetAddOn(id);
                       if (!item || item->State != Ready) return true;
                       item->State = Enabled;
                       return false;
                     }) > 0;
  newlyUnlockedChanges_ |=
      std::erase_if(Stock.NewlyUnlockedItems, [&](const std::string& id) { return !GetAddOn(id); }) > 0;
  WriteChanges(false);
}

// In a development build an unknown id gets an item made for it, so there the result is not null
// and the catalogue can grow during a lookup. The right side of the assignment is evaluated first,
// so the size passed on does not count the new entry: with 12 items it is 12.
AddOnItem* AddOnManager::GetAddOn(const std::string& id) {
  if (auto found = allItems_->find(id); found != allItems_->end()) return found->second.get();
  if (!BuildConfig::IsDevel) return nullptr;
  return ((*allItems_)[id] = addOnFactory->CreateDevelAddOn(id, int(allItems_->size()))).get();
}

// Remembers the catalogue as it is when the request starts, so that ReadDownload can compare it
// with the one in use when the answer arrives.
void AddOnManager::UpdateItemsCache(const std::string& url) {
  addOnCacheHandler->DownloadAddOns(
      url, {{this, [] {}},
            {this, [this, catalogue = allItems_, url](Json document) { ReadDownload(catalogue, url, document); }},
            {this, [](std::exception_ptr) {}}});  // the catalogue stays as it is
}

// The catalogue is compared twice: on arrival, and again when items are delivered, because the
// posted steps run later and Init may have loaded another catalogue in between. The lambda holds
// its own copies of document and url, as the references may be gone by then.
void AddOnManager::ReadDownload(const Catalogue& catalogue, const std::string& url, const Json& document) {
  if (catalogue != allItems_) return;
  if (!coroutineExecutor_) coroutineExecutor_ = std::make_unique<CoroutineExecutor>(mainExecutor.Get());
  coroutineExecutor_->Post(addOnFactory->UnmarshalCachedAddOns(document, [=, this](const AddOnItems& items) {
    if (catalogue != allItems_) return;
    UpdateItemsFromCache(*catalogue, items);
    addOnCacheHandler->SaveAddOnsCache(document, url);
    // The sum is dropped before the event goes out, so a listener that asks for it gets one made
    // from the updated items.
    boosterSum_.reset();
    eventBus->FireEvent(CommonEvents::ADDONS_CHANGE);
  }));
}

// The empty value is static because the result is a reference and has to outlive the call.
const Json& AddOnManager::FindGridConfig(const Json& document) {
  static const Json none;
  for (const Json& node : SimpleJsonUtils::EnsureJsonArray(document["cIsCs"])) {
    if (ScalarText(node["t"]) == "ADDONS") return node;
  }
  return none;
}

// The second list is applied after the first, so an id in both ends up not ignored. The lookup
// avoids GetAddOn, which could create items in a development build.
void AddOnManager::UpdateIgnoredItems(const Json& configuration) {
  for (auto [list, ignored] : {std::pair{"iIs", true}, {"uIs", false}}) {
    for (const std::string& id : SimpleJsonUtils::CreateList(configuration[list])) {
      if (auto found = allItems_->find(id); found != allItems_->end()) found->second->IsIgnored = ignored;
    }
  }
}

// --- the stock ---

void AddOnManager::SetReady(AddOnItem& item) {
  item.State = Ready;
  if (item.Booster > 0) boosterSum_.reset();
}

// The item is set first because SetBoughtItem reads the count from it; a count of 0 removes the
// entry from the record.
void AddOnManager::SetStock(AddOnItem& item, int stock) {
  item.SetStock(stock);
  Stock.SetBoughtItem(item);
  boughtChanges_ = true;
}

void AddOnManager::BuyAddOn(AddOnItem& item, bool write) {
  Assert::State(!item.IsBought(), "Add-on is already bought: {0}", item.ToText());
  SetReady(item);
  SetStock(item, 1);
  Written(write);
}

// SetReady is only for the first piece, so buying more of an enabled item leaves it enabled.
void AddOnManager::BuyOneConsumableAddOn(AddOnItem& item, bool write) {
  if (!item.IsBought()) SetReady(item);
  SetStock(item, item.Stock() + 1);
  Written(write);
}

// The last piece also ends ownership: from a stock of 3 to 2 only the count changes, from 1 to 0
// the item is disabled and becomes NotBought. Disabling comes first because DisableAddOn asserts
// that the item is enabled and sets it to Ready. It passes false, so that one save at the end
// covers both changes.
void AddOnManager::ConsumeOneAddOn(AddOnItem& item, bool write) {
  Assert::State(item.IsBought(), "Add-on is not bought: {0}", item.ToText());
  if (item.Stock() == 1) {
    if (item.IsEnabled()) DisableAddOn(item, false);
    item.State = NotBought;
    if (item.Booster > 0) boosterSum_.reset();
  }
  SetStock(item, item.Stock() - 1);
  Written(write);
}

// Sets the count outright instead of adding to it. When the item already has exactly this count,
// nothing is flagged or saved.
bool AddOnManager::SetAsPreBoughtAddOn(AddOnItem& item, int count, bool write) {
  if (item.IsBought() && item.Stock() == count) return false;
  if (!item.IsBought()) SetReady(item);
  SetStock(item, count);
  Written(write);
  return true;
}

void AddOnManager::EnableAddOn(AddOnItem& item, bool write) {
  Assert::State(item.State == Ready, "Add-on is NOT ready: {0}", item.ToText());
  item.State = Enabled;
  Stock.EnabledItems.insert(item.Id);
  enabledChanges_ = true;
  Written(write);
}

// Safe to repeat, unlike EnableAddOn, which asserts that the item is Ready and so fails on one
// already enabled.
bool AddOnManager::SetAsPreEnabledAddOn(AddOnItem& item, bool write) {
  Assert::State(item.IsBought(), "Add-on is not bought: {0}", item.ToText());
  if (item.IsEnabled()) return false;
  EnableAddOn(item, write);
  return true;
}

void AddOnManager::DisableAddOn(AddOnItem& item, bool write) {
  Assert::State(item.IsEnabled(), "Add-on is NOT enabled yet: {0}", item.ToText());
  item.State = Ready;
  Stock.EnabledItems.erase(item.Id);
  enabledChanges_ = true;
  Written(write);
}

// Items already bought keep their count and stay enabled if they were. The save waits until after
// the loop, so the store is written at most once.
void AddOnManager::UnlockAndBuyAllAddOns(bool write) {
  for (auto& [id, item] : *allItems_) {
    if (item->IsBought()) continue;
    item->State = Ready;
    SetStock(*item, 1);
  }
  newlyUnlockedChanges_ |= !Stock.NewlyUnlockedItems.empty();
  Stock.NewlyUnlockedItems.clear();
  boosterSum_.reset();
  Written(write);
}

void AddOnManager::SetNewlyUnlockedAddOns(const Items& items, bool write) {
  Assert::HasElements(items, "items");
  for (const AddOnItem* item : items) {
    // An id may be present only once, so the assertion also fails when the same item is twice in
    // the list.
    const bool added = Stock.NewlyUnlockedItems.insert(item->Id).second;
    Assert::State(added, "Add-on already newly unlocked: {0}", item->ToText());
    newlyUnlockedChanges_ = true;
  }
  Written(write);
}

void AddOnManager::RemoveNewlyUnlockedAddOns(const Items& items, bool write) {
  Assert::HasElements(items, "items");
  for (const AddOnItem* item : items) {
    const bool removed = Stock.NewlyUnlockedItems.erase(item->Id) > 0;
    Assert::State(removed, "Add-on not newly unlocked: {0}", item->ToText());
    newlyUnlockedChanges_ = true;
  }
  Written(write);
}

bool AddOnManager::IsAddOnUnlockedInLevel(const AddOnItem& item, int level) const {
  return item.IsBought() || !item.IsLockedForLevel(level);
}
bool AddOnManager::IsAddOnIgnored(const AddOnItem& item) const {
  return !item.IsBought() && !BuildConfig::IsDevel && item.IsIgnored;
}

// Each bought item counts once whatever its stock: a booster of 2 with a stock of 3 adds 2. The
// result is kept until something resets it.
int AddOnManager::BoughtAddOnsBoosterSum() {
  if (!boosterSum_) {
    boosterSum_ = 0;
    for (auto& [id, item] : *allItems_) {
      if (item->IsBought() && item->Booster > 0) *boosterSum_ += item->Booster;
    }
  }
  return *boosterSum_;
}

// With force all three parts are written even when nothing changed. The flags are cleared only
// after the save returns, so an exception from the store leaves the changes pending.
bool AddOnManager::WriteChanges(bool force) {
  if (!force && !AreChanges()) return false;
  addOnStockStore->SaveAddOnStock(Stock, force || boughtChanges_, force || enabledChanges_,
                                  force || newlyUnlockedChanges_);
  ClearChanges();
  return true;
}

}  // namespace game

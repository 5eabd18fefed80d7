#pragma once
#include <deque>
#include <string>
#include <unordered_map>
#include <vector>

#include "data/config/item_tables.h"
#include "data/save/login_body.h"
#include "engine/objects/delegate.h"

namespace engine {
class SceneObject;
class Sprite;
}  // namespace engine

namespace game {

class EventBus;

// A change of the inventory, as analytics wants to hear of it.
struct ItemChange {
  ItemType type;
  GameItemChangedReason reason;
  int count;
  int balance;
  int skinId = 0;
};

// Everything the player owns: items and currencies are stacks in the save record. Every change has a reason, stays
// within the item table's limits, is saved, announced on the event bus and reported to analytics. A change that would
// leave less than nothing is refused.
class RZItemMgr : public engine::Object {
 public:
  using Reason = GameItemChangedReason;

  void Init();           // with the record loaded
  void CheckInitRole();  // once in a player's life: what everyone starts with

  // --- What there is ---
  ItemInfo& GetItemInfo(int id);  // makes an empty stack when there is none
  int GetCurrency(ItemType type);
  bool JudgeCurrencyEnnough(ItemType type, int count) { return GetItemInfo(StackOf(type)).Count >= count; }
  bool JudgeItemEnnough(int id, int count) { return GetItemInfo(id).Count >= count; }
  bool JudgeItemEnnough(const ItemPair& price);
  bool CheckIsHaveItemById(int skinId) const;
  std::vector<ItemInfo*> GetItemEquipInfos() const;
  std::vector<ItemInfo*> GetItemMaterialInfos() const;
  const std::unordered_map<int, ItemInfo*>& GetItemDic() const { return m_tempDicitems; }
  const std::vector<int>& GetEquippedIDs() const { return m_haveEquipeds; }

  // --- The tables' rows; those that give a reference throw when there is no such row ---
  static const GameItemsData& GetItemData(int id);
  static const GameItemsData& GetCurrencyData(ItemType type);
  static const QualityConfig& GetItemQualityData(int quality);  // an unknown one is a plain row after an error line
  static const equip_config* GetEquipData(int id) { return equip_configMgr::Find(id); }
  static ItemType GetCurrencyByString(const std::string& name);  // "coin" or "coins", "token", "gems"
  static ItemType GetCurrencyByRewardType(RZRewardType reward);
  static bool GetMallGoods(const ItemPairs& one, const ItemPairs& other);  // the same goods

  // --- Pictures; null after an error line when one is missing ---
  static engine::Sprite* GetItemIconById(int id);
  static engine::Sprite* GetItemIconLargeById(int id);
  static engine::Sprite* GetItemIconBoxesReward(int id);
  static engine::Sprite* GetItemIconImageName(const std::string& name);
  static engine::Sprite* GetBuffIconById(int id);
  static engine::Sprite* GetOpenFunIcon(const std::string& name);
  static engine::Sprite* GetSignIcon(const std::string& name);
  static engine::Sprite* GetItemColorByQuality(int quality, FramIconBgType kind);  // the frame of an item cell
  static engine::Sprite* GetItemColorById(int id, FramIconBgType kind);
  static engine::SceneObject* GetItemIcon(engine::SceneObject& parent);  // a new cell; null without its template

  // --- Changes ---
  void AddCurrency(ItemType type, int count, Reason reason, int itemId = 0);  // the item, for what is no currency
  void SubCurrency(ItemType type, int count, Reason reason, int itemId = 0) {
    AddCurrency(type, -count, reason, itemId);
  }
  bool AddItems(int id, int count, Reason reason) { return OnChangeItem(id, count, reason, true); }
  void AddItems(const ItemPair& reward, Reason reason);
  void AddItems(const ItemPairs& rewards, Reason reason);
  bool SubItems(int id, int count, Reason reason) { return OnChangeItem(id, -count, reason, true); }
  bool SubItems(const ItemPair& price, Reason reason);
  void SubItems(const ItemPairs& prices, Reason reason);
  bool OnChangeItem(int id, int count, Reason reason, bool saveNow);
  void OnChangeItemByCompositeEquip(int materialId, int targetId);  // three make one
  void RefreshItemCount(int id, int count);                         // whatever there was
  bool CheckAutoItem(int id, Reason reason);  // received boxes open, clothes are put on, weapons unlocked
  // What a reward is worth to him: gold in place of each skin or weapon that he owns, or that came earlier in the list.
  ItemPairs JudgeDebrisExchange(const ItemPairs& rewards) const;
  void PayFinishData(const ItemPairs& /*gains*/) {}  // after a paid order; this edition shows nothing for it

  // --- What other features do for it ---
  engine::Ref<EventBus> eventBus;
  engine::Event<const ItemChange&> ReportChange;
  engine::Event<int> OnBoxReceived;  // each with the item's id
  engine::Event<int> OnWeaponReceived;
  engine::Event<const skin_config&> OnSkinReceived;  // he is to own and wear it
  engine::Event<> OnClothesPutOn;                    // after OnSkinReceived, when the skin came as an item
  engine::Delegate<SkinInfoType(int)> GetSkinState;
  engine::Delegate<bool(int)> IsWeaponOwned;

 private:
  static int StackOf(ItemType type);
  std::vector<ItemInfo*> StacksOf(bool (*wanted)(ItemType)) const;
  void WearSkin(int itemId);
  void SaveToServer();

  std::deque<ItemInfo> beforeInit_;  // stands in for the record's list until Init drops it
  std::deque<ItemInfo>* stacks_ = &beforeInit_;
  std::unordered_map<int, ItemInfo*> m_tempDicitems;  // into that list
  std::vector<int> m_haveEquipeds = {510001};
};

}  // namespace game

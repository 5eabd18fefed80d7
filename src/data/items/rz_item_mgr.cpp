/*
 * Keeps the player's stacks inside the save record and carries out changes to them. Init binds the
 * manager to the record's list and builds an index of pointers into it, which GetItemInfo extends
 * as new ids turn up. Currencies go through AddCurrency and other items through OnChangeItem; both
 * compute the new count with ChangedCount, write the stack, save, then fire events and report.
 * Received boxes, skins and weapons are handed to other features through the events and delegates
 * of the class, which have to be connected before such items arrive.
 */
#include "data/items/rz_item_mgr.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "data/save/game_data_manager.h"
#include "data/save/net_mgr.h"
#include "engine/platform/log.h"
#include "foundation/events/common_events.h"
#include "foundation/events/event_bus.h"

namespace game {

namespace {

// A limit never takes away what the player already had.
int ChangedCount(int count, int change, int limit = -1) {
  // The sum is taken in 64 bits, so it can't overflow before it is clamped back to int.
  int64_t sum = int64_t(count) + change;
  // With limit 100, 90 + 20 gives 100. A stack already at 120 stays at 120 when 5 are added:
  // min(125, 100) is 100, and max(120, 100) is 120. Losses skip the limit, and -1 means there is
  // none.
  if (change > 0 && limit != -1) sum = std::max<int64_t>(count, std::min<int64_t>(sum, limit));
  return int(std::clamp<int64_t>(sum, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

void NeedPair(const ItemPair& pair, const char* message) {
  if (pair.size() != 2) throw std::invalid_argument(message);
}

}  // namespace

// A ticket's type number is not its item id, unlike the other currencies, so code that goes from a
// type to a stack has to pass through here.
int RZItemMgr::StackOf(ItemType type) { return type == ItemType::Ticket ? kTicketItem : int(type); }

void RZItemMgr::Init() {
  // Index and placeholder list are emptied together, because the pointers in the one lead into the
  // other. Stacks made before Init are dropped, and references to them end here.
  m_tempDicitems.clear();
  beforeInit_.clear();
  stacks_ = &NetMgr::Instance().m_body->GameItemInfo;
  // If the record holds an id twice, the later stack is the one found by id.
  for (ItemInfo& item : *stacks_) m_tempDicitems[item.Id] = &item;
}

// Without the table nothing is given and the next start tries again.
void RZItemMgr::CheckInitRole() {
  LoginBody& record = *NetMgr::Instance().m_body;
  // The flag stays set until the gifts are through, which is what lets a start without the table
  // be repeated.
  if (!record.bIsRegister || !RoleInitialMgr::m_ins) return;
  for (const RoleInitial& start : RoleInitialMgr::List()) {  // a missing row throws while nothing is given yet
    if (start.type <= ItemType::Exp) GetCurrencyData(start.type);
    if (start.type == ItemType::Ticket) GetItemData(start.itemId);
  }
  for (const RoleInitial& start : RoleInitialMgr::List()) {
    if (start.type <= ItemType::Exp) {
      AddCurrency(start.type, start.count, Reason::RoleInit);
    } else if (start.type == ItemType::Ticket) {
      AddItems(start.itemId, start.count, Reason::RoleInit);
    } else if (start.type != ItemType::Weapon && start.type <= ItemType::Clothes) {  // gear's own managers give it
      engine::Log(std::to_string(start.itemId + start.count));
      ReportChange({ItemType::skin, Reason::RoleInit, 1, 1, start.itemId});
    }
  }
  // Cleared after the loop and saved at once, so that the next start gives nothing again.
  record.bIsRegister = false;
  GameDataManager::SaveAll();
}

ItemInfo& RZItemMgr::GetItemInfo(int id) {
  // operator[] leaves a null pointer for a new id, which the next line fills. The list is a deque,
  // so appending to it keeps the pointers to older stacks valid; a vector would break them.
  ItemInfo*& item = m_tempDicitems[id];
  if (!item) item = &stacks_->emplace_back(ItemInfo{id, 0});
  return *item;
}

// -1 marks a type that is no currency, while a currency never received reads 0 and gets its empty
// stack on the way. Level has a fixed answer and doesn't look at its stack.
int RZItemMgr::GetCurrency(ItemType type) {
  switch (type) {
    case ItemType::Level:
      return 1;
    case ItemType::Token:
    case ItemType::Gold:
    case ItemType::Gems:
    case ItemType::Exp:
    case ItemType::BoxExp:
    case ItemType::Ticket:
      return GetItemInfo(StackOf(type)).Count;
    default:
      return -1;
  }
}

bool RZItemMgr::JudgeItemEnnough(const ItemPair& price) {
  NeedPair(price, "int[]::item长度不为2，需求格式[type:count]");
  return JudgeItemEnnough(price[0], price[1]);
}

// Skins are judged by their state and not by a stack. One that is still Unlocking doesn't count as
// owned.
bool RZItemMgr::CheckIsHaveItemById(int skinId) const {
  SkinInfoType state = GetSkinState(skinId);
  return state == SkinInfoType::Wearing || state == SkinInfoType::Unlocked;
}

// The pointers lead to the record's own stacks, not to copies. Stacks whose id has no row are left
// out; those with a count of 0 are included.
std::vector<ItemInfo*> RZItemMgr::StacksOf(bool (*wanted)(ItemType)) const {
  std::vector<ItemInfo*> found;
  for (ItemInfo& item : *stacks_) {
    const GameItemsData* row = GameItemsDataMgr::Find(item.Id);
    if (row && wanted(row->type)) found.push_back(&item);
  }
  return found;
}

std::vector<ItemInfo*> RZItemMgr::GetItemEquipInfos() const {
  // Relies on the order of ItemType: Forehead, Protection, Necklace and Ring must stay next to
  // each other.
  return StacksOf([](ItemType type) { return type >= ItemType::Forehead && type <= ItemType::Ring; });
}

std::vector<ItemInfo*> RZItemMgr::GetItemMaterialInfos() const {
  return StacksOf([](ItemType type) { return type == ItemType::Material; });
}

const GameItemsData& RZItemMgr::GetItemData(int id) {
  if (!GameItemsDataMgr::m_ins) {
    // Until the table is loaded, every id shares this row. Its num of -1 means no limit, so gains
    // aren't cut to a default number.
    static const GameItemsData unlimited = [] {
      GameItemsData row;
      row.num = -1;
      return row;
    }();
    return unlimited;
  }
  if (const GameItemsData* row = GameItemsDataMgr::Find(id)) return *row;
  throw std::out_of_range("物品表内未找到对应的id:" + std::to_string(id));
}

const GameItemsData& RZItemMgr::GetCurrencyData(ItemType type) {
  auto rows = GameItemsDataMgr::OfType(type);
  // The first row of that type wins. Without one, the row with the stack's id is used, and
  // GetItemData throws if that is missing too.
  return rows.empty() ? GetItemData(StackOf(type)) : rows[0];
}

const QualityConfig& RZItemMgr::GetItemQualityData(int quality) {
  static const QualityConfig unknown;
  if (!QualityConfigMgr::m_ins) return unknown;
  if (const QualityConfig* row = QualityConfigMgr::Find(quality)) return *row;
  engine::LogError("品质表内未找到对应的品质信息:" + std::to_string(quality));  // a download may leave it out
  return unknown;
}

ItemType RZItemMgr::GetCurrencyByString(const std::string& name) {
  if (name == "coin" || name == "coins") return ItemType::Gold;
  if (name == "token") return ItemType::Token;
  if (name == "gems" || name == "gem") return ItemType::Gems;
  engine::LogError("传入的类型出错:" + name);
  return ItemType::Gold;
}

ItemType RZItemMgr::GetCurrencyByRewardType(RZRewardType reward) {
  switch (reward) {
    case RZRewardType::Coins:
      return ItemType::Gold;
    case RZRewardType::Gems:
      return ItemType::Gems;
    case RZRewardType::Token:
      return ItemType::Token;
    case RZRewardType::Skin:
      // AddCurrency treats Clothes as a skin to wear, so the caller has to pass the skin's id
      // along.
      return ItemType::Clothes;
    default:
      engine::LogError("传入的类型出错:" + engine::NameOf(reward));
      return ItemType::Gold;
  }
}

// Compares pair by pair in order: the same goods listed in another order count as different.
bool RZItemMgr::GetMallGoods(const ItemPairs& one, const ItemPairs& other) { return one == other; }

void RZItemMgr::AddCurrency(ItemType type, int count, Reason reason, int itemId) {
  // For a skin, itemId says which one, and count plays no part.
  if (type == ItemType::Clothes) {
    WearSkin(itemId);
    return ReportChange({ItemType::skin, reason, 1, 1, itemId});
  }
  // Exp has its own path without a table row, and therefore without a limit.
  if (type == ItemType::Exp) {
    ItemInfo& stack = GetItemInfo(int(type));
    int before = std::exchange(stack.Count, ChangedCount(stack.Count, count));
    SaveToServer();
    eventBus->FireEvent(CommonEvents::RZ_PLAYERINFO_UPDATE, type);
    return ReportChange({type, reason, count, before});
  }
  // What is left above Gems is an ordinary item known by itemId. With itemId 0 nothing happens.
  if (type > ItemType::Gems && type != ItemType::BoxExp && type != ItemType::Ticket) {
    if (itemId != 0) AddItems(itemId, count, reason);
    return;
  }

  // The row is fetched before the stack is touched, so a missing row throws with the balance
  // unchanged.
  const GameItemsData& row = GetCurrencyData(type);
  ItemInfo& stack = GetItemInfo(StackOf(type));
  int balance = ChangedCount(stack.Count, count, row.num);
  // A stack of 50 with a change of -80 would end at -30, so it stays at 50 and nothing is saved or
  // fired. The caller isn't told; JudgeCurrencyEnnough answers that beforehand.
  if (count == 0 || (count < 0 && balance < 0)) return;
  stack.Count = balance;
  SaveToServer();
  eventBus->FireEvent(CommonEvents::RZ_CURRENCY_BALANCE_CHANGE, type);
  // Listeners for items know the currency by its row's id, those for balances by its type, hence
  // two events.
  eventBus->FireEvent(CommonEvents::RZ_ITEM_DATA_CHANGE, row.Id);
  eventBus->FireEvent(RedPointEvents::REDPOINT_VorodWeapon);
  eventBus->FireEvent(RedPointEvents::REDPOINT_VorodFashion);
  if (type == ItemType::Level) eventBus->FireEvent(CommonEvents::RZ_PLAYERINFO_UPDATE, type);
  ReportChange({type, reason, count, balance});
}

void RZItemMgr::AddItems(const ItemPair& reward, Reason reason) {
  NeedPair(reward, "rewards数量不为2，需求格式[type:count]");
  AddItems(reward[0], reward[1], reason);
}

void RZItemMgr::AddItems(const ItemPairs& rewards, Reason reason) {
  // Pairs are given one after another, so a malformed pair throws after those before it were given
  // and saved.
  for (const ItemPair& reward : rewards) AddItems(reward, reason);
}

bool RZItemMgr::SubItems(const ItemPair& price, Reason reason) {
  NeedPair(price, "rewards数量不为2，需求格式[type:count]");
  return SubItems(price[0], price[1], reason);
}

void RZItemMgr::SubItems(const ItemPairs& prices, Reason reason) {
  // Each price is taken by itself and its result dropped. A refused one doesn't stop the rest, so
  // callers should ask JudgeItemEnnough for each price first.
  for (const ItemPair& price : prices) SubItems(price, reason);
}

bool RZItemMgr::OnChangeItem(int id, int count, Reason reason, bool saveNow) {
  // Experience is handed on with the reason UpgradeLevel, whatever reason came in, and is saved
  // regardless of saveNow.
  if (id == int(ItemType::Exp)) {
    AddCurrency(ItemType::Exp, count, Reason::UpgradeLevel);
    return true;
  }
  if (count == 0) return false;
  // Only a gain needs the row, for its limit and type. Items whose row is gone can still be spent.
  const GameItemsData* row = count > 0 ? &GetItemData(id) : nullptr;
  ItemInfo& stack = GetItemInfo(id);
  int balance = ChangedCount(stack.Count, count, row ? row->num : -1);
  if (count < 0 && balance < 0) return false;
  stack.Count = balance;
  if (row && (row->type == ItemType::Box || row->type == ItemType::Clothes || row->type == ItemType::Weapon)) {
    // One call for each piece received. Two weapons on an empty stack make it 2, and the calls
    // take it to 1 and then 0. Each of those losses comes back into this method with -1, where row
    // is null, so it doesn't start the loop again.
    for (int i = 0; i < count; ++i) CheckAutoItem(id, reason);
  }
  if (saveNow) SaveToServer();
  eventBus->FireEvent(CommonEvents::RZ_ITEM_DATA_CHANGE, id);

  // Analytics tells kinds of items by digits anywhere in their ids.
  constexpr std::string_view kFragmentDigits = "170";  // fragments of skins and boards
  constexpr std::string_view kUnreportedDigits = "8000";
  constexpr int kFirstBoardFragment = 170169, kLastBoardFragment = 170173;
  std::string digits = std::to_string(id);
  // 170171 contains 170 and lies in the board range, so it is a boardchip; 170200 lies outside and
  // is a skinchip.
  if (digits.find(kFragmentDigits) != std::string::npos) {
    bool board = id >= kFirstBoardFragment && id <= kLastBoardFragment;
    // The balance reported is the one computed before automatic use took pieces away.
    ReportChange({board ? ItemType::boardchip : ItemType::skinchip, reason, count, balance});
  } else if (id != kTicketItem && digits.find(kUnreportedDigits) == std::string::npos) {
    ReportChange({ItemType(id), reason, count, balance});
  }
  return true;
}

void RZItemMgr::OnChangeItemByCompositeEquip(int materialId, int targetId) {
  GetItemData(targetId);  // throws while the material is still there
  // The material goes unsaved because the gain that follows saves the same list, putting both
  // changes into one save. With two pieces, 2 - 3 is below zero, so the loss is refused and no
  // target is made.
  if (OnChangeItem(materialId, -3, Reason::CompositeEquip, false))
    OnChangeItem(targetId, 1, Reason::CompositeEquip, true);
}

// Sets the count outright: no limit, no reason and no report to analytics.
void RZItemMgr::RefreshItemCount(int id, int count) {
  GetItemInfo(id).Count = count;
  eventBus->FireEvent(CommonEvents::RZ_ITEM_DATA_CHANGE, id);
  GameDataManager::Instance().ClientDataToKeyValueStore();
}

bool RZItemMgr::CheckAutoItem(int id, Reason reason) {
  const GameItemsData& row = GetItemData(id);
  if (GetItemInfo(id).Count <= 0) return false;
  switch (row.type) {
    case ItemType::Box:
      OnBoxReceived(id);
      return true;
    case ItemType::Clothes:
      // The skin is handed over first, so listeners of OnClothesPutOn find that done. The stack
      // itself isn't reduced here.
      WearSkin(id);
      OnClothesPutOn();
      return true;
    case ItemType::Weapon:
      // The piece leaves the stack before the weapon is announced, so listeners see the count
      // without it.
      OnChangeItem(id, -1, reason, true);
      OnWeaponReceived(id);
      return true;
    default:
      return false;
  }
}

// Only works out the list and gives nothing. For an unowned skin listed twice as the same pair,
// the first stays and the second becomes 1000 gold.
ItemPairs RZItemMgr::JudgeDebrisExchange(const ItemPairs& rewards) const {
  constexpr int kGoldInstead = 1000;
  ItemPairs worth;
  for (const ItemPair& reward : rewards) {
    const int id = reward.at(0);
    const ItemType type = GetItemData(id).type;
    const bool isOnce = type == ItemType::Clothes || type == ItemType::Weapon;
    const bool isOwned = isOnce && (type == ItemType::Weapon ? IsWeaponOwned(id) : CheckIsHaveItemById(id));
    // The search in worth compares whole pairs, id and count alike. Pairs already turned into gold
    // don't match.
    const bool isTwice = isOnce && (isOwned || std::ranges::count(worth, reward) > 0);
    worth.push_back(isTwice ? ItemPair{int(ItemType::Gold), kGoldInstead} : reward);
  }
  return worth;
}

void RZItemMgr::WearSkin(int itemId) {
  const skin_config* skin = skin_configMgr::Find(itemId);
  if (!skin) throw std::out_of_range("there is no skin " + std::to_string(itemId));
  OnSkinReceived(*skin);
}

void RZItemMgr::SaveToServer() {
  // Names just the item list, so the other fields of the record aren't part of this save.
  NetMgr::Instance().SaveToServer(UpdateType::GameItemInfo);
  eventBus->FireEvent(CommonEvents::RZ_BAG_ITEM_UPDATE);
}

}  // namespace game

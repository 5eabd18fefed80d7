#include "characters/skins/vi_vivor_skin_mgr.h"

#include <algorithm>

#include "data/config/item_tables.h"
#include "data/config/mission_tables.h"
#include "data/config/text_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "data/save/net_mgr.h"
#include "foundation/logging/bl_log.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "runner/character/character_manager.h"
#include "shell/main.h"

namespace game {

namespace {

std::deque<SkinInfo>& Skins() { return NetMgr::Instance().m_body->skinInfo; }

bool Owned(const SkinInfo& skin) {
  return skin.lockType == SkinInfoType::Wearing || skin.lockType == SkinInfoType::Unlocked;
}

int SuitOf(int skinId) {
  const skin_config* row = skin_configMgr::Find(skinId);
  return row ? row->suitId : 0;
}

int InitialSkin() {
  const RoleInitial* start = RoleInitialMgr::Find(4);
  return start ? start->itemId : 0;
}

bool HasCurrency(const skin_config& skin) {
  constexpr int kLastPriceType = 7;
  if (skin.priceType >= 0 && skin.priceType <= kLastPriceType) return true;
  BlLog::Error("传入的类型出错:{0}", skin.priceType);
  return false;
}

// Rewards can't be bought.
void KeepRewardsClosed(SkinInfo& skin) {
  if (!Owned(skin) &&
      (ViVivorSkinMgr::IsChapterRewardSkin(skin.id) || ViVivorSkinMgr::IsSpecialEventRewardSkin(skin.id))) {
    skin.lockType = SkinInfoType::CantUnlock;
  }
}

}  // namespace

void ViVivorSkinMgr::Init() {
  if (Skins().empty()) {
    for (const ItemInfo& item : NetMgr::Instance().m_body->GameItemInfo) {
      const GameItemsData* row = GameItemsDataMgr::Find(item.Id);
      if (!row || row->type != ItemType::Clothes) continue;
      Skins().push_back({item.Id, item.Id == InitialSkin() ? SkinInfoType::Wearing : SkinInfoType::Unlocked});
    }
  }
  for (const skinSuit_config& suit : skinSuit_configMgr::List()) AddMissing(suit);

  curSkin = skin_configMgr::Find(GetCurWearingSkin());
  if (!curSkin) return;
  curSkinSuit = skinSuit_configMgr::Find(curSkin->suitId);
  if (const GameItemsData* clothes = GameItemsDataMgr::Find(curSkin->itemId)) {
    Main::Instance().characterManager->SelectCharacter(clothes->model, true);
  }
  SaveInfo();
}

void ViVivorSkinMgr::AddMissing(const skinSuit_config& suit) {
  auto has = [](auto&& wanted) { return std::any_of(Skins().begin(), Skins().end(), wanted); };
  const bool isNew = !has([&](const SkinInfo& skin) { return SuitOf(skin.id) == suit.Id; });
  bool open = false;  // the player starts with the suit's first skin
  for (size_t i = 0; i < suit.skins.size(); ++i) {
    int id = suit.skins[i];
    if (!GameItemsDataMgr::Find(id) || has([id](const SkinInfo& skin) { return skin.id == id; })) continue;
    SkinInfo skin{id, SkinInfoType::CantUnlock};
    if (isNew && id == InitialSkin() && GetCurWearingSkin() == 0) {
      skin.lockType = SkinInfoType::Wearing;
      open = i == 0;
    } else if (isNew && (i == 0 || open)) {
      skin.lockType = SkinInfoType::Unlocking;
    } else if (i == 0) {
      skin.lockType = SkinInfoType::None;
    }
    KeepRewardsClosed(skin);
    Skins().push_back(skin);
  }
}

bool ViVivorSkinMgr::BuyOrGetSkinConfigItem(int suitId, int itemId, bool isSave) {
  if (!GameItemsDataMgr::Find(itemId)) return false;
  const skinSuit_config* suit = skinSuit_configMgr::Find(suitId);
  bool opensSuit = suit && !suit->skins.empty() && suit->skins[0] == itemId;
  Wear(itemId, opensSuit ? suit : nullptr);
  if (isSave) SaveInfo();
  return true;
}

void ViVivorSkinMgr::OwnSkin(int itemId) {
  const int worn = GetCurWearingSkin();
  BuyOrGetSkinConfigItem(SuitOf(itemId), itemId, false);
  WearSkinByItemId(worn);
  SaveInfo();
}

void ViVivorSkinMgr::WearSkinByItemId(int itemId) {
  if (GameItemsDataMgr::Find(itemId)) Wear(itemId, nullptr);
}

void ViVivorSkinMgr::Wear(int itemId, const skinSuit_config* opened) {
  for (SkinInfo& skin : Skins()) {
    if (skin.id == itemId)
      skin.lockType = SkinInfoType::Wearing;
    else if (skin.lockType == SkinInfoType::Wearing)
      skin.lockType = SkinInfoType::Unlocked;
    else if (opened && SuitOf(skin.id) == opened->Id && skin.lockType == SkinInfoType::CantUnlock)
      skin.lockType = SkinInfoType::Unlocking;
    KeepRewardsClosed(skin);
  }
}

void ViVivorSkinMgr::SaveInfo() { GameDataManager::Instance().ClientDataToKeyValueStore(); }

bool ViVivorSkinMgr::TryBuy(const skin_config& skin) {
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  const auto currency = ItemType(skin.priceType);
  if (!HasCurrency(skin) || items.GetCurrency(currency) < skin.priceNum) return false;
  items.SubCurrency(currency, skin.priceNum, GameItemChangedReason::BuySkin);
  NetMgr::Instance().m_body->isFirstBuySkin = 1;
  Main::Instance().viVivorGuideMgr->CheckMissionFinish(GuideMissionType::BuySkin);  // saved with the skin
  items.AddCurrency(ItemType::Clothes, 1, GameItemChangedReason::BuySkin, skin.itemId);
  GameDataManager::SaveAll();
  return true;
}

bool ViVivorSkinMgr::HasBoughtSkin() const { return NetMgr::Instance().m_body->isFirstBuySkin != 0; }

int ViVivorSkinMgr::FirstPurchaseSuit() { return SuitOf(DefaultConfigMgr::Get().SkinFirstUnlock); }

void ViVivorSkinMgr::TopUpForFirstPurchase() {
  const skin_config* first = skin_configMgr::Find(DefaultConfigMgr::Get().SkinFirstUnlock);
  if (HasBoughtSkin() || !first) return;
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  const ItemType currency = HasCurrency(*first) ? ItemType(first->priceType) : ItemType::Gold;
  const int missing = first->priceNum - items.GetCurrency(currency);
  if (missing <= 0) return;
  items.AddCurrency(currency, missing, GameItemChangedReason::GM);
  GameDataManager::SaveAll();
}

bool ViVivorSkinMgr::IsOwned(int skinId) const { return Owned({skinId, GetSkinInfoTypeBySkinId(skinId)}); }

SkinInfoType ViVivorSkinMgr::GetSkinInfoTypeBySkinId(int skinId) const {
  for (const SkinInfo& skin : Skins())
    if (skin.id == skinId) return skin.lockType;
  return SkinInfoType::None;
}

int ViVivorSkinMgr::GetCurWearingSkin() const {
  for (const SkinInfo& skin : Skins())
    if (skin.lockType == SkinInfoType::Wearing) return skin.id;
  return 0;
}

std::vector<int> ViVivorSkinMgr::GetHasSkins() const {
  std::vector<int> owned;
  for (const SkinInfo& skin : Skins())
    if (Owned(skin)) owned.push_back(skin.id);
  return owned;
}

bool ViVivorSkinMgr::AnyOfSuit(int suitId, bool worn) const {
  return std::any_of(Skins().begin(), Skins().end(), [&](const SkinInfo& skin) {
    return SuitOf(skin.id) == suitId && (worn ? skin.lockType == SkinInfoType::Wearing : Owned(skin));
  });
}
bool ViVivorSkinMgr::CheckSuitHasBySuitId(int suitId) const { return AnyOfSuit(suitId, false); }
bool ViVivorSkinMgr::CheckSuitWearBySuitId(int suitId) const { return AnyOfSuit(suitId, true); }

std::vector<const skinSuit_config*> ViVivorSkinMgr::GetSkinSuitList() const {
  std::vector<const skinSuit_config*> suits;
  for (const skinSuit_config& suit : skinSuit_configMgr::List()) suits.push_back(&suit);
  std::sort(suits.begin(), suits.end(), [](auto* a, auto* b) { return a->Id > b->Id; });
  return suits;
}

int ViVivorSkinMgr::IsChapterRewardSkin(int skinId) {
  int chapterId = 0;
  for (const MissionChapter& chapter : MissionChapterMgr::List()) {
    for (const ItemPair& reward : chapter.rewardNum)
      if (!reward.empty() && reward[0] == skinId) chapterId = chapter.Id;
  }
  return chapterId;
}

bool ViVivorSkinMgr::IsSpecialEventRewardSkin(int skinId) {
  for (const SpecialEventReward& reward : SpecialEventRewardMgr::List())
    if (reward.RewardId == skinId) return true;
  return false;
}

}  // namespace game

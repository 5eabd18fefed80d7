#include "characters/skins/vi_vivor_skin_mgr.h"

#include <algorithm>

#include "characters/grades/vi_vivor_mgr.h"
#include "data/config/item_tables.h"
#include "data/config/mission_tables.h"
#include "data/config/text_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "data/save/login_body.h"
#include "foundation/logging/bl_log.h"
#include "foundation/prefs/user_prefs.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "runner/character/character_manager.h"
#include "shell/main.h"
#include "shell/player_data.h"

namespace game {

namespace {

constexpr const char* kToppedUpKey = "Skins.FirstPurchaseToppedUp";

std::deque<SkinInfo>& SkinRecords() { return Record().skinInfo; }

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

bool IsReward(int skinId) {
  return ViVivorSkinMgr::IsChapterRewardSkin(skinId) || ViVivorSkinMgr::IsSpecialEventRewardSkin(skinId);
}

SkinInfo& EntryOf(int skinId) {
  const auto found = std::ranges::find(SkinRecords(), skinId, &SkinInfo::id);
  return found == SkinRecords().end() ? SkinRecords().emplace_back(skinId, SkinInfoType::CantUnlock) : *found;
}

void LetChooseFreely() {
  Record().isFirstBuySkin = 1;
  Main::Instance().viVivorGuideMgr->PassOver(GuideMissionType::BuySkin);
  GameDataManager::SaveAll();
}

}  // namespace

void ViVivorSkinMgr::Init() {
  if (SkinRecords().empty()) {
    for (const ItemInfo& item : Record().GameItemInfo) {
      const GameItemsData* row = GameItemsDataMgr::Find(item.Id);
      if (!row || row->type != ItemType::Clothes) continue;
      SkinRecords().push_back({item.Id, item.Id == InitialSkin() ? SkinInfoType::Wearing : SkinInfoType::Unlocked});
    }
  }
  RefreshSkin();

  curSkin = skin_configMgr::Find(GetCurWearingSkin());
  if (!curSkin) return;
  curSkinSuit = skinSuit_configMgr::Find(curSkin->suitId);
  if (const GameItemsData* clothes = GameItemsDataMgr::Find(curSkin->itemId)) {
    Main::Instance().characterManager->SelectCharacter(clothes->model, true);
  }
  SaveInfo();
}

void ViVivorSkinMgr::RefreshSkin() {
  for (const skinSuit_config& suit : skinSuit_configMgr::List()) {
    for (int id : suit.skins) {
      if (!GameItemsDataMgr::Find(id)) continue;
      SkinInfo& skin = EntryOf(id);
      if (Owned(skin)) continue;
      const skin_config* row = skin_configMgr::Find(id);
      const bool hasPrice = row && row->priceType != 0;  // a former reward has none
      const bool isForSale = hasPrice && !IsReward(id) && (id == suit.skins[0] || IsOwned(suit.skins[0]));
      skin.lockType = isForSale ? SkinInfoType::Unlocking : SkinInfoType::CantUnlock;
      if (id == InitialSkin() && GetCurWearingSkin() == 0) skin.lockType = SkinInfoType::Wearing;
    }
  }
}

bool ViVivorSkinMgr::BuyOrGetSkinConfigItem(int /*suitId*/, int itemId, bool isSave) {
  if (!GameItemsDataMgr::Find(itemId)) return false;
  WearSkinByItemId(itemId);
  RefreshSkin();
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
  if (!GameItemsDataMgr::Find(itemId)) return;
  for (SkinInfo& skin : SkinRecords()) {
    if (skin.id == itemId)
      skin.lockType = SkinInfoType::Wearing;
    else if (skin.lockType == SkinInfoType::Wearing)
      skin.lockType = SkinInfoType::Unlocked;
  }
}

void ViVivorSkinMgr::SaveInfo() { GameDataManager::Instance().ClientDataToKeyValueStore(); }

bool ViVivorSkinMgr::TryBuy(const skin_config& skin) {
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  const auto currency = ItemType(skin.priceType);
  if (!HasCurrency(skin) || items.GetCurrency(currency) < skin.priceNum) return false;
  items.SubCurrency(currency, skin.priceNum, GameItemChangedReason::BuySkin);
  Record().isFirstBuySkin = 1;
  Main::Instance().viVivorGuideMgr->CheckMissionFinish(GuideMissionType::BuySkin);  // saved with the skin
  items.AddCurrency(ItemType::Clothes, 1, GameItemChangedReason::BuySkin, skin.itemId);
  GameDataManager::SaveAll();
  return true;
}

bool ViVivorSkinMgr::HasBoughtSkin() const { return Record().isFirstBuySkin != 0; }

const skin_config* ViVivorSkinMgr::FirstPurchase() {
  return skin_configMgr::Find(DefaultConfigMgr::Get().SkinFirstUnlock);
}

void ViVivorSkinMgr::TopUpForFirstPurchase() {
  if (HasBoughtSkin()) return;
  const skin_config* first = FirstPurchase();
  const skinSuit_config* suit = skinSuit_configMgr::Find(kGuideSuit);
  if (!first || !suit || suit->skins.empty() || suit->skins[0] != first->Id || !IsForSale(first->Id))
    return LetChooseFreely();
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  const ItemType currency = HasCurrency(*first) ? ItemType(first->priceType) : ItemType::Gold;
  const int missing = first->priceNum - items.GetCurrency(currency);
  if (missing <= 0) return;
  if (UserPrefs::GetBool(kToppedUpKey)) return LetChooseFreely();
  UserPrefs::SetBool(kToppedUpKey, true);
  items.AddCurrency(currency, missing, GameItemChangedReason::GM);
  GameDataManager::SaveAll();
}

bool ViVivorSkinMgr::IsOwned(int skinId) const { return Owned({skinId, GetSkinInfoTypeBySkinId(skinId)}); }

SkinInfoType ViVivorSkinMgr::GetSkinInfoTypeBySkinId(int skinId) const {
  for (const SkinInfo& skin : SkinRecords())
    if (skin.id == skinId) return skin.lockType;
  return SkinInfoType::None;
}

int ViVivorSkinMgr::GetCurWearingSkin() const {
  for (const SkinInfo& skin : SkinRecords())
    if (skin.lockType == SkinInfoType::Wearing) return skin.id;
  return 0;
}

std::vector<int> ViVivorSkinMgr::GetHasSkins() const {
  std::vector<int> owned;
  for (const SkinInfo& skin : SkinRecords())
    if (Owned(skin)) owned.push_back(skin.id);
  return owned;
}

bool ViVivorSkinMgr::AnyOfSuit(int suitId, bool worn) const {
  return std::any_of(SkinRecords().begin(), SkinRecords().end(), [&](const SkinInfo& skin) {
    return SuitOf(skin.id) == suitId && (worn ? skin.lockType == SkinInfoType::Wearing : Owned(skin));
  });
}
bool ViVivorSkinMgr::CheckSuitHasBySuitId(int suitId) const { return AnyOfSuit(suitId, false); }
bool ViVivorSkinMgr::CheckSuitWearBySuitId(int suitId) const { return AnyOfSuit(suitId, true); }

std::vector<const skinSuit_config*> ViVivorSkinMgr::GetSkinSuitList() const {
  std::vector<const skinSuit_config*> suits;
  for (const skinSuit_config& suit : skinSuit_configMgr::List())
    if (!suit.skins.empty()) suits.push_back(&suit);  // newer tables may have withdrawn them all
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

ViVivorSkinMgr& Skins() { return *Main::Instance().viVivorMgr->Skin; }

}  // namespace game

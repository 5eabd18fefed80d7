#pragma once
#include <vector>

#include "data/enums.h"
#include "engine/objects/object.h"

namespace game {

struct SkinInfo;
struct skin_config;
struct skinSuit_config;

// Which skins the player owns and which one is worn. The list lives in the save record and has every skin of the
// tables; one number names a skin, its row and its item. Skins come in suits: the first one of a suit opens the others.
class ViVivorSkinMgr : public engine::Object {
 public:
  void Init();  // with the record loaded; a new player wears the first skin
  // Works out anew which of the skins that he doesn't own are for sale: no reward; the first of each suit, and the
  // others once he has that one. After each load of the tables; saves nothing.
  void RefreshSkin();

  bool BuyOrGetSkinConfigItem(int suitId, int itemId, bool isSave);  // gives the skin and wears it; false for no item
  void WearSkinByItemId(int itemId);                                 // one that is owned; saves nothing
  void OwnSkin(int itemId);                                          // gives it, while the worn one stays on
  void SaveInfo();

  bool TryBuy(const skin_config& skin);  // pays for one that is for sale, and wears it; false when it can't be paid
  bool HasBoughtSkin() const;
  static const skin_config* FirstPurchase();  // the skin that is offered until he has bought one
  // Once for a store, a player who has bought none yet is given what the first skin's price lacks. Who has spent it
  // elsewhere, got that skin as a gift, or can't buy it where the guide points (newer tables may have moved it), is
  // free to choose, and the guide goes on without the purchase.
  void TopUpForFirstPurchase();

  SkinInfoType GetSkinInfoTypeBySkinId(int skinId) const;
  bool IsOwned(int skinId) const;
  bool IsForSale(int skinId) const { return GetSkinInfoTypeBySkinId(skinId) == SkinInfoType::Unlocking; }
  int GetCurWearingSkin() const;  // 0 for none
  std::vector<int> GetHasSkins() const;
  bool CheckSuitHasBySuitId(int suitId) const;
  bool CheckSuitWearBySuitId(int suitId) const;
  std::vector<const skinSuit_config*> GetSkinSuitList() const;  // the newest first
  static int IsChapterRewardSkin(int skinId);                   // the last chapter that gives it, or 0
  static bool IsSpecialEventRewardSkin(int skinId);

  const skinSuit_config* curSkinSuit = nullptr;  // of the worn skin
  const skin_config* curSkin = nullptr;

 private:
  bool AnyOfSuit(int suitId, bool worn) const;
};

ViVivorSkinMgr& Skins();

}  // namespace game

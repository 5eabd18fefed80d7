#pragma once
#include "data/enums.h"
#include "engine/object.h"

namespace game {

struct skinSuit_config;

// Which skins the player owns and wears.
class ViVivorSkinMgr : public engine::Object {
 public:
  bool BuyOrGetSkinConfigItem(int suitId, int itemId, bool isSave);  // gives the skin and wears it; false for no item
  SkinInfoType GetSkinInfoTypeBySkinId(int skinId) const;

  const skinSuit_config* curSkinSuit = nullptr;
};

}  // namespace game

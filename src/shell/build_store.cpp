/*
 * Maps a store's name to its group by exact, case-sensitive comparison; an empty or unknown name
 * falls through to GooglePlay, so None never comes back.
 */
#include "shell/build_store.h"

namespace game {

StoreGroup BuildStore::GetAndroidStoreGroup(std::string_view storeName) {
  if (storeName == "flexion") return StoreGroup::Flexion;
  if (storeName == "amazon") return StoreGroup::Amazon;
  if (storeName == "bemobi") return StoreGroup::Bemobi;
  if (storeName == "samsung") return StoreGroup::Samsung;
  if (storeName == "chinageneral") return StoreGroup::China;
  if (storeName == "gameloft") return StoreGroup::Gameloft;
  return StoreGroup::GooglePlay;
}

}  // namespace game

#pragma once
#include <string_view>

#include "shell/enums.h"

namespace game {

// The store that this build is made for.
struct BuildStore {
  static constexpr StoreGroup Group = StoreGroup::None;

  // The store that a build for phones was named after.
  static constexpr StoreGroup GetAndroidStoreGroup(std::string_view name) {
    return name == "flexion"        ? StoreGroup::Flexion
           : name == "amazon"       ? StoreGroup::Amazon
           : name == "bemobi"       ? StoreGroup::Bemobi
           : name == "samsung"      ? StoreGroup::Samsung
           : name == "chinageneral" ? StoreGroup::China
           : name == "gameloft"     ? StoreGroup::Gameloft
                                    : StoreGroup::GooglePlay;
  }
};

}  // namespace game

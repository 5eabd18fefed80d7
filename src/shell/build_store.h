#pragma once
#include <string_view>

#include "shell/enums.h"

namespace game {

// The store that this build is made for.
struct BuildStore {
  static constexpr StoreGroup Group = StoreGroup::None;
  static StoreGroup GetAndroidStoreGroup(std::string_view storeName);
};

}  // namespace game

#pragma once
#include "shell/enums.h"

namespace game {

// The store that this build is made for.
struct BuildStore {
  static constexpr StoreGroup Group = StoreGroup::None;
};

}  // namespace game

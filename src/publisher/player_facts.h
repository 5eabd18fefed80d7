#pragma once
#include <string>

#include "data/enums.h"
#include "engine/text/json.h"

namespace game {

// What the publisher's reports say of the player. Some are made before his record is loaded; they get -1, 0 or "".
struct PlayerFacts {
  static std::string RoleId();
  static engine::Json RoleName();  // null until he has chosen one
  static int CreateTime();         // Unix seconds
  static int RoundedCreateTime();  // the same as a 32-bit real holds it, which is what the publisher knows him by
  static int ActiveDays();
  static int Currency(ItemType type);
  static engine::Json Balances();  // of gold and tokens
};

}  // namespace game

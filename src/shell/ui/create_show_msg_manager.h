#pragma once
#include <string_view>

#include "engine/world.h"
#include "shell/enums.h"

namespace game {

// Toasts: one after the other, every half second.
struct CreateShowMsgManager {
  static void CreateByName(ShowMsgType, std::string_view /*text*/, int /*color*/) { engine::Unbuilt("toasts"); }
};

}  // namespace game

#pragma once
#include "engine/object.h"

namespace game {

// Fetches the item configurations that the remote one names.
class ItemConfigManager : public engine::Object {};

}  // namespace game

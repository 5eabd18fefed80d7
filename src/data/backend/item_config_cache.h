#pragma once
#include "engine/object.h"

namespace game {

// Keeps fetched item configurations on the device.
class ItemConfigCache : public engine::Object {};

}  // namespace game

#pragma once
#include "engine/object.h"

namespace game {

// Bundles of content that come from the network.
class AssetBundleManager : public engine::Object {};

}  // namespace game

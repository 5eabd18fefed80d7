#pragma once
#include "engine/objects/per_root.h"

namespace game {

// Switches for trying how the game gets on without bundles, or with damaged ones. Unused in this edition.
struct AssetBundlesDebugSettings {
  bool UseAssetBundles = true;
  bool CorruptAssetBundles = false;  // every download fetches what is no bundle

  static AssetBundlesDebugSettings& Get() {
    static engine::PerRoot<AssetBundlesDebugSettings> settings;
    return *settings;
  }
};

}  // namespace game

#pragma once
#include <string>

#include "data/assets/asset_bundle_manager.h"

namespace game {

struct AssetWorldData;
class WorldsManager;

// Whether a world comes with the game or must be downloaded is known here alone. This edition has no worlds to download
// and never starts it.
class WorldLoader : public engine::Object {
 public:
  enum class LoadMode { Disk, AssetBundle };
  static LoadMode GetWorldLoadMode(const AssetWorldData& world);

  void Init(AssetBundleManager& bundles, WorldsManager& worlds);

  void DownloadWorld(const AssetWorldData& world, AssetBundleLoadMode mode);
  void UnloadWorld(const AssetWorldData& world);
  bool IsWorldDownloaded(const AssetWorldData& world) const;
  bool IsWorldCached(const AssetWorldData& world) const;
  bool IsDownloadingWorld(const AssetWorldData& world) const;

  engine::Event<const AssetWorldData&> OnWorldLoadingSucceeded, OnWorldLoadingFailed;
  engine::Event<const AssetWorldData&, float> OnProgressUpdated;  // 0 to 1

 private:
  const AssetWorldData* GetWorldDataForBundle(const AssetBundleLoadData& load) const;  // the first that names it
  void OnStarted(const AssetBundleLoadData& load);
  void OnProgress(const AssetBundleLoadData& load);
  void OnSucceeded(const AssetBundleLoadData& load);
  void OnFailed(const AssetBundleLoadData& load);

  engine::Ref<AssetBundleManager> bundles_;
  engine::Ref<WorldsManager> worlds_;
  std::vector<std::string> LoadingBundles;
};

}  // namespace game

#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data/assets/asset_manager.h"
#include "data/assets/entity_repository.h"
#include "data/backend/config_dispatcher.h"

namespace game {

ENUM(AssetBundleLoadMode, Automatic, Manual)  // by the system, or because the player asked

// A bundle as the remote grid names it.
struct AssetBundleInfo {
  std::string Name;
  std::string url;
  std::string Sha256Hash;            // the version under which it is kept
  int64_t FileSize = 0;              // bytes
  std::string FileSizeText() const;  // megabytes
  std::string Url() const;           // leads to a damaged bundle while the debug switch says so
};
struct AssetBundleConfiguration {
  std::vector<AssetBundleInfo> AssetBundleInfos;
};

class AssetBundleConfigurationManager : public ConfigurationManager<AssetBundleConfiguration> {
 public:
  AssetBundleConfigurationManager() : ConfigurationManager({}) {}
  AssetBundleConfiguration ParseBackendConfiguration(const engine::Json& grid) override;
};

// One download as its listeners see it.
struct AssetBundleLoadData {
  std::shared_ptr<AssetManager::Bundle> Bundle;
  float Progress = 0;
  AssetBundleLoadMode LoadMode = AssetBundleLoadMode::Automatic;
  int Attempt = 0;  // how often the player has asked for it
  bool LoadFromCache = false;
};

// Bundles of content that come from the network. What the player has unlocked is fetched from the cache again at each
// start.
class AssetBundleManager : public engine::Object {
 public:
  static constexpr const char* UnlockedBundleNamesKey = "AssetBundleManager.UnlockedBundleNames";

  static bool Enabled();                    // else nothing is loaded or unlocked
  void Init(ConfigDispatcher& dispatcher);  // this edition never does, so there are no bundles
  void OnUpdate();                          // once a frame while something loads

  void LoadBundleAsync(const std::string& name, AssetBundleLoadMode mode);  // again after a failure; else only once
  void UnloadBundle(const std::string& name);
  void UnlockBundle(const std::string& name);
  void LockBundle(const std::string& name);  // it is unloaded, too
  void MarkBundleAsInvalid(const std::string& name);
  void DeleteCachedBundle(const std::string& name);                                // all its versions
  std::shared_ptr<AssetManager::Bundle> GetBundle(const std::string& name) const;  // null until its load began
  bool IsBundleUnlocked(const std::string& name) const;
  bool IsBundleLoaded(const std::string& name) const;
  bool IsBundleCached(const std::string& name) const;
  // Nothing unless the grid names it. From disk: of the copy that lies beside the game, which is never cached.
  std::optional<AssetBundleInfo> GetBundleInfo(const std::string& name, bool fromDisk = false) const;
  static std::string GetLocalBundleUrl(const std::string& name);

  AssetBundleConfigurationManager configurationManager;
  engine::Event<const AssetBundleLoadData&> OnBundleLoadingStarted, OnBundleLoadingProgresUpdate,
      OnBundleLoadingSucceeded, OnBundleLoadingFailed;

 private:
  using LoadData = std::shared_ptr<AssetBundleLoadData>;
  void LoadUnlockedBundlesFromCache();
  void OnBundleLoaded(AssetManager::Bundle& bundle);
  void SaveUnlockedNames();

  std::vector<std::string> UnlockedBundleNames;
  std::map<std::string, LoadData> Bundles;
  std::vector<LoadData> PendingBundles;
  AssetBundleRepository History;
};

}  // namespace game

/*
 * Decides which content bundles are fetched and tells listeners how each download goes. The grid
 * supplies the known bundles with address and hash, the user preferences the unlocked names, and
 * AssetManager does the loading. LoadBundleAsync files a record under Bundles and PendingBundles;
 * success then arrives through OnBundleLoaded, while progress and failure are found by OnUpdate,
 * which therefore has to be called while something is pending. A bundle that the grid doesn't name
 * can't be loaded.
 */
#include "data/assets/asset_bundle_manager.h"

#include <algorithm>

#include "data/assets/asset_bundles_debug_settings.h"
#include "engine/storage/files.h"
#include "engine/text/format.h"
#include "foundation/logging/bl_log.h"
#include "foundation/prefs/user_prefs.h"
#include "foundation/util/simple_json_utils.h"

namespace game {

using engine::Json;

namespace {

// From the type in the grid to the bundle's name. The parser skips entries whose type isn't listed
// here.
const std::map<std::string, std::string> kBundleNames = {{"TESTBUNDLE", "testbundle"},
                                                         {"LARGETESTBUNDLE", "largetestbundle"}};

}  // namespace

// Counts in thousands, not in 1024s: 2500000 bytes give 2.50.
std::string AssetBundleInfo::FileSizeText() const { return engine::Format("{0:F2}", double(FileSize) / 1000 / 1000); }

std::string AssetBundleInfo::Url() const {
  return AssetBundlesDebugSettings::Get().CorruptAssetBundles ? AssetBundleManager::GetLocalBundleUrl("corrupt") : url;
}

AssetBundleConfiguration AssetBundleConfigurationManager::ParseBackendConfiguration(const Json& grid) {
  // A grid without the key keeps the present configuration, whereas one with an empty list
  // replaces it and so drops every bundle.
  if (!grid.Has("cIsCs")) return Configuration;
  AssetBundleConfiguration configuration;
  for (const Json& entry : SimpleJsonUtils::EnsureJsonArray(grid["cIsCs"])) {
    auto name = kBundleNames.find(entry["t"].AsText());
    if (name == kBundleNames.end()) continue;
    AssetBundleInfo info{name->second, entry["u"].AsText(), entry["sha"].AsText()};
    engine::ParseNumber(ScalarText(entry["s"]), info.FileSize);
    configuration.AssetBundleInfos.push_back(std::move(info));
  }
  return configuration;
}

bool AssetBundleManager::Enabled() { return AssetBundlesDebugSettings::Get().UseAssetBundles; }

void AssetBundleManager::Init(ConfigDispatcher& dispatcher) {
  if (!Enabled()) return;
  dispatcher.AddGridListener(configurationManager);
  configurationManager.OnConfigurationChanged.Add(this, &AssetBundleManager::LoadUnlockedBundlesFromCache);
  // Has to be read before the load below, which walks these names.
  UnlockedBundleNames = UserPrefs::GetCollectionAsList(UnlockedBundleNamesKey);
  LoadUnlockedBundlesFromCache();
}

// At the start the grid is seldom there yet: what it names is loaded when it comes.
void AssetBundleManager::LoadUnlockedBundlesFromCache() {
  // Walks a copy, since loading fires events whose listeners may lock or unlock bundles and so
  // change the list.
  for (const std::string& name : std::vector(UnlockedBundleNames)) {
    // Takes only what is cached, so this starts no fresh download. Bundles already loading or
    // loaded are turned away by LoadBundleAsync, so a repeated call does no harm.
    if (IsBundleCached(name)) LoadBundleAsync(name, AssetBundleLoadMode::Automatic);
  }
}

std::string AssetBundleManager::GetLocalBundleUrl(const std::string& name) {
  return AssetManager::GetStreamingAssetPath("Android/" + name);
}

std::optional<AssetBundleInfo> AssetBundleManager::GetBundleInfo(const std::string& name, bool fromDisk) const {
  if (fromDisk) return AssetBundleInfo{name, GetLocalBundleUrl(name), "", engine::FileSize(GetLocalBundleUrl(name))};
  for (const AssetBundleInfo& info : configurationManager.Configuration.AssetBundleInfos)
    if (info.Name == name) return info;
  return std::nullopt;
}

void AssetBundleManager::LoadBundleAsync(const std::string& name, AssetBundleLoadMode mode) {
  if (!Enabled()) return;
  auto known = Bundles.find(name);
  // Only a failed bundle may be loaded again; its record is then reused.
  if (known != Bundles.end() && known->second->Bundle->State != AssetState::Failed) return;
  const auto info = GetBundleInfo(name);
  if (!info) return;
  LoadData data = known == Bundles.end() ? std::make_shared<AssetBundleLoadData>() : known->second;
  data->LoadFromCache = IsBundleCached(name);
  data->LoadMode = mode;
  data->Progress = 0;
  // The callback can't come before this returns: AssetManager calls it from a later LoadingTick,
  // when the record is already in Bundles.
  data->Bundle =
      AssetManager::LoadAsyncBundle(name, info->Url(), info->Sha256Hash, {this, &AssetBundleManager::OnBundleLoaded});
  // Only a manual load raises the count; an automatic one just reads it.
  data->Attempt = mode == AssetBundleLoadMode::Manual ? History.IncreaseNumberOfManualDownloads(name)
                                                      : History.GetNumberOfManualDownloads(name);
  Bundles[name] = data;
  // A retry may come before OnUpdate has taken out the failed record. A second entry would report
  // everything twice.
  if (std::find(PendingBundles.begin(), PendingBundles.end(), data) == PendingBundles.end())
    PendingBundles.push_back(data);
  OnBundleLoadingStarted(*data);
  OnBundleLoadingProgresUpdate(*data);
}

void AssetBundleManager::OnUpdate() {
  // Walks a copy, because records are erased here and listeners may start or unload bundles.
  for (const LoadData& data : std::vector(PendingBundles)) {
    if (data->Bundle->State == AssetState::Loading) {
      data->Progress = data->Bundle->WebRequest.Progress();
      OnBundleLoadingProgresUpdate(*data);
      continue;
    }
    // Taken out before the event, so that a listener can retry at once and have the record stay
    // pending.
    std::erase(PendingBundles, data);
    if (data->Bundle->State == AssetState::Failed) OnBundleLoadingFailed(*data);
  }
}

void AssetBundleManager::OnBundleLoaded(AssetManager::Bundle& bundle) {
  if (!GetBundleInfo(bundle.Name)) {  // a newer grid has dropped it: the next OnUpdate reports the failure
    BlLog::ErrorT("AssetBundleManager", "Bundle info doesn't exist: {0}", bundle.Name);
    bundle.State = AssetState::Failed;
    return;
  }
  auto known = Bundles.find(bundle.Name);
  if (known == Bundles.end()) return;  // locked while it was on its way
  LoadData data = known->second;
  // OnUpdate reports progress only while the bundle is loading, so the final step to 1 is sent
  // from here.
  data->Progress = 1;
  OnBundleLoadingProgresUpdate(*data);
  OnBundleLoadingSucceeded(*data);
}

void AssetBundleManager::UnloadBundle(const std::string& name) {
  auto known = Bundles.find(name);
  if (known == Bundles.end()) return;
  AssetManager::UnloadBundle(known->second->Bundle);
  std::erase(PendingBundles, known->second);
  // Comes last, as the lines above still use the record through the iterator.
  Bundles.erase(known);
}

void AssetBundleManager::SaveUnlockedNames() {
  UserPrefs::SetCollection(UnlockedBundleNamesKey, UnlockedBundleNames);
  UserPrefs::Save();
}

void AssetBundleManager::UnlockBundle(const std::string& name) {
  // Keeps each name in the list once, so that a single erase in LockBundle is matched by one
  // unlock.
  if (!Enabled() || IsBundleUnlocked(name)) return;
  UnlockedBundleNames.push_back(name);
  SaveUnlockedNames();
}

void AssetBundleManager::LockBundle(const std::string& name) {
  // A name that wasn't unlocked ends here: nothing is saved, and a bundle loaded under it stays
  // loaded.
  if (!Enabled() || std::erase(UnlockedBundleNames, name) == 0) return;
  SaveUnlockedNames();
  UnloadBundle(name);
}

void AssetBundleManager::MarkBundleAsInvalid(const std::string& name) {
  // Locking unloads the bundle before its cached copies go. They are deleted even if it wasn't
  // unlocked.
  LockBundle(name);
  DeleteCachedBundle(name);
}

void AssetBundleManager::DeleteCachedBundle(const std::string& name) { engine::DeleteCachedBundles(name); }

std::shared_ptr<AssetManager::Bundle> AssetBundleManager::GetBundle(const std::string& name) const {
  auto known = Bundles.find(name);
  // The bundle may still be loading or have failed, so callers have to look at its State.
  return Enabled() && known != Bundles.end() ? known->second->Bundle : nullptr;
}

bool AssetBundleManager::IsBundleUnlocked(const std::string& name) const {
  return Enabled() &&
         std::find(UnlockedBundleNames.begin(), UnlockedBundleNames.end(), name) != UnlockedBundleNames.end();
}

bool AssetBundleManager::IsBundleLoaded(const std::string& name) const {
  const auto bundle = GetBundle(name);
  return bundle && bundle->State == AssetState::Loaded;
}

bool AssetBundleManager::IsBundleCached(const std::string& name) const {
  // The lookup includes the hash from the grid, so the answer can change when a new grid arrives.
  // A name the grid lacks counts as not cached.
  const auto info = GetBundleInfo(name);
  return info && engine::IsBundleCached(info->Url(), info->Sha256Hash, name);
}

}  // namespace game

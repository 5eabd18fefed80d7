/*
 * Ties worlds to the asset bundles they come from: it starts and stops bundle loads for a world
 * and turns the bundle manager's events into events about worlds. Init has to run first, since it
 * stores both managers and subscribes the handlers. LoadingBundles holds the names of the world
 * bundles under way; OnStarted adds to it, and success, failure or UnloadWorld takes the name out.
 * Worlds read from disk need no bundle and count as downloaded and cached.
 */
#include "data/assets/world_loader.h"

#include <algorithm>

#include "data/assets/worlds_manager.h"

namespace game {

CLASS(WorldsData);
CLASS(WorldsManager);

void WorldsData::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("Worlds", Worlds);
}

void WorldsManager::Describe(engine::Fields& f) {
  Component::Describe(f);
  f.Optional("WorldsData", worldsData);
}

void WorldLoader::Init(AssetBundleManager& bundles, WorldsManager& worlds) {
  bundles_ = bundles;
  worlds_ = worlds;
  bundles.OnBundleLoadingStarted.Add(this, &WorldLoader::OnStarted);
  bundles.OnBundleLoadingProgresUpdate.Add(this, &WorldLoader::OnProgress);
  bundles.OnBundleLoadingSucceeded.Add(this, &WorldLoader::OnSucceeded);
  bundles.OnBundleLoadingFailed.Add(this, &WorldLoader::OnFailed);
}

// A world is read from disk when it names no bundle or when bundles are switched off as a whole,
// even if it does name one.
WorldLoader::LoadMode WorldLoader::GetWorldLoadMode(const AssetWorldData& world) {
  return world.AssetBundleName.empty() || !AssetBundleManager::Enabled() ? LoadMode::Disk : LoadMode::AssetBundle;
}

void WorldLoader::DownloadWorld(const AssetWorldData& world, AssetBundleLoadMode mode) {
  if (GetWorldLoadMode(world) == LoadMode::Disk) return;
  // Lifts the lock that UnloadWorld sets, before the load is asked for.
  bundles_->UnlockBundle(world.AssetBundleName);
  bundles_->LoadBundleAsync(world.AssetBundleName, mode);
}

void WorldLoader::UnloadWorld(const AssetWorldData& world) {
  if (GetWorldLoadMode(world) == LoadMode::Disk) return;
  bundles_->LockBundle(world.AssetBundleName);
  std::erase(LoadingBundles, world.AssetBundleName);  // a download that is cut off reports nothing
}

bool WorldLoader::IsWorldDownloaded(const AssetWorldData& world) const {
  return GetWorldLoadMode(world) == LoadMode::Disk || bundles_->IsBundleLoaded(world.AssetBundleName);
}

bool WorldLoader::IsWorldCached(const AssetWorldData& world) const {
  return GetWorldLoadMode(world) == LoadMode::Disk || bundles_->IsBundleCached(world.AssetBundleName);
}

bool WorldLoader::IsDownloadingWorld(const AssetWorldData& world) const {
  return std::find(LoadingBundles.begin(), LoadingBundles.end(), world.AssetBundleName) != LoadingBundles.end();
}

// Null when there is no world list or the bundle belongs to no world; the handlers then raise no
// event. If several worlds share a bundle, the first in the list stands for all of them.
const AssetWorldData* WorldLoader::GetWorldDataForBundle(const AssetBundleLoadData& load) const {
  if (!worlds_->worldsData) return nullptr;
  for (const AssetWorldData& world : worlds_->worldsData->Worlds)
    if (world.AssetBundleName == load.Bundle->Name) return &world;
  return nullptr;
}

void WorldLoader::OnStarted(const AssetBundleLoadData& load) {
  const AssetWorldData* world = GetWorldDataForBundle(load);
  // The check keeps a bundle whose start is reported twice from being listed twice.
  if (world && !IsDownloadingWorld(*world)) LoadingBundles.push_back(load.Bundle->Name);
}

void WorldLoader::OnProgress(const AssetBundleLoadData& load) {
  if (const AssetWorldData* world = GetWorldDataForBundle(load)) OnProgressUpdated(*world, load.Progress);
}

void WorldLoader::OnSucceeded(const AssetBundleLoadData& load) {
  // The name goes before the event is raised, so a listener that asks IsDownloadingWorld already
  // gets false.
  std::erase(LoadingBundles, load.Bundle->Name);
  if (const AssetWorldData* world = GetWorldDataForBundle(load)) OnWorldLoadingSucceeded(*world);
}

void WorldLoader::OnFailed(const AssetBundleLoadData& load) {
  // Erasing after the event instead would strike off a download that a listener has just started
  // again.
  std::erase(LoadingBundles, load.Bundle->Name);
  if (const AssetWorldData* world = GetWorldDataForBundle(load)) OnWorldLoadingFailed(*world);
}

}  // namespace game

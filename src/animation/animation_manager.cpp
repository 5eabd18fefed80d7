/*
 * Shares animation clips by path, with one record for each path and one cache for each root. A
 * load finds or creates the record, marks it through BeginLoad and gives the returned callback to
 * AssetManager, which delivers the clip to OnLoaded. Unload clears the record's flags and clip but
 * leaves it in the map, so a later load fills the same one.
 */
#include "animation/animation_manager.h"

#include "engine/objects/per_root.h"
#include "engine/objects/time.h"
#include "foundation/logging/bl_log.h"

namespace game {

namespace {

constexpr float kUnloadEvery = 1;  // seconds

struct ClipCache {
  // The transparent comparison lets find() take a string_view without building a string.
  std::map<std::string, AnimationClipInfo, std::less<>> records;
  float sinceUnload = 0;
};
engine::PerRoot<ClipCache> cache;

AnimationClipInfo& RecordOf(const std::string& path) {
  auto [place, isNew] = cache->records.try_emplace(path);
  if (isNew) place->second.Path = path;
  return place->second;
}

const engine::ClassInfo& ClipClass() { return engine::ClassOf<engine::AnimationClip>(); }

}  // namespace

bool AnimationClipInfo::CanUnload() const {
  // With a timeout of 15 and a last use at 100, this turns true just after 115.
  return IsLoaded() && UsedTimeout > 0 && engine::Time::Seconds() - LastUsedTime > double(UsedTimeout);
}

void AnimationClipInfo::SetUsed() { LastUsedTime = engine::Time::Seconds(); }

AssetManager::OnAssetLoaded AnimationClipInfo::BeginLoad(float timeout) {
  // Both flags must be up before the loader gets the callback, because OnLoaded ignores an asset
  // while loading_ is false.
  requested_ = loading_ = true;
  UsedTimeout = timeout;
  SetUsed();
  return {this, &AnimationClipInfo::OnLoaded};
}

void AnimationClipInfo::OnLoaded(AssetManager::Asset& asset) {
  if (!std::exchange(loading_, false)) return;  // it was unloaded on its way
  // An asset of another type gives null, and the record then counts as loaded without a clip.
  Clip = dynamic_cast<engine::AnimationClip*>(asset.AssetObject.Get());
  if (Clip) ClipName = Clip->Name();
}

AnimationClipInfo* AnimationManager::FindAnimationClipInfo(std::string_view path) {
  auto found = cache->records.find(path);
  return found != cache->records.end() && found->second.requested_ ? &found->second : nullptr;
}

AnimationClipInfo& AnimationManager::LoadFromResources(const std::string& path, float timeout) {
  AnimationClipInfo& info = RecordOf(path);
  if (info.requested_) return info;
  AssetManager::LoadAssetFromResources(path, ClipClass(), info.BeginLoad(timeout));
  if (!info.Clip) BlLog::ErrorT("AnimationManager", "LoadFromResources {0} failed", path);
  return info;
}

AnimationClipInfo& AnimationManager::LoadAsyncFromResources(const std::string& path, float timeout) {
  AnimationClipInfo& info = RecordOf(path);
  if (!info.requested_) AssetManager::LoadAsyncAssetFromResources(path, ClipClass(), info.BeginLoad(timeout));
  return info;
}

AnimationClipInfo& AnimationManager::LoadFromBundle(const Bundle& bundle, const std::string& path, float timeout) {
  AnimationClipInfo& info = RecordOf(path);
  // Unlike the other loads, this one also goes ahead while an earlier request is under way, and
  // its timeout replaces the earlier one. The callback that arrives first fills the record and the
  // later one is dropped.
  if (!info.IsLoaded()) AssetManager::LoadAssetFromBundle(bundle, path, ClipClass(), info.BeginLoad(timeout));
  return info;
}

AnimationClipInfo& AnimationManager::LoadAsyncFromBundle(const Bundle& bundle, const std::string& path, float timeout) {
  AnimationClipInfo& info = RecordOf(path);
  if (!info.requested_) AssetManager::LoadAsyncAssetFromBundle(bundle, path, ClipClass(), info.BeginLoad(timeout));
  return info;
}

void AnimationManager::Unload(const std::string& path) {
  AnimationClipInfo* info = FindAnimationClipInfo(path);
  if (!info) return;
  info->requested_ = info->loading_ = false;
  info->Clip = nullptr;
  AssetManager::UnloadAsset(path);
}

void AnimationManager::UnloadAll() {
  // Unload never erases a record, so the loop's iterator stays valid. Records that are still
  // loading are passed over.
  for (auto& [path, info] : cache->records)
    if (info.IsLoaded()) Unload(path);
}

void AnimationManager::UnloadTick() {
  cache->sinceUnload += engine::Time::Delta();
  if (cache->sinceUnload <= kUnloadEvery) return;
  // The excess is dropped: frames of 0.4 seconds reach 1.2 on the third, and counting starts again
  // from 0, not 0.2.
  cache->sinceUnload = 0;
  for (auto& [path, info] : cache->records)
    if (info.CanUnload()) Unload(path);
}

}  // namespace game

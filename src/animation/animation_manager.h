#pragma once
#include <limits>
#include <string>

#include "data/assets/asset_manager.h"
#include "engine/clips/animation_clip.h"

namespace game {

// A clip in the cache, with what decides when it may be unloaded. The record itself stays as long as the root, so a
// pointer to it is safe to keep; unloading takes only its clip.
class AnimationClipInfo : public engine::Object {
 public:
  bool IsLoaded() const { return requested_ && !loading_; }  // also when the clip turned out to be missing
  bool CanUnload() const;
  void SetUsed();

  std::string Path;      // under which it was asked for
  std::string ClipName;  // the clip's own
  engine::Ref<engine::AnimationClip> Clip;
  double LastUsedTime = 0;  // scaled seconds since the start
  float UsedTimeout = 0;    // idle seconds after which it may be unloaded; 0 or less: never

 private:
  friend struct AnimationManager;
  AssetManager::OnAssetLoaded BeginLoad(float timeout);
  void OnLoaded(AssetManager::Asset& asset);

  bool requested_ = false, loading_ = false;
};

// The clips of all state machines, by path. A second request for a path returns the first one's record and keeps its
// timeout. Unused in this edition.
struct AnimationManager {
  using Bundle = std::shared_ptr<AssetManager::Bundle>;
  static constexpr float kForever = std::numeric_limits<float>::max();

  static AnimationClipInfo* FindAnimationClipInfo(std::string_view path);
  static AnimationClipInfo& LoadFromResources(const std::string& path, float timeout);  // logs an error without a clip
  static AnimationClipInfo& LoadAsyncFromResources(const std::string& path, float timeout);
  static AnimationClipInfo& LoadFromBundle(const Bundle& bundle, const std::string& path, float timeout);
  static AnimationClipInfo& LoadAsyncFromBundle(const Bundle& bundle, const std::string& path, float timeout);

  static void Unload(const std::string& path);
  static void UnloadAll();
  static void UnloadTick();  // called every frame, it unloads what has been idle for too long, once a second
};

}  // namespace game

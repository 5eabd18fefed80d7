#pragma once
#include <memory>
#include <string>

#include "data/enums.h"
#include "engine/content/bundle.h"
#include "engine/objects/delegate.h"
#include "engine/platform/http.h"

namespace game {

// Assets by name, each loaded once and shared: from the game's content, from a bundle, or a picture from anywhere.
// Loads finish at once, or wait in a queue that LoadingTick works off, one at a time. This edition only loads at once;
// whoever queues something calls LoadingTick every frame. Main thread only.
class AssetManager {
 public:
  struct Bundle {
    std::string Name;
    AssetState State = AssetState::Invalid;
    engine::BundleRequest WebRequest;             // while it is on its way
    std::shared_ptr<engine::Bundle> AssetBundle;  // once loaded
    engine::Event<Bundle&> BundleLoaded;
  };
  struct Asset {
    std::string Name;
    engine::Ref<engine::Object> AssetObject;
    const engine::ClassInfo* Type = nullptr;  // null for a picture
    std::shared_ptr<Bundle> bundle;           // null for the game's own content
    AssetState State = AssetState::Invalid;
    engine::Event<Asset&> AssetLoaded;  // also when it failed: look at State
  };
  using OnAssetLoaded = engine::Delegate<void(Asset&)>;
  using OnBundleLoaded = engine::Delegate<void(Bundle&)>;
  using ClassInfo = engine::ClassInfo;

  static std::shared_ptr<Asset> LoadAssetFromResources(const std::string& name, const ClassInfo& type,
                                                       const OnAssetLoaded& done = {});
  static std::shared_ptr<Asset> LoadAsyncAssetFromResources(const std::string& name, const ClassInfo& type,
                                                            const OnAssetLoaded& done);
  static std::shared_ptr<Asset> LoadAssetFromBundle(const std::shared_ptr<Bundle>& bundle, const std::string& name,
                                                    const ClassInfo& type, const OnAssetLoaded& done = {});
  static std::shared_ptr<Asset> LoadAsyncAssetFromBundle(const std::shared_ptr<Bundle>& bundle, const std::string& name,
                                                         const ClassInfo& type, const OnAssetLoaded& done);
  static std::shared_ptr<Asset> LoadImage(const std::string& name,
                                          const OnAssetLoaded& done);  // an address, or a file that came with the game
  // Only the authoring tool has these: it throws, and the entry stays Invalid.
  static std::shared_ptr<Asset> LoadAssetFromEditorResources(const std::string& name, const ClassInfo& type,
                                                             const OnAssetLoaded& done = {});
  static std::shared_ptr<Asset> FindAsset(const std::string& name);
  // Its entry becomes Invalid; clips and textures drop what they can read again. False when it isn't there.
  static bool UnloadAsset(const std::string& name);
  static bool UnloadAsset(const Asset& asset) { return UnloadAsset(asset.Name); }
  static void StopLoadAsyncAsset(Asset& asset);
  static size_t ActiveAssetsCount();

  // Without an address it lies beside the game. A version that was loaded once comes from the cache.
  static std::shared_ptr<Bundle> LoadAsyncBundle(const std::string& name, const std::string& address,
                                                 const std::string& version, const OnBundleLoaded& done);
  static std::shared_ptr<Bundle> LoadBundle(const std::string& name, const OnBundleLoaded& done);  // null when missing
  static void UnloadBundle(const std::shared_ptr<Bundle>& bundle);

  // An overlay with the counts and the loaded assets. Whoever switches it on calls DrawDebugInfo every frame.
  static void SetDebugInfo(bool on);
  static void DrawDebugInfo();

  static bool isAsyncLoading();
  static void LoadingTick();

  static std::string GetStreamingAssetPath(const std::string& path);
  static std::string GetBundleAssetName(const std::string& name) { return name.substr(name.rfind('/') + 1); }
  static std::string GetAssetNameFromPath(std::string path);  // "Content/Resources/a/b.png" is "a/b"

 private:
  struct Tables;
  static Tables& All();
  static std::shared_ptr<Asset> Prepare(const std::string& name, const ClassInfo* type, std::shared_ptr<Bundle> bundle,
                                        const OnAssetLoaded& done, bool queued);
  static std::shared_ptr<Asset> Register(const std::string& name, const ClassInfo* type, std::shared_ptr<Bundle> bundle,
                                         const OnAssetLoaded& done);
  static std::string DebugText();
  static void Load(Asset& asset);
  static void Finish(Asset& asset, engine::Object* object);
};

}  // namespace game

/*
 * Loads assets by name from the resources, from bundles or, for pictures, by address, and keeps
 * one record per name until it is unloaded. Prepare answers from a loaded record, loads at once or
 * queues the request; Finish then stores the result and tells the listeners. Bundles have their
 * own records, opened directly or through a request. LoadingTick drives whatever is asynchronous,
 * so it has to be called repeatedly while isAsyncLoading is true. The shared state lies in Tables.
 */
#include "data/assets/asset_manager.h"

#include <algorithm>
#include <stdexcept>

#include "engine/clips/animation_clip.h"
#include "engine/content/template_reader.h"
#include "engine/drawing/texture.h"
#include "engine/interface/text.h"
#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"
#include "engine/storage/files.h"
#include "engine/text/format.h"
#include "engine/text/json.h"

namespace game {

using engine::Object;

// Assets owns the records, while the queue and picture hold bare pointers to them. A record
// therefore has to leave both before it is dropped, which StopLoadAsyncAsset sees to.
struct AssetManager::Tables {
  std::map<std::string, std::shared_ptr<Asset>> Assets;
  std::vector<std::shared_ptr<Bundle>> Bundles;
  std::vector<std::shared_ptr<Bundle>> AsyncBundles;  // those that are still loading
  std::vector<Asset*> AsyncQueueAssets;
  Asset* picture = nullptr;  // the one load that takes several frames
  engine::HttpCall download;
  // Owns the objects read from bundles; the records merely refer to them, and UnloadAsset destroys
  // them here.
  std::vector<std::unique_ptr<Object>> fromBundles;
  engine::OwnedAssets parts;
  engine::Ref<engine::SceneObject> debugOverlay;
};

AssetManager::Tables& AssetManager::All() {
  static engine::PerRoot<Tables> tables;
  return *tables;
}

std::string AssetManager::GetStreamingAssetPath(const std::string& path) {
  return engine::AppFolders().content + "/" + path;
}

// Cuts the extension and every occurrence of the folder: Content/Resources/ui/hero.png becomes
// ui/hero. The path needs a dot, because erase throws when rfind finds none.
std::string AssetManager::GetAssetNameFromPath(std::string path) {
  constexpr std::string_view kFolder = "Content/Resources/";
  path.erase(path.rfind('.'));
  for (size_t at = path.find(kFolder); at != path.npos; at = path.find(kFolder, at)) path.erase(at, kFolder.size());
  return path;
}

void AssetManager::SetDebugInfo(bool on) {
  // An overlay that is already there goes first, so switching on twice still leaves one.
  engine::Destroy(std::exchange(All().debugOverlay, nullptr));
  if (on)
    All().debugOverlay = engine::Instantiate(*engine::Resources::Load<engine::SceneObject>("widgets/asset_debug"));
}

void AssetManager::DrawDebugInfo() {
  if (auto& overlay = All().debugOverlay) overlay->GetBelow<engine::Text>()->SetText(DebugText());
}

std::string AssetManager::DebugText() {
  const Tables& all = All();
  // The colour tag opened at the end of this text is closed in the return below.
  std::string text =
      engine::Format("ASSET DEBUG\nActiveAssets:{0}\nAsyncActiveItems:{1}\nAsyncQueueAssets:{2}\n<color=#FFFF00>",
                     all.Assets.size(), all.picture ? 1 : 0, all.AsyncQueueAssets.size());
  int number = 0;
  for (auto& [name, asset] : all.Assets)
    if (asset->State == AssetState::Loaded) text += engine::Format("{0}: {1}\n", number++, name);
  return text + "</color>";
}

std::shared_ptr<AssetManager::Asset> AssetManager::Prepare(const std::string& name, const ClassInfo* type,
                                                           std::shared_ptr<Bundle> bundle, const OnAssetLoaded& done,
                                                           bool queued) {
  std::shared_ptr<Asset> asset = FindAsset(name);
  // The state alone doesn't suffice: a record whose object is gone is loaded anew.
  if (asset && asset->State == AssetState::Loaded && asset->AssetObject) {
    // Earlier listeners have had their call, so only the new one is told. That happens before this
    // returns, even for a request that asked to be queued.
    asset->AssetLoaded.Clear();
    if (done) asset->AssetLoaded.Add(done);
    asset->AssetLoaded(*asset);
    return asset;
  }
  asset = Register(name, type, std::move(bundle), done);
  if (queued)
    All().AsyncQueueAssets.push_back(asset.get());
  else
    Load(*asset);
  return asset;
}

std::shared_ptr<AssetManager::Asset> AssetManager::Register(const std::string& name, const ClassInfo* type,
                                                            std::shared_ptr<Bundle> bundle, const OnAssetLoaded& done) {
  // The brackets create an empty slot for a new name. A known record is reused with its listeners,
  // so those still waiting for the earlier load hear of this one, and it is first taken out of the
  // queue so that it can't stand there twice.
  std::shared_ptr<Asset>& asset = All().Assets[name];
  if (asset)
    StopLoadAsyncAsset(*asset);
  else
    asset = std::make_shared<Asset>();
  asset->Name = name;
  asset->Type = type;
  asset->bundle = std::move(bundle);
  if (done) asset->AssetLoaded.Add(done);
  return asset;
}

std::shared_ptr<AssetManager::Asset> AssetManager::LoadAssetFromEditorResources(const std::string& name,
                                                                                const ClassInfo& type,
                                                                                const OnAssetLoaded& done) {
  Register(name, &type, nullptr, done);
  throw std::logic_error("Can't use LoadAssetFromEditorResources in non-editor mode!");
}

std::shared_ptr<AssetManager::Asset> AssetManager::LoadAssetFromResources(const std::string& name,
                                                                          const ClassInfo& type,
                                                                          const OnAssetLoaded& done) {
  return Prepare(name, &type, nullptr, done, false);
}
std::shared_ptr<AssetManager::Asset> AssetManager::LoadAsyncAssetFromResources(const std::string& name,
                                                                               const ClassInfo& type,
                                                                               const OnAssetLoaded& done) {
  return Prepare(name, &type, nullptr, done, true);
}
std::shared_ptr<AssetManager::Asset> AssetManager::LoadAssetFromBundle(const std::shared_ptr<Bundle>& bundle,
                                                                       const std::string& name, const ClassInfo& type,
                                                                       const OnAssetLoaded& done) {
  return Prepare(name, &type, bundle, done, false);
}
std::shared_ptr<AssetManager::Asset> AssetManager::LoadAsyncAssetFromBundle(const std::shared_ptr<Bundle>& bundle,
                                                                            const std::string& name,
                                                                            const ClassInfo& type,
                                                                            const OnAssetLoaded& done) {
  return Prepare(name, &type, bundle, done, true);
}
std::shared_ptr<AssetManager::Asset> AssetManager::LoadImage(const std::string& name, const OnAssetLoaded& done) {
  // A name with a colon is taken as a full address, any other as a path in the content folder. The
  // null type marks the request as a picture for LoadingTick; it is always queued, since Load
  // needs a type.
  return Prepare(name.find(':') == name.npos ? GetStreamingAssetPath(name) : name, nullptr, nullptr, done, true);
}

void AssetManager::Load(Asset& asset) {
  // Without a bundle the resources supply the object directly.
  if (!asset.bundle) return Finish(asset, engine::Resources::Load(asset.Name, *asset.Type));
  std::string file = GetBundleAssetName(asset.Name) + ".json";
  // A bundle that isn't open and a file that isn't in it both leave the text empty, and the asset
  // ends as failed.
  auto text = asset.bundle->AssetBundle ? asset.bundle->AssetBundle->Read(file) : std::nullopt;
  std::unique_ptr<Object> object;
  try {
    if (text) {
      engine::Json document = engine::Json::Parse(*text);
      // Compares the addresses of the class descriptions. Scene objects are whole trees and go
      // through the template reader, other types through the asset reader.
      bool isTree = asset.Type == &engine::ClassOf<engine::SceneObject>();
      if (isTree)
        object = ReadTemplate(document, file, All().parts);
      else
        object = ReadAsset(document, file, *asset.Type, All().parts);
    }
  } catch (const engine::JsonError& error) {
    // A malformed document is reported with its line and then counts as a failed load; the
    // exception doesn't reach the caller.
    engine::ReportContent(asset.bundle->Name + "/" + file, error.line, "", error.what());
  }
  // Taken before the move below, which leaves the owning pointer empty.
  Object* loaded = object.get();
  if (object) All().fromBundles.push_back(std::move(object));
  Finish(asset, loaded);
}

void AssetManager::Finish(Asset& asset, Object* object) {
  const auto keep = FindAsset(asset.Name);  // a listener may unload it
  // Object and state are set before the listeners run, because they are handed the record and read
  // both from it.
  asset.AssetObject = object;
  asset.State = object ? AssetState::Loaded : AssetState::Failed;
  asset.AssetLoaded(asset);
}

std::shared_ptr<AssetManager::Asset> AssetManager::FindAsset(const std::string& name) {
  auto found = All().Assets.find(name);
  return found == All().Assets.end() ? nullptr : found->second;
}

size_t AssetManager::ActiveAssetsCount() { return All().Assets.size(); }

// Afterwards neither the queue nor the running download refers to the record. The download is
// cancelled only if it belongs to this asset.
void AssetManager::StopLoadAsyncAsset(Asset& asset) {
  Tables& all = All();
  std::erase(all.AsyncQueueAssets, &asset);
  if (all.picture != &asset) return;
  all.download.Cancel();
  all.picture = nullptr;
}

bool AssetManager::UnloadAsset(const std::string& name) {
  // This copy keeps the record alive after it has left the table, for the steps below.
  const std::shared_ptr<Asset> asset = FindAsset(name);
  if (!asset) return false;
  StopLoadAsyncAsset(*asset);
  All().Assets.erase(name);
  Object* object = asset->AssetObject.Get();
  if (asset->bundle) {
    // Objects from bundles are owned by the tables, so this destroys the object itself.
    std::erase_if(All().fromBundles, [object](auto& owned) { return owned.get() == object; });
  } else if (dynamic_cast<engine::AnimationClip*>(object) || dynamic_cast<engine::Texture*>(object)) {
    static_cast<engine::Asset*>(object)->Unload();  // templates may still name it, so the object stays
  }
  // Callers may still hold the record; they now find it empty and Invalid.
  asset->AssetObject = nullptr;
  asset->Type = nullptr;
  asset->bundle = nullptr;
  asset->State = AssetState::Invalid;
  return true;
}

std::shared_ptr<AssetManager::Bundle> AssetManager::LoadAsyncBundle(const std::string& name, const std::string& address,
                                                                    const std::string& version,
                                                                    const OnBundleLoaded& done) {
  Tables& all = All();
  auto found = std::find_if(all.Bundles.begin(), all.Bundles.end(), [&](auto& one) { return one->Name == name; });
  // A known name keeps its bundle object, so those who hold it from an earlier attempt follow the
  // new one.
  std::shared_ptr<Bundle> bundle = found == all.Bundles.end() ? std::make_shared<Bundle>() : *found;
  if (found == all.Bundles.end()) all.Bundles.push_back(bundle);
  bundle->Name = name;
  // An empty address means the file of that name in the content folder.
  bundle->WebRequest = engine::RequestBundle(address.empty() ? GetStreamingAssetPath(name) : address, version, name);
  bundle->State = AssetState::Loading;
  // Removed before it is added, so that a retry with the same listener calls it once.
  bundle->BundleLoaded.Remove(done);
  if (done) bundle->BundleLoaded.Add(done);
  // In the same way a bundle that is still loading is listed only once.
  std::erase(all.AsyncBundles, bundle);
  all.AsyncBundles.push_back(bundle);
  return bundle;
}

std::shared_ptr<AssetManager::Bundle> AssetManager::LoadBundle(const std::string& name, const OnBundleLoaded& done) {
  Tables& all = All();
  for (auto& known : all.Bundles) {
    if (known->Name != name) continue;
    // A known bundle is returned in whatever state it is, perhaps still loading. The listener
    // joins only if the bundle isn't loaded; for a loaded one it isn't called.
    if (done && known->State != AssetState::Loaded) known->BundleLoaded.Add(done);
    return known;
  }
  auto bundle = std::make_shared<Bundle>();
  bundle->Name = name;
  bundle->AssetBundle = engine::Bundle::Open(GetStreamingAssetPath(name));
  // Nothing has been registered yet, so a later call tries to open the file again.
  if (!bundle->AssetBundle) return nullptr;
  bundle->State = AssetState::Loaded;
  all.Bundles.push_back(bundle);
  if (done) done(*bundle);
  return bundle;
}

void AssetManager::UnloadBundle(const std::shared_ptr<Bundle>& bundle) {
  Tables& all = All();
  if (bundle->State == AssetState::Loading) bundle->WebRequest.Cancel();
  // The names are gathered first, because UnloadAsset erases from Assets and would invalidate the
  // iterator of a loop over it.
  std::vector<std::string> loaded;
  for (auto& [name, asset] : all.Assets)
    if (asset->bundle == bundle) loaded.push_back(name);
  for (const std::string& name : loaded) UnloadAsset(name);
  bundle->WebRequest = {};
  bundle->AssetBundle = nullptr;
  bundle->State = AssetState::Invalid;
  std::erase(all.Bundles, bundle);
  std::erase(all.AsyncBundles, bundle);
}

bool AssetManager::isAsyncLoading() {
  const Tables& all = All();
  return all.picture || !all.AsyncQueueAssets.empty() || !all.AsyncBundles.empty();
}

void AssetManager::LoadingTick() {
  Tables& all = All();
  // The index moves on only past a bundle that stays; after an erase the next one has slid into
  // its place.
  for (size_t i = 0; i < all.AsyncBundles.size();) {
    std::shared_ptr<Bundle> bundle = all.AsyncBundles[i];
    if (!bundle->WebRequest.Done()) {
      ++i;
      continue;
    }
    // The list, the state and the request are settled before the listeners run, so a load that a
    // listener starts for the same bundle isn't overwritten.
    all.AsyncBundles.erase(all.AsyncBundles.begin() + long(i));
    bundle->AssetBundle = bundle->WebRequest.Result();
    bundle->State = bundle->AssetBundle ? AssetState::Loaded : AssetState::Failed;
    bundle->WebRequest = {};
    // A failure calls no listener. It shows only in the State, which AssetBundleManager::OnUpdate
    // polls.
    if (bundle->AssetBundle) bundle->BundleLoaded(*bundle);
  }

  if (all.picture && all.download.Done()) {
    // Cleared before Finish, so that a listener which unloads this asset doesn't find it still
    // downloading.
    Asset& asset = *std::exchange(all.picture, nullptr);
    engine::Texture& texture = engine::NewAsset<engine::Texture>();
    // The picture has to arrive and also to decode; if either fails, the new texture is destroyed
    // and the asset ends as failed.
    bool good = all.download.Response().Ok() && texture.LoadImage(all.download.Response().body);
    if (!good) engine::Destroy(&texture);
    Finish(asset, good ? &texture : nullptr);
  }
  // One picture at a time, and the queue keeps its order: while one downloads, the assets behind
  // it wait, even those that need no network.
  if (all.picture || all.AsyncQueueAssets.empty()) return;
  Asset& next = *all.AsyncQueueAssets.front();
  // Leaves the queue before it loads, since listeners may add to the queue or erase from it. Each
  // call takes one asset at most.
  all.AsyncQueueAssets.erase(all.AsyncQueueAssets.begin());
  // An asset with a type is finished within this call. A picture is only started here and gets
  // picked up above in a later one.
  if (next.Type) return Load(next);
  all.picture = &next;
  all.download = engine::StartHttp({.url = next.Name});
}

}  // namespace game

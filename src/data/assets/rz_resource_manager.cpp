/*
 * Joins a root folder, a module and a name into a content path and fetches the object through one
 * cache shared by all kinds. The named loaders build the path and pick the type, while the private
 * Load does the fetching and checks the type.
 */
#include "data/assets/rz_resource_manager.h"

#include "engine/drawing/texture.h"
#include "engine/interface/sprite.h"
#include "engine/platform/log.h"

namespace game {

using engine::SceneObject;

namespace {

std::string JoinedPath(std::string_view root, std::string_view module, std::string_view name) {
  std::string path(root);
  return path.append("/").append(module).append("/").append(name);
}

}  // namespace

engine::Object* RZResourceManager::Load(std::string_view path, const engine::ClassInfo& type) {
  auto known = m_CachedAssets.find(path);
  if (known == m_CachedAssets.end()) {
    known = m_CachedAssets.emplace(path, engine::AnyRef(engine::Resources::Load(path, type))).first;
  }
  engine::Object* object = known->second.Get();
  // The cache is keyed by path alone, so the entry may be of another kind than the one wanted.
  // This check is what makes the static_cast in the public template valid.
  return object && object->Class().IsA(type) ? object : nullptr;
}

engine::Sprite* RZResourceManager::LoadSprite(std::string_view module, std::string_view name) {
  std::string path = JoinedPath("Atlases", module, name);
  auto* sprite = Load<engine::Sprite>(path);
  if (!sprite) engine::LogError("资源不存在：" + path);
  return sprite;
}

// What is cached here is the whole atlas: module "Icon/Buff" loads "Atlases/Icon/Buff", and the
// name is looked up inside it, whereas LoadSprite makes the name part of the path.
engine::Sprite* RZResourceManager::LoadSpriteByAtlases(std::string_view module, std::string_view name) {
  const std::string path = std::string("Atlases/").append(module);
  if (auto* atlas = Load<engine::SpriteAtlas>(path)) return atlas->Find(name);
  engine::LogError("资源不存在：" + path);
  return nullptr;
}

SceneObject* RZResourceManager::LoadUIPrefab(std::string_view module, std::string_view name) {
  return Load<SceneObject>(JoinedPath("Prefabs", module, name));
}

engine::Texture* RZResourceManager::LoadTexture(std::string_view module, std::string_view name) {
  return Load<engine::Texture>(JoinedPath("Texture", module, name));
}

SceneObject* RZResourceManager::LoadEffect(std::string_view name) {
  // Stops an empty name before it becomes the path "Prefabs/Effect/" and takes up a cache entry.
  return name.empty() ? nullptr : Load<SceneObject>(JoinedPath("Prefabs", "Effect", name));
}

}  // namespace game

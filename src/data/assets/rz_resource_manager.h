#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/content/resources.h"
#include "engine/objects/scene_object.h"
#include "foundation/threading/singleton.h"

namespace engine {
class Sprite;
class Texture;
}  // namespace engine

namespace game {

// The interface's pictures and templates by folder and name. A path is looked up once: what was missing stays missing,
// and what was loaded as one kind isn't another, until everything is forgotten.
class RZResourceManager : public Singleton<RZResourceManager> {
 public:
  template <class T>
  T* Load(std::string_view path) {  // T may be a component of a template
    if constexpr (std::is_base_of_v<engine::Component, T>) {
      auto* tree = Load<engine::SceneObject>(path);
      return tree ? tree->Get<T>() : nullptr;
    } else {
      return static_cast<T*>(Load(path, engine::ClassOf<T>()));
    }
  }
  // A missing sprite is an error line; the others are just null.
  engine::Sprite* LoadSprite(std::string_view module, std::string_view name);
  engine::Sprite* LoadSpriteByAtlases(std::string_view module, std::string_view name);  // only a missing atlas is
  engine::SceneObject* LoadUIPrefab(std::string_view module, std::string_view name);
  engine::Texture* LoadTexture(std::string_view module, std::string_view name);
  engine::SceneObject* LoadEffect(std::string_view name);
  void Destroy() { m_CachedAssets.clear(); }

 private:
  struct PathHash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
  };
  engine::Object* Load(std::string_view path, const engine::ClassInfo& type);
  std::unordered_map<std::string, engine::AnyRef, PathHash, std::equal_to<>> m_CachedAssets;
};

}  // namespace game

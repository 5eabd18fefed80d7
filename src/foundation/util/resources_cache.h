#pragma once
// Counts the users of resources by their path, one cache for each kind of resource, and lets go of what nobody uses.
#include <map>
#include <string>
#include <string_view>

#include "engine/content/resources.h"
#include "engine/objects/per_root.h"
#include "foundation/logging/bl_log.h"

namespace game {

template <class T>
class ResourcesCache {
 public:
  struct Resource {
    std::string Path;
    engine::Ref<T> Ref;
    int Count = 0;
  };

  // One more user. Null, with an error line, when there is no such resource.
  static Resource* Load(std::string_view path) {
    Resource* resource = Find(path);
    if (!resource) {
      T* loaded = engine::Resources::Load<T>(path);
      if (!loaded) {
        BlLog::ErrorT("ResourcesCache", "There is no {0} at {1}", engine::ClassOf<T>().Name(), path);
        return nullptr;
      }
      resource = &(*cache_)[std::string(path)];
      *resource = {std::string(path), loaded, 0};
    }
    ++resource->Count;
    return resource;
  }
  // No more users when it is loaded already.
  static Resource* GetOrLoad(std::string_view path) {
    Resource* resource = Find(path);
    return resource ? resource : Load(path);
  }
  static Resource* Find(std::string_view path) {
    auto found = cache_->find(path);
    return found == cache_->end() ? nullptr : &found->second;
  }
  static Resource* Find(const T* object) {
    for (auto& [path, resource] : *cache_) {
      if (resource.Ref == object) return &resource;
    }
    return nullptr;
  }

  // One user less; the last one's leaving frees what the resource holds.
  static void Unload(std::string_view path) { Leave(Find(path)); }
  static void Unload(const T* object) { Leave(Find(object)); }
  static void UnloadAll() {
    for (auto& [path, resource] : *cache_) Free(resource);
    cache_->clear();
  }

 private:
  static void Leave(Resource* resource) {
    if (!resource || --resource->Count > 0) return;
    Free(*resource);
    cache_->erase(cache_->find(resource->Path));
  }
  // Others may still refer to the resource itself, so it only drops what it can read again.
  static void Free(Resource& resource) {
    if (resource.Ref) resource.Ref->Unload();
  }

  static inline engine::PerRoot<std::map<std::string, Resource, std::less<>>> cache_;
};

}  // namespace game

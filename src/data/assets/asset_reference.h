#pragma once
// A resource by its path, loaded when it is first wanted and not kept: an authored field that costs nothing until then.
#include <stdexcept>
#include <string>

#include "engine/content/resources.h"
#include "engine/objects/per_root.h"
#include "foundation/logging/bl_log.h"

namespace game {

struct AssetReference {
  static inline engine::PerRoot<bool> InSceneLoading;  // while it is set, loading a reference is reported as an error
};

template <class T>
struct AssetReferenceT {
  std::string PrefabPath;  // "" for none

  bool IsValid() const { return !PrefabPath.empty(); }
  T* Load() {
    if (loaded_) return loaded_.Get();
    if (*AssetReference::InSceneLoading)
      BlLog::Error("Trying to load resource {0} sync while loading scene!", PrefabPath);
    if (IsValid()) loaded_ = engine::Resources::Load<T>(PrefabPath);
    return loaded_.Get();
  }
  [[noreturn]] void LoadAsync() const {  // this edition loads only at once
    if (*AssetReference::InSceneLoading)
      BlLog::Error("Trying to load resource {0} async while loading scene!", PrefabPath);
    throw std::logic_error("Loading a reference in the background is not implemented.");
  }
  DESCRIBE(PrefabPath)

 private:
  engine::Ref<T> loaded_;
};

}  // namespace game

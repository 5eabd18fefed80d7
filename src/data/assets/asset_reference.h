#pragma once
// A resource by its path, loaded when it is first wanted and not kept: an authored field that costs nothing until then.
#include <string>

#include "engine/content/resources.h"

namespace game {

template <class T>
struct AssetReferenceT {
  std::string PrefabPath;  // "" for none

  bool IsValid() const { return !PrefabPath.empty(); }
  T* Load() {
    if (!loaded_ && IsValid()) loaded_ = engine::Resources::Load<T>(PrefabPath);
    return loaded_.Get();
  }
  DESCRIBE(PrefabPath)

 private:
  engine::Ref<T> loaded_;
};

}  // namespace game

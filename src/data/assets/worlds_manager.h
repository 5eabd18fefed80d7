#pragma once
#include <string>
#include <vector>

#include "data/assets/asset_reference.h"
#include "engine/content/resources.h"
#include "engine/objects/component.h"
#include "engine/objects/scene_object.h"

namespace game {

// Where one world's content lies: with the game, or in a bundle of that name.
struct AssetWorldData {
  AssetReferenceT<engine::SceneObject> Builder;
  std::string AssetBundleName;
  DESCRIBE(Builder, AssetBundleName)
};

class WorldsData : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;
  std::vector<AssetWorldData> Worlds;
};

// Which worlds there are.
class WorldsManager : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init() {}  // nothing to do while every world comes with the game
  engine::Ref<WorldsData> worldsData;
};

}  // namespace game

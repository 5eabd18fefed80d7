#pragma once
#include <string>
#include <vector>

#include "engine/content/resources.h"
#include "home/builder/attraction_catalog.h"

namespace game {

struct RZCameraZoomData {
  engine::Vec3 TargetPoint{0};  // where the camera stands while it is close
  DESCRIBE(TargetPoint)
};

// One attraction, apart from its look. Points are those of the builder's scene while its world is shown.
struct RZAttractionData {
  std::string Name;  // for whoever edits the file
  int WorldIndex = 0;
  int AttractionIndex = 0;
  int LevelsCount = 0;  // its repairs and one: level 0 is the wreck
  engine::Vec3 UpgradeButtonPosition{0};
  std::vector<engine::Vec3> MultiplierVfxOrigins;  // by the level before a repair: where the star sets off
  std::vector<RZCameraZoomData> CameraZoomDatas;   // by the level before a repair
  DESCRIBE(Name, WorldIndex, AttractionIndex, LevelsCount, UpgradeButtonPosition, MultiplierVfxOrigins, CameraZoomDatas)

  int LastLevel() const { return LevelsCount - 1; }
  const RZCameraZoomData* GetCameraZoomDataByAttractionIndex(int level) const;  // null when there is none
  engine::Vec3 GetMultiplierVfxOriginsByAttractionIndex(int level) const;       // zero when there is none
};

// The worlds that can be mended and their attractions: content/town/builder_data.json. Within a world the attractions
// are listed by their index.
class RZBuilderData : public engine::Asset, public AttractionCatalog<RZAttractionData> {
 public:
  void Describe(engine::Fields&) override;
  void OnLoad() override;

  int GetAllAttractionsCount() const { return int(Attractions.size()); }
  std::vector<const RZAttractionData*> GetAttractionDataByWorldIndex(int worldIndex) const;

  // For a world that doesn't exist: an error line and "".
  std::string GetWorldPathByWorldIndex(int worldIndex) const { return EntryOf(WorldPaths, worldIndex); }
  std::string GetHomeWorldPathByWorldIndex(int worldIndex) const { return EntryOf(HomeWorldPaths, worldIndex); }
  std::string GetWorldnameByIndex(int worldIndex) const { return EntryOf(WorldName, worldIndex); }
  std::string GetWorldLockDescriptByIndex(int worldIndex) const { return EntryOf(WorldLock_Des, worldIndex); }

  std::vector<std::string> HomeWorldPaths;  // on the hub
  std::vector<std::string> WorldName;
  std::vector<std::string> WorldLock_Des;  // what a locked world says; each letter "n" begins a new line
  engine::Ref<engine::SceneObject> UpgradeEffect;

 private:
  static std::string EntryOf(const std::vector<std::string>& list, int worldIndex);
};

}  // namespace game

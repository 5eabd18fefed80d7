/*
 * Looks up the points, attractions and texts of the builder's worlds by index. An index outside a
 * list gives null, zero or something empty, so callers must be ready for that. OnLoad reports a
 * broken numbering but leaves the data as it is.
 */
#include "home/builder/rz_builder_data.h"

#include <map>

#include "engine/content/origins.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/bl_log.h"

namespace game {

CLASS(RZBuilderData);

const RZCameraZoomData* RZAttractionData::GetCameraZoomDataByAttractionIndex(int level) const {
  return level >= 0 && level < std::ssize(CameraZoomDatas) ? &CameraZoomDatas[size_t(level)] : nullptr;
}

engine::Vec3 RZAttractionData::GetMultiplierVfxOriginsByAttractionIndex(int level) const {
  return level >= 0 && level < std::ssize(MultiplierVfxOrigins) ? MultiplierVfxOrigins[size_t(level)] : engine::Vec3(0);
}

void RZBuilderData::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("WorldPaths", WorldPaths)("HomeWorldPaths", HomeWorldPaths)("WorldName", WorldName);
  f("Attractions", Attractions)("UpgradeEffect", UpgradeEffect)("WorldLock_Des", WorldLock_Des);
}

void RZBuilderData::OnLoad() {
  // The count of a world not met before starts at 0, so worlds may be mixed in the list. Indices
  // 0, 1 in one world pass; with 0, 2 the second is reported, because 1 was due.
  std::map<int, int> countByWorld;
  for (const RZAttractionData& attraction : Attractions) {
    if (attraction.AttractionIndex != countByWorld[attraction.WorldIndex]++ || attraction.LevelsCount < 1)
      engine::ReportContent(*this, attraction.Name, attraction.Name,
                            "a world's attractions are numbered from 0 on, and have levels");
  }
}

// The pointers lead into Attractions and hold only until that list changes.
std::vector<const RZAttractionData*> RZBuilderData::GetAttractionDataByWorldIndex(int worldIndex) const {
  std::vector<const RZAttractionData*> found;
  for (const RZAttractionData& attraction : Attractions) {
    if (attraction.WorldIndex == worldIndex) found.push_back(&attraction);
  }
  return found;
}

std::string RZBuilderData::EntryOf(const std::vector<std::string>& list, int worldIndex) {
  if (worldIndex >= 0 && worldIndex < std::ssize(list)) return list[size_t(worldIndex)];
  BlLog::ErrorT("BuilderData", "{0}世界不存在", worldIndex);
  return {};
}

}  // namespace game

#include "app/scripting/things_met.h"

#include "runner/core/runner_controller.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/core/streaming/placeable_data.h"
#include "runner/track/placeable_object.h"
#include "runner/track/random_object.h"

namespace game {

namespace {
const std::string kFolder = "track/things";
}

void ThingsMet::Look(const RunnerController& run) {
  for (auto& object : run.NearObstacles) templates_.insert(object->Name());
  if (!run.ActiveLevelBlockBehaviour || !run.ActiveLevelBlockBehaviour->LevelBlock) return;  // the run is over
  const LevelBlockData& block = *run.ActiveLevelBlockBehaviour->LevelBlock;
  if (std::exchange(block_, block.Id()) == block.Id()) return;
  for (auto& placement : block.Placeables) {
    // A thing is a kind, or a whole placement, of which the block has a copy.
    const bool isKind =
        !placement->Class().IsA(engine::ClassOf<RandomObjectData>()) && !placement->placeableData->Path().empty();
    placed_.insert(isKind ? placement->placeableData->Path() : kFolder + "/" + placement->Name());
  }
}

std::vector<std::string> ThingsMet::NeverMet() const {
  std::vector<std::string> names;
  for (const std::string& path : engine::Resources::List(kFolder)) {
    const auto* kind = engine::Resources::Load<PlaceableData>(path);
    const PlaceableObject* prefab = kind ? kind->GetPrefabForWorld(Worlds::World1) : nullptr;
    if (!placed_.contains(path) && !(prefab && templates_.contains(prefab->Name())))
      names.push_back(path.substr(kFolder.size() + 1));
  }
  return names;
}

}  // namespace game

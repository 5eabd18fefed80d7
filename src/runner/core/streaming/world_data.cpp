#include "runner/core/streaming/world_data.h"

#include <bit>

#include "engine/drawing/material.h"
#include "engine/drawing/mesh.h"
#include "runner/effects/performance_manager.h"
#include "shell/main.h"

namespace game {

CLASS(WorldData);

void WorldData::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("World", World)("Weight", Weight)("Stages", Stages)("SpecialEventStages", SpecialEventStages)("BossStages",
                                                                                                  BossStages);
  f("PlayerMaximumSpeed", PlayerMaximumSpeed)("MaxViewDistance", MaxViewDistance);
  f("LowQualityViewDistance", LowQualityViewDistance)("DespawnDistance", DespawnDistance);
  f("SpecialBLockFOVOverride", SpecialBLockFOVOverride)("RoadMesh", RoadMesh)("WorldRoadMaterial", WorldRoadMaterial);
  f("WorldRoadEdgeMaterial", WorldRoadEdgeMaterial)("WorldRoadSpecialMaterial", WorldRoadSpecialMaterial);
  f("RoadSideMaterial", RoadSideMaterial)("EnvironmentConfig", EnvironmentConfig);
  f("CameraFollowPlayerConfig", CameraFollowPlayerConfig)("Music", Music);
}

float WorldData::MaxViewDistancePerf() const {
  return Main::Instance().performanceManager->UseLowQuality() ? LowQualityViewDistance : MaxViewDistance;
}

StageData* WorldData::GetStageByName(std::string_view name) const {
  StageData* found = nullptr;
  auto search = [&](auto& stages) {  // of several with one name the last
    for (size_t i = stages.size(); !found && i-- > 0;)
      if (stages[i] && stages[i]->Name() == name) found = stages[i].Get();
  };
  search(SpecialEventStages);
  search(Stages);
  search(BossStages);
  return found;
}

WorldData::StagePlace WorldData::GetStageCollection(const StageData* stage) const {
  for (auto* collection : {&SpecialEventStages, &Stages}) {
    auto found = std::find(collection->begin(), collection->end(), stage);
    if (stage && found != collection->end()) return {collection, int(found - collection->begin())};
  }
  return {&Stages, 0};
}

void WorldData::SortStages() {
  std::stable_sort(Stages.begin(), Stages.end(), [](auto& a, auto& b) { return a->PlayerSpeed < b->PlayerSpeed; });
}

int WorldData::GetTargetStageSpeedByEBSpeed(int speed) { return GetTargetStageSpeedByBSpeed(speed - 1); }

int WorldData::GetTargetStageSpeedByBSpeed(int speed) {
  if (Stages.empty()) return speed;
  SortStages();
  for (auto& stage : Stages)
    if (stage->PlayerSpeed > speed) return stage->PlayerSpeed;
  return Stages.back()->PlayerSpeed;
}

StageData* WorldData::GetTargetStageByEBSpeed(int speed) {
  if (Stages.empty()) return nullptr;
  SortStages();
  return (Stages.front()->PlayerSpeed <= speed ? Stages.front() : Stages.back()).Get();
}

int WorldData::WorldToChaterId(Worlds world) {
  return world == Worlds::JetbikeWorld                        ? 101
         : world >= Worlds::World1 && world <= Worlds::World5 ? WorldToWorldIndex(world) + 1
                                                              : 1;
}

int WorldData::WorldToWorldIndex(Worlds world) {
  if (world == Worlds::JetbikeWorld) return 101;
  return world >= Worlds::World1 && world <= Worlds::World5 ? std::countr_zero(unsigned(world)) : 0;
}

Worlds WorldData::IntToWorld(int index) { return index >= 1 && index <= 4 ? Worlds(1 << index) : Worlds::World1; }

}  // namespace game

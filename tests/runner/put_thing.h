#pragma once
#include "engine/content/resources.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/core/streaming/placeable_data.h"
#include "runner/core/streaming/prefab_pool_manager.h"

namespace game {

// Puts one of track/things on the road, so far ahead of the hero.
inline PlaceableObject* PutThing(RunnerController& run, const std::string& thing, float distance, float x = 0) {
  const std::string path = "track/things/" + thing;
  PlaceableProxyData* data = engine::Resources::Load<PlaceableProxyData>(path);
  PlaceableProxyData plain;
  if (!data) {
    plain.placeableData = engine::Resources::Load<PlaceableData>(path);
    data = &plain;
  }
  const engine::Vec3 hero = run.characterPathKinematics->WorldSpacePosition;
  return data->SpawnPlaceableObject(run, *run.prefabPoolManager, {x, 0, hero.z + distance}, hero, Worlds::World1);
}

}  // namespace game

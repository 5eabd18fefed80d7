/*
 * Turns authored placements into live objects on the track. A placement asks its PlaceableData for
 * the template that suits the world, takes an instance from the pool, initialises it and only then
 * hands it to the run. A group does this for itself first and then for its children, whose places
 * are counted from the group. PreparePools looks up the same templates beforehand, so that their
 * pools exist when the objects are wanted.
 */
#include "runner/core/streaming/placeable_data.h"

#include "engine/geometry/random.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/bl_log.h"
#include "runner/core/runner_controller.h"
#include "runner/track/obstacles/obstacle_group.h"

namespace game {

CLASS(PlaceableData);
CLASS(PlaceableProxyData);
CLASS(ObstacleGroupData);
CLASS(PickupData);
CLASS(SedativePickUpData);
CLASS(TokenGeneratorData);
CLASS(PropData);
CLASS(GadgetData);
CLASS(RunConfigurationProxyData);

void WorldPrefabPair::Describe(engine::Fields& f) { f("World", World)("PrefabPath", PrefabPath); }

void PlaceableData::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("PrefabPairs", PrefabPairs)("PlaceableType", PlaceableType);
}

// The search goes from the particular world to AllWorlds, and the first pair found for a world
// wins, so a second one for it has no effect. The result is null when no pair fits, when nothing
// loads from the path or when the loaded tree has no PlaceableObject.
PlaceableObject* PlaceableData::GetPrefabForWorld(Worlds world) const {
  auto pairOf = [&](Worlds wanted) {
    return std::find_if(PrefabPairs.begin(), PrefabPairs.end(), [&](auto& pair) { return pair.World == wanted; });
  };
  auto pair = PrefabPairs.end();
  if (world == Worlds::JetbikeWorld) pair = pairOf(Worlds::World2);  // it borrows what that world has
  // JetbikeWorld gets here only when there is no pair for World2, so a pair of its own comes
  // second.
  if (pair == PrefabPairs.end()) pair = pairOf(world);
  if (pair == PrefabPairs.end()) pair = pairOf(Worlds::AllWorlds);
  if (pair == PrefabPairs.end()) return nullptr;
  auto* tree = engine::Resources::Load<engine::SceneObject>(pair->PrefabPath);
  return tree ? tree->Get<PlaceableObject>() : nullptr;
}

void PlaceableProxyData::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("PlaceableData", placeableData)("Position", Position)("RotationY", RotationY)("RenderFlipX", RenderFlipX);
}

PlaceableObject* PlaceableProxyData::SpawnPlaceableObject(RunnerController& run, PrefabPoolManager& pool,
                                                          engine::Vec3 offset, engine::Vec3 characterPosition,
                                                          Worlds world) {
  if (!placeableData) {
    BlLog::ErrorT("PlaceableProxyData", "PlaceableProxyData {0} doesn't have PlaceableData linked", Name());
    return nullptr;
  }
  PlaceableObject* prefab = placeableData->GetPrefabForWorld(world);
  // A thing without a template for this world is left out, and callers have to expect null.
  if (!prefab) return nullptr;
  PlaceableObject& object = pool.Spawn(*prefab);
  object.Init(run, *this, offset, characterPosition);
  run.AddPlaceableObjectToTheWorld(object);
  return &object;
}

void PlaceableProxyData::PreparePools(PrefabPoolManager& pool, Worlds world) {
  if (PlaceableObject* prefab = placeableData ? placeableData->GetPrefabForWorld(world) : nullptr)
    pool.CreatePool(*prefab);
}

void ObstacleGroupData::Describe(engine::Fields& f) {
  PlaceableProxyData::Describe(f);
  f("CollidablesData", CollidablesData)("LastColliderIndex", LastColliderIndex);
}

PlaceableObject* ObstacleGroupData::SpawnPlaceableObject(RunnerController& run, PrefabPoolManager& pool,
                                                         engine::Vec3 offset, engine::Vec3 characterPosition,
                                                         Worlds world) {
  PlaceableObject* object = PlaceableProxyData::SpawnPlaceableObject(run, pool, offset, characterPosition, world);
  // The cast relies on content giving a group's PlaceableData a template that is an ObstacleGroup.
  // Without a group object no children are placed either.
  if (object) SpawnChildren(static_cast<ObstacleGroup&>(*object), run, pool, characterPosition, world);
  return object;
}

void ObstacleGroupData::PreparePools(PrefabPoolManager& pool, Worlds world) {
  PlaceableProxyData::PreparePools(pool, world);
  // The call is virtual, so a child that is itself a group prepares the pools of its own children
  // too.
  for (auto& child : CollidablesData) child->PreparePools(pool, world);
}

void ObstacleGroupData::SpawnChildren(ObstacleGroup& group, RunnerController& run, PrefabPoolManager& pool,
                                      engine::Vec3 characterPosition, Worlds world) {
  for (size_t i = 0; i < CollidablesData.size(); ++i) {
    PlaceableProxyData& data = *CollidablesData[i];
    PlaceableObject* prefab = data.placeableData ? data.placeableData->GetPrefabForWorld(world) : nullptr;
    if (!prefab) {
      BlLog::ErrorT("ObstacleGroupData", "Can't spawn child[{0}] at PlaceableData {1}", i, placeableData->Name());
      // One child without a template is left out and the rest of the group is still placed.
      continue;
    }
    PlaceableObject& child = pool.Spawn(*prefab);
    group.AddChild(child);
    // The offset is zero because the child's Position is counted from the group, which already
    // stands at its place on the block.
    child.Init(run, data, engine::Vec3(0), characterPosition);
    child.ParentPlaceable = group;
    run.AddPlaceableObjectToTheWorld(child);
  }
  if (!group.CollidableObjects.empty()) {
    // The index is brought into range: with three collidables, 5 becomes 2 and -1 becomes 0. It
    // counts the group's CollidableObjects, not the entries of CollidablesData.
    size_t last = std::min(size_t(std::max(LastColliderIndex, 0)), group.CollidableObjects.size() - 1);
    group.LastPlaceableObject = group.CollidableObjects[last];
  }
  // Comes last, when the children and LastPlaceableObject are set, and is also called for a group
  // without children.
  group.AfterChildrenSpawned();
}

void PickupData::Describe(engine::Fields& f) {
  PlaceableProxyData::Describe(f);
  f("ChanceToSpawn", ChanceToSpawn);
}

// Each call draws anew, so asking twice about the same pickup can give two answers. A chance of 25
// passes about one draw in four, and 100 passes every draw.
bool PickupData::CanSpawn() { return engine::Random::Shared().Range(0.0f, 100.0f) <= ChanceToSpawn; }

void RunConfigurationProxyData::Describe(engine::Fields& f) {
  PlaceableProxyData::Describe(f);
  f("ConfigurationType", ConfigurationType)("CustomFov", CustomFov)("CustomZ", CustomZ);
}

}  // namespace game

#include "runner/track/random_object.h"

#include "engine/geometry/random.h"
#include "engine/objects/scene_object.h"
#include "runner/core/runner_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "runner/track/pickups/pickup.h"

namespace game {

CLASS(RandomObjectData);
CLASS(RandomObject);

namespace {

bool IsSuperpowerProxy(const PlaceableProxyData& data) {
  PlaceableObject* prefab = data.placeableData ? data.placeableData->GetPrefabForWorld(Worlds::AllWorlds) : nullptr;
  return prefab && prefab->Class().IsA(engine::ClassOf<Pickup>()) &&
         static_cast<Pickup*>(prefab)->Boost == BoostType::Power;
}

}  // namespace

void ChancePlaceableProxyData::Describe(engine::Fields& f) {
  f("PlaceableProxyData", placeableProxyData)("SpawnChance", SpawnChance);
}

void RandomObjectData::Describe(engine::Fields& f) {
  PlaceableProxyData::Describe(f);
  f("ChancePlaceables", ChancePlaceables);
}

void RandomObjectData::PreparePools(PrefabPoolManager& pool, Worlds world) {
  AvailablePlaceables.reserve(ChancePlaceables.size());
  for (auto& chance : ChancePlaceables) chance.placeableProxyData->PreparePools(pool, world);
}

PlaceableProxyData* RandomObjectData::GetRandomPlaceable(bool shouldSpawnSuperpower) {
  if (CanSpawnPowerPickup && shouldSpawnSuperpower) {
    for (auto& chance : ChancePlaceables)
      if (IsSuperpowerProxy(*chance.placeableProxyData)) return chance.placeableProxyData.Get();
  }
  AvailablePlaceables.clear();
  float total = 0;
  for (auto& chance : ChancePlaceables) {
    if (!chance.placeableProxyData->CanSpawn()) continue;
    if (!CanSpawnPowerPickup && IsSuperpowerProxy(*chance.placeableProxyData)) continue;
    AvailablePlaceables.push_back(&chance);
    total += chance.SpawnChance;
  }
  if (AvailablePlaceables.empty()) return nullptr;
  float drawn = engine::Random::Shared().Range(0.0f, total), sum = 0;
  for (auto* chance : AvailablePlaceables) {
    sum += chance->SpawnChance;
    if (drawn < sum) return chance->placeableProxyData.Get();
  }
  return AvailablePlaceables.front()->placeableProxyData.Get();
}

PlaceableObject* RandomObjectData::SpawnPlaceableObject(RunnerController& run, PrefabPoolManager& pool,
                                                        engine::Vec3 offset, engine::Vec3 characterPosition,
                                                        Worlds world) {
  PickUpsController& pickups = *run.pickUpsController;
  PlaceableProxyData* drawn = GetRandomPlaceable(pickups.ShouldSpawnSuperpowerPickup());
  if (!drawn) return nullptr;
  pickups.SuperpowerPickupSpawned(IsSuperpowerProxy(*drawn));
  placeableData = drawn->placeableData;
  return PlaceableProxyData::SpawnPlaceableObject(run, pool, offset, characterPosition, world);
}

// --- the template's side ---

void RandomObject::Describe(engine::Fields& f) {
  PlaceableObject::Describe(f);
  f.Optional("PlacedObject", PlacedObject);
}

void RandomObject::OnInstantiate() {
  PlaceableObject::OnInstantiate();
  if (PlacedObject) PlacedObject->OnInstantiate();
}

void RandomObject::OnPlaced() {
  PlaceableObject::OnPlaced();
  if (PlacedObject) PlacedObject->OnPlaced();
}

void RandomObject::OnDeSpawn(PrefabPoolManager& pool) {
  PlaceableObject::OnDeSpawn(pool);
  if (PlacedObject) runnerController->RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(*PlacedObject);
  PlacedObject = nullptr;
}

engine::Vec3 RandomObject::NearPoolMovePosition() const {
  return PlacedObject ? PlacedObject->NearPoolMovePosition() : PlaceableObject::NearPoolMovePosition();
}

engine::Vec3 RandomObject::DeSpawnPosition() const {
  return PlacedObject ? PlacedObject->Node().Position() + PlacedObject->ObstacleSize
                      : PlaceableObject::DeSpawnPosition();
}

}  // namespace game

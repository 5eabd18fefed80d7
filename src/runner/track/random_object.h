#pragma once
#include "runner/track/placeable_object.h"

namespace game {

struct ChancePlaceableProxyData {
  engine::Ref<PlaceableProxyData> placeableProxyData;
  float SpawnChance = 100;  // its weight
  void Describe(engine::Fields&);
};

// Draws one of several placements each time its level block comes, now and then the pickup of the superpower. Of the
// drawn one only the kind of thing counts: it stands where this placement says.
class RandomObjectData : public PlaceableProxyData {
 public:
  void Describe(engine::Fields&) override;
  PlaceableObject* SpawnPlaceableObject(RunnerController&, PrefabPoolManager&, engine::Vec3 offset,
                                        engine::Vec3 characterPosition, Worlds) override;
  void PreparePools(PrefabPoolManager& pool, Worlds world) override;

  std::vector<ChancePlaceableProxyData> ChancePlaceables;
  bool CanSpawnPowerPickup = true;

 private:
  PlaceableProxyData* GetRandomPlaceable(bool shouldSpawnSuperpower);
  std::vector<const ChancePlaceableProxyData*> AvailablePlaceables;  // of the last draw
};

// A template that stands for another placed object, which comes and goes with it. Unused in this edition.
class RandomObject : public PlaceableObject {
 public:
  void Describe(engine::Fields&) override;
  const engine::ClassInfo& CorrespondingType() const override { return engine::ClassOf<RandomObjectData>(); }
  void OnInstantiate() override;
  void OnPlaced() override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  engine::Vec3 NearPoolMovePosition() const override;
  engine::Vec3 DeSpawnPosition() const override;

  engine::Ref<PlaceableObject> PlacedObject;  // without one it is a plain placed object
};

}  // namespace game

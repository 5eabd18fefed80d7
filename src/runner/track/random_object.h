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

}  // namespace game

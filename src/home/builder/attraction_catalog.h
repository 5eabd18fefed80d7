#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "foundation/logging/assert.h"

namespace game {

using AttractionLevelCounts = std::vector<std::vector<int>>;  // by world and attraction

// What the data of both builders have in common: the worlds, and one list with the attractions of them all.
template <class Attraction>
struct AttractionCatalog {
  int WorldsCountMetaData() const { return int(WorldPaths.size()); }
  int GetAttractionsCountFromMetaData(int worldIndex) const {
    return int(std::ranges::count(Attractions, worldIndex, &Attraction::WorldIndex));
  }
  const Attraction& GetAttractionData(int worldIndex, int attractionIndex) const {  // it must exist
    const auto found = std::ranges::find_if(Attractions, [&](const Attraction& attraction) {
      return attraction.WorldIndex == worldIndex && attraction.AttractionIndex == attractionIndex;
    });
    Assert::IsTrue(found != Attractions.end(),
                   "Attraction data in BuilderData doesn't exist for worldIndex={0} and attractionIndex={1}",
                   worldIndex, attractionIndex);
    return *found;
  }
  AttractionLevelCounts LevelCounts() const {
    AttractionLevelCounts counts(WorldPaths.size());
    for (int world = 0; world < WorldsCountMetaData(); ++world) {
      for (int i = 0; i < GetAttractionsCountFromMetaData(world); ++i)
        counts[size_t(world)].push_back(GetAttractionData(world, i).LevelsCount);
    }
    return counts;
  }

  std::vector<std::string> WorldPaths;  // of their templates in the builder
  std::vector<Attraction> Attractions;
};

}  // namespace game

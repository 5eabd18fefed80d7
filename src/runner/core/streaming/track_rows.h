#pragma once
#include <string>
#include <vector>

#include "engine/objects/object.h"

namespace game {

class PlaceableProxyData;

// Reads how content writes what stands where on the track (level_block_data.h says how).
class TrackRows {
 public:
  explicit TrackRows(std::vector<engine::Ref<PlaceableProxyData>>& placements) : placements_(placements) {}
  void ReadLanes(const std::string& row);
  void ReadSides(const std::string& row, float offset,
                 float end);  // one thing on each side of the road, up to that distance

 private:
  struct Columns {
    float z = 0;
    std::vector<std::string> things;
  };
  Columns Split(const std::string& row, size_t columns);
  void Place(const std::string& thing, float x, float z, float end);  // end: of the roadside, 0 for lanes

  std::vector<engine::Ref<PlaceableProxyData>>& placements_;
};

}  // namespace game

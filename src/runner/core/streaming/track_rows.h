#pragma once
#include <string>
#include <vector>

#include "engine/content/resources.h"

namespace game {

class PlaceableProxyData;

// Reads how content writes what stands where on the track (level_block_data.h says how).
class TrackRows {
 public:
  explicit TrackRows(std::vector<engine::Ref<PlaceableProxyData>>& placements, const engine::Asset* author = nullptr)
      : placements_(placements), author_(author) {}
  void ComeFrom(const engine::Asset* author) { author_ = author; }  // its file is named when a row has a fault
  void ReadLanes(const std::string& row);
  void ReadSides(const std::string& row, float offset,
                 float end);  // one thing on each side of the road, up to that distance

 private:
  struct Columns {
    float z = 0;
    std::vector<std::string> things;
  };
  Columns Split(const std::string& row, size_t columns);
  void Report(const std::string& place, const std::string& reason) const;
  void Place(const std::string& thing, float x, float z, float end);  // end: of the roadside, 0 for lanes

  std::vector<engine::Ref<PlaceableProxyData>>& placements_;
  const engine::Asset* author_;
  std::string row_;  // the one being read
};

}  // namespace game

#pragma once
#include <string>
#include <vector>

#include "engine/content/resources.h"
#include "runner/core/enums.h"

namespace game {

class PlaceableProxyData;
class SceneryData;

// A piece of track: how long it is, what it is for, what stands on it. Beside single placements, content writes it as
// rows: the distance from its start, then what stands on the left, middle and right lane.
//
//   "Rows": [ "12   .        coin*6    .    ",
//             "20   jump     jump      crate",
//             "20   .        coin^5    .    " ]
//
// A name is a kind of thing in content/track/things; *6 sets so many one behind the other, ^5 an arc of them to jump
// through, with its middle at that distance, and +1.2 lifts them.
class LevelBlockData : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;
  void OnLoad() override;

  int Length = 0;
  int PlayerSpeed = 0;  // the hero's speed that it was made for
  LevelBlockTypes Type = LevelBlockTypes::Basic;
  LevelBlockSubTypes SubType = LevelBlockSubTypes::Normal;
  std::vector<engine::Ref<LevelBlockData>> Sucessors;       // one of them comes next, if there are any
  std::vector<engine::Ref<PlaceableProxyData>> Placeables;  // by their distance
  std::vector<engine::Vec3> MovementNodes;                  // of the gadget stage's chase, from the block's start
  float RoadWidth = 1.25f;                                  // of a lane

 private:
  std::vector<std::string> Rows;
  engine::Ref<SceneryData> Scenery;  // what stands beside the road, over the whole length
};

// What lies beside the road, repeated as often as a block needs it. Rows are like a block's, with a left and a right
// side.
class SceneryData : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;

  int Length = 24;
  std::vector<std::string> Rows;
};

}  // namespace game

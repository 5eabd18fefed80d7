#pragma once
#include "engine/geometry/math.h"
#include "engine/objects/object.h"

namespace game {

class AttractionController;
struct AttractionData;

// Goes with each event of an upgrade.
struct AttractionUpgradeData {
  engine::Ref<AttractionController> Attraction;
  const AttractionData* attractionData = nullptr;
  int WorldIndex = 0;
  int AttractionIndex = 0;
  int LevelIndex = 0;  // the one that is left
  bool IsLastUpgrade = false;
  engine::Vec3 UpgradeButtonWorldPosition{0};
};

}  // namespace game

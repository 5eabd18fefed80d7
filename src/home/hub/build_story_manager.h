#pragma once
#include "engine/objects/object.h"

namespace game {

// Which story the friends tell after so many repairs.
class BuildStoryManager : public engine::Object {
 public:
  int GetStoryContextId(int upgradeCount) const;  // the id of its first line of dialog; -1 when there is none
  bool CheckIsHaveStoryBuBuilderUpgrade(int upgradeCount) const { return GetStoryContextId(upgradeCount) != -1; }
};

}  // namespace game

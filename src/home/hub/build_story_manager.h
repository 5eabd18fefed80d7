#pragma once
#include "engine/objects/object.h"

namespace game {

// Which stories the friends tell after so many repairs, and which of them the player has heard to the end.
class BuildStoryManager : public engine::Object {
 public:
  static constexpr const char* PrefsToldUpTo = "Builder.StoriesToldUpTo";  // that many repairs

  void Init(int upgradeCount);  // for a store that doesn't know yet, all up to now were told

  int GetStoryContextId(int upgradeCount) const;  // the id of its first line of dialog; -1 when there is none
  bool CheckIsHaveStoryBuBuilderUpgrade(int upgradeCount) const { return GetStoryContextId(upgradeCount) != -1; }
  int GetUntoldStory(int upgradeCount) const;  // the same for the first one that he has earned and not heard
  void MarkTold(int contextId);                // the story that begins so, if one does; saves
};

}  // namespace game

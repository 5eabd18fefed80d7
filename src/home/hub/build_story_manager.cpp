#include "home/hub/build_story_manager.h"

#include "data/config/run_tables.h"

namespace game {

int BuildStoryManager::GetStoryContextId(int upgradeCount) const {
  for (const BuildStory& story : BuildStoryMgr::List()) {
    if (story.UpgradeCount == upgradeCount) return story.NextContextId;
  }
  return -1;
}

}  // namespace game

#include "home/hub/build_story_manager.h"

#include "data/config/run_tables.h"
#include "data/save/game_data_manager.h"
#include "foundation/prefs/user_prefs.h"

namespace game {

void BuildStoryManager::Init(int upgradeCount) {
  if (!UserPrefs::HasKey(PrefsToldUpTo)) UserPrefs::SetInt(PrefsToldUpTo, upgradeCount);
}

int BuildStoryManager::GetStoryContextId(int upgradeCount) const {
  for (const BuildStory& story : BuildStoryMgr::List()) {
    if (story.UpgradeCount == upgradeCount) return story.NextContextId;
  }
  return -1;
}

int BuildStoryManager::GetUntoldStory(int upgradeCount) const {
  for (int count = UserPrefs::GetInt(PrefsToldUpTo) + 1; count <= upgradeCount; ++count) {
    if (const int story = GetStoryContextId(count); story != -1) return story;
  }
  return -1;
}

void BuildStoryManager::MarkTold(int contextId) {
  for (const BuildStory& story : BuildStoryMgr::List()) {
    if (story.NextContextId != contextId || story.UpgradeCount <= UserPrefs::GetInt(PrefsToldUpTo)) continue;
    UserPrefs::SetInt(PrefsToldUpTo, story.UpgradeCount);
    return GameDataManager::SaveAll();
  }
}

}  // namespace game

#include "progression/missions/main_mission_global_instance.h"

#include "data/save/game_data_manager.h"
#include "foundation/prefs/user_prefs.h"
#include "progression/missions/main_mission_manager.h"
#include "shell/main.h"

namespace game {

namespace {
constexpr const char* kCelebratedChapters = "MainMission.CelebratedChapters";  // how many, from the first on

const MainMissionGoalState& Place() { return Main::Instance().mainMissionManager->mainMissionGoalsState; }

int ClaimedChapters() {
  const bool isStoryOver = Place().chapterType == ChapterMissionType::Reward;
  return Place().CurRewardChapterIndex + (isStoryOver ? 1 : 0);
}
}  // namespace

int MainMissionGlobalInstance::CurChapterIndex() const {
  int index = 0;
  while (MissionChapterMgr::List()[size_t(index)].Id != Place().ChapterId) ++index;
  return index;
}

int MainMissionGlobalInstance::CurMissionIndex() const { return Place().CurMissionIndex; }
int MainMissionGlobalInstance::CurRewardChapterIndex() const { return Place().CurRewardChapterIndex; }
int MainMissionGlobalInstance::CurMissionRewardIndex() const { return Place().CurMissionRewardIndex; }
int MainMissionGlobalInstance::RunnerCurMissionid() const { return Place().RunnerCurMissionid; }

bool MainMissionGlobalInstance::ShouldShowChapterReward() const {
  return CurMissionIndex() + 1 == int(CurChapter().missionGroup.size());
}

int MainMissionGlobalInstance::ChapterToCelebrate() const {
  const int claimed = ClaimedChapters();
  return UserPrefs::GetInt(kCelebratedChapters) < claimed ? claimed - 1 : -1;
}

void MainMissionGlobalInstance::MarkCelebrated() {
  UserPrefs::SetInt(kCelebratedChapters, ClaimedChapters());
  GameDataManager::SaveAll();
}

void MainMissionGlobalInstance::LoadCelebrated() {
  // Older versions stored no number: what was claimed with them counts as celebrated. And a newer table may have made
  // a chapter longer, which ends once more then.
  const int celebrated = UserPrefs::GetInt(kCelebratedChapters, -1);
  if (celebrated < 0 || celebrated > ClaimedChapters()) MarkCelebrated();
}

MainMissionGlobalInstance& Cursors() { return MainMissionGlobalInstance::Instance(); }

}  // namespace game

#pragma once
#include "data/config/mission_tables.h"
#include "foundation/threading/singleton.h"

namespace game {

// The two cursors of the main missions: the mission that is played, and the one whose reward is claimed next. The
// manager moves and stores them.
class MainMissionGlobalInstance : public Singleton<MainMissionGlobalInstance> {
 public:
  const MissionChapter& CurChapter() const { return MissionChapterMgr::List()[size_t(CurChapterIndex)]; }
  bool ShouldShowChapterReward() const { return CurMissionIndex + 1 == int(CurChapter().missionGroup.size()); }

  int CurChapterIndex = 0;
  int CurMissionIndex = 0;  // in that chapter; past its end once the story's last mission is finished
  int CurRewardChapterIndex = 0;
  int CurMissionRewardIndex = 0;    // in that chapter; past its end once the last reward is taken
  int RunnerCurMissionid = 0;       // the mission that became current last; 0 after a chapter's last claim
  int RunnerGoMissionid = 0;        // that the run was started for; 0 when it was finished already
  bool isFromSpecialEvent = false;  // the run is one of the special event
};

}  // namespace game

#pragma once
#include "data/config/mission_tables.h"
#include "foundation/threading/singleton.h"

namespace game {

// The two places in the story, read from the manager's record: the mission that is played, and the one whose reward is
// claimed next.
class MainMissionGlobalInstance : public Singleton<MainMissionGlobalInstance> {
 public:
  const MissionChapter& CurChapter() const { return MissionChapterMgr::List()[size_t(CurChapterIndex())]; }
  bool ShouldShowChapterReward() const;  // the mission that is played is its chapter's last

  int CurChapterIndex() const;
  int CurMissionIndex() const;
  int CurRewardChapterIndex() const;
  int CurMissionRewardIndex() const;
  int RunnerCurMissionid() const;

  int RunnerGoMissionid = 0;  // that the run was started for; 0 when it was finished already
};

MainMissionGlobalInstance& Cursors();

}  // namespace game

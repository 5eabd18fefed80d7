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

  // The end of a chapter is celebrated on the mission screen, once its last reward is taken.
  int ChapterToCelebrate() const;  // the player hasn't seen that yet; or -1
  void MarkCelebrated();           // he has, of every chapter so far; saves
  void LoadCelebrated();

  int RunnerGoMissionid = 0;  // that the run was started for; 0 when it was finished already
};

MainMissionGlobalInstance& Cursors();

}  // namespace game

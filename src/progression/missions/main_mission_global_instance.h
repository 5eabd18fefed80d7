#pragma once
#include "foundation/threading/singleton.h"

namespace game {

// What the main missions have to know of the present run.
class MainMissionGlobalInstance : public Singleton<MainMissionGlobalInstance> {
 public:
  int CurChapterIndex = 0;
  bool isFromSpecialEvent = false;  // it is one of the special event
  int RunnerGoMissionid = 0;        // that it was started for
  int RunnerCurMissionid = 0;       // that it counts for
  int CurRewardChapterIndex = 0;    // with the next one: whose reward is taken next
  int CurMissionRewardIndex = 0;
};

}  // namespace game

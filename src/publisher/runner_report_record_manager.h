#pragma once
#include <string>
#include <vector>

#include "foundation/threading/singleton.h"

namespace game {

// Follows the run for the analytics records.
class RunnerReportRecordManager : public Singleton<RunnerReportRecordManager> {
 public:
  void EnterRun() {}
  void DeathRun() {}
  void ExitRun() {}  // the run is over
  void SetLastCollidableHit(const std::string& /*name*/) {}
  void SetLastCollidableHitFromFallDown() {}

  int DeathCnt = 0, JetbikeCnt = 0, SuperJumpCnt = 0, EnterRoofCnt = 0, ExitRoofCnt = 0;
  int DestroyDoorCnt = 0;                            // checkpoints charged
  int CostTime = 0;                                  // seconds that the run took
  std::vector<int> OnAppPauseTime, OnAppResumeTime;  // Unix seconds of the device
};

}  // namespace game

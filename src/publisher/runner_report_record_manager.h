#pragma once
#include <vector>

#include "foundation/threading/singleton.h"

namespace game {

// Follows the run for the analytics records.
class RunnerReportRecordManager : public Singleton<RunnerReportRecordManager> {
 public:
  void ExitRun() {}  // the run is over

  int DestroyDoorCnt = 0;                            // checkpoints charged
  int CostTime = 0;                                  // seconds that the run took
  std::vector<int> OnAppPauseTime, OnAppResumeTime;  // Unix seconds of the device
};

}  // namespace game

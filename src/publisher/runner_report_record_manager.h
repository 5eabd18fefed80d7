#pragma once
#include <vector>

#include "foundation/threading/singleton.h"

namespace game {

// Follows the run for the analytics records.
class RunnerReportRecordManager : public Singleton<RunnerReportRecordManager> {
 public:
  std::vector<int> OnAppPauseTime, OnAppResumeTime;  // Unix seconds of the device
};

}  // namespace game

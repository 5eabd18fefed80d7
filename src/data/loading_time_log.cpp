/*
 * Times loading phases: Begin stores a start, End works out the cost from it, and GetCostTime
 * reads the result.
 */
#include "data/loading_time_log.h"

#include "data/save/rz_time_date_mgr.h"

namespace game {

void LoadingTimeLog::Begin(LoadingTimeType phase) {
  // Replaces the whole entry, so a repeated phase reads -1 again until its End.
  phases_[phase] = {.StartTimeDate = RZTimeDateMgr::GetNowTimeSpan(true)};
}

bool LoadingTimeLog::End(LoadingTimeType phase) {
  auto found = phases_.find(phase);
  if (found == phases_.end()) return false;
  LoadingTimeInfo& info = found->second;
  info.EndTimeDate = RZTimeDateMgr::GetNowTimeSpan(true);
  info.CostTime = info.EndTimeDate - info.StartTimeDate;
  return true;
}

int LoadingTimeLog::GetCostTime(LoadingTimeType phase) const {
  auto found = phases_.find(phase);
  return found == phases_.end() ? -1 : found->second.CostTime;
}

}  // namespace game

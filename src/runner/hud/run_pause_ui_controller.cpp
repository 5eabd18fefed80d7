#include "runner/hud/run_pause_ui_controller.h"

#include "data/save/rz_time_date_mgr.h"
#include "publisher/runner_report_record_manager.h"

namespace game {

CLASS(RunPauseUIController);

void RunPauseUIController::OnEnable() {
  RunnerReportRecordManager::Instance().InPauseTimeList.push_back(RZTimeDateMgr::GetNowTimeSpan(false));
}

void RunPauseUIController::OnDisable() {
  RunnerReportRecordManager::Instance().OutPauseTimeList.push_back(RZTimeDateMgr::GetNowTimeSpan(false));
}

}  // namespace game

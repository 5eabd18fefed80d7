/*
 * Records which kind of run is on and counts how many level blocks in a row share one speed.
 */
#include "runner/core/rz_game_manager.h"

#include "progression/events/special_events_manager.h"
#include "publisher/runner_report_record_manager.h"
#include "shell/main.h"

namespace game {

void RZGameManager::ChooseRun(RunnerType type) {
  CurrentRunnerType = type;
  Main::Instance().specialEventsManager->IsPlayerInSpecialEventRunner = type == RunnerType::None;
  RunnerReportRecordManager::Instance().InitRoundId();
}

void RZGameManager::EndRun() {
  CurrentRunnerType = RunnerType::None;
  CurrentEndlessRewardExp = 0;
}

void RZGameManager::SetSpeedForLevelDifficult(int speed) {
  // Speeds 12, 12, 14 after another speed give 0, 1, 0; compare before storing the new speed.
  m_CurrentLevelDifficultIndex = speed == m_CurrentSpeed ? m_CurrentLevelDifficultIndex + 1 : 0;
  m_CurrentSpeed = speed;
}

}  // namespace game

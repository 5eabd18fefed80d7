#include "runner/core/rz_game_manager.h"

namespace game {

void RZGameManager::EndRun() {
  CurrentRunnerType = RunnerType::None;
  CurrentEndlessRewardExp = 0;
}

void RZGameManager::SetSpeedForLevelDifficult(int speed) {
  m_CurrentLevelDifficultIndex = speed == m_CurrentSpeed ? m_CurrentLevelDifficultIndex + 1 : 0;
  m_CurrentSpeed = speed;
}

}  // namespace game

#pragma once
#include "engine/objects/object.h"
#include "runner/core/enums.h"

namespace game {

// Which kind of run is being played or prepared; its pause, its end and its worlds depend on it.
class RZGameManager : public engine::Object {
 public:
  bool IsLevelRunnerType() const { return CurrentRunnerType == RunnerType::Level; }
  bool IsEndlessRunnerType() const { return CurrentRunnerType == RunnerType::Endless; }
  // Before a run that the player starts: of a level, an endless one, or with None one of the special event. All that
  // depends on the kind is set here, whatever the last run has left.
  void ChooseRun(RunnerType type);
  void EndRun();
  void SetSpeedForLevelDifficult(int speed);  // for each level block, the speed it is run at

  RunnerType CurrentRunnerType = RunnerType::None;
  int CurrentEndlessRewardExp = 0;  // coins of an endless run
  bool m_RunnerSkill = false;       // a skill's video is asked for or plays: no pause
  int m_CurrentSpeed = 0;
  int m_CurrentLevelDifficultIndex = 0;  // blocks in a row that had this speed before

  // A debug panel's choice of stage (from 1) and speed; -1 is none.
  int m_GmDifficultIndex = -1, m_GmCurrentSpeed = -1;
};

}  // namespace game

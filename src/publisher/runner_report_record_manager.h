#pragma once
#include <string>
#include <vector>

#include "foundation/threading/singleton.h"

namespace game {

class RunnerStateData;

// What each run begins anew. Times are Unix seconds of the device.
struct RunReport {
  std::string LastHitBarrier = "null";  // the obstacle that the hero ran into last
  int DeathCnt = 0;
  int JetbikeCnt = 0, ShieldCnt = 0, SuperJumpCnt = 0, SprintCnt = 0, MagnetCnt = 0, DoubleCnt = 0;
  int DestroyDoorCnt = 0;  // checkpoints charged
  int EnterRoofCnt = 0, ExitRoofCnt = 0, SwingCnt = 0, RopeCnt = 0, ParagliderCnt = 0;

  int CostTime = 0;     // seconds played, when they were last worked out
  int LastDieTime = 0;  // the same, when he was saved last
  int m_RunStartTime = 0;
  std::vector<int> OnAppPauseTime, OnAppResumeTime;
  std::vector<int> InPauseTimeList, OutPauseTimeList;  // the pause screen opened and closed
  int InReliveTime = 0, OutReliveTime = 0;             // so did the save-me screen, the last time
};

// Follows the present run for the analytics records: which round it is, what happened in it, and how long it was really
// played. It keeps a run's values until the next one begins.
class RunnerReportRecordManager : public Singleton<RunnerReportRecordManager>, public RunReport {
 public:
  void InitRoundId();                           // a run is about to start
  RunnerStateData* GetRunnerStateData() const;  // null before the first run
  void SetRunnerStateData(RunnerStateData* run);
  void Reset() { static_cast<RunReport&>(*this) = {}; }  // the round and the run's own record stay
  void EnterRun();
  void DeathRun() { UpdateCostTime(); }         // at each crash, and when a screen opens over the run or closes
  void SameMeRun() { LastDieTime = CostTime; }  // he was saved
  void ExitRun();                               // the run is over, and with it a save-me screen that is still open
  void SetLastCollidableHit(const std::string& name) { LastHitBarrier = name; }
  void SetLastCollidableHitFromFallDown() { LastHitBarrier = "FallDown"; }

  std::string RegisterDay() const;  // "2026-01-05", local
  std::string NowDay() const;
  int ActivityDay() const;
  int EnterLevelCount() const;
  int EnterEndlessCount() const;

  std::string CurrentStage() const;  // "null" when there is none
  std::string CurrentBlock() const;
  int Score() const;
  int RaccoonCnt() const;  // without elites
  int EliteCnt() const;
  int BossCnt() const;
  int CurrentSpeed() const;
  int GoldCollectNumber() const;

  std::string RoundId;

 private:
  void UpdateCostTime();
  engine::Ref<RunnerStateData> m_RunnerStateData;
};

}  // namespace game

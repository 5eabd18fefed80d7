#pragma once
#include <map>
#include <string>

#include "runner/core/enums.h"
#include "runner/core/non_reallocating_list.h"
#include "runner/core/streaming/universe_data.h"

namespace game {

class CharacterInstance;

// The gadget of the gadget stage that runs.
struct GadgetInfo {
  game::GadgetType GadgetType = game::GadgetType::None;
  int64_t GadgetStartTime = 0;  // Unix ms
  std::string WorldId;
  int SpeedAtPickup = 0, NumberOfSaveMe = 0;
  void Reset();  // the time and the world stay
};

// What each run begins anew.
struct RunRecord {
  engine::Ref<WorldData> PreviousWorld;  // to return to from a side world, a gadget stage or a boss
  engine::Ref<WorldData> SavePreworld;   // left by the last change of world
  engine::Ref<WorldData> StartWorld;
  engine::Ref<StageData> StartStage;  // only in runs of a level or the special event
  int StartStageBlocksEntered = 0;    // level blocks of that stage
  engine::Ref<BossStageData> BossStage;
  engine::Ref<StageData> GadgetStage;  // the gadget or fever stage that is entered
  std::string SpecialEventId;          // the task's id in a run of the special event

  int64_t Multiplier = 1, Score = 0, HighScore = 0;
  int GoldBarsCollected = 0, GoldBarsAlreadyCredited = 0;
  int RaccoonsHit = 0, RaccoonsHitAlreadyCredited = 0, KillEliteCnt = 0, killBossCnt = 0, BeHurtCnt = 0;
  int ComulativeSpecialEventProgressThisRun = 0, ComulativeMainMissionProgressThisRun = 0;
  int NumSuperpowersUsed = 0, NumShockWavesTriggered = 0;
  int NumOfLevelBlocksRunTrough = 0;
  int NumOfLastSpecialLevelBlocks = 0;  // special blocks in a row
  int NumberOfRunsInRunSession = 0;     // 1, and one more for each save-me
  int NumberOfAllRuns = 0;
  int GadgetBoxesReceived = 0;
  bool IsBossBoxReceived = false;
  std::vector<int> GadgetsBox, BossBox;  // won ones, to be opened after the run: each is a row of LevelDifficultData
  std::map<BoostType, int> PowerupsPickupCount;
  std::map<RaccoonType, int> RaccoonTypesHitCount;
  std::map<RaccoonType, int> RaccoonTypesImprCount;  // how many were seen

  std::string FinishType;         // "crash", "clip" or "fall"
  std::string CrashedObstacleId;  // the obstacle's name
  std::string CurrentBlockId;     // the level block's name
  LevelBlockTypes CurrentSegmentType = LevelBlockTypes::Basic;
  float SpeedAtCrash = 0;
  bool CrashEnded = false;  // the save-me or game-over screen can open
  bool Restart = false, IsTestRun = false, IsHighScoreReached = false, DidTutorialHappenDuringRun = false;
  bool CanShowHeadStart = false, CanShowMultiplierBoost = false;
  bool IsBossFightActive = false;           // in a boss fight, or on the way to one
  bool IsAnalyticsBossFightActive = false;  // that, as the run began
  bool IsInBossWorld = false, IsBossFightWon = false;
  float NumberOfHits = 0;  // on the boss

  int64_t TimeAtStart = 0;                                               // Unix ms
  int RunDurationMs = 0;                                                 // unscaled run time
  int64_t FrameCount = 0;                                                // of the measurement of the picture's quality
  std::map<std::string, int> AnalyticsWorldDurations;                    // seconds
  NonReallocatingList<std::pair<int, int>> AnalyticsSpeedDurations{10};  // speed, seconds
  std::map<LevelBlockTypes, int> AnalyticsBlockDurations;                // milliseconds
};

// The record of a run, which everything in it reads and writes. One lives for the app's life; the runner manager
// prepares it for every run. What stands in the class itself lasts until the next preparation overwrites it.
class RunnerStateData : public engine::Object, public RunRecord {
 public:
  void Init();
  void Reset(int64_t multiplier, int64_t highScore, bool restart, int numberOfAllRuns);
  void EndRun();

  engine::Ref<WorldData> CurrentWorld;
  std::vector<engine::Ref<WorldData>> UnlockedWorlds;  // portals may lead there
  std::vector<engine::Ref<WorldData>> PooledWorlds;    // whose objects the pools may hold
  engine::Ref<CharacterInstance> ActiveCharacter;
  game::GadgetInfo GadgetInfo;
  game::RaccoonsConfigType RaccoonsConfigType = game::RaccoonsConfigType::Default;

  int CurrentSpeed = 0;
  float totalDistance = 0;
  int totalLength = 0;  // of a level
  bool IsRunning = false;
  bool IsRunnerTutorialActive = false, ShouldRunBenchmark = false;
  bool IsFirstIntoBossFight = false;  // sent straight to a boss for a main mission
  float StartBossHealth = 0, RemainingBossHealth = 0, TotalBossHealth = 0;
  std::string AnalyticsLastWorldName;
  int64_t CummulativeRunDuration = 0;  // seconds of all runs

  int GoldBarsCollectedAndCredited() const { return GoldBarsAlreadyCredited + GoldBarsCollected; }
  int RaccoonsHitCollectedAndCredited() const { return RaccoonsHit + RaccoonsHitAlreadyCredited - KillEliteCnt; }
  bool IsSpecialEvent() const { return !SpecialEventId.empty(); }
  std::string GetRunType() const;  // for analytics

  int SpeedAtPreviousWorldEnter() const { return PSpeedAtPreviousWorldEnter; }
  void SavePreSP(int speed);  // to resume with; kept only in a common world

  void AddSpeedDuration(int speed, int seconds);
  void AddWorldDuration(const std::string& world, int seconds) { AnalyticsWorldDurations[world] += seconds; }
  void AddBlockDuration(LevelBlockTypes type, int milliseconds);
  void SetBossHealth(float maximum, float current);
  void AddBox(std::vector<int>& boxes) const;  // one of the speed that the run has reached
  void UpdateRunDuration();

 private:
  int PSpeedAtPreviousWorldEnter = 0;
};

}  // namespace game

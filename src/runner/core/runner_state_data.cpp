/*
 * Keeps the figures of a run and the few that outlast it. Reset clears the record and opens a run,
 * the Add and Set methods fill it while the run lasts, and EndRun adds its length to the stored
 * total and saves. Init must have loaded that total first, or EndRun would overwrite it with a
 * smaller one.
 */
#include "runner/core/runner_state_data.h"

#include "data/config/run_tables.h"
#include "data/save/game_data_manager.h"
#include "foundation/prefs/user_prefs.h"
#include "foundation/util/time_utils.h"
#include "runner/core/game_time.h"

namespace game {

namespace {
constexpr const char* CumulativeRunDurationKey = "Runner.CumulativeRunDuration";
constexpr int kSpeedWithoutWorld = 12;  // the speed to go on with when no world's has been kept yet

template <class E>
void FillWithZero(std::map<E, int>& counts) {  // so that counting in a run takes no memory
  for (auto& item : NamesOf(E{}).Items()) counts[E(item.value)] = 0;
}
}  // namespace

void GadgetInfo::Reset() {
  GadgetType = game::GadgetType::None;
  SpeedAtPickup = NumberOfSaveMe = 0;
}

void RunnerStateData::Init() { CummulativeRunDuration = UserPrefs::GetLong(CumulativeRunDurationKey); }

void RunnerStateData::Reset(int64_t multiplier, int64_t highScore, bool restart, int numberOfAllRuns) {
  // Assigns just the RunRecord base, so members of the class itself, such as CurrentWorld,
  // survive. SavePreSP therefore still sees the world from before, and keeps the old speed if that
  // was a side world.
  static_cast<RunRecord&>(*this) = {};
  SavePreSP(kSpeedWithoutWorld);
  Multiplier = multiplier;
  HighScore = highScore;
  Restart = restart;
  NumberOfAllRuns = numberOfAllRuns;
  TimeAtStart = TimeUtils::CurrentTimeMillis();
  IsRunning = true;
  GadgetInfo.Reset();
  FillWithZero(PowerupsPickupCount);
  FillWithZero(RaccoonTypesHitCount);
  FillWithZero(RaccoonTypesImprCount);
  FillWithZero(AnalyticsBlockDurations);
}

void RunnerStateData::EndRun() {
  // Whole seconds count: 90500 ms add 90.
  int64_t seconds = (TimeUtils::CurrentTimeMillis() - TimeAtStart) / 1000;
  CummulativeRunDuration += std::max<int64_t>(seconds, 0);  // the player may have set the clock back
  IsRunning = false;
  UserPrefs::SetLong(CumulativeRunDurationKey, CummulativeRunDuration);
  GameDataManager::SaveAll();
}

// The first match wins, so a tutorial inside a special event is reported as "tutorial".
std::string RunnerStateData::GetRunType() const {
  if (DidTutorialHappenDuringRun) return "tutorial";
  if (IsSpecialEvent()) return SpecialEventId;
  return IsAnalyticsBossFightActive ? "boss-fight" : "basic";
}

void RunnerStateData::SavePreSP(int speed) {
  if (!CurrentWorld || CurrentWorld->IsCommonWorld()) PSpeedAtPreviousWorldEnter = speed;
}

void RunnerStateData::AddSpeedDuration(int speed, int seconds) {
  // Seconds for a known speed are added to its entry: (12, 5) and then 3 more give (12, 8). A new
  // speed gets its own entry.
  for (auto& [known, duration] : AnalyticsSpeedDurations)
    if (known == speed) return void(duration += seconds);
  AnalyticsSpeedDurations.emplace_back(speed, seconds);
}

void RunnerStateData::AddBlockDuration(LevelBlockTypes type, int milliseconds) {
  AnalyticsBlockDurations[type] += milliseconds;
  // Special, Special, Basic gives 1, 2, 0.
  NumOfLastSpecialLevelBlocks = type == LevelBlockTypes::Special ? NumOfLastSpecialLevelBlocks + 1 : 0;
}

void RunnerStateData::SetBossHealth(float maximum, float current) {
  TotalBossHealth = maximum;
  StartBossHealth = RemainingBossHealth = current;
}

void RunnerStateData::AddBox(std::vector<int>& boxes) const {
  const bool common = !CurrentWorld || CurrentWorld->IsCommonWorld();  // other worlds have speeds of their own
  const int speed = common ? CurrentSpeed : SpeedAtPreviousWorldEnter();
  const LevelDifficultData* fastest = nullptr;  // of those that the run has reached
  // With rows for speeds 10, 14 and 18, a speed of 15 picks the row for 14. Of rows with equal
  // speed the first stays, and below 10 no box is added.
  for (const LevelDifficultData& row : LevelDifficultDataMgr::List())
    if (row.Speed <= speed && (!fastest || row.Speed > fastest->Speed)) fastest = &row;
  if (fastest) boxes.push_back(fastest->Id);
}

// Fractions are cut off: 12.3456 seconds become 12345.
void RunnerStateData::UpdateRunDuration() { RunDurationMs = engine::TruncateToInt(GameTime::NonScaledTime() * 1000); }

}  // namespace game

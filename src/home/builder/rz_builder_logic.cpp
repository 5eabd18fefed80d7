/*
 * Keeps the player's progress in the builder: the open worlds, the level of each attraction, the
 * finished world still to be celebrated and the pause between videos. InitData must run first,
 * since the other methods work on the Data and State it sets. Whenever a further world opens,
 * FitStateToData gives it its levels. UpgradeLevel changes State in memory only, and SaveToPrefs
 * makes it last.
 */
#include "home/builder/rz_builder_logic.h"

#include <algorithm>

#include "data/save/game_data_manager.h"
#include "engine/content/fields_json.h"
#include "foundation/logging/bl_log.h"
#include "foundation/prefs/stored_time.h"
#include "foundation/prefs/user_prefs.h"
#include "home/builder/rz_builder_data.h"
#include "home/builder/stored_progress.h"
#include "shell/default_grid_configuration.h"

namespace game {

CLASS(RZBuilderLogic);

std::string RZBuilderState::ToJson() const { return engine::RecordText(*this); }

bool RZBuilderState::FromJson(const std::string& text) { return ReadProgress("RZBuilderState", text, *this); }

void RZBuilderLogic::InitData(RZBuilderData& data) {
  Data = data;
  LoadFromPrefs();
  // Must come before OpenNextWorld. If stored world 2 is already finished, the mark becomes 2 and
  // then world 3 opens, so world 2 is still celebrated; the other way round the mark would be 3.
  if (!UserPrefs::HasKey(PrefsCelebratedWorlds)) UserPrefs::SetInt(PrefsCelebratedWorlds, State.CurrentWorldIndex);
  OpenNextWorld();
  UpTimeVideoTime = LoadTime(PrefsBuilderStateCooldownTime);
  VideoTimesEveryDay = std::max(UserPrefs::GetInt(PrefsBuilderStateWatchVideoCount), 0);
}

void RZBuilderLogic::LoadFromPrefs() {
  const std::string stored = UserPrefs::GetString(PrefsBuilderState);
  // Starting from defaults serves both a first start and a text that can't be read.
  State = {};
  if (stored.empty() || !State.FromJson(stored)) {
    if (!stored.empty()) BlLog::WarnT("RZBuilderLogic", "The stored progress can't be read: {0}", stored);
    State.CurrentWorldState = RZWorldState::Unlocked;
  }
  FitStateToData();
}

// Afterwards every open world has a level for each of its attractions, and all numbers can be used as indices.
void RZBuilderLogic::FitStateToData() {
  // At least 1, so that the clamps below have a valid range even when the data has no world.
  const int worlds = std::max(Data->WorldsCountMetaData(), 1);
  State.CurrentWorldIndex = std::clamp(State.CurrentWorldIndex, 0, worlds - 1);
  State.SelectedWorldIndex = std::clamp(State.SelectedWorldIndex, 0, State.CurrentWorldIndex);
  auto& byWorld = State.CurrentAttractionLevels;
  // With 5 worlds and world 1 current, an empty list grows to 2, one of 3 stays, and one of 7 is
  // cut to 5.
  byWorld.resize(size_t(std::clamp(int(byWorld.size()), State.CurrentWorldIndex + 1, worlds)));
  for (size_t world = 0; world < byWorld.size(); ++world) {
    const auto attractions = Data->GetAttractionDataByWorldIndex(int(world));
    std::vector<int>& levels = byWorld[world].Levels;
    // An attraction that the save doesn't know starts at level 0, and surplus levels are dropped.
    levels.resize(attractions.size());
    for (size_t i = 0; i < levels.size(); ++i) levels[i] = std::clamp(levels[i], 0, attractions[i]->LastLevel());
  }
}

void RZBuilderLogic::PutIntoPrefs() const { UserPrefs::SetString(PrefsBuilderState, State.ToJson()); }

void RZBuilderLogic::SaveToPrefs() {
  PutIntoPrefs();
  GameDataManager::SaveAll();
}

// A world that isn't open counts as level 0, so any later world can be asked about. A negative
// world or an unknown attraction throws.
int RZBuilderLogic::LevelOf(int worldIndex, int attractionIndex) const {
  if (worldIndex > State.CurrentWorldIndex || worldIndex >= std::ssize(State.CurrentAttractionLevels)) return 0;
  return State.CurrentAttractionLevels.at(size_t(worldIndex)).Levels.at(size_t(attractionIndex));
}

// With 4 levels, 2 becomes 3, and the next call returns false and changes nothing. The last repair
// of the current world opens the next one at once, but doesn't select it.
bool RZBuilderLogic::UpgradeLevel(int worldIndex, int attractionIndex) {
  const int lastLevel = Data->GetAttractionData(worldIndex, attractionIndex).LastLevel();
  int& level = State.CurrentAttractionLevels.at(size_t(worldIndex)).Levels.at(size_t(attractionIndex));
  if (level >= lastLevel) return false;
  ++level;
  OpenNextWorld();
  return true;
}

void RZBuilderLogic::OpenNextWorld() {
  if (!OpensNextWorld(State.CurrentWorldIndex)) return;
  ++State.CurrentWorldIndex;
  State.CurrentWorldState = RZWorldState::Unlocked;
  FitStateToData();
}

void RZBuilderLogic::UnLockWorld(int worldIndex) {
  State.CurrentWorldState = RZWorldState::Unlocked;
  // A mission's reward may name a world that was passed long ago; the later ones stay open.
  if (worldIndex > State.CurrentWorldIndex) {
    // Must precede the new CurrentWorldIndex, which WorldToCelebrate reads. Going from an
    // unfinished world 1 to 3 moves the mark to 3; a finished world 1 that still awaits its
    // celebration keeps it.
    if (WorldToCelebrate() == -1) UserPrefs::SetInt(PrefsCelebratedWorlds, worldIndex);  // it has skipped those before
    State.CurrentWorldIndex = worldIndex;
  }
  FitStateToData();
  SaveToPrefs();
}

// A world without attractions counts as finished.
bool RZBuilderLogic::IsFinishBuilderByWorldIndex(int worldIndex) const {
  return std::ranges::all_of(Data->Attractions, [&](const RZAttractionData& attraction) {
    return attraction.WorldIndex != worldIndex ||
           LevelOf(worldIndex, attraction.AttractionIndex) >= attraction.LastLevel();
  });
}

bool RZBuilderLogic::OpensNextWorld(int worldIndex) const {
  return worldIndex + 1 < Data->WorldsCountMetaData() && IsFinishBuilderByWorldIndex(worldIndex);
}

// More than a check: on success it selects the next world, opens it and saves. The selection is
// set first so that UnLockWorld saves it too.
bool RZBuilderLogic::CheckIsFinishBuilderStateDataByWorldIndex(int worldIndex) {
  if (!OpensNextWorld(worldIndex)) return false;
  State.SelectedWorldIndex = worldIndex + 1;
  UnLockWorld(worldIndex + 1);
  return true;
}

// The stored number is the next world to celebrate, and the result is -1 while that world is
// unfinished or not yet open.
int RZBuilderLogic::WorldToCelebrate() const {
  const int world = std::max(UserPrefs::GetInt(PrefsCelebratedWorlds), 0);
  return world <= State.CurrentWorldIndex && IsFinishBuilderByWorldIndex(world) ? world : -1;
}

void RZBuilderLogic::MarkWorldCelebrated(int worldIndex) {
  // Only the world that is due counts, so marking world 0 twice doesn't move the mark past 1.
  if (worldIndex != WorldToCelebrate()) return;
  UserPrefs::SetInt(PrefsCelebratedWorlds, worldIndex + 1);
  GameDataManager::SaveAll();
}

void RZBuilderLogic::DebugUnAllWorld() { UnLockWorld(Data->WorldsCountMetaData() - 1); }

// Opens the next world whether or not this one is finished, and leaves its levels alone.
bool RZBuilderLogic::DebugUnCurrentWorld(int worldIndex) {
  if (worldIndex + 1 >= Data->WorldsCountMetaData()) return false;
  State.SelectedWorldIndex = worldIndex + 1;
  UnLockWorld(worldIndex + 1);
  return true;
}

void RZBuilderLogic::RefreshWatchVideoData(const DefaultGridConfiguration& gridConfiguration) {
  const auto& rows = gridConfiguration.rewardedVideoConfig.RewardedVideosDatas;
  const auto row = std::ranges::find(rows, RewardedVideoType::Builder, &RewardedVideoData::Type);
  if (row == rows.end()) return;
  DailyCap = row->DailyCap;
  // The row counts in minutes: 5 becomes 300 seconds. Without a row both values stay as they were.
  CooldownTime = engine::TimeSpan::Seconds(row->CooldownTime * 60.0);
}

bool RZBuilderLogic::IsVideoPauseOver() {
  // Taken once, so that the limit and the comparison use the same moment.
  const engine::DateTime now = engine::DateTime::Now();
  KeepWait(PrefsBuilderStateCooldownTime, UpTimeVideoTime, now + CooldownTime);
  return now >= UpTimeVideoTime;
}

void RZBuilderLogic::SaveToBuilderVideoPrefs() {
  // The end of the pause is stored, not its start: with 5 minutes, a video at 12:00 gives 12:05.
  UpTimeVideoTime = engine::DateTime::Now() + CooldownTime;
  StoreTime(PrefsBuilderStateCooldownTime, UpTimeVideoTime);
  UserPrefs::SetInt(PrefsBuilderStateWatchVideoCount, ++VideoTimesEveryDay);
  PutIntoPrefs();
}

}  // namespace game

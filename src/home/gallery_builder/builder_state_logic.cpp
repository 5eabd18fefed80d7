#include "home/gallery_builder/builder_state_logic.h"

#include <numeric>

#include "data/backend/remote_number.h"
#include "data/save/game_data_manager.h"
#include "foundation/prefs/user_prefs.h"
#include "foundation/util/simple_json_utils.h"
#include "home/builder/stored_progress.h"
#include "home/gallery_builder/builder_data.h"

namespace game {

using engine::Json;

// --- the record ---

std::string attractions::BuilderState::ToJson() const { return engine::RecordText(*this); }

bool attractions::BuilderState::FromJson(const std::string& text) { return ReadProgress("BuilderState", text, *this); }

Json attractions::BuilderState::ToBEJson() const {
  return Json::Members{{"cWI", CurrentWorldIndex},
                       {"sWI", SelectedWorldIndex},
                       {"cWS", int(CurrentWorldState)},
                       {"bI", IsBossIntroduced},
                       {"bD", IsBossDefeated},
                       {"cALs", Json::Items(CurrentAttractionLevels.begin(), CurrentAttractionLevels.end())}};
}

void attractions::BuilderState::FromBEJson(const Json& node) {
  CurrentWorldIndex = RemoteNumber(node["cWI"]);
  SelectedWorldIndex = node.Has("sWI") ? RemoteNumber(node["sWI"]) : CurrentWorldIndex;
  CurrentWorldState = RemoteNumber(node["cWS"]) ? WorldState::Unlocked : WorldState::Locked;
  IsBossIntroduced = SimpleJsonUtils::IsTrue(node["bI"]);
  IsBossDefeated = SimpleJsonUtils::IsTrue(node["bD"]);
  CurrentAttractionLevels.clear();
  for (const Json& level : node["cALs"].GetItems()) CurrentAttractionLevels.push_back(RemoteNumber(level));
}

// --- loading and saving ---

void BuilderStateLogic::InitWithMetaData(const BuilderData& metaData) {
  AttractionLevelsCount = metaData.LevelCounts();
  LoadFromPrefs();
}

void BuilderStateLogic::LoadFromPrefs() {
  if (const std::string stored = UserPrefs::GetString(PrefsBuilderState); !stored.empty()) {
    if (State.FromJson(stored) && Fits(State)) return;
    BlLog::WarnT("BuilderStateLogic", "The stored progress can't be used: {0}", stored);
  }
  State = {};
  State.CurrentWorldState = BuilderWorldState::Unlocked;
  ResetAttractionLevels(false);
}

bool BuilderStateLogic::Fits(const attractions::BuilderState& state) const {
  const auto isIndex = [](int index, int count) { return index >= 0 && index < count; };
  return isIndex(state.CurrentWorldIndex, WorldsCount()) && isIndex(state.SelectedWorldIndex, WorldsCount()) &&
         std::ranges::equal(state.CurrentAttractionLevels, AttractionLevelsCount[size_t(state.CurrentWorldIndex)],
                            isIndex);
}

void BuilderStateLogic::SaveToPrefs() const {
  UserPrefs::SetString(PrefsBuilderState, State.ToJson());
  GameDataManager::SaveAll();  // in one write with the price that was paid
}

void BuilderStateLogic::RestoreState(const attractions::BuilderState& state) {
  if (!Fits(state)) return BlLog::WarnT("BuilderStateLogic", "The progress can't be restored: {0}", state.ToJson());
  State.ApplyState(state);
  SaveToPrefs();
}

// --- questions ---

int BuilderStateLogic::GetAttractionUpgradesCount(int attraction) const {
  return AttractionLevelsCount.at(size_t(State.CurrentWorldIndex)).at(size_t(attraction)) - 1;
}

bool BuilderStateLogic::IsAttractionFullyBuild(int attraction) const {
  return GetAttractionLevelIndex(attraction) >= GetAttractionUpgradesCount(attraction);
}

bool BuilderStateLogic::IsAllAttractionsFullyBuild() const {
  return GetCurrentWorldsCompletedUpgradesCount() >= GetCurrentWorldUpgradesCount();
}

int BuilderStateLogic::UpgradesIn(int firstWorld, int endWorld) const {
  int upgrades = 0;
  for (int world = firstWorld; world < endWorld; ++world) {
    for (int levels : AttractionLevelsCount.at(size_t(world))) upgrades += levels - 1;
  }
  return upgrades;
}

int BuilderStateLogic::GetCurrentWorldsCompletedUpgradesCount() const {
  return std::reduce(State.CurrentAttractionLevels.begin(), State.CurrentAttractionLevels.end());
}

int BuilderStateLogic::GetAllWorldsCompletedUpgradesCount() const {
  return UpgradesIn(0, State.CurrentWorldIndex) + GetCurrentWorldsCompletedUpgradesCount();
}

int BuilderStateLogic::GetTotalRemainingUpgradesCount() const {
  return GetAllWorldsUpgradesCount() - GetAllWorldsCompletedUpgradesCount();
}

// --- changes ---

void BuilderStateLogic::UpgradeAttraction(int attraction) {
  if (IsAttractionFullyBuild(attraction)) return;
  ++State.CurrentAttractionLevels[size_t(attraction)];
  if (IsAllAttractionsFullyBuild()) State.SelectedWorldIndex = State.CurrentWorldIndex;
  SaveToPrefs();
}

void BuilderStateLogic::DowngradeAttraction(int attraction) {
  if (GetAttractionLevelIndex(attraction) == 0) return;
  --State.CurrentAttractionLevels[size_t(attraction)];
  SaveToPrefs();
}

void BuilderStateLogic::SetSelectedWorld(int worldIndex) {
  State.SelectedWorldIndex = worldIndex;
  SaveToPrefs();
}

bool BuilderStateLogic::FinishWorld() {
  const int next = GetNewWorldIndex(State.CurrentWorldIndex);
  if (next == State.CurrentWorldIndex) return false;
  BeginWorld(next, BuilderWorldState::Locked, true);
  return true;
}

void BuilderStateLogic::DecreaseWorld() {
  const int previous = std::max(State.CurrentWorldIndex - 1, 0);
  if (previous == State.CurrentWorldIndex && GetCurrentWorldUpgradesCount() <= 0) return;
  BeginWorld(previous, previous == 0 ? BuilderWorldState::Unlocked : BuilderWorldState::Locked, false);
}

void BuilderStateLogic::BeginWorld(int worldIndex, BuilderWorldState worldState, bool bossDefeated) {
  State.CurrentWorldIndex = State.SelectedWorldIndex = worldIndex;
  State.CurrentWorldState = worldState;
  State.IsBossIntroduced = false;
  State.IsBossDefeated = bossDefeated;
  ResetAttractionLevels(false);
  SaveToPrefs();
}

void BuilderStateLogic::MarkCurrentWorldIndexAsUnlocked() {
  State.CurrentWorldState = BuilderWorldState::Unlocked;
  State.IsBossDefeated = false;
  SaveToPrefs();
}

void BuilderStateLogic::MarkBossIntroduced() {
  State.IsBossIntroduced = true;
  SaveToPrefs();
}

void BuilderStateLogic::MarkBossDefeated() {
  State.IsBossDefeated = true;
  SaveToPrefs();
}

void BuilderStateLogic::ResetAttractionLevels(bool finalLevels) {
  State.CurrentAttractionLevels.clear();
  if (IsAllWorldsFullyBuild()) return;
  for (int levels : AttractionLevelsCount[size_t(State.CurrentWorldIndex)])
    State.CurrentAttractionLevels.push_back(finalLevels ? levels - 1 : 0);
}

}  // namespace game

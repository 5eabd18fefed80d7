#pragma once
#include <string>
#include <vector>

#include "engine/content/describe.h"
#include "engine/text/json.h"
#include "home/builder/attraction_catalog.h"

namespace game {

class BuilderData;

ENUM(BuilderWorldState, Locked, Unlocked)

namespace attractions {  // game::BuilderState is the town's game state

// The attraction builder's progress. Worlds before the current one are whole. It is stored as JSON with these members
// in this order.
struct BuilderState {
  using WorldState = BuilderWorldState;

  int CurrentWorldIndex = 0;   // the one being built
  int SelectedWorldIndex = 0;  // the one shown
  WorldState CurrentWorldState = WorldState::Locked;
  bool IsBossIntroduced = false, IsBossDefeated = false;
  std::vector<int> CurrentAttractionLevels;  // of the current world
  DESCRIBE(CurrentWorldIndex, SelectedWorldIndex, CurrentWorldState, IsBossIntroduced, IsBossDefeated,
           CurrentAttractionLevels)

  std::string ToJson() const;
  bool FromJson(const std::string& text);  // overwrites what the text has; false, and no change, when it is unreadable
  engine::Json ToBEJson() const;           // the backend's form, with short keys
  void FromBEJson(const engine::Json& node);
  void ApplyState(const BuilderState& other) { *this = other; }
};

}  // namespace attractions

// Every question about that progress, and every change of it; each change is saved. BuilderLogic owns it. Unused in
// this edition.
class BuilderStateLogic {
 public:
  static constexpr const char* PrefsBuilderState = "AttractionBuilder.State";  // "Builder.State" is the town's

  void InitWithMetaData(const BuilderData& metaData);
  void LoadFromPrefs();  // a record that is unreadable or doesn't fit the data is logged, and a new one begins
  void SaveToPrefs() const;
  void RestoreState(const attractions::BuilderState& state);  // one that doesn't fit is logged and refused

  bool MustUnlockWorld() const { return State.CurrentWorldState == BuilderWorldState::Locked; }
  bool MustIntroduceBoss() const { return !State.IsBossIntroduced; }
  int WorldsCount() const { return int(AttractionLevelsCount.size()); }
  int GetNewWorldIndex(int currentWorldIndex) const { return std::min(currentWorldIndex + 1, WorldsCount() - 1); }
  bool IsAllWorldsFullyBuild() const { return State.CurrentWorldIndex >= WorldsCount(); }

  // --- the current world's attractions ---
  int AttractionsCount() const { return int(State.CurrentAttractionLevels.size()); }
  int GetAttractionLevelIndex(int attraction) const { return State.CurrentAttractionLevels.at(size_t(attraction)); }
  int GetAttractionUpgradesCount(int attraction) const;
  bool IsAttractionFullyBuild(int attraction) const;
  bool IsAllAttractionsFullyBuild() const;

  // --- numbers of upgrades ---
  int GetCurrentWorldUpgradesCount() const { return UpgradesIn(State.CurrentWorldIndex, State.CurrentWorldIndex + 1); }
  int GetAllWorldsUpgradesCount() const { return UpgradesIn(0, WorldsCount()); }
  int GetCurrentWorldsCompletedUpgradesCount() const;
  int GetAllWorldsCompletedUpgradesCount() const;
  int GetTotalRemainingUpgradesCount() const;

  // --- changes ---
  void UpgradeAttraction(int attraction);
  void DowngradeAttraction(int attraction);
  void SetSelectedWorld(int worldIndex);
  bool FinishWorld();    // on to the next, which is still locked; false in the last
  void DecreaseWorld();  // back to the start of the one before, or of the first
  void MarkCurrentWorldIndexAsUnlocked();
  void MarkBossIntroduced();
  void MarkBossDefeated();
  void ResetAttractionLevels(bool finalLevels);  // doesn't save

  attractions::BuilderState State;

 private:
  bool Fits(const attractions::BuilderState& state) const;
  int UpgradesIn(int firstWorld, int endWorld) const;
  void BeginWorld(int worldIndex, BuilderWorldState worldState, bool bossDefeated);

  AttractionLevelCounts AttractionLevelsCount;
};

}  // namespace game

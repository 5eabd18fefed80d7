#pragma once
#include <string>
#include <vector>

#include "engine/objects/component.h"
#include "engine/platform/date_time.h"

namespace game {

class DefaultGridConfiguration;
class RZBuilderData;

ENUM(RZWorldState, Locked, Unlocked)

// All that the player has mended. It is stored as JSON with these members in this order.
struct RZBuilderState {
  struct AttractionLevels {
    std::vector<int> Levels;  // by attraction
    DESCRIBE(Levels)
  };

  int CurrentWorldIndex = 0;   // the furthest open world
  int SelectedWorldIndex = 0;  // the one that the hub shows and runs are played in
  RZWorldState CurrentWorldState = RZWorldState::Locked;
  std::vector<AttractionLevels> CurrentAttractionLevels;  // by world, up to the current one
  DESCRIBE(CurrentWorldIndex, SelectedWorldIndex, CurrentWorldState, CurrentAttractionLevels)

  std::string ToJson() const;
  bool FromJson(const std::string& text);  // overwrites what the text has; false, and no change, when it is unreadable
};

// Loads, changes and saves the builder's progress, and counts its reward videos. BuilderManager owns it.
class RZBuilderLogic : public engine::Component {
 public:
  static constexpr const char* PrefsBuilderState = "Builder.State";
  static constexpr const char* PrefsBuilderStateWatchVideoCount = "Builder.State.WatchVideo";
  static constexpr const char* PrefsBuilderStateCooldownTime = "Builder.State.CooldownTime";
  static constexpr const char* PrefsCelebratedWorlds = "Builder.CelebratedWorlds";  // how many, from the first on

  void InitData(RZBuilderData& data);
  void LoadFromPrefs();
  void PutIntoPrefs() const;  // the caller saves, after the last of its changes
  void SaveToPrefs();         // on the disk when this returns, in one write with the player's record

  int LevelOf(int worldIndex, int attractionIndex) const;  // 0 in a locked world
  // False at the last level. The repair that makes the furthest world whole opens the next one. The caller saves both.
  bool UpgradeLevel(int worldIndex, int attractionIndex);
  void UnLockWorld(int worldIndex);  // with all before it; saves
  bool IsFinishBuilderByWorldIndex(int worldIndex) const;
  bool OpensNextWorld(int worldIndex) const;  // it is whole, and not the last
  // Opens and selects the next world if this one is whole.
  bool CheckIsFinishBuilderStateDataByWorldIndex(int worldIndex);
  int WorldToCelebrate() const;              // a whole one of which the player hasn't been told; or -1
  void MarkWorldCelebrated(int worldIndex);  // saves
  void DebugUnAllWorld();
  bool DebugUnCurrentWorld(int worldIndex);  // opens and selects the next one, whole or not

  void RefreshWatchVideoData(const DefaultGridConfiguration& gridConfiguration);
  bool IsVideoPauseOver();
  void SaveToBuilderVideoPrefs();  // one more video was watched; as PutIntoPrefs

  RZBuilderState State;
  engine::Ref<RZBuilderData> Data;
  int DailyCap = 0;  // in spite of its name for the record's whole life: the count is never reset
  int VideoTimesEveryDay = 0;
  engine::TimeSpan CooldownTime;
  engine::DateTime UpTimeVideoTime;  // local; when the next video may be watched

 private:
  void FitStateToData();
  void OpenNextWorld();
};

}  // namespace game

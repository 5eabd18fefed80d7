#pragma once
// The tabs of the debug panels. Their switches are plain members that nothing stores.
#include "data/enums.h"
#include "data/items/reward_type.h"
#include "foundation/threading/singleton.h"
#include "runner/core/enums.h"
#include "system/debug/performance_debug_menu.h"

namespace game {

class RunnerController;

class MainDebugMenu : public DebugMenu {
 public:
  void FinishTutorial();
  void FinishCurrentMission();
  void ClearUserPrefs();  // at once and without asking; the next start is a new player's
};

class BoxesDebugMenu : public DebugMenu {
 public:
  void SpeedupTime();  // the raccoon box that is being cracked is ready
};

class BuilderDebugMenu : public DebugMenu {
 public:
  void UnlockAllWorlds();
  int WorldDbg() const;  // the index of the world that is being mended
};

// What acts on a run does nothing outside of one.
class RunnerDebugMenu : public DebugMenu {
 public:
  static RunnerController* CurrentRun();  // null unless a run can be seen

  void Describe(engine::Fields&) override;
  void EmptyLevel();
  void OpenPortal();
  void OpenBossFight();
  void ShowPickupTimes();
  void ShowSpecialEvent();  // the task of the event's run
  bool ForceBossFight() const;
  void SetForceBossFight(bool force);

  bool UiShown = false;  // the run's own panel shows the stage and the boosts
};

class CombosDebugMenu : public DebugMenu {
 public:
  void Describe(engine::Fields&) override;
  float DbgDisplayTime = 0, DbgHitTime = 0;  // seconds
};

// Puts the description of a test event together.
class MakeYourSpecialEventDebugMenuPartOne : public DebugMenu {
 public:
  enum class EventType { None, Running, NonRunning, Special };

  void Describe(engine::Fields&) override;

  // One check box for each kind; clearing one changes nothing.
  template <EventType kind>
  bool Is() const {
    return SelectedEventType == kind;
  }
  template <EventType kind>
  void Select(bool on) {
    if (on) SelectedEventType = kind;
  }

  std::string DebugGoalTypes() const { return engine::NameOf(GoalType(goalType)); }
  std::string DebugRewardTypes() const { return engine::NameOf(RewardType(rewardType)); }
  std::string DebugWorldTypes() const { return engine::NameOf(Worlds(worldType)); }
  std::string DebugUrlTypes() const;  // the address of the chosen banner

  EventType SelectedEventType = EventType::Running;
  bool OneRun = false;
  int GoalAmount = 0, RewardAmount = 0;
  int goalType = 0, rewardType = 0, worldType = 0, urlIndex = 0;  // numbers, so that sliders can choose them
};

// Owns one of each page for the root, and fills the debug layer.
class DebugPages : public Singleton<DebugPages> {
 public:
  void FillLayer(engine::SceneObject& layer);  // once, and only while the debug settings are to be shown

  MainDebugMenu mainDebugMenu;
  BoxesDebugMenu boxesDebugMenu;
  RunnerDebugMenu runnerDebugMenu;
  PerformanceDebugMenu performanceDebugMenu;
  BuilderDebugMenu builderDebugMenu;
  CombosDebugMenu combosDebugMenu;
  MakeYourSpecialEventDebugMenuPartOne makeYourSpecialEventDebugMenuPartOne;

 private:
  void Init() override;
};

}  // namespace game

#pragma once
#include "data/enums.h"
#include "engine/objects/world.h"

namespace game {

class RunnerController;
enum class EventType;

// The special event within a run: counts the seconds without a crash, and when the last star is won clears the road
// and lets the hero celebrate. The run controller owns it; in other runs it does nothing.
class RunnerSpecialEventController : public engine::Object {
 public:
  void Init(RunnerController& run);
  void StartRun();
  void EndRun();
  void OnUpdate();
  void OnCrash() { RunSecondsWithoutCrashingEnabled = false; }
  void OnSaveMeUsed() { CheckIfRunForSecondsEvent(); }
  bool IsInLastMove() const;  // the one that won the last star is under way, and he celebrates after it
  void OnSuperPowerEnd() { FinishAfter(Wait::SuperPower); }
  void OnSuperJumpEnd();  // for a listener at the hero's OnMidAirLongJump: the finish comes then, once

 private:
  enum class Wait { Nothing, Snowball, RopeSlide, SuperPower, Ground };  // for which the finish waits

  void CheckIfRunForSecondsEvent();
  void OnGoalFinished(GoalType goal, EventType type);
  void OnSnowballEnd() { FinishAfter(Wait::Snowball); }
  void OnRopeSlideEnd() { FinishAfter(Wait::RopeSlide); }
  void FinishAfter(Wait ended);
  void FinishRun();
  void OnHitGround();
  void PlayCharAnimation();

  engine::Ref<RunnerController> run_;
  GoalType goal_ = GoalType::None;
  Wait waitsFor_ = Wait::Nothing;
  bool RunSecondsWithoutCrashingEnabled = false;
  float RefreshRunSecondsWithoutCrashing = 0;  // seconds that aren't reported yet
};

}  // namespace game

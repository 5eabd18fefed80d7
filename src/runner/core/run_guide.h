#pragma once
#include "engine/geometry/math.h"
#include "engine/objects/routine.h"
#include "runner/hud/guide_fun.h"

namespace game {

class RunnerController;

// The guide within a run: it stops the hero and waits for one swipe.
class RunGuide {
 public:
  explicit RunGuide(RunnerController& run) : run_(run) {}

  void ShowGuide(GuideFun fun, float backdrop);  // backdrop: the opacity of the shade behind the hint
  void HideGuide();
  void ForgetGuide() { shouGuide = false; }  // the run ends, and its display goes
  bool IsShouGuide() const { return shouGuide; }
  void OnlyRecActions(GuideFun fun, bool force);  // waits for that move; if forced, all others are ignored
  bool PreviousAction(GuideFun fun) const;        // whether he made that move within the last half second
  void TriggerPos(engine::Vec3 position);
  void SetGuide();
  void ResetGuide();
  void TimeScale(float speed, float seconds);  // slows the whole game for that long, then hides the hint

 private:
  engine::Routine RestoreTimeScale(float seconds);

  RunnerController& run_;
  bool shouGuide = false;  // the guide's hint is on the screen
  engine::RoutineHandle routine_;
};

}  // namespace game

#pragma once

namespace game {

class RunnerController;

// What makes the hero faster than his stage's speed, or slower, and how long he ran at each speed.
class Pace {
 public:
  void StartRun();
  void Increase(float amount, float delay, bool showTunnel);
  void ResetIncrease();
  bool IsIncreased() const { return increased_; }
  void ShowTunnel();

  void SlowToAStop(float rate);
  bool SlowsToAStop() const { return slowsDown_; }

  void CountTime(RunnerController& run, int speed);  // he runs at that speed from now on

  // --- once in each step of his, with the speed of his stage ---
  bool StepStage(float speed);                       // true when that has risen
  float StepIncrease(float speed, float deltaTime);  // returns his speed
  float StepSlowing(float speed);                    // returns his speed, while SlowsToAStop

 private:
  bool increased_ = false;
  float increase_ = 0, delay_ = 0;                  // units a second, after so many seconds
  bool wantsTunnel_ = false, showsTunnel_ = false;  // with the increase; now
  bool slowsDown_ = false;                          // the level or event is over
  float slowingRate_ = 1;
  float slowed_ = 0;  // 0 at full speed, 1 standing
  float stageSpeed_ = -1;
  int countedSpeed_ = 0;  // whose time is being counted for the run's report
  double countedSince_ = 0;
};

}  // namespace game

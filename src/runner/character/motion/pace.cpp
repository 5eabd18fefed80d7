#include "runner/character/motion/pace.h"

#include "engine/geometry/math.h"
#include "engine/objects/time.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_state_data.h"
#include "shell/main.h"

namespace game {

void Pace::StartRun() {
  slowsDown_ = false;
  slowed_ = 0;  // it still holds the end of the last level, where he came to a stop
  countedSpeed_ = 0;
  countedSince_ = engine::Time::Seconds();
  stageSpeed_ = -1;
}

bool Pace::StepStage(float speed) {
  const float previous = std::exchange(stageSpeed_, speed);
  return previous != -1 && previous < speed && !slowsDown_;
}

void Pace::Increase(float amount, float delay, bool showTunnel) {
  increased_ = true;
  increase_ = amount;
  delay_ = delay;
  wantsTunnel_ = showTunnel;
}

float Pace::StepIncrease(float speed, float deltaTime) {
  if (!increased_) return speed;
  if (delay_ > 0) {
    delay_ -= deltaTime;
    return speed;
  }
  if (std::exchange(wantsTunnel_, false)) ShowTunnel();
  return speed + increase_;
}

void Pace::ShowTunnel() {
  if (!std::exchange(showsTunnel_, true)) Camera().EnableSuperspeedTunnel(true, false);
}

void Pace::ResetIncrease() {
  increased_ = false;
  increase_ = delay_ = 0;
  if (std::exchange(showsTunnel_, false)) Camera().EnableSuperspeedTunnel(false, false);
}

void Pace::SlowToAStop(float rate) {
  slowsDown_ = true;
  slowingRate_ = rate;
}

float Pace::StepSlowing(float speed) {
  slowed_ += speed / 12 * slowingRate_ * engine::Time::Delta();
  return engine::Lerp(speed, 0.0f, slowed_);
}

void Pace::CountTime(RunnerController& run, int speed) {
  const int previous = std::exchange(countedSpeed_, speed);
  if (speed == previous || previous <= 0 || run.IsInBenchmarkMode) return;
  const double now = engine::Time::Seconds();
  run.runnerStateData->AddSpeedDuration(previous, int(now - std::exchange(countedSince_, now)));
}

}  // namespace game

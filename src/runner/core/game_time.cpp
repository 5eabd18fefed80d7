/*
 * Keeps two separate time scales: GameTime runs a clock for the game with pause and slow motion,
 * GameTimeScale slows the engine's own time. Both move on only through their Advance, which cuts a
 * frame to kLongestFrame, so starting a slow motion merely stores its values for later frames.
 * GameTime changes its scale through SetTimeScaling, which tells the listeners.
 */
#include "runner/core/game_time.h"

#include "engine/geometry/math.h"
#include "engine/objects/per_root.h"
#include "engine/objects/time.h"

namespace game {

namespace {

constexpr float kLongestFrame = 0.1f;  // seconds; after a longer one the run goes on as if it had taken this

struct Clock {
  double startTime = 0;
  float nonScaledTime = 0, time = 0, deltaTime = 0, nonScaledDeltaTime = 0, timeScale = 0;
  bool paused = false, pausing = false;
  float pausingSpeed = 1;
  bool slowMotion = false;
  float slowMotionDuration = 0, slowMotionTimeScale = 0, normalTimeScale = 1, slowMotionDelay = 1;
  engine::Event<float> changed;
};
engine::PerRoot<Clock> clock;

struct EngineSlowMotion {
  bool on = false;
  float duration = 0, delay = 1;
  float rate = 1;  // how fast the scale comes back to 1
  float scale = 1;
};
engine::PerRoot<EngineSlowMotion> engineSlowMotion;

}  // namespace

float GameTime::DeltaTime() { return clock->deltaTime; }
float GameTime::NonScaledDeltaTime() { return clock->nonScaledDeltaTime; }
float GameTime::Time() { return clock->time; }
float GameTime::NonScaledTime() { return clock->nonScaledTime; }
// Subtracted as double and only then made a float, so that a long engine time doesn't cost
// precision.
float GameTime::RealTime() { return float(engine::Time::Seconds() - clock->startTime); }
float GameTime::TimeScaling() { return clock->timeScale; }
engine::Event<float>& GameTime::GameTimeChanged() { return clock->changed; }
bool GameTime::Paused() { return clock->paused; }

void GameTime::SetTimeScaling(float scaling) {
  // Listeners hear real changes only, so Advance may set the scale in each frame.
  if (clock->timeScale == scaling) return;
  clock->timeScale = scaling;
  clock->changed(scaling);
}

void GameTime::Reset() {
  Clock& c = *clock;
  c.paused = c.pausing = c.slowMotion = false;
  c.slowMotionDelay = c.normalTimeScale = c.pausingSpeed = 1;
  c.time = c.nonScaledTime = 0;
  c.startTime = engine::Time::Seconds();
  // The scale starts at 0, so the first Reset raises the event as well.
  SetTimeScaling(1);
}

void GameTime::Pause() {
  clock->paused = true;
  SetTimeScaling(0);
}

void GameTime::Resume(float timeScaling) {
  clock->paused = false;
  SetTimeScaling(timeScaling);
}

void GameTime::LerpToPause(float pausingSpeed) {
  clock->pausing = true;
  clock->pausingSpeed = pausingSpeed;
}

void GameTime::Advance(float deltaTime) {
  Clock& c = *clock;
  if (c.paused) {
    c.deltaTime = 0;
    return;
  }
  float dt = std::min(kLongestFrame, deltaTime);
  c.nonScaledTime += dt;
  if (c.slowMotion && c.slowMotionDelay > 0) c.slowMotionDelay -= dt;
  c.deltaTime = dt * c.timeScale;  // a change of speed shows in the next frame
  // The slow scale is set at once when the delay has run out, not blended in. The duration is
  // counted in unscaled time, or a slow motion would stretch itself.
  if (c.slowMotion && c.slowMotionDelay <= 0) {
    SetTimeScaling(c.slowMotionTimeScale);
    if (c.slowMotionDuration > 0) {
      c.slowMotionDuration -= dt * c.normalTimeScale;
    } else {
      SetTimeScaling(c.normalTimeScale);
      c.slowMotion = false;
    }
  }
  c.time += c.deltaTime;
  if (c.pausing) {
    // Takes off a share of what is left: with dt 0.1 and a speed of 5 the scale goes 1, 0.5, 0.25
    // and so on. As it only comes near 0 that way, 0.01 counts as paused.
    SetTimeScaling(engine::Lerp(c.timeScale, 0.0f, dt * c.pausingSpeed));
    if (c.timeScale <= 0.01f) {
      c.paused = true;
      c.pausing = false;
      c.pausingSpeed = 1;
    }
  } else {
    // During the delay the scale still tends to normalTimeScale.
    bool slow = c.slowMotion && c.slowMotionDuration > 0 && c.slowMotionDelay <= 0;
    SetTimeScaling(engine::Lerp(c.timeScale, slow ? c.slowMotionTimeScale : c.normalTimeScale, dt));
  }
  c.nonScaledDeltaTime = dt;
}

void GameTime::StartSlowMotion(float duration, float timeScale, float delay) {
  Clock& c = *clock;
  c.slowMotion = true;
  c.slowMotionDelay = delay;
  c.slowMotionTimeScale = timeScale;
  c.slowMotionDuration = duration;
}

void GameTime::EndSlowMotion() {
  Clock& c = *clock;
  SetTimeScaling(c.normalTimeScale);
  c.slowMotion = false;
  c.slowMotionDelay = c.slowMotionDuration = -1;
  c.slowMotionTimeScale = c.normalTimeScale;
}

// The rate is what is missing to 1: from 0.3 the scale grows by 0.7 a second and is back at 1
// after one second, given a duration at least that long. The engine keeps its scale until the
// delay is over.
void GameTimeScale::StartSlowMotion(float duration, float timeScale, float delay) {
  *engineSlowMotion = {true, duration, delay, 1 - timeScale, timeScale};
}

void GameTimeScale::Advance(float deltaTime) {
  EngineSlowMotion& slow = *engineSlowMotion;
  if (!slow.on) return;
  float dt = std::min(kLongestFrame, deltaTime);
  if (slow.delay > 0) {
    slow.delay -= dt;
    return;
  }
  if (slow.duration > 0)
    slow.duration -= dt;
  else
    slow.on = false;
  slow.scale = std::min(slow.scale + dt * slow.rate, 1.0f);
  engine::Time::SetScale(slow.scale);
}

// Sets the engine back at once, without the gradual return; Advance then does nothing until the
// next start.
void GameTimeScale::EndSlowMotion() {
  engine::Time::SetScale(1);
  engineSlowMotion->on = false;
}

}  // namespace game

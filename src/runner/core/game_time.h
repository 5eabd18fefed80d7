#pragma once
#include "engine/objects/delegate.h"

namespace game {

// The clock of a run. Everything in a run moves by its DeltaTime, so it can be paused, slowed down and eased without
// the rest of the game. Seconds; the run controller advances it once a frame with the engine's frame time.
struct GameTime {
  static float DeltaTime();           // of this frame, scaled; 0 while paused
  static float NonScaledDeltaTime();  // a long frame counts as 0.1
  static float Time();                // since Reset, scaled
  static float NonScaledTime();       // since Reset, without pauses
  static float RealTime();            // since Reset, by the engine's clock

  static float TimeScaling();
  static void SetTimeScaling(float scaling);
  static engine::Event<float>& GameTimeChanged();  // the new scaling
  static bool Paused();

  static void Reset();
  static void Advance(float deltaTime);
  static void Pause();
  static void Resume(float timeScaling);        // eases from there to normal speed
  static void LerpToPause(float pausingSpeed);  // slows down until it stands
  static void StartSlowMotion(float duration, float timeScale, float delay);
  static void EndSlowMotion();
};

// A slow motion of the engine's time itself: it drops after the delay and comes back over a second.
struct GameTimeScale {
  static void StartSlowMotion(float duration, float timeScale, float delay);
  static void Advance(float deltaTime);
  static void EndSlowMotion();
};

}  // namespace game

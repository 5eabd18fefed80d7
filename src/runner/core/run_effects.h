#pragma once
#include "runner/effects/shake_camera.h"

namespace game {

class RunnerController;

// What the hero's clips and the track show on him and around him, and how the run's picture is shown.
class RunEffects {
 public:
  explicit RunEffects(RunnerController& run) : run_(run) {}

  // --- on the hero ---
  void OnHitVfx();
  void OnSideHitVfx();
  void OnGoldVfx();  // shows that he is protected after a hit
  void StopGoldVfx();
  void OnFloorFallVfx();
  void OnRopeSlideStartVfx();
  void OnRopeSlideEndVfx();
  void OnWaterSplash();
  void OnLandingBlastVfx();
  void OnSaveMeChargeVfx();
  void PlayEffectSmoke();
  void HideCharacterRunEffect();

  // --- his charge at a checkpoint ---
  void IniCheckPointEffect();
  void OnCheckpointChargeVfx();
  void OnCheckpointHitVfx();
  void OnCheckpointChargeBroken();
  void OnCheckpointEndVfx();
  void ResetCheckPointEffectState();  // leaves him the streaks of air in a storm, which ends them with itself
  void EndCheckPointStreaks();
  void PlayCheckPointEffect();

  // --- the picture ---
  void ShakeCamera(ShakeType type);
  void CameraBindCharacter();  // he dances at a run's end, and the camera looks at him
  void CameraUnBindCharacter();
  void EnableVisibleScene(bool enable);
  void SetActivePostProcessing(bool active);
  void SwitchEnvironmentConfig();  // gives the horizon the current world's look

 private:
  RunnerController& run_;
  bool IsSceneVisible = true;
};

}  // namespace game

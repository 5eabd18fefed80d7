#include "runner/core/run_effects.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/particle_system.h"
#include "engine/objects/scene_object.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/streaming/horizon_controller.h"
#include "runner/core/streaming/prefab_pool_manager.h"
#include "runner/core/streaming/world_data.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/effects/particle_system_component.h"
#include "runner/effects/performance_manager.h"
#include "runner/effects/vfx_manager.h"
#include "sequencing/plover_sequence.h"
#include "shell/main.h"

namespace game {

namespace {

// Every effect of a hero may be missing.
template <class T>
void Play(const engine::Ref<T>& effect) {
  if (effect) effect->Play();
}
template <class T>
void Stop(const engine::Ref<T>& effect) {
  if (effect) effect->Stop();
}
void Play(const engine::Ref<sequencing::PloverSequence>& effect, const char* bookmark) {
  if (effect) effect->Play(bookmark, false);
}

}  // namespace

// --- on the hero ---

void RunEffects::OnSideHitVfx() { Play(run_.characterController->Vertigo); }
void RunEffects::OnFloorFallVfx() { Play(run_.characterController->FloorFallSmoke); }
void RunEffects::OnHitVfx() { Play(run_.characterController->HitSmoke); }
void RunEffects::OnRopeSlideStartVfx() { Play(run_.characterController->RopeSparks); }
void RunEffects::OnRopeSlideEndVfx() { Stop(run_.characterController->RopeSparks); }
void RunEffects::PlayEffectSmoke() { Play(run_.characterController->effect_smoke); }

void RunEffects::OnGoldVfx() {
  if (run_.characterController->Vertigo) run_.characterController->Vertigo->loop = true;
  Play(run_.characterController->Vertigo);
}

void RunEffects::StopGoldVfx() {
  if (run_.characterController->Vertigo) run_.characterController->Vertigo->loop = false;
  Stop(run_.characterController->Vertigo);
}

void RunEffects::OnWaterSplash() {
  auto& splash = run_.characterController->WaterSplash;
  if (splash && run_.characterPathKinematics->CurrentCrashMode == CrashMode::FallWater) splash->Play(true, false);
}

void RunEffects::OnSaveMeChargeVfx() {
  auto& charge = run_.characterController->SaveMeCharge;
  if (charge) charge->SetBoolParameter("FlareOn", true);
  Play(charge, "Start");
}

void RunEffects::OnLandingBlastVfx() {
  engine::SceneObject& joint = *run_.characterController->VFXJoint;
  run_.vfxManager->Play(ParticleType::LandingBlast, joint.Position(), 1, &joint);
}

void RunEffects::HideCharacterRunEffect() {
  if (!run_.characterController) return;
  Stop(run_.characterController->effect_rush_pomen);
  Stop(run_.characterController->effect_smoke);
  Stop(run_.characterController->effect_super_jump_weapon);
  Stop(run_.characterController->effect_idle_fire);
  run_.characterController->ClearRunnerEffectsFromVFXRoot();
}

// --- his charge at a checkpoint ---

void RunEffects::OnCheckpointChargeVfx() {
  CameraFollowPlayer& camera = *Main::Instance().cameraFollowPlayer;
  auto& hit = run_.characterController->CheckpointHit;
  run_.runnerInputController->EnableInput(false);
  if (hit && !hit->Playing()) hit->Play("Charge", false);
  camera.SetAnimatedCameraMode(0, 3, {.lerpToNormalOnEnd = true, .clamped = true});
  camera.SetAnimatedCameraStartBlend(0.2f);
  Play(run_.characterController->effect_CheckPoint_loop);
  auto& start = run_.characterController->effect_CheckPoint_start;
  if (start && !std::exchange(start->PlayIni, true))
    run_.Invoke<RunnerController>(&RunnerController::PlayCheckPointEffect, 0.8f);
}

void RunEffects::PlayCheckPointEffect() {
  ParticleSystemComponent& effect = *run_.characterController->effect_CheckPoint_start;
  effect.Play();
  effect.Playing = true;
}

void RunEffects::OnCheckpointHitVfx() { Play(run_.characterController->CheckpointHit, "Hit"); }

void RunEffects::OnCheckpointChargeBroken() {
  Play(run_.characterController->effect_rush_pomen);
  ResetCheckPointEffectState();
}

void RunEffects::ResetCheckPointEffectState() {
  if (!run_.IsClearingWithPower()) {
    Stop(run_.characterController->effect_CheckPoint_start);
    Stop(run_.characterController->effect_CheckPoint_loop);
  }
  run_.CancelInvoke<RunnerController>(&RunnerController::PlayCheckPointEffect);
  if (auto& start = run_.characterController->effect_CheckPoint_start; start && start->PlayIni) {
    start->Stop();
    start->Playing = start->PlayIni = false;
  }
  run_.runnerInputController->EnableInput(true);
}

void RunEffects::EndCheckPointStreaks() {
  const auto& start = run_.characterController->effect_CheckPoint_start;
  const bool charges = start && start->PlayIni;  // at the next gate
  if (!charges) Stop(run_.characterController->effect_CheckPoint_loop);
}

void RunEffects::OnCheckpointEndVfx() {
  Play(run_.characterController->CheckpointHit, "Stop");
  Stop(run_.characterController->effect_rush_pomen);
  Main::Instance().cameraFollowPlayer->SetNormalCameraAfterBlend(2);
}

void RunEffects::IniCheckPointEffect() {
  if (auto& effect = run_.characterController->effect_CheckPoint_start) effect->PlayIni = effect->Playing = false;
}

// --- the picture ---

void RunEffects::ShakeCamera(ShakeType type) {
  Main& root = Main::Instance();
  if (root.performanceManager->UseHighQuality()) root.cameraFollowPlayer->ShakeCamera(type);
}

void RunEffects::EnableVisibleScene(bool enable) {
  constexpr engine::Color kHidden{100 / 255.0f, 249 / 255.0f, 1, 1};
  if (std::exchange(IsSceneVisible, enable) == enable) return;
  Main& root = Main::Instance();
  run_.horizonController->Node().SetActive(enable);
  run_.prefabPoolManager->Node().SetActive(enable);
  root.cameraFollowPlayer->camera->background =
      enable ? root.environmentShaderController->environmentConfig.SkyBoxColor : kHidden;
}

void RunEffects::SetActivePostProcessing(bool active) {
  for (auto& layer : Main::Instance().cameraFollowPlayer->PostProcessLayers) layer->SetEnabled(active);
}

void RunEffects::SwitchEnvironmentConfig() {
  run_.horizonController->SetEnvironmentConfig(Main::Instance().environmentShaderController->environmentConfig);
}

void RunEffects::CameraBindCharacter() {
  CameraFollowPlayer& camera = *Main::Instance().cameraFollowPlayer;
  camera.SetAnimatedCameraMode(30, 30);
  camera.SetAnimatedCameraStartBlend(0.2f);
}

void RunEffects::CameraUnBindCharacter() { Main::Instance().cameraFollowPlayer->SetNormalCameraAfterBlend(2); }

}  // namespace game

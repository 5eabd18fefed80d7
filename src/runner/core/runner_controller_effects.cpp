// What the hero's clips and the track show on him and around him, and what they count.
#include "engine/drawing/camera.h"
#include "engine/drawing/particle_system.h"
#include "progression/events/runner_special_event_ui_controller.h"
#include "progression/events/special_events_manager.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/streaming/horizon_controller.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/core/streaming/prefab_pool_manager.h"
#include "runner/core/streaming/world_streaming_controller.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/effects/particle_system_component.h"
#include "runner/effects/performance_manager.h"
#include "runner/effects/vfx_manager.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/powers/fever_controller.h"
#include "runner/track/obstacles/collidable_object.h"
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
// Starts the sequence at a named bookmark. The second argument tells this apart from the plain
// Play above, which would leave the starting point unnamed.
void Play(const engine::Ref<sequencing::PloverSequence>& effect, const char* bookmark) {
  if (effect) effect->Play(bookmark, false);
}

}  // namespace

// --- on the hero ---

void RunnerController::OnSideHitVfx() { Play(characterController->Vertigo); }
void RunnerController::OnFloorFallVfx() { Play(characterController->FloorFallSmoke); }
void RunnerController::OnHitVfx() { Play(characterController->HitSmoke); }
void RunnerController::OnRopeSlideStartVfx() { Play(characterController->RopeSparks); }
// Counterpart of OnRopeSlideStartVfx: the sparks have no other stop here, so each slide that
// starts them needs this call at its end.
void RunnerController::OnRopeSlideEndVfx() { Stop(characterController->RopeSparks); }
void RunnerController::PlayEffectSmoke() { Play(characterController->effect_smoke); }

// Shares the Vertigo effect with OnSideHitVfx. The loop flag goes on before the effect starts, so
// the gold version runs on until StopGoldVfx, while a side hit leaves the flag as it finds it.
void RunnerController::OnGoldVfx() {
  if (characterController->Vertigo) characterController->Vertigo->loop = true;
  Play(characterController->Vertigo);
}

void RunnerController::StopGoldVfx() {
  // The flag must be cleared here as well as the effect stopped, or the next side hit would play
  // Vertigo as a loop.
  if (characterController->Vertigo) characterController->Vertigo->loop = false;
  Stop(characterController->Vertigo);
}

void RunnerController::OnWaterSplash() {
  auto& splash = characterController->WaterSplash;
  // The crash mode has to be set before this is called; a crash of another kind makes no splash
  // even when the hero has the effect.
  if (splash && characterPathKinematics->CurrentCrashMode == CrashMode::FallWater) splash->Play(true, false);
}

void RunnerController::OnSaveMeChargeVfx() {
  auto& charge = characterController->SaveMeCharge;
  // The flare parameter is set before the sequence starts, so that it already holds when the
  // "Start" bookmark is played.
  if (charge) charge->SetBoolParameter("FlareOn", true);
  Play(charge, "Start");
}

void RunnerController::OnLandingBlastVfx() {
  // Unlike the optional effects, the joint is required: it is dereferenced at once. It gives both
  // the place of the blast and the object handed over with it.
  engine::SceneObject& joint = *characterController->VFXJoint;
  vfxManager->Play(ParticleType::LandingBlast, joint.Position(), 1, &joint);
}

void RunnerController::HideCharacterRunEffect() {
  // May be called before there is a hero, in which case there is nothing to hide.
  if (!characterController) return;
  Stop(characterController->effect_rush_pomen);
  Stop(characterController->effect_smoke);
  Stop(characterController->effect_super_jump_weapon);
  Stop(characterController->effect_idle_fire);
  characterController->ClearRunnerEffectsFromVFXRoot();
}

// --- his charge at a checkpoint ---

void RunnerController::OnCheckpointChargeVfx() {
  CameraFollowPlayer& camera = *Main::Instance().cameraFollowPlayer;
  auto& hit = characterController->CheckpointHit;
  // The player loses control for the charge. ResetCheckPointEffectState gives it back, so a charge
  // has to end there or in another call that enables input.
  runnerInputController->EnableInput(false);
  // A repeated call must not throw a running charge back to its beginning.
  if (hit && !hit->Playing()) hit->Play("Charge", false);
  camera.SetAnimatedCameraMode(0, 3, false, true, true);
  camera.SetAnimatedCameraStartBlend(0.2f);
  Play(characterController->effect_CheckPoint_loop);
  auto& start = characterController->effect_CheckPoint_start;
  // PlayIni marks a charge as begun. The exchange sets it and returns the old value, so the first
  // call schedules the start effect 0.8 seconds ahead, and further calls find true and schedule
  // nothing until the mark is cleared.
  if (start && !std::exchange(start->PlayIni, true)) Invoke(&RunnerController::PlayCheckPointEffect, 0.8f);
}

void RunnerController::PlayCheckPointEffect() {
  ParticleSystemComponent& effect = *characterController->effect_CheckPoint_start;
  effect.Play();
  // PlayIni says that the effect was asked for, Playing that it has really started; between the
  // two lie the 0.8 seconds of the delayed call.
  effect.Playing = true;
}

void RunnerController::OnCheckpointHitVfx() { Play(characterController->CheckpointHit, "Hit"); }

void RunnerController::OnCheckpointChargeBroken() {
  Play(characterController->effect_rush_pomen);
  ResetCheckPointEffectState();
}

void RunnerController::ResetCheckPointEffectState() {
  // While ClearWithPowerTime is still above zero the effects are not stopped here. The loop effect
  // then keeps running, but the start effect is still stopped below if its charge had begun.
  if (ClearWithPowerTime <= 0) {
    Stop(characterController->effect_CheckPoint_start);
    Stop(characterController->effect_CheckPoint_loop);
  }
  // A charge broken within its first 0.8 seconds still has the delayed call waiting; left alone,
  // it would start the effect after the charge is over.
  CancelInvoke(&RunnerController::PlayCheckPointEffect);
  if (auto& start = characterController->effect_CheckPoint_start; start && start->PlayIni) {
    start->Stop();
    // Both marks are cleared together, so that the next OnCheckpointChargeVfx can schedule the
    // effect again.
    start->Playing = start->PlayIni = false;
  }
  // Given back whether or not an effect was there to stop, as OnCheckpointChargeVfx takes input
  // away without looking at the effects.
  runnerInputController->EnableInput(true);
}

// Closes the show and lets the camera return to normal over a blend. Input is not touched here;
// that is left to ResetCheckPointEffectState.
void RunnerController::OnCheckpointEndVfx() {
  Play(characterController->CheckpointHit, "Stop");
  Stop(characterController->effect_rush_pomen);
  Main::Instance().cameraFollowPlayer->SetNormalCameraAfterBlend(2);
}

void RunnerController::IniCheckPointEffect() {
  // Only clears the marks: it neither stops the effect nor cancels a pending PlayCheckPointEffect,
  // so it suits a fresh start and not the end of a charge.
  if (auto& effect = characterController->effect_CheckPoint_start) effect->PlayIni = effect->Playing = false;
}

// --- fever ---

void RunnerController::TriggerFever() {
  CameraFollowPlayer& camera = *Main::Instance().cameraFollowPlayer;
  // The speed is recorded first, before the hero is halted and the run moves to a world with a
  // speed of its own.
  runnerStateData->SavePreSP(CurrentSpeed());
  // He stands still for the transition. LoadFeverEnd sets CanMove again.
  characterPathKinematics->CanMove = false;
  character_->mainCharacterAnimationController->TransitionToFever();
  characterController->OnTransitionToFever();
  camera.SetAnimatedCameraMode(5, 5.2f, false, true, false);
  // Stays off until EndTeleport brings the run back to the previous world and turns it on again.
  camera.UseCustomCulling = false;
  characterPathKinematics->PauseInput();
}

void RunnerController::LoadFeverEnd() {
  characterPathKinematics->CanMove = true;
  characterPathKinematics->ResetInput();
}

void RunnerController::OnFeverSprintAttack() { OnSprintAttack(); }

void RunnerController::OnLaneChange(bool left) {
  // A target once found is kept through later lane changes. A new search happens only after
  // ClearSprintTarget has emptied it.
  if (!SprintTarget) SprintTarget = FindNearestEnemy();
  // The index is 1 for left and 2 for right; TriggerPortal puts it back to 0.
  character_->mainCharacterAnimationController->SetRunNormalTypeIndex(left ? 1 : 2);
}

// None when the nearest of all is in another lane.
CollidableObject* RunnerController::FindNearestEnemy() const {
  const float minimum = feverController->MinTriggerSprintDistance, maximum = feverController->MaxTriggerSprintDistance;
  CollidableObject* nearest = nullptr;
  float nearestZ = 0;
  // Only the far list is searched. Objects that MoveObstaclesToNearObstaclesPool has already taken
  // over can no longer become a target.
  for (auto& object : LowFarAwayObjects) {
    // The class test has to come before the static_cast, since the list holds every kind of
    // placeable.
    if (!object->Class().IsA(engine::ClassOf<CollidableObject>())) continue;
    auto& enemy = static_cast<CollidableObject&>(*object);
    if (enemy.CollidableType != CollidableTypes::Raccoon) continue;
    const float z = enemy.Node().Position().z, distance = z - characterPathKinematics->WorldSpacePosition.z;
    if (distance < minimum && distance > maximum) continue;
    // Keeps the smallest z. With enemies at 40, 25 and 30 the second replaces the first and the
    // third is passed over; at equal z the earlier one in the list stays.
    if (nearest && z >= nearestZ) continue;
    nearest = &enemy;
    nearestZ = z;
  }
  // The lane is compared after the search, not during it: with an enemy at 25 in the next lane and
  // one at 30 in his own, the result is null, not the one at 30.
  return nearest && nearest->GetObstacleLane() == characterPathKinematics->CurrentLane ? nearest : nullptr;
}

void RunnerController::ClearSprintTarget() {
  SprintTarget = nullptr;
  // The animation flag goes with the target, so that he does not keep sprinting at nobody.
  character_->mainCharacterAnimationController->SetAnimationInSprint(false);
}

// --- quick-time events of boss fights ---

void RunnerController::QteSuccess() { bossFightController->HandleQteSuccess(); }
void RunnerController::QteFailed() { bossFightController->HandleQteFailed(); }

void RunnerController::RegisterQteListen(const engine::Delegate<void(int)>& swipe) {
  // There is room for one listener. The first to register holds the place, and others are ignored
  // until it is released.
  if (!runnerInputController->SwipeIndex) runnerInputController->SwipeIndex = swipe;
}

void RunnerController::UnRegisterQteListen(const engine::Delegate<void(int)>& swipe) {
  // Only the delegate that holds the place can free it, so a listener that was turned away cannot
  // remove the one in use.
  if (runnerInputController->SwipeIndex == swipe) runnerInputController->SwipeIndex = {};
}

// --- the run's display ---

void RunnerController::OnEnableInput() { runnerInputController->EnableInput(true); }
void RunnerController::OnShowUI() { runnerUiController->PlayShowUIAnimation(false, false); }

void RunnerController::OnEventEndVfx() {
  if (auto* panel = SpecialEventPanel()) panel->RunGameOver();
}

void RunnerController::OnSpecialEventProgressUpdate(GoalType, int amount) {
  // Counted even when no panel is on show; only the display depends on SpecialEventPanel.
  runnerStateData->ComulativeSpecialEventProgressThisRun += amount;
  if (auto* panel = SpecialEventPanel()) panel->CheckTaskState();
}

void RunnerController::OnMainMissionProgressUpdate(GoalType, int amount) {
  runnerStateData->ComulativeMainMissionProgressThisRun += amount;
}

// Null outside a special event run, so each caller tests the result before using it.
RunnerSpecialEventUIController* RunnerController::SpecialEventPanel() const {
  return Main::Instance().specialEventsManager->IsPlayerInSpecialEventRunner
             ? runnerUiController->runnerSpecialEventUIController.Get()
             : nullptr;
}

void RunnerController::AddToRaccoonBalanceAndUpdateUI(int amount) {
  // The tally is raised before the HUD is refreshed, so that the refresh can pick up the new
  // figure. The same amount then feeds the fever energy.
  runnerStateData->RaccoonsHit += amount;
  runnerUiController->UpdateRaccoonCurrency();
  feverController->AddEnergyByEnemy(amount);
}

void RunnerController::AddToCoinBalanceAndUpdateUI(int amount) { runnerStateData->GoldBarsCollected += amount; }

// --- the picture ---

void RunnerController::ShakeCamera(ShakeType type) {
  Main& root = Main::Instance();
  // The shake is left out altogether when high quality is off.
  if (root.performanceManager->UseHighQuality()) root.cameraFollowPlayer->ShakeCamera(type);
}

void RunnerController::EnableVisibleScene(bool enable) {
  constexpr engine::Color kHidden{100 / 255.0f, 249 / 255.0f, 1, 1};
  // Stores the new state and compares the old one in a single step. A call that changes nothing
  // returns here and leaves the horizon, the pool and the background alone.
  if (std::exchange(IsSceneVisible, enable) == enable) return;
  Main& root = Main::Instance();
  horizonController->Node().SetActive(enable);
  prefabPoolManager->Node().SetActive(enable);
  // With the horizon and the pooled objects switched off the background is all that is left, so it
  // takes a plain light cyan; showing the scene again reads the sky colour from the current
  // environment.
  root.cameraFollowPlayer->camera->background =
      enable ? root.environmentShaderController->environmentConfig.SkyBoxColor : kHidden;
}

void RunnerController::SetActivePostProcessing(bool active) {
  for (auto& layer : Main::Instance().cameraFollowPlayer->PostProcessLayers) layer->SetEnabled(active);
}

void RunnerController::SwitchEnvironmentConfig() {
  horizonController->SetEnvironmentConfig(Main::Instance().environmentShaderController->environmentConfig);
}

// --- for reports ---

std::string RunnerController::GetStateName() const {
  const LevelBlockBehaviour* block = ActiveLevelBlockBehaviour.Get();
  // Empty when there is no active block or the block carries no stage.
  return block && block->stageData ? block->stageData->Name() : std::string();
}

int RunnerController::GetDeathPos() const {
  const LevelBlockBehaviour* block = ActiveLevelBlockBehaviour.Get();
  if (!block || !block->LevelBlock) return 0;
  // How far into the active block he is: the end less the length gives its start. For a block of
  // length 100 that ends at z 500, a hero at 430.7 gives 30.7, reported as 30. Without a block the
  // answer is 0, the same as at its very start.
  return engine::TruncateToInt(characterPathKinematics->WorldSpacePosition.z - block->EndPosition.z +
                               block->LevelBlock->Length);
}

}  // namespace game

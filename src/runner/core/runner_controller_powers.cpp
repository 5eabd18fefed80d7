// The hero's powers in a run: the superpower's rush, the storm of a skill, shockwaves, weapons, and the gadget stage.
#include "audio/game_audio_event_manager.h"
#include "engine/drawing/camera.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/bl_log.h"
#include "foundation/util/time_utils.h"
#include "progression/events/runner_special_event_controller.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/superpowers/superpower_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_events.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/effects/particle_system_component.h"
#include "runner/effects/projectile_controller.h"
#include "runner/effects/vfx_manager.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/powers/runner_gadgets_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/actions/game_action.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

using engine::Vec3;

namespace {
constexpr const char* Tag = "RunnerController";
constexpr float kBossDamage = 12;  // of every blow, whatever the clip says
}  // namespace

// --- the superpower: he rushes ahead and breaks what is in his way ---

void RunnerController::StartSuperpower() {
  if (characterPathKinematics->RooftopHeight > 0 || !characterPathKinematics->CanMove || InSuperpower) return;
  if (runnerGadgetsController->Enabled) return;  // the rider has no clip for it, and only the clip ends it
  InSuperpower = ClearWithSuperpowerHit = true;
  SetIncreasedDespawnDistance(true);
  runnerInputController->EnableInput(false);
  Camera().SetAnimatedCameraMode(3.5f, 4, false, true, false);
  Camera().SetAnimatedCameraStartBlend(0.2f);
  Camera().EnableTunnel(TunnelType::Superpower);
  ++runnerStateData->NumSuperpowersUsed;
  pickUpsController->PauseBoosts(true, false);
  characterPathKinematics->StartSuperPower();
  superpowerController->OnSuperpowerStart();
  RunnerEvents::Instance().OnSuperpower(true);
  PlayStorm();
}

void RunnerController::EndSuperpower() {
  SetIncreasedDespawnDistance(false);
  Camera().SetCameraMode(CameraFollowMode::Normal);
  Camera().EnableTunnel(TunnelType::None);
  superpowerController->EnableTrail(true, TrailTypes::Intro);
  ResetSuperpower();
  runnerSpecialEventController->OnSuperPowerEnd();
  RunnerEvents::Instance().OnSuperpower(false);
  RestoreFarClip();
}

void RunnerController::ResetSuperpower() {
  InSuperpower = ClearWithSuperpowerHit = false;
  characterPathKinematics->ResetSuperpower();
  runnerInputController->EnableInput(true);
  pickUpsController->PauseBoosts(false, true);
  characterController->EnableRenderers(true);
  Camera().EnableSuperspeedTunnel(false, false);
  superpowerController->OnSuperpowerEnd();
}

void RunnerController::SuperpowerIntroEnd() { superpowerController->OnSuperpowerIntroEnd(); }
void RunnerController::SuperpowerForwardEnd() { superpowerController->OnSuperpowerForwardEnd(); }
void RunnerController::FireBurst() { superpowerController->EnableTrail(true, TrailTypes::Superpower); }
void RunnerController::TryDonutFloorSmash(bool last) { superpowerController->OnDonutFloorSmash(last); }
void RunnerController::SuperpowerTeleportOut() { characterController->EnableRenderers(false); }

void RunnerController::SuperpowerTeleportIn() {
  vfxManager->Play(ParticleType::Teleport, characterController->HeadJoint->Position(), 1,
                   characterController->VFXJoint.Get());
  characterController->EnableRenderers(true);
}

// --- blasts, which run ahead of him to the end of his level block ---

void RunnerController::SuperpowerBlast() {
  ShowRush(false);
  isBlastDue_ = true;
}

void RunnerController::ClearAheadAfterBlast() {
  ClearWithSuperpowerHit = false;
  if (ActiveLevelBlockBehaviour && ActiveLevelBlockBehaviour->LevelBlock)
    FireClearingProjectile(ClearType::SuperpowerBlast);
  runnerInputController->EnableInput(true);
}

void RunnerController::FireClearingProjectile(ClearType type) {
  const LevelBlockBehaviour& block = *ActiveLevelBlockBehaviour;
  projectileController->FireProjectile(type, characterPathKinematics->WorldSpacePosition, block.EndPosition.z,
                                       2 * float(block.LevelBlock->PlayerSpeed));
}

void RunnerController::ClearObstaclesWithShield() { FireClearingProjectile(ClearType::Shield); }
void RunnerController::ClearObstaclesOnSaveMe() { FireClearingProjectile(ClearType::SaveMe); }

void RunnerController::JetbikeBlast() {
  const LevelBlockBehaviour& block = *ActiveLevelBlockBehaviour;
  ClearWithSuperpowerHit = false;
  projectileController->FireProjectile(
      ClearType::JetbikeBlast, characterPathKinematics->WorldSpacePosition, block.EndPosition.z,
      2 * block.LevelBlock->Length, superpowerController->GetSuperpowerBlastBookmark(),
      MainCharacterAnimationController::GetRightCharacterIndex(character_->CharacterType));
}

void RunnerController::SuperJumpBlast() {
  Vec3 start = characterPathKinematics->WorldSpacePosition;
  start.y = characterPathKinematics->startSuperJumpPosY();
  projectileController->FireProjectile(ClearType::Superjump, start, ActiveLevelBlockBehaviour->EndPosition.z);
}

void RunnerController::Shockwave(bool fromSuperjump, bool realSuperJump) {
  ++runnerStateData->NumShockWavesTriggered;
  if (realSuperJump) return;
  const Vec3 start = characterPathKinematics->WorldSpacePosition;
  const float end = ActiveLevelBlockBehaviour->EndPosition.z;
  if (!characterPathKinematics->InFever) {
    const CharacterType hero = character_->CharacterType;
    if (fromSuperjump)
      projectileController->FireProjectile(ClearType::SuperjumpSmash, start, end);
    else
      projectileController->FireProjectile(ClearType::Shockwave, start, end, {}, engine::NameOf(hero),
                                           MainCharacterAnimationController::GetRightCharacterIndex(hero));
  }
  if (fromSuperjump) OnLandingBlastVfx();
}

// --- the storm ---

void RunnerController::ClearWithPower(float seconds) {
  if (seconds <= 0) return;
  ClearWithPowerTime = seconds;
  PlayStorm();
}

void RunnerController::StopClearWithPower() {
  ClearWithPowerTime = 0;
  RestoreFarClip();
  ShowRush(false);
}

void RunnerController::PlayStorm() {
  ShowRush(true);
  if (oldFarCameraClipPlane != 0) return;  // it blows already
  float& farClip = Camera().camera->farClip;
  oldFarCameraClipPlane = int(farClip);
  farClip = 2 * float(oldFarCameraClipPlane);
}

void RunnerController::RestoreFarClip() {
  if (std::exchange(oldFarCameraClipPlane, 0)) Camera().camera->farClip /= 2;  // a kite may have changed it meanwhile
}

void RunnerController::ShowRush(bool on) {
  if (!characterController) return;
  for (auto* effect : {&characterController->effect_rush_01, &characterController->effect_rush_02,
                       &characterController->effect_rush_03})
    if (*effect) (*effect)->SetActive(on);
}

// --- gadgets ---

void RunnerController::TryStartGadget(GadgetType gadget) {
  if (gadget == GadgetType::None) return BlLog::ErrorT(Tag, "GadgetType is none, cannot use gadget");
  WorldData* world = universeData->GetWorldForGadgetType(gadget);
  if (!world) return BlLog::ErrorT(Tag, "GadgetWorld is null, cannot use gadget of type:{0}", engine::NameOf(gadget));
  CurrentGadget = gadget;
  CurrentGadgetWorld = world;
  GadgetInfo& info = runnerStateData->GadgetInfo;
  info.GadgetStartTime = TimeUtils::CurrentTimeMillis();
  info.GadgetType = gadget;
  info.WorldId = ActiveLevelBlockBehaviour->worldData->Name();
  info.SpeedAtPickup = ActiveLevelBlockBehaviour->stageData->PlayerSpeed;
  if (Main::Instance().runnerManager->HasGadgetAmount(gadget))
    StartGadgetTransition(gadget);
  else
    gameStateManager->FireAction(GameAction::GetMoreGadgets, gadget);
}

void RunnerController::StartGadgetTransition(GadgetType gadget) {
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  for (LevelBlockBehaviour* block = ActiveLevelBlockBehaviour.Get(); block; block = block->Next())
    block->HideAllRoads();
  ClearAllNearAndFarObstacles({.includeNonCollidables = true});
  runnerGadgetsController->PrepareJetbike(*character_);
  RunnerEvents::Instance().OnGadgetStarted(gadget);
  character_->mainCharacterAnimationController->SetAnimationAction(CharacterAction::GadgetStart);
  character_->mainCharacterAnimationController->OnUpdate(0);
  Camera().EnableTunnel(TunnelType::Gadget);
  Camera().SetAnimatedCameraMode(4.5f, 5, false, true, false);
  Camera().SetAnimatedCameraStartBlend(0.25f);
  pickUpsController->PauseBoosts(true, false);
  runnerUiController->TryHideBoostsUI();
  runnerUiController->PlayHideUIAnimation();
  characterPathKinematics->PauseInput();
  characterPathKinematics->CanMove = false;
  audio.GadgetMusic = CurrentGadgetWorld->Music.RunnerAudio;
  audio.SetMusicState(MusicState::Gadget);
}

void RunnerController::OnGadgetObtained() {
  Resume(1);
  TryStartGadget(CurrentGadget);
}

// --- weapons, and blows at a boss ---

void RunnerController::SwordAbilityEnd() {
  BossFightController& boss = *bossFightController;
  if (characterController->PreAttackVfx) characterController->PreAttackVfx->Stop();
  const bool finale = boss.InFinale();  // the blow beat him: input, ship and camera are the fight's now
  runnerInputController->EnableInput(!finale);
  boss.CanMove = !finale;
  Camera().UseCustomCulling = true;
  characterPathKinematics->inSpecialAttack = false;
  characterPathKinematics->ResetSwordAbility();
  boss.ResetBossToInitScale();
  characterController->HideVortexball();
  if (!finale) Camera().SetCameraMode(CameraFollowMode::Normal);
}

void RunnerController::FireBallAbilityEnd() {
  runnerInputController->EnableInput(true);
  Camera().UseCustomCulling = true;
  characterPathKinematics->ResetFireBallAbility();
  if (!bossFightController->InFinale()) Camera().SetCameraMode(CameraFollowMode::Normal);
}

void RunnerController::DebugChangeBossHealth() { bossFightController->DebugChangeBossHealth(); }
void RunnerController::ResetBossToInitScale() { bossFightController->ResetBossToInitScale(); }
void RunnerController::DamageBossByAnimEvent(float, const std::string& attack) {
  bossFightController->DamageBoss(kBossDamage, attack);
}

}  // namespace game

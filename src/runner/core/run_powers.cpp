#include "runner/core/run_powers.h"

#include "engine/drawing/camera.h"
#include "engine/objects/scene_object.h"
#include "progression/events/runner_special_event_controller.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/superpowers/superpower_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_events.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/effects/particle_system_component.h"
#include "runner/effects/projectile_controller.h"
#include "runner/effects/vfx_manager.h"
#include "runner/powers/fever_controller.h"
#include "runner/powers/runner_gadgets_controller.h"
#include "runner/track/obstacles/collidable_object.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "sequencing/plover_sequence.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

namespace {
constexpr float kBossDamage = 12;  // of every blow, whatever the clip says
}  // namespace

void RunPowers::UpdatePowers(float deltaTime) {
  if (ClearWithSuperpowerHit) {
    run_.ClearObstaclesWithSuperpowerHit(run_.superpowerController->GetClearPosition());
    run_.superpowerController->OnUpdate(deltaTime);
  }
  if (ClearWithPowerTime > 0) {
    run_.ClearObstaclesWithPowerHit(run_.superpowerController->GetClearPosition());
    if ((ClearWithPowerTime -= deltaTime) <= 0) StopClearWithPower();
  }
  if (run_.characterPathKinematics->InSnowball()) run_.ClearObstaclesWithSnowballHit();
}

// The superpower's blast.
void RunPowers::LateUpdatePowers() {
  if (!std::exchange(isBlastDue_, false)) return;
  ClearWithSuperpowerHit = false;
  if (run_.ActiveLevelBlockBehaviour && run_.ActiveLevelBlockBehaviour->LevelBlock)
    FireClearingProjectile(ClearType::SuperpowerBlast);
  run_.runnerInputController->EnableInput(true);
}

// --- the superpower: he rushes ahead and breaks what is in his way ---

void RunPowers::StartSuperpower() {
  if (run_.characterPathKinematics->RooftopHeight > 0 || !run_.characterPathKinematics->CanMove || InSuperpower) return;
  if (run_.runnerGadgetsController->Enabled) return;  // the rider has no clip for it, and only the clip ends it
  InSuperpower = ClearWithSuperpowerHit = true;
  run_.SetIncreasedDespawnDistance(true);
  Camera().SetAnimatedCameraMode(3.5f, 4, {.lerpToNormalOnEnd = true});
  Camera().SetAnimatedCameraStartBlend(0.2f);
  Camera().EnableTunnel(TunnelType::Superpower);
  ++run_.runnerStateData->NumSuperpowersUsed;
  run_.pickUpsController->PauseWhile(boostsWait_);
  run_.characterPathKinematics->StartSuperPower();
  run_.superpowerController->OnSuperpowerStart();
  RunnerEvents::Instance().OnSuperpower(true);
  PlayStorm();
}

void RunPowers::EndSuperpower() {
  run_.SetIncreasedDespawnDistance(false);
  Camera().SetCameraMode(CameraFollowMode::Normal);
  Camera().EnableTunnel(TunnelType::None);
  run_.superpowerController->EnableTrail(true, TrailTypes::Intro);
  ResetSuperpower();
  run_.runnerSpecialEventController->OnSuperPowerEnd();
  RunnerEvents::Instance().OnSuperpower(false);
}

void RunPowers::ResetSuperpower() {
  InSuperpower = ClearWithSuperpowerHit = false;
  run_.characterPathKinematics->ResetSuperpower();
  run_.runnerInputController->EnableInput(true);
  boostsWait_.Release();
  run_.characterController->EnableRenderers(true);
  Camera().EnableSuperspeedTunnel(false, false);
  run_.superpowerController->OnSuperpowerEnd();
  CalmStorm();
}

void RunPowers::SuperpowerIntroEnd() { run_.superpowerController->OnSuperpowerIntroEnd(); }
void RunPowers::SuperpowerForwardEnd() { run_.superpowerController->OnSuperpowerForwardEnd(); }
void RunPowers::FireBurst() { run_.superpowerController->EnableTrail(true, TrailTypes::Superpower); }
void RunPowers::TryDonutFloorSmash(bool last) { run_.superpowerController->OnDonutFloorSmash(last); }
void RunPowers::SuperpowerTeleportOut() { run_.characterController->EnableRenderers(false); }

void RunPowers::SuperpowerTeleportIn() {
  run_.vfxManager->Play(ParticleType::Teleport, run_.characterController->HeadJoint->Position(), 1,
                        run_.characterController->VFXJoint.Get());
  run_.characterController->EnableRenderers(true);
}

// --- blasts, which run ahead of him to the end of his level block ---

void RunPowers::SuperpowerBlast() {
  ShowRush(IsClearingWithPower());
  isBlastDue_ = true;
}

void RunPowers::FireClearingProjectile(ClearType type) {
  // A wave takes ways up as a whole: it goes up to 48 ahead, and they are up to 33 long. At low quality the objects are
  // placed only 40 ahead of him.
  run_.TryToSpawnPlaceables(90);
  const LevelBlockBehaviour& block = *run_.ActiveLevelBlockBehaviour;
  run_.projectileController->FireProjectile(type, run_.characterPathKinematics->WorldSpacePosition, block.EndPosition.z,
                                            2 * float(block.LevelBlock->PlayerSpeed));
}

void RunPowers::ClearObstaclesWithShield() { FireClearingProjectile(ClearType::Shield); }
void RunPowers::ClearObstaclesOnSaveMe() { FireClearingProjectile(ClearType::SaveMe); }

void RunPowers::JetbikeBlast() {
  const LevelBlockBehaviour& block = *run_.ActiveLevelBlockBehaviour;
  ClearWithSuperpowerHit = false;
  run_.projectileController->FireProjectile(
      ClearType::JetbikeBlast, run_.characterPathKinematics->WorldSpacePosition, block.EndPosition.z,
      2 * block.LevelBlock->Length, run_.superpowerController->GetSuperpowerBlastBookmark(),
      MainCharacterAnimationController::GetRightCharacterIndex(run_.character->CharacterType));
}

void RunPowers::SuperJumpBlast() {
  Vec3 start = run_.characterPathKinematics->WorldSpacePosition;
  start.y = run_.characterPathKinematics->startSuperJumpPosY();
  run_.projectileController->FireProjectile(ClearType::Superjump, start, run_.ActiveLevelBlockBehaviour->EndPosition.z);
}

void RunPowers::Shockwave(bool fromSuperjump, bool realSuperJump) {
  ++run_.runnerStateData->NumShockWavesTriggered;
  if (realSuperJump) return;
  const Vec3 start = run_.characterPathKinematics->WorldSpacePosition;
  const float end = run_.ActiveLevelBlockBehaviour->EndPosition.z;
  if (!run_.characterPathKinematics->InFever) {
    const CharacterType hero = run_.character->CharacterType;
    if (fromSuperjump)
      run_.projectileController->FireProjectile(ClearType::SuperjumpSmash, start, end);
    else
      run_.projectileController->FireProjectile(ClearType::Shockwave, start, end, {}, engine::NameOf(hero),
                                                MainCharacterAnimationController::GetRightCharacterIndex(hero));
  }
  if (fromSuperjump) run_.OnLandingBlastVfx();
}

// --- the storm ---

void RunPowers::ClearWithPower(float seconds) {
  if (seconds <= 0) return;
  ClearWithPowerTime = seconds;
  PlayStorm();
}

void RunPowers::StopClearWithPower() {
  ClearWithPowerTime = 0;
  CalmStorm();
  if (run_.characterController) run_.EndCheckPointStreaks();
}

void RunPowers::PlayStorm() {
  ShowRush(true);
  if (oldFarCameraClipPlane != 0) return;  // it blows already
  float& farClip = Camera().camera->farClip;
  oldFarCameraClipPlane = int(farClip);
  farClip = 2 * float(oldFarCameraClipPlane);
}

// A sprint and a skill's storm share the wind and the far view, which go with the last of them.
void RunPowers::CalmStorm() {
  if (InSuperpower || IsClearingWithPower()) return;
  if (std::exchange(oldFarCameraClipPlane, 0)) Camera().camera->farClip /= 2;  // a kite may have changed it meanwhile
  ShowRush(false);
}

void RunPowers::ShowRush(bool on) {
  if (!run_.characterController) return;
  for (auto* effect : {&run_.characterController->effect_rush_01, &run_.characterController->effect_rush_02,
                       &run_.characterController->effect_rush_03})
    if (*effect) (*effect)->SetActive(on);
}

// --- weapons, and blows at a boss ---

void RunPowers::SwordAbilityEnd() {
  BossFightController& boss = *run_.bossFightController;
  if (run_.characterController->PreAttackVfx) run_.characterController->PreAttackVfx->Stop();
  const bool finale = boss.InFinale();  // the blow beat him: input, ship and camera are the fight's now
  run_.runnerInputController->EnableInput(!finale);
  boss.CanMove = !finale;
  Camera().UseCustomCulling = true;
  run_.characterPathKinematics->inSpecialAttack = false;
  run_.characterPathKinematics->ResetSwordAbility();
  boss.ResetBossToInitScale();
  run_.characterController->HideVortexball();
  if (!finale) Camera().SetCameraMode(CameraFollowMode::Normal);
}

void RunPowers::FireBallAbilityEnd() {
  run_.runnerInputController->EnableInput(true);
  Camera().UseCustomCulling = true;
  run_.characterPathKinematics->ResetFireBallAbility();
  if (!run_.bossFightController->InFinale()) Camera().SetCameraMode(CameraFollowMode::Normal);
}

void RunPowers::DebugChangeBossHealth() { run_.bossFightController->DebugChangeBossHealth(); }
void RunPowers::ResetBossToInitScale() { run_.bossFightController->ResetBossToInitScale(); }

void RunPowers::DamageBossByAnimEvent(float, const std::string& attack) {
  run_.bossFightController->DamageBoss(kBossDamage, attack);
}

// --- fever ---

void RunPowers::TriggerFever() {
  if (InSuperpower) EndSuperpower();
  CameraFollowPlayer& camera = *Main::Instance().cameraFollowPlayer;
  run_.runnerStateData->SavePreSP(run_.CurrentSpeed());
  stands_.Take(run_.characterPathKinematics->CanMove);
  run_.character->mainCharacterAnimationController->TransitionToFever();
  run_.characterController->OnTransitionToFever();
  camera.SetAnimatedCameraMode(5, 5.2f, {.lerpToNormalOnEnd = true});
  camera.UseCustomCulling = false;
  run_.characterPathKinematics->PauseInput();
}

void RunPowers::LoadFeverEnd() {
  Camera().UseCustomCulling = true;
  stands_.Release();
  run_.characterPathKinematics->ResetInput();
}

void RunPowers::OnFeverSprintAttack() { OnSprintAttack(); }

void RunPowers::OnLaneChange(bool left) {
  if (!SprintTarget) SprintTarget = FindNearestEnemy();
  run_.character->mainCharacterAnimationController->SetRunNormalTypeIndex(left ? 1 : 2);
}

// None when the nearest of all is in another lane.
CollidableObject* RunPowers::FindNearestEnemy() const {
  const float minimum = run_.feverController->MinTriggerSprintDistance,
              maximum = run_.feverController->MaxTriggerSprintDistance;
  CollidableObject* nearest = nullptr;
  float nearestZ = 0;
  for (auto& object : run_.LowFarAwayObjects) {
    if (!object->Class().IsA(engine::ClassOf<CollidableObject>())) continue;
    auto& enemy = static_cast<CollidableObject&>(*object);
    if (enemy.CollidableType != CollidableTypes::Raccoon) continue;
    const float z = enemy.Node().Position().z, distance = z - run_.characterPathKinematics->WorldSpacePosition.z;
    // No distance is below 0 and above 5 at once, so none is too far: he sprints at any distance.
    if (distance < minimum && distance > maximum) continue;
    if (nearest && z >= nearestZ) continue;
    nearest = &enemy;
    nearestZ = z;
  }
  return nearest && nearest->GetObstacleLane() == run_.characterPathKinematics->CurrentLane ? nearest : nullptr;
}

void RunPowers::ClearSprintTarget() {
  SprintTarget = nullptr;
  run_.character->mainCharacterAnimationController->SetAnimationInSprint(false);
}

// --- quick-time events of boss fights ---

void RunPowers::QteSuccess() { run_.bossFightController->HandleQteSuccess(); }
void RunPowers::QteFailed() { run_.bossFightController->HandleQteFailed(); }

void RunPowers::RegisterQteListen(const engine::Delegate<void(int)>& swipe) {
  if (!run_.runnerInputController->SwipeIndex) run_.runnerInputController->SwipeIndex = swipe;
}

void RunPowers::UnRegisterQteListen(const engine::Delegate<void(int)>& swipe) {
  if (run_.runnerInputController->SwipeIndex == swipe) run_.runnerInputController->SwipeIndex = {};
}

}  // namespace game

/*
 * Decides what a blow or a side contact does to the hero. Handle first asks WardsOff, then takes
 * health, and either starts his crash or locks GodMode for a second. WardsOff reads that same
 * GodMode, which is how one hit keeps off the next until Step releases the lock. Wobbling is a
 * state apart: a first Brush starts it, StepWobble lets it run out, and a second Brush in between
 * can end the run. Both Step and StepWobble need regular calls, and Normal must be set before
 * Handle, which reads it for the crash.
 */
#include "runner/character/hero_hits.h"

#include "engine/platform/system.h"
#include "foundation/threading/timer_manager.h"
#include "publisher/log_records.h"
#include "publisher/runner_report_record_manager.h"
#include "publisher/sdk_center_manager.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_animation_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/collision/collision_controller.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/rz_game_manager.h"
#include "runner/effects/camera_shake_controller.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/powers/runner_attribute_mgr.h"
#include "runner/powers/runner_gadgets_controller.h"
#include "runner/track/obstacles/collidable_object.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/main.h"

namespace game {

namespace {
constexpr float kWobbleTimeout = 1.5f;  // seconds after the last side contact
constexpr float kProtection = 1;        // seconds after a hit

void Vibrate(float) { engine::System::Vibrate(); }
}  // namespace

void HeroHits::Step(float deltaTime) {
  // Gets past this line only in the step in which the time runs out. With 0.01 left and a step of
  // 0.02 it falls to -0.01 and the lock goes; the next step stops at the first test.
  if (protectionLeft_ <= 0 || (protectionLeft_ -= deltaTime) > 0) return;
  protection_.Release();
  hero_.runnerController->StopGoldVfx();
}

// More than a question, as its last test can use up a shield. Ask once for each blow, and keep
// that test last.
bool HeroHits::WardsOff() {
  const RunnerController& run = *hero_.runnerController;
  return hero_.GodMode || hero_.AscandDone() || hero_.InSnowball() || hero_.IsSaveMeInProgress() || run.InSuperpower ||
         run.IsTeleporting() || run.bossFightController->QTEState || run.pickUpsController->CheckShieldCrash();
}

void HeroHits::Handle(engine::Vec3 lastSafePosition, bool clearsObstacles, int attack) {
  if (hero_.GameOver || WardsOff()) return;
  RunnerController& run = *hero_.runnerController;
  RunnerStateData& data = *run.runnerStateData;
  const RZGameManager& game = *Main::Instance().RZGameMgr;
  if (game.IsEndlessRunnerType() && run.runnerGadgetsController->Enabled) {  // he falls off the gadget, unhurt
    run.TriggerPortal(run.ChooseNextWorld(data.UnlockedWorlds, data.CurrentWorld.Get()), PortalConfigType::Default,
                      false);
    return;
  }
  if (auto& hit = run.collisionController->LastCollidableObjectHit)
    RunnerReportRecordManager::Instance().SetLastCollidableHit(hit->Name());
  RunnerAttributeMgr& attributes = *Main::Instance().runnerAttributeMgr;
  attributes.RunningBeHit(-attack);
  if (run.runnerUiController) run.runnerUiController->SetHpBarProgress(attributes.InGameHp());
  TimerManager::Instance().DoTimer(0.2f, Vibrate, 1);
  // A negative attack reaches RunningBeHit as a positive amount, so it neither counts as a hurt
  // nor stops the recovery of health.
  if (attack >= 0) {
    ++data.BeHurtCnt;
    run.pickUpsController->StopRecoverHp();
  }
  if (attributes.InGameHp() <= 0) {
    // Moves him a little off the surface along its normal. From a safe z of 10 and a normal of (0,
    // 0, -1) he ends at 9.9.
    hero_.WorldSpacePosition = lastSafePosition + Normal * 0.1f;
    hero_.OnCrashStart();
  } else {
    if (clearsObstacles) run.ClearObstaclesDisHit(hero_.RunningSpeed);
    run.OnHitVfx();
    if (auto& shake = Camera().cameraShakeController) shake->Shake(0.25f, 0.5f);
    run.characterAnimationController->OnHitFront();
    // A lock rather than an assignment: others may need GodMode at the same time, and releasing
    // this one leaves theirs in force.
    protection_.Take(hero_.GodMode);
    protectionLeft_ = kProtection;
    run.OnGoldVfx();
  }
  if (game.IsLevelRunnerType())
    SdkCenterManager::Instance().ReportAliCloudEvent2(AliCloudEvent2::gamelevel_hp_reduce,
                                                      AliCloudLogGameLevelPlayerBeHit());
}

// --- wobbling ---

bool HeroHits::Brush(bool right) {
  RunnerController& run = *hero_.runnerController;
  if (run.InSuperpower || hero_.InSnowball()) return false;
  // The first contact only makes him wobble. WardsOff isn't asked for it, so it costs no shield.
  if (!wobbles_) {
    wobbles_ = true;
    sinceBrush_ = 0;
    run.OnSideHitVfx();
    run.characterAnimationController->OnWobbleStart(true);
    return false;
  }
  if (WardsOff()) return false;
  run.runnerStateData->FinishType = "clip";
  hero_.CurrentCrashMode = right ? CrashMode::Right : CrashMode::Left;
  return true;
}

void HeroHits::StepWobble() {
  if (wobbles_ && (sinceBrush_ += GameTime::DeltaTime()) >= kWobbleTimeout) ResetWobble();
}

void HeroHits::ResetWobble() {
  // The exchange lets OnWobbleEnd follow each start once, and makes a call without a wobble
  // harmless.
  if (std::exchange(wobbles_, false)) hero_.runnerController->characterAnimationController->OnWobbleEnd();
}

}  // namespace game

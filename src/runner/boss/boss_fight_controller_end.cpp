// From the boss's defeat to the road behind him. The hero's clips lead:
//
//   StartQte -> qteStartCallback: a window opens -> its time is up -> the next StartQte, or the end clips
//            -> qteEndCallback: the boss is counted -> GiveBackCamera: the hero runs on
//
// Without windows one clip plays, and its event BossDefaultEnd does the last two steps.
#include "audio/game_audio_event_manager.h"
#include "engine/objects/scene_object.h"
#include "progression/levels/game_level_manager.h"
#include "progression/missions/runner_task_data_manager.h"
#include "publisher/sdk_center_manager.h"
#include "runner/boss/boss_character_manager.h"
#include "runner/boss/boss_data.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/boss/boss_ship_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_state.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/rz_game_manager.h"
#include "runner/hud/runner_ui_controller.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

using Fight = BossFightController;

namespace {

constexpr float kNever = 3000;         // seconds after which the camera would leave the clips by itself
constexpr float kCameraReturn = 0.2f;  // seconds

void FollowHeroClips() { Camera().SetAnimatedCameraMode(kNever, kNever, {.clamped = false}); }

}  // namespace

void BossFightController::OnDefeat() {
  runnerController->ClearAllNearAndFarObstacles({.untilLevelBlockEnd = true, .withVFX = true});
  Hero().ClearInputQueue();  // a jump in this frame would take the place of the clip that leads the finale
  Display().HideBossHPBar();
  Display().resumeASMSpeed();
  BossQteQueue.assign(bossData->Qtedatas.begin(), bossData->Qtedatas.end());
  auto& cameraEvent = HeroAnimation().characterAnimationEvents->OnEnableAnimatedCamera;
  cameraEvent.Remove(this, &Fight::OnEnableAnimatedCamera);  // from the last boss of this run
  cameraEvent.Add(this, &Fight::OnEnableAnimatedCamera);

  QteCallbacks callbacks;
  callbacks.SetBossFightEffectActiveAction = {this, &Fight::SetQTEEffectActive};
  callbacks.BossFightMoveStop = {this, &Fight::HoldEverything};
  callbacks.BossFightMoveResume = {this, &Fight::CallBackResumeBossFightMove};
  if (BossQteQueue.empty()) {
    Hero().RegisterQteAction(callbacks);
    return FinishBossWithDefaultAnim();
  }
  callbacks.StartQte = {this, &Fight::CallBackstartQteUI};
  callbacks.QteEnd = {this, &Fight::CallBackMoveIntoNextStep};
  callbacks.QteFail = {this, &Fight::CallBackMakeCharacterDie};
  callbacks.QteShakeCamera = {this, &Fight::CallBackShakeCamera};
  callbacks.QteAttackFlagReset = {&Display(), &RunnerUIController::ResetPlayNextAtkAnimFlag};
  Hero().RegisterQteAction(callbacks);
  QTEState = true;
  StartQte();
}

void BossFightController::CleanAllCallback() {
  Hero().UnRegisterQteAction();
  Hero().UnRegisterBossDefaultEndAction();
  HeroAnimation().characterAnimationEvents->OnEnableAnimatedCamera.Remove(this, &Fight::OnEnableAnimatedCamera);
  runnerController->characterController->HideAllBossFVXList();
}

// --- what the hero's clips may ask for ---

void BossFightController::HoldEverything() {
  RunnerInputController& input = *runnerController->runnerInputController;
  input.CanReciveSwipe = CanMove = false;
  input.EnableInput(false);
  Hero().BossQTETime = true;
}

void BossFightController::resumeRun() {
  runnerController->runnerInputController->CanReciveSwipe = CanMove = true;
  Hero().BossQTETime = false;
}

void BossFightController::CallBackResumeBossFightMove() {
  runnerController->runnerInputController->EnableInput(true);
  resumeRun();
}

void BossFightController::CallBackShakeCamera() { runnerController->ShakeCamera(ShakeType::KillBoss); }

void BossFightController::SetQTEEffectActive(const std::string& effect, bool on) {
  runnerController->characterController->SetQTEEffectActive(effect, on);
}

void BossFightController::OnEnableAnimatedCamera(float blendStart, float blendEnd, bool /*followCurve*/, bool clamped) {
  Camera().SetAnimatedCameraMode(blendStart, blendEnd, {.clamped = clamped});
}

// --- windows ---

void BossFightController::StartQte() {
  RunnerInputController& input = *runnerController->runnerInputController;
  input.CanReciveSwipe = CanMove = false;
  input.EnableInput(false);
  Hero().AnimateCharacterToMiddleLane();
  FollowHeroClips();
  HeroAnimation().QteStart(QTEStart(BossQteQueue.front().StartIndex));
  Ships().QteStart(BossQteQueue.front().StartIndex);
}

// The clips of hero and ship are made for one common place, whether or not he has run all the way.
void BossFightController::CallBackstartQteUI() {
  if (!QTEState || BossQteQueue.empty()) return;
  HoldEverything();
  Ship().Node().SetLocalScale(engine::Vec3(1));
  Ships().SetPosition({0, 0, Hero().WorldSpacePosition.z});
  windowOpen_ = true;
  Display().InitBossFightQteSlider(BossQteQueue.front());
}

void BossFightController::EndWindow(bool success) {
  if (!std::exchange(windowOpen_, false)) return;
  const QTEData window = BossQteQueue.front();
  if (window.QTEFailDeath && !success) {  // it stays first, for a save-me plays it again
    FollowHeroClips();
    HeroAnimation().QteFail(QTEFail(window.FailIndex));
    return Ships().QteFail(window.FailIndex);
  }
  BossQteQueue.pop_front();
  if (!BossQteQueue.empty()) return StartQte();
  HeroAnimation().QteEnd(QTEEnd(window.EndIndex));
  Ships().QteEnd(window.EndIndex);
}

void BossFightController::CallBackMakeCharacterDie() {
  BossQteFail = true;
  resumeRun();
  Hero().MakeCharacterCrash(true);
}

void BossFightController::QteAgain() {
  BossQteFail = false;
  Hero().OnSaveMeEnd();  // his leap takes the place of the clip that would say so
  Ships().SetPosition(Ship().Node().Position() + engine::Vec3(0, 0, bossData->RunAwayCharacterDistance));
  StartQte();
}

// --- he is beaten ---

void BossFightController::CallBackMoveIntoNextStep() {
  if (!std::exchange(QTEState, false)) return;
  if (bossData->nextWorld) return BossNextState();
  CountKill();
  ReportVictory();
  ToEndRun();
}

void BossFightController::FinishBossWithDefaultAnim() {
  Hero().PositionCharacterOnLane(1);
  HoldEverything();
  Camera().UseCustomCulling = false;
  FollowHeroClips();
  Hero().RegisterBossDefaultEndAction({this, &Fight::BossDismiss});
  HeroAnimation().SetAnimationAction(CharacterAction::BossDefaultEnd);
  Ships().SetBossAnimation(BossFightAnimationAction::DefaultEnd);
  CountKill();
  ReportVictory();
}

void BossFightController::BossDismiss() {
  Camera().UseCustomCulling = true;
  Camera().SetNormalCameraAfterBlend(kCameraReturn);
  Hero().UnRegisterBossDefaultEndAction();
  resumeRun();
  ToEndRun();
}

void BossFightController::CountKill() {
  RunnerStateData& data = *runnerController->runnerStateData;
  RunnerTaskDataManager& goals = *Main::Instance().runnerTaskDataManager;
  ++data.killBossCnt;
  data.AddBox(data.BossBox);
  goals.TryToUpdateGoal(GoalType::DefeatBoss, 1);
  if (data.CurrentWorld->World == Worlds::World1) goals.TryToUpdateGoal(GoalType::DefeatBossWorld1, 1);
  if (data.CurrentWorld->World == Worlds::World3) goals.TryToUpdateGoal(GoalType::DefeatBossWorld3, 1);
  if (data.IsSpecialEvent()) goals.TryToUpdateGoal(GoalType::DefeatRaccoonBoss, 1);
}

void BossFightController::ReportVictory() {
  Main& root = Main::Instance();
  OnStopBossFightLeftCDTime();
  runnerController->runnerStateData->IsBossFightWon = true;
  Ship().StopCrazyEffects();
  if (root.RZGameMgr->IsEndlessRunnerType())
    SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::endless_boss_kill);
  if (!root.RZGameMgr->IsLevelRunnerType()) return;
  root.gameLevelManager->BeatBossTime = BossFightDuration;
  Hero().GodMode = true;  // nothing on the road may spoil the last seconds
  // Straight to the run: as an action of its own it could meet another one in this frame and be refused.
  root.gameStateManager->StateOf<RunnerState>().OnAction(GameAction::GameLevelVectory, {});
}

// Another boss waits in the next world; this one counts for nothing.
void BossFightController::BossNextState() {
  ReportVictory();
  if (!Main::Instance().RZGameMgr->IsEndlessRunnerType()) return ToEndRun();
  runnerController->runnerInputController->EnableInput(true);
  runnerController->PortalToBossStage(true);
  runnerController->TriggerPortal(bossData->nextWorld.Get(), PortalConfigType::BossCrazy, false);  // it ends this fight
}

// The white that ends the fight hides that the road is laid anew.
void BossFightController::ToEndRun() {
  const bool endsLevel = Main::Instance().RZGameMgr->IsLevelRunnerType();
  runnerController->runnerInputController->EnableInput(!endsLevel);
  if (endsLevel) HeroAnimation().SetIsSpecialEventEnding(true);  // he cheers, or he would run on the spot
  EndRun();
  Main::Instance().gameAudioEventManager->SetMusicState(MusicState::Run);
  runnerController->GenerateLevelBlockbehindBoss();
}

}  // namespace game

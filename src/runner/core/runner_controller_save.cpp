// How a run stands still, fails and goes on; and how the hero lands in it.
#include "data/save/login_body.h"
#include "engine/objects/scene_object.h"
#include "progression/events/runner_special_event_controller.h"
#include "progression/tutorial/runner_tutorials_controller.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_animation_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/superpowers/superpower_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/streaming/world_streaming_controller.h"
#include "runner/effects/screen_fades.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/powers/runner_attribute_mgr.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/main.h"
#include "shell/player_data.h"

namespace game {

using engine::Vec3;

namespace {

void PauseFades(bool paused) {
  const CameraFollowPlayer& camera = *Main::Instance().cameraFollowPlayer;
  camera.DipToWhiteHeadStartEndController->Paused = paused;
  camera.FadeInFadeOutOfWhiteController->Paused = paused;
}

}  // namespace

// --- pause ---

void RunnerController::Pause() {
  if (std::exchange(Paused, true)) return;
  GameTime::Pause();
  characterPathKinematics->PauseInput();
  characterPathKinematics->Pause(true);
  runnerTutorialsController->Pause();
  PauseFades(true);
  ReportToLevel();  // the pause page shows how far he has come
}

void RunnerController::Resume(float timeScaling) {
  if (!std::exchange(Paused, false)) return;
  GameTime::Resume(timeScaling);
  characterPathKinematics->ResumeInput();
  characterPathKinematics->Pause(false);
  runnerTutorialsController->Resume();
  PauseFades(false);
  bossFightController->OnStartUIBossFightLeftTime();
}

// --- crash and save-me ---

void RunnerController::OnCrash() {
  if (CrashInProgress) return;
  characterAnimationController->OnCrash();
  OnQTECrash();
}

void RunnerController::OnQTECrash() {
  if (std::exchange(CrashInProgress, true)) return;
  runnerSpecialEventController->OnCrash();
  runnerUiController->OnCrash();
  runnerInputController->EnableInput(false);
}

void RunnerController::OnSaveMe(CrashMode mode) {
  Main& root = Main::Instance();
  CameraFollowPlayer& camera = *root.cameraFollowPlayer;
  Resume(0);
  if (InSuperpower) EndSuperpower();
  pickUpsController->PauseBoosts(false, true);  // the crash has cut short whatever they were waiting for
  root.runnerAttributeMgr->ResetAtt(true);
  pickUpsController->StopRecoverHp();
  runnerStateData->CrashEnded = false;
  ++runnerStateData->NumberOfRunsInRunSession;

  Vec3 spot = characterPathKinematics->WorldSpacePosition;
  runnerInputController->EnableInput(true);
  if (FindSafePosition(spot)) {
    characterPathKinematics->OnSaveMe(spot, mode);
    ClearObstaclesOnSaveMe();
    camera.SetCameraMode(CameraFollowMode::Normal);
  } else {
    characterPathKinematics->OnSaveMeWithKite(spot);
  }
  camera.PayToContinue(spot);
  camera.StartRun(worldStreamingController->ShownWorld(), characterPathKinematics->WorldSpacePosition);
  runnerUiController->PlayShowUIAnimation(false, false);
  runnerSpecialEventController->OnSaveMeUsed();
  if (bossFightController->BossQteFail) bossFightController->QteAgain();
}

void RunnerController::OnSaveMeEnd() {
  if (!characterPathKinematics->IsSaveMeInProgress()) return;
  GameTime::Resume(characterPathKinematics->CanMoveInSaveMe() ? 1 : 0);
  characterPathKinematics->OnSaveMeEnd();
}

void RunnerController::ResumeHp() { pickUpsController->RecoverHp(1); }

// --- the hero lands in the run ---

void RunnerController::OnLandingStart() { characterController->Node().SetPosition(Vec3(0)); }

void RunnerController::OnLandingEnd() {
  CameraFollowPlayer& camera = *Main::Instance().cameraFollowPlayer;
  IsIntroTransition = false;
  camera.SetCameraMode(CameraFollowMode::Normal);
  camera.EnableTunnel(TunnelType::None);
  if (Record().isPassBaseRunnerTutorial)
    characterPathKinematics->ResetGuide();
  else
    characterPathKinematics->SetGuide();
  runnerInputController->EnableInput(true);
  runnerUiController->TryShowBoostsUI();
  superpowerController->EnableTrail(true, TrailTypes::Intro);
}

}  // namespace game

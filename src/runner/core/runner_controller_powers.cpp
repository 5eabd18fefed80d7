// Powers and gadgets of the hero, and how a run stands still, fails and goes on.
#include "engine/world.h"
#include "runner/character/character_animation_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/camera_follow_player.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/world_streaming_controller.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/track/runner_attribute_mgr.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

// --- powers ---

void RunnerController::StartSuperpower() {}
void RunnerController::EndSuperpower() {}
void RunnerController::SuperpowerIntroEnd() {}
void RunnerController::SuperpowerForwardEnd() {}
void RunnerController::SuperpowerTeleportIn() {}
void RunnerController::SuperpowerTeleportOut() {}
void RunnerController::FireBurst() {}
void RunnerController::SuperpowerBlast() {}
void RunnerController::SuperJumpBlast() {}
void RunnerController::TryDonutFloorSmash(bool) {}
void RunnerController::ClearWithPower(float) {}
void RunnerController::TryStartGadget(GadgetType) {}
void RunnerController::SwordAbilityEnd() {}
void RunnerController::FireBallAbilityEnd() {}
void RunnerController::ResetBossToInitScale() {}
void RunnerController::DamageBossByAnimEvent(float, const std::string&) {}

// --- pause, crash, save-me ---

void RunnerController::Pause() {
  if (std::exchange(Paused, true)) return;
  GameTime::Pause();
  characterPathKinematics->PauseInput();
}

void RunnerController::Resume(float timeScaling) {
  if (!std::exchange(Paused, false)) return;
  GameTime::Resume(timeScaling);
  characterPathKinematics->ResumeInput();
}

void RunnerController::OnCrash() {
  if (std::exchange(CrashInProgress, true)) return;
  characterAnimationController->OnCrash();
  if (runnerUiController) runnerUiController->OnCrash();
  runnerInputController->EnableInput(false);
}

void RunnerController::OnQTECrash() { engine::Unbuilt("failing a boss's quick-time event"); }

void RunnerController::OnSaveMe(CrashMode mode) {
  Main& root = Main::Instance();
  Resume(0);
  root.runnerAttributeMgr->ResetAtt(true);
  runnerStateData->CrashEnded = false;
  ++runnerStateData->NumberOfRunsInRunSession;
  Vec3 position = characterPathKinematics->WorldSpacePosition;
  FindSafePosition(position);
  characterPathKinematics->OnSaveMe(position, mode);
  ClearObstaclesOnSaveMe();
  root.cameraFollowPlayer->StartRun(*worldStreamingController->CurrentWorldData, position);
  runnerInputController->EnableInput(true);
  if (runnerUiController) runnerUiController->InitHpBarProgress(root.runnerAttributeMgr->InGameHp());
}

void RunnerController::OnSaveMeEnd() {
  if (!characterPathKinematics->IsSaveMeInProgress) return;
  GameTime::Resume(characterPathKinematics->CanMoveInSaveMe ? 1 : 0);
  characterPathKinematics->OnSaveMeEnd();
}

// The middle of the road.
bool RunnerController::FindSafePosition(Vec3& position) {
  if (characterPathKinematics->RooftopHeight > 0) engine::Unbuilt("saving the hero on rooftops");
  characterPathKinematics->RooftopHeight = 0;
  position.x = position.y = 0;
  return true;
}

void RunnerController::OnLandingEnd() {
  IsIntroTransition = false;
  Main::Instance().cameraFollowPlayer->SetCameraMode(CameraFollowMode::Normal);
  runnerInputController->EnableInput(true);
}

}  // namespace game

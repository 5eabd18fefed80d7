/*
 * Beating a fever enemy shakes the camera, switches post-processing on for a moment and either
 * extends the kill chain or ends it. CanFeverSprint chooses between the two. What outlives the
 * blow, namely the sprint subscription, the sprint target and the delayed switch-off, is cleared
 * up in OnDeSpawn.
 */
#include "runner/track/raccoons/fever_enemy_obstacle.h"

#include "runner/character/character_path_kinematics.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/effects/camera_shake_controller.h"
#include "runner/hud/combo_setter.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/powers/fever_controller.h"
#include "runner/powers/fever_manager.h"
#include "shell/main.h"

namespace game {

CLASS(FeverEnemyObstacle);

namespace {
constexpr float kPostProcessingTime = 0.5f;  // seconds
}

void FeverEnemyObstacle::Defeat(bool withCollision) {
  RaccoonObstacle::Defeat(withCollision);
  Main& root = Main::Instance();
  RunnerController& run = *runnerController;
  RunnerUIController& display = *run.runnerUiController;
  if (auto& shake = root.cameraFollowPlayer->cameraShakeController) shake->Shake(0.9f, 0.04f, 0.2f, {1, 0, 0});
  run.SetActivePostProcessing(true);
  if (Hero().CanFeverSprint()) {
    display.ActiveFeverUI();
    root.feverManager->AddKillEnemy();
    // Read after AddKillEnemy, so the count includes this enemy.
    display.comboSetter->ReFreshCountText(root.feverManager->GetKillEnemy());
    run.feverController->OnHitEnemy();
    // In a sprint, slow motion goes on until the run raises OnSprintAttack; the other branch ends
    // it at once.
    run.OnSprintAttack.Add(this, &FeverEnemyObstacle::OnSprintAttack);
  } else {
    OnSprintAttack();
    root.feverManager->ResetKillEnemyCount();
    display.InactiveFeverUI();
  }
  Invoke(&FeverEnemyObstacle::DisPostProccesing, kPostProcessingTime);
}

void FeverEnemyObstacle::OnSprintAttack() { GameTimeScale::EndSlowMotion(); }
void FeverEnemyObstacle::DisPostProccesing() { runnerController->SetActivePostProcessing(false); }

void FeverEnemyObstacle::OnDeSpawn(PrefabPoolManager& pool) {
  RaccoonObstacle::OnDeSpawn(pool);
  // Without this the run would go on calling an enemy in its pool, and its next defeat would
  // subscribe it again.
  runnerController->OnSprintAttack.Remove(this, &FeverEnemyObstacle::OnSprintAttack);
  // He would sprint at an enemy that lies in its pool, and the effect would outlast a run that ends now.
  if (runnerController->SprintTarget.Get() == this) runnerController->SprintTarget = nullptr;
  // A despawn within the half second can't wait for the delayed call, so post-processing goes off
  // now.
  if (IsInvoking(&FeverEnemyObstacle::DisPostProccesing)) DisPostProccesing();
}

}  // namespace game

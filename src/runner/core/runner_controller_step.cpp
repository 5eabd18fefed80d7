// What a run does in each frame, in this order. Nothing here takes memory.
#include "characters/items/player_attribute_manager.h"
#include "data/config/text_tables.h"
#include "engine/objects/time.h"
#include "progression/events/runner_special_event_controller.h"
#include "progression/events/special_events_manager.h"
#include "progression/missions/runner_task_data_manager.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_animation_controller.h"
#include "runner/character/character_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/superpowers/superpower_controller.h"
#include "runner/character/superpowers/trail_controller.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/streaming/horizon_controller.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/effects/projectile_controller.h"
#include "runner/effects/vfx_manager.h"
#include "runner/powers/runner_skill_manager.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

void RunnerController::OnUpdate() {
  if (!runnerStateData) return;
  Main& root = Main::Instance();
  GameTime::Advance(engine::Time::Delta());
  GameTimeScale::Advance(engine::Time::Delta());
  const float deltaTime = GameTime::DeltaTime();
  runnerStateData->UpdateRunDuration();
  root.characterManager->OnUpdate(deltaTime);
  if (IsTeleporting()) {
    if (!Paused) UpdateTeleport();
    return UpdateDips();
  }
  if (Paused) return;
  if (bossFightController->NeedsUpdate()) bossFightController->OnUpdate(deltaTime);
  if (root.runnerManager->InRunner) UpdateRunner();
  runnerSpecialEventController->OnUpdate();
  root.runnerTaskDataManager->OnUpdate();
}

void RunnerController::UpdateRunner() {
  Main& root = Main::Instance();
  CharacterPathKinematics& hero = *characterPathKinematics;
  RunnerStateData& data = *runnerStateData;
  const float deltaTime = GameTime::DeltaTime();
  UpdateTrack();
  if (ClearWithSuperpowerHit) {
    ClearObstaclesWithSuperpowerHit(superpowerController->GetClearPosition());
    superpowerController->OnUpdate(deltaTime);
  }
  if (ClearWithPowerTime > 0) {
    ClearObstaclesWithPowerHit(superpowerController->GetClearPosition());
    if ((ClearWithPowerTime -= deltaTime) <= 0) StopClearWithPower();
  }
  if (hero.InSnowball()) ClearObstaclesWithSnowballHit();
  projectileController->OnUpdate();
  OnUpdatePlacables(CrashInProgress);
  DelayedDespawnOnUpdate();
  if (data.HighScore != 0 && data.HighScore < data.Score && !data.IsRunnerTutorialActive)
    data.IsHighScoreReached = true;
  runnerInputController->OnUpdate();
  superpowerController->trailController->IsOnRamp = hero.IsOnRamp;
  hero.OnUpdate(deltaTime);
  characterAnimationController->OnUpdate();
  pickUpsController->OnUpdate(deltaTime);
  root.environmentShaderController->UpdateEnvironment(hero.WorldSpacePosition, true);
  if (!root.specialEventsManager->IsPlayerInSpecialEventRunner)
    CalculateScore(PreviousWorldSpacePosition, hero.WorldSpacePosition);
  horizonController->OnUpdate(deltaTime);
  vfxManager->OnUpdate();
  ProcessPlaceablesToDelete();
}

void RunnerController::OnLateUpdate() {
  if (!runnerStateData) return;
  characterPathKinematics->OnLateUpdate();
  if (std::exchange(isBlastDue_, false)) ClearAheadAfterBlast();
  if (!Paused && bossFightController->NeedsUpdate()) bossFightController->OnLateUpdate();
}

// --- score ---

void RunnerController::CalculateScore(Vec3 from, Vec3 to) {
  const float distance = std::abs(from.z - to.z);
  AccumulatedDistance += distance;
  totalDistance += distance;
  if (AccumulatedDistance > 1) {
    const Main& root = Main::Instance();
    const RunnerSkillManager& skills = *root.runnerSkillManager;
    const DefaultConfig& rates = DefaultConfigMgr::Get();
    RunnerStateData& data = *runnerStateData;
    AccumulatedDistance -= std::floor(AccumulatedDistance);
    double factor = 1 + root.playerAttributeManager->ScoreAdd() / 100.0;
    if (skills.GetSkillState(SkillType::Score)) factor += skills.GetCurrentBuff(SkillType::Score) / 100.0 - 1;
    const float sprint = skills.Sprint ? float(skills.GetCurrentBuff(SkillType::Sprint)) : 0;
    const float forDistance = (sprint + totalDistance) * float(rates.rankDistance);
    const double points =
        double(forDistance) + double(rates.rankMonster * data.RaccoonsHit + rates.rankBoss * data.killBossCnt);
    data.Score = int64_t(engine::RoundHalfEven(factor * points));
  }
  runnerStateData->totalDistance = totalDistance;
}

}  // namespace game

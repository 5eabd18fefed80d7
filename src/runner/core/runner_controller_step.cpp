// What a run does in each frame, in this order, and what it counts. Nothing here takes memory.
#include "audio/game_audio_event_manager.h"
#include "characters/items/player_attribute_manager.h"
#include "data/config/text_tables.h"
#include "engine/objects/time.h"
#include "progression/events/runner_special_event_controller.h"
#include "progression/events/runner_special_event_ui_controller.h"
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
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/effects/projectile_controller.h"
#include "runner/effects/vfx_manager.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/powers/fever_controller.h"
#include "runner/powers/runner_skill_manager.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "runner/track/teamwork/teamwork_controller.h"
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
  UpdatePowers(deltaTime);
  projectileController->OnUpdate();
  OnUpdatePlacables(CrashInProgress);
  DelayedDespawnOnUpdate();
  if (data.HighScore != 0 && data.HighScore < data.Score && !data.IsRunnerTutorialActive)
    data.IsHighScoreReached = true;
  runnerInputController->OnUpdate();
  const bool rises = hero.IsOnRamp || hero.BossQTETime;  // on a ramp, or in a clip: neither is a jump
  superpowerController->trailController->IsOnRamp = rises;
  hero.OnUpdate(deltaTime);
  characterAnimationController->OnUpdate();
  teamworkController->OnUpdate(deltaTime);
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
  teamworkController->OnLateUpdate();
  LateUpdatePowers();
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
    const double factor = 1 + (root.playerAttributeManager->ScoreAdd() + skills.ScoreBonus()) / 100.0;
    const float sprint = skills.Sprint ? float(skills.GetCurrentBuff(SkillType::Sprint)) : 0;
    const float forDistance = (sprint + totalDistance) * float(rates.rankDistance);
    const double points =
        double(forDistance) + double(rates.rankMonster * data.RaccoonsHit + rates.rankBoss * data.killBossCnt);
    data.Score = int64_t(engine::RoundHalfEven(factor * points));
  }
  runnerStateData->totalDistance = totalDistance;
}

// --- the run's display, missions and reports ---

void RunnerController::OnEnableInput() { runnerInputController->EnableInput(true); }
void RunnerController::SetMusicState(MusicState state) { Main::Instance().gameAudioEventManager->SetMusicState(state); }
void RunnerController::OnShowUI() { runnerUiController->PlayShowUIAnimation(false, false); }

void RunnerController::OnEventEndVfx() {
  if (auto* panel = SpecialEventPanel()) panel->RunGameOver();
}

void RunnerController::OnSpecialEventProgressUpdate(GoalType, int amount) {
  runnerStateData->ComulativeSpecialEventProgressThisRun += amount;
  if (auto* panel = SpecialEventPanel()) panel->CheckTaskState();
}

void RunnerController::OnMainMissionProgressUpdate(GoalType, int amount) {
  runnerStateData->ComulativeMainMissionProgressThisRun += amount;
}

RunnerSpecialEventUIController* RunnerController::SpecialEventPanel() const {
  return Main::Instance().specialEventsManager->IsPlayerInSpecialEventRunner
             ? runnerUiController->runnerSpecialEventUIController.Get()
             : nullptr;
}

void RunnerController::AddToRaccoonBalanceAndUpdateUI(int amount) {
  runnerStateData->RaccoonsHit += amount;
  runnerUiController->UpdateRaccoonCurrency();
  feverController->AddEnergyByEnemy(amount);
}

// Missions count what the HUD shows.
void RunnerController::AddToCoinBalanceAndUpdateUI(int amount) {
  runnerStateData->GoldBarsCollected += amount;
  Main::Instance().runnerTaskDataManager->TryToUpdateGoal(GoalType::CollectCoins, amount);
}

std::string RunnerController::GetStateName() const {
  const LevelBlockBehaviour* block = ActiveLevelBlockBehaviour.Get();
  return block && block->stageData ? block->stageData->Name() : std::string();
}

int RunnerController::GetDeathPos() const {
  const LevelBlockBehaviour* block = ActiveLevelBlockBehaviour.Get();
  if (!block || !block->LevelBlock) return 0;
  return engine::TruncateToInt(characterPathKinematics->WorldSpacePosition.z - block->EndPosition.z +
                               block->LevelBlock->Length);
}

}  // namespace game

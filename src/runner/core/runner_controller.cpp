#include "runner/core/runner_controller.h"

#include "data/config/text_tables.h"
#include "engine/drawing/camera.h"
#include "engine/time.h"
#include "engine/world.h"
#include "progression/events/runner_special_event_controller.h"
#include "progression/events/special_events_manager.h"
#include "progression/tutorial/runner_tutorials_controller.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_animation_controller.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/rt_character_mgr.h"
#include "runner/core/camera_follow_player.h"
#include "runner/core/collision_controller.h"
#include "runner/core/game_time.h"
#include "runner/core/horizon_controller.h"
#include "runner/core/prefab_pool_manager.h"
#include "runner/core/run_configuration.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_physics_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/rz_runner_configuration_mgr.h"
#include "runner/core/world_data.h"
#include "runner/core/world_streaming_controller.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/effects/projectile_controller.h"
#include "runner/effects/superpower_controller.h"
#include "runner/effects/vfx_manager.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/track/fever_controller.h"
#include "runner/track/pick_ups_controller.h"
#include "runner/track/runner_attribute_mgr.h"
#include "runner/track/runner_gadgets_controller.h"
#include "shell/main.h"
#include "shell/ui/ui_manager.h"

namespace game {

using engine::Vec3;

CLASS(RunnerController);

RunnerController::RunnerController()
    : runnerSpecialEventController(std::make_unique<RunnerSpecialEventController>()),
      worldStreamingController(std::make_unique<WorldStreamingController>(*this)),
      runnerTutorialsController(std::make_unique<RunnerTutorialsController>()) {}
RunnerController::~RunnerController() = default;

void RunnerController::Describe(engine::Fields& f) {
  SceneController::Describe(f);
  f("PrefabPoolManager", prefabPoolManager)("CollisionController", collisionController);
  f("CharacterPathKinematics", characterPathKinematics)("PickUpsController", pickUpsController);
  f("RunnerPhysicsController", runnerPhysicsController)("BossFightController", bossFightController);
  f("RunnerGadgetsController", runnerGadgetsController)("HorizonController", horizonController)("VfxManager",
                                                                                                vfxManager);
  f("RunnerInputController", runnerInputController)("CharacterAnimationController", characterAnimationController);
  f("ProjectileController", projectileController)("FeverController", feverController);
}

// --- set-up ---

void RunnerController::Init() {
  Main& root = Main::Instance();
  GameTime::Reset();
  universeData = root.runnerManager->GetActiveUniverse();
  StateCamera = root.cameraFollowPlayer->camera;
  runnerInputController->Init(*root.uiManager->mainTouchController);
  runConfiguration = root.rzRunnerConfigurationMgr->RunConfig();
  runConfiguration->Init();
  projectileController->Init(*this);
  characterPathKinematics->Init();
  horizonController->Init(*universeData, *this);
}

void RunnerController::OnEnter() { SetCallbacks(true); }
void RunnerController::OnExit() { SetCallbacks(false); }

void RunnerController::SetCallbacks(bool activate) {
  if (!character_) return;
  CharacterAnimationEvents& events = character_->mainCharacterAnimationController->events;
  events.OnSaveMeEnd.Remove(this, &RunnerController::OnSaveMeEnd);
  events.OnLandingEnd.Remove(this, &RunnerController::OnLandingEnd);
  if (!activate) return;
  events.OnSaveMeEnd.Add(this, &RunnerController::OnSaveMeEnd);
  events.OnLandingEnd.Add(this, &RunnerController::OnLandingEnd);
}

void RunnerController::SetSelectedCharacter(CharacterInstance* character) {
  SetCallbacks(false);
  character_ = character;
  characterPathKinematics->SetCharacter(character);
  characterAnimationController->SetCharacter(character);
  characterController = character ? character->characterController : nullptr;
  superpowerController = characterController ? characterController->superpowerController : nullptr;
  Main::Instance().characterManager->SetCharacterActive(character != nullptr);
  SetCallbacks(true);
}

// --- a run ---

void RunnerController::StartRun(RunnerStateData& data, Vec3 position, bool withIntro, bool restart,
                                bool fromIntroStory) {
  Main& root = Main::Instance();
  GameTime::Reset();
  characterPathKinematics->GodMode = false;
  root.rtCharacterMgr->SetGameState(true);
  root.runnerManager->StartRun();
  root.cameraFollowPlayer->runnerController = this;
  runnerStateData = data;
  prefabPoolManager->Init(data.PooledWorlds);
  vfxManager->Init();
  SetSelectedCharacter(data.ActiveCharacter.Get());
  root.runnerAttributeMgr->ResetAtt(false);

  PositionOffset = position;
  const float ahead = (data.IsBossFightActive ? 3.0f : 0.0f) + (fromIntroStory ? 10.0f : restart ? 4.0f : 0.0f);
  const Vec3 hero = position + Vec3(0, 0, ahead);
  characterAnimationController->StartRun(*character_, withIntro);
  characterPathKinematics->StartRun(hero, withIntro);
  LastLoadedLevelBlockIndex = LastCheckpointLevelBlockIndex = 0;
  AccumulatedDistance = totalDistance = 0;
  m_CurrentSpeed = 0;
  CrashInProgress = Paused = false;
  RemoveTeleportEffects();
  RemoveAllLevelBlocks();
  worldStreamingController->StartRun(*data.StartWorld, data.IsBossFightActive);
  SetIncreasedDespawnDistance(false);
  root.environmentShaderController->StartRun(data.StartWorld->EnvironmentConfig, hero);
  SwitchEnvironmentConfig();
  LoadInitialWorldLevelBlock(data.StartStage.Get());
  root.cameraFollowPlayer->StartRun(*data.StartWorld, hero);
  data.AnalyticsStartWorldName = data.StartWorld->Name();
  data.UpdateRunDuration();
}

void RunnerController::EndRun() {
  Main& root = Main::Instance();
  root.cameraFollowPlayer->EndRun();
  root.cameraFollowPlayer->runnerController = nullptr;
  RemoveTeleportEffects();
  bossFightController->EndRun();
  worldStreamingController->EndRun();
  characterPathKinematics->EndRun();
  SetSelectedCharacter(nullptr);
  root.environmentShaderController->EndRun();
  GameTimeScale::EndSlowMotion();  // menus run at normal speed
  if (runnerStateData->HighScore == 0 && runnerStateData->Score > 0) runnerStateData->IsHighScoreReached = true;
  CleanupScene();
  prefabPoolManager->Clear();
}

void RunnerController::CleanupScene() {
  collisionController->ClearTriggers();
  RemoveAllLevelBlocks();
  Main::Instance().rtCharacterMgr->SetGameState(false);
}

// --- each frame ---

void RunnerController::OnUpdate() {
  if (!runnerStateData) return;
  GameTime::Advance(engine::Time::Delta());
  GameTimeScale::Advance(engine::Time::Delta());
  runnerStateData->UpdateRunDuration();
  if (!Paused && character_) {  // first: his clips say what he does in this frame
    character_->mainCharacterAnimationController->OnUpdate(GameTime::DeltaTime(), characterPathKinematics->CurrentSpeed,
                                                           characterPathKinematics->IsInTheAir());
  }
  if (Paused || !Main::Instance().runnerManager->InRunner) return;
  ShowWhite();
  if (IsTeleporting())
    UpdateTeleport();
  else
    UpdateRunner();
}

void RunnerController::UpdateRunner() {
  const float deltaTime = GameTime::DeltaTime();
  UpdateTrack();
  OnUpdatePlacables();
  DelayedDespawnOnUpdate();
  RunnerStateData& data = *runnerStateData;
  if (data.HighScore != 0 && data.HighScore < data.Score && !data.IsRunnerTutorialActive)
    data.IsHighScoreReached = true;
  runnerInputController->OnUpdate();
  characterPathKinematics->OnUpdate(deltaTime);
  Main::Instance().environmentShaderController->UpdateEnvironment(characterPathKinematics->WorldSpacePosition, true);
  if (!Main::Instance().specialEventsManager->IsPlayerInSpecialEventRunner)
    CalculateScore(PreviousWorldSpacePosition, characterPathKinematics->WorldSpacePosition);
  horizonController->OnUpdate(deltaTime);
  vfxManager->OnUpdate();
  ProcessPlaceablesToDelete();
}

void RunnerController::OnLateUpdate() {
  if (runnerStateData) characterPathKinematics->OnLateUpdate();
}

void RunnerController::CalculateScore(Vec3 from, Vec3 to) {
  const float distance = std::abs(from.z - to.z);
  AccumulatedDistance += distance;
  totalDistance += distance;
  if (AccumulatedDistance > 1) {
    AccumulatedDistance -= std::floor(AccumulatedDistance);
    const DefaultConfig& rates = DefaultConfigMgr::Get();
    RunnerStateData& data = *runnerStateData;
    const float points = totalDistance * float(rates.rankDistance);
    data.Score = int64_t(engine::RoundHalfEven(
        double(points) + double(rates.rankMonster * data.RaccoonsHit + rates.rankBoss * data.killBossCnt)));
  }
  runnerStateData->totalDistance = totalDistance;
}

void RunnerController::SwitchEnvironmentConfig() {
  horizonController->SetWorld(*worldStreamingController->CurrentWorldData);
}

}  // namespace game

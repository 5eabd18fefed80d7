// The run's scene: how it is set up, how a run begins and how it ends.
#include "runner/core/runner_controller.h"

#include <chrono>

#include "characters/skins/character_customizations.h"
#include "data/save/login_body.h"
#include "engine/drawing/camera.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "foundation/logging/assert.h"
#include "foundation/logging/bl_log.h"
#include "progression/events/runner_special_event_controller.h"
#include "progression/events/special_events_manager.h"
#include "progression/levels/game_level_manager.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/missions/runner_task_data_manager.h"
#include "progression/tutorial/runner_tutorials_controller.h"
#include "runner/boss/boss_data.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_animation_controller.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/rt_character_mgr.h"
#include "runner/character/superpowers/superpower_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/collision/collision_controller.h"
#include "runner/core/collision/runner_physics_controller.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/core/rz_game_manager.h"
#include "runner/core/rz_runner_configuration_mgr.h"
#include "runner/core/streaming/horizon_controller.h"
#include "runner/core/streaming/prefab_pool_manager.h"
#include "runner/core/streaming/road_behaviour.h"
#include "runner/core/streaming/run_configuration.h"
#include "runner/core/streaming/world_streaming_controller.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/effects/projectile_controller.h"
#include "runner/effects/vfx_manager.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/powers/fever_controller.h"
#include "runner/powers/fever_manager.h"
#include "runner/powers/runner_attribute_mgr.h"
#include "runner/powers/runner_gadgets_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "runner/track/teamwork/teamwork_controller.h"
#include "shell/actions/game_action.h"
#include "shell/layout/ui_manager.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

using engine::Vec3;

// Binds the scene's parts together and takes them through a run. Init wires them to the game's
// shared managers; StartRun takes a run record, fills the object pools, selects the hero, sets him
// and the track at the start and starts the parts one after another; EndRun stops them, drops the
// listeners and empties the pools. Between the two, runnerStateData is the record that the parts
// work on and character is the hero whose clip events drive the run. ResetCharacterToStartPosition
// rebuilds the road in the middle of a run without passing through EndRun and StartRun.
CLASS(RunnerController)
    .Call("JetbikeBlast", static_cast<void (RunnerController::*)()>(&RunnerController::JetbikeBlast));

namespace {
// The hero starts so far beyond the run's first point.
constexpr float kAheadInBossFight = 3, kAheadAfterStory = 10, kAheadAfterRestart = 4;
}  // namespace

// The bases get *this before the run's own members exist, so their constructors may keep the
// reference but must not reach through it to those members.
RunnerController::RunnerController()
    : RunTrack(*this),
      RunPortals(*this),
      RunPowers(*this),
      RunEffects(*this),
      RunGuide(*this),
      worldStreamingController(std::make_unique<WorldStreamingController>(*this)),
      runnerSpecialEventController(std::make_unique<RunnerSpecialEventController>()),
      runnerTutorialsController(std::make_unique<RunnerTutorialsController>()) {}
// Defaulted here and not in the header, because the header only forward-declares the types held by
// unique_ptr, and deleting them needs their full definitions.
RunnerController::~RunnerController() = default;

// The hero's own parts (character, characterController, superpowerController) are absent from this
// list because SetSelectedCharacter fills them whenever a hero is chosen.
void RunnerController::Describe(engine::Fields& f) {
  SceneController::Describe(f);
  f("PrefabPoolManager", prefabPoolManager)("CollisionController", collisionController);
  f("CharacterPathKinematics", characterPathKinematics)("PickUpsController", pickUpsController);
  f("RunnerPhysicsController", runnerPhysicsController)("BossFightController", bossFightController);
  f("RunnerGadgetsController", runnerGadgetsController)("HorizonController", horizonController);
  f("VfxManager", vfxManager)("RunnerInputController", runnerInputController);
  f("CharacterAnimationController", characterAnimationController);
  f("ProjectileController", projectileController)("FeverController", feverController);
  f("TeamworkController", teamworkController);
}

// Both parts are dereferenced, so they must be set by the time this is called.
void RunnerController::StartUp() { SetUpObjects(*prefabPoolManager, *characterPathKinematics); }

void RunnerController::Init() {
  Main& root = Main::Instance();
  GameTime::Reset();
  // Has to come before horizonController->Init below, which dereferences universeData.
  universeData = root.runnerManager->GetActiveUniverse();
  StateCamera = root.cameraFollowPlayer->camera;
  runnerInputController->Init(*root.uiManager->mainTouchController);
  if (!IsInBenchmarkMode) runnerGadgetsController->Init(*this);
  runConfiguration = root.rzRunnerConfigurationMgr->RunConfig();
  runConfiguration->Init();
  characterPathKinematics->Init();
  horizonController->Init(*universeData, *this);
  runnerSpecialEventController->Init(*this);
  feverController->Init(*root.feverManager, *this);
  teamworkController->Init(*root.characterManager, *this);
}

// --- the hero ---

void RunnerController::OnEnter() { SetCallbacks(true); }
// Only the clip events are let go. The hero stays selected and his music listener stays on, so
// OnEnter can restore the rest without choosing him again.
void RunnerController::OnExit() { SetCallbacks(false); }

// Adds or removes the run's handlers for the hero's clip events. Without a hero it does nothing,
// so OnEnter has no effect before one is selected. Both OnEnter and SetSelectedCharacter switch
// the handlers on; since bind removes before it adds, their order doesn't matter and no handler
// runs twice for one event.
void RunnerController::SetCallbacks(bool activate) {
  if (!character) return;
  CharacterAnimationEvents& events = *character->characterAnimationEvents;
  auto bind = [&](engine::Event<>& event, void (RunnerController::*handler)()) {
    event.Remove(this, handler);  // it hears each of them once
    if (activate) event.Add(this, handler);
  };
  using Run = RunnerController;
  // One list serves for adding and removing, so an event added here is also let go on exit and at
  // the end of the run.
  bind(events.OnEnableInput, &Run::OnEnableInput);
  bind(events.OnSaveMeEnd, &Run::OnSaveMeEnd);
  bind(events.OnShowUI, &Run::OnShowUI);
  bind(events.OnLandingStart, &Run::OnLandingStart);
  bind(events.OnLandingEnd, &Run::OnLandingEnd);
  bind(events.OnFloorFallVfx, &Run::OnFloorFallVfx);
  bind(events.OnHitVfx, &Run::OnHitVfx);
  bind(events.OnRopeSlideStartVfx, &Run::OnRopeSlideStartVfx);
  bind(events.OnRopeSlideEndVfx, &Run::OnRopeSlideEndVfx);
  bind(events.OnWaterSplash, &Run::OnWaterSplash);
  bind(events.OnCheckpointChargeVfx, &Run::OnCheckpointChargeVfx);
  bind(events.OnCheckpointHitVfx, &Run::OnCheckpointHitVfx);
  bind(events.OnCheckPointBreakDoorHitVfx, &Run::OnCheckpointChargeBroken);
  bind(events.OnCheckpointEndVfx, &Run::OnCheckpointEndVfx);
  bind(events.OnSaveMeChargeVfx, &Run::OnSaveMeChargeVfx);
  bind(events.OnEventEndVfx, &Run::OnEventEndVfx);
  bind(events.OnLandingBlast, &Run::OnLandingBlastVfx);
  // The clip sets the moment for the change of world: the teleport runs when the animation raises
  // its event, not when fever is triggered.
  bind(events.OnLoadingFever, &Run::TeleportToFeverWorld);
  bind(events.OnLoadFeverEnd, &Run::LoadFeverEnd);
  bind(events.OnFeverSprintAttack, &Run::OnFeverSprintAttack);
  bind(events.CharacterOutroStart, &Run::CameraBindCharacter);
  bind(events.CharacterOutroEnd, &Run::CameraUnBindCharacter);
}

// Lets go of the former hero, then points the parts of the run at the new one. StartRun must have
// stored runnerStateData before, as the choice is written through it. The callbacks are switched
// on only after Reset.
void RunnerController::SetSelectedCharacter(CharacterInstance* instance) {
  CleanCharacterAnimationEvents();
  Assert::NotNull(instance, "instance", "Character instance is null");
  CharacterManager& characters = *Main::Instance().characterManager;
  runnerStateData->ActiveCharacter = instance;
  character = instance;
  characterController = instance->characterController;
  characters.SetCharacterActive(*instance, true);
  characterController->SetCharacterActive(true);  // a screen may have hidden him
  instance->AttachToMain();
  instance->Reset();  // before the run listens: clips that are cut short tell their ends
  instance->mainCharacterAnimationController->runnerGadgetsController = runnerGadgetsController;
  instance->InstantiateRunnerEffects();
  // Belongs to the hero's figure, so it has to be fetched again with each new hero; otherwise the
  // run would go on steering the former one's powers.
  superpowerController = characterController->superpowerController;
  projectileController->Init(*this, *characters.characterCustomizations->ProjectilesConfiguration);
  characters.SelectedCharacter = instance;
  SetCallbacks(true);
  pickUpsController->SetActiveCharacter(instance);
  // Kept out of SetCallbacks, so music changes are still heard after OnExit.
  // CleanCharacterAnimationEvents is what takes it off again.
  instance->characterAnimationEvents->OnMusicStateChange.Add(this, &RunnerController::SetMusicState);
  characterController->Node().SetLocalScale(Vec3(1));
  characterAnimationController->SetCharacter(instance);
  characterPathKinematics->SetCharacter(instance);
  runnerUiController->SetCharacter(instance->CharacterType);
}

// Undoes the bindings of SetSelectedCharacter. SetCallbacks needs the hero to find his events, so
// it runs first and character is cleared last. A second call finds no hero and returns early,
// which is why both EndRun and the next SetSelectedCharacter can call it.
void RunnerController::CleanCharacterAnimationEvents() {
  SetCallbacks(false);
  characterPathKinematics->SetCharacter(nullptr);
  characterAnimationController->SetCharacter(nullptr);
  if (!character) return;
  MainCharacterAnimationController& animation = *character->mainCharacterAnimationController;
  animation.characterAnimationEvents->OnMusicStateChange.Remove(this, &RunnerController::SetMusicState);
  animation.runnerGadgetsController = nullptr;
  character = nullptr;
}

// --- a run begins ---

void RunnerController::StartRun(Vec3 startPosition, RunnerStateData& data, const RunEntry& entry) {
  Main& root = Main::Instance();
  CameraFollowPlayer& camera = *root.cameraFollowPlayer;
  GameTime::Reset();
  root.rtCharacterMgr->SetGameState(true);
  // The flag lives in the hero's kinematics, which outlast a run, so one left on would carry over
  // into this one.
  characterPathKinematics->GodMode = false;
  root.runnerTaskDataManager->SetRun(*this);
  root.runnerManager->StartRun();
  if (entry.benchmark) root.runnerTaskDataManager->EndRun();  // it counts for no mission
  camera.runnerController = this;
  // -1 has every bit set, so the camera leaves out no layer.
  camera.camera->cullingMask = -1;
  // Must be stored before SetSelectedCharacter, which writes the active hero into it.
  runnerStateData = data;
  IsInBenchmarkMode = entry.benchmark;

  const auto before = std::chrono::steady_clock::now();
  // EndRun clears these pools, so they are filled anew here with the worlds that this run can
  // reach according to its record.
  prefabPoolManager->Init(data.PooledWorlds);
  vfxManager->Init();  // its pools went with the last run
  const auto taken = std::chrono::steady_clock::now() - before;
  // The message reads "object pool initialisation" and gives the milliseconds that both pools took
  // together.
  BlLog::Info("对象池初始化 = {0}", std::chrono::duration_cast<std::chrono::milliseconds>(taken).count());

  SetSelectedCharacter(data.ActiveCharacter.Get());
  root.runnerAttributeMgr->ResetAtt(false);
  characterController->OnStartRun(*this);
  StartWorld = data.StartWorld;
  camera.ApplyCameraFollowPlayerConfig(StartWorld->CameraFollowPlayerConfig);
  horizonController->Reset();

  characterPathKinematics->ResetInput();
  characterAnimationController->StartRun(*character, entry.withIntro);
  // Only this copy is moved ahead. The track and the environment below still get startPosition, so
  // there is road behind the hero when he appears.
  Vec3 hero = startPosition;
  if (data.IsBossFightActive) hero.z += kAheadInBossFight;
  // The story takes precedence over a restart, and the boss distance is added on top. From z = 0,
  // a restart in a boss fight puts him at 3 + 4 = 7, the run after the story without a boss at 10,
  // and a plain start without a boss at 0.
  hero.z += entry.fromIntroStory ? kAheadAfterStory : entry.restart ? kAheadAfterRestart : 0;
  characterPathKinematics->StartRun(hero, entry.withIntro);
  ResetTrack(startPosition);
  AccumulatedDistance = totalDistance = 0;
  CrashInProgress = false;

  // Comes before the first block is loaded and before GetCurrentStage is asked for the starting
  // speed further down.
  worldStreamingController->StartRun(*StartWorld, data.IsBossFightActive);
  SetIncreasedDespawnDistance(false);
  root.environmentShaderController->StartRun(StartWorld->EnvironmentConfig, startPosition);
  SwitchEnvironmentConfig();
  LoadInitialWorldLevelBlock(data.StartStage.Get());
  // Reads the hero's position back from his kinematics, so it has to follow
  // characterPathKinematics->StartRun.
  camera.StartRun(*StartWorld, characterPathKinematics->WorldSpacePosition);
  pickUpsController->StartRun(data);

  ResetSuperpower();
  // While the hero is still on his way from the hub, the trail stays off here.
  if (!IsIntroTransition) superpowerController->EnableTrail(true, TrailTypes::Intro);
  InitBossFightController(entry.fromIntroStory);
  data.UpdateRunDuration();
  ListenToProgress();
  runnerSpecialEventController->StartRun();
  // The pace comes from the stage that streaming has chosen, not from the run record.
  SetCurrentSpeed(worldStreamingController->GetCurrentStage()->PlayerSpeed);
  RoadBehaviour::SetLaneCount(3);
  feverController->SetAciton({runnerUiController.Get(), &RunnerUIController::SetFeverProgressBarValue});
}

// Chooses the boss that the run knows about. In a fight it is the one in the record; otherwise it
// is the first boss stage of the current world, which serves the flyby. A world without boss
// stages gives null boss data, and StartFlyby is still called.
void RunnerController::InitBossFightController(bool fromIntroStory) {
  const RunnerStateData& data = *runnerStateData;
  const auto& stages = data.CurrentWorld->BossStages;
  const BossStageData* stage = data.IsBossFightActive ? data.BossStage.Get()
                               : stages.empty()       ? nullptr
                                                      : stages[0].Get();
  // Runs before either start, so the boss data is in place when the fight or the flyby begins.
  bossFightController->Init(stage ? stage->bossData.Get() : nullptr, data.IsBossFightActive);
  if (data.IsBossFightActive)
    bossFightController->StartRun();
  else
    bossFightController->StartFlyby(fromIntroStory, true);
}

// Follows one kind of progress at most: a special event takes precedence over the main mission,
// even when both are on. The counter is zeroed before the handler is added, so it holds this run's
// progress only.
void RunnerController::ListenToProgress() {
  Main& root = Main::Instance();
  if (root.specialEventsManager->IsPlayerInSpecialEventRunner) {
    runnerStateData->ComulativeSpecialEventProgressThisRun = 0;
    root.specialEventsManager->OnGoalUpdated.Add(this, &RunnerController::OnSpecialEventProgressUpdate);
  } else if (root.mainMissionManager->IsRunnerMainMissionEnabled()) {
    runnerStateData->ComulativeMainMissionProgressThisRun = 0;
    root.mainMissionManager->OnGoalUpdated.Add(this, &RunnerController::OnMainMissionProgressUpdate);
  }
}

// The hero begins again at his place, on a new road.
void RunnerController::ResetCharacterToStartPosition(bool resetRaceStart) {
  characterAnimationController->ResetToStartPosition();
  characterPathKinematics->ResetToStartPosition();
  // Has to precede UpdateEnvironment below, which reads PositionOffset.
  OffsetTo000();
  // The old road goes before the first block of the new one is loaded further down, so the two
  // never stand on the track together.
  RemoveAllLevelBlocks();
  worldStreamingController->ResetToStartPosition(resetRaceStart, runnerStateData->IsBossFightActive);
  Main::Instance().environmentShaderController->UpdateEnvironment(PositionOffset, true);
  // Null names no particular stage, whereas StartRun passes the start stage from its record.
  LoadInitialWorldLevelBlock(nullptr);
  ResetSuperpower();
  if (!IsIntroTransition) superpowerController->EnableTrail(true, TrailTypes::Intro);
}

// --- and ends ---

void RunnerController::FinishRun() { gameStateManager->FireAction(GameAction::GameOver); }

// Who closes the game in a run has ended it, also one that he had left in the background: as from its pause, or, if the
// hero has fallen, as by declining to go on. The run that teaches him to run comes again instead.
void RunnerController::OnAppQuit() {
  RunnerManager& runs = *Main::Instance().runnerManager;
  if (runs.InRunner && !IsInBenchmarkMode && Record().isPassBaseRunnerTutorial != 0)
    runs.SettleRun(!characterPathKinematics->GameOver);
}

// Closes the run in an order that matters: results are read while the parts still hold them, then
// the parts stop, then listeners and timers go, and the scene and its pools are emptied last.
void RunnerController::EndRun() {
  Main& root = Main::Instance();
  CameraFollowPlayer& camera = *root.cameraFollowPlayer;
  // First, because it asks the boss fight and the streaming for their final state, and both are
  // ended below.
  ReportToLevel();
  camera.EndRun();
  camera.runnerController = nullptr;
  ResetTeleport();
  ResetGadgets();
  teamworkController->EndRun();
  bossFightController->EndRun();
  bossFightController->CleanAllCallback();
  worldStreamingController->EndRun();
  pickUpsController->EndRun();
  ResetSuperpower();
  StopClearWithPower();
  runConfiguration->EndRun();
  characterPathKinematics->EndRun();
  runnerGadgetsController->EndRun();
  characterPathKinematics->ResetWobble();
  projectileController->StopAndClearProjectiles();
  characterAnimationController->EndRun();
  superpowerController->EnableTrail(false, TrailTypes::Intro);
  characterController->OnEndRun();
  runnerTutorialsController->EndRun();
  root.environmentShaderController->UpdateEnvironment(characterPathKinematics->WorldSpacePosition, true);
  root.environmentShaderController->EndRun();
  runnerSpecialEventController->EndRun();
  // Both handlers are taken off without asking which one ListenToProgress had added.
  root.specialEventsManager->OnGoalUpdated.Remove(this, &RunnerController::OnSpecialEventProgressUpdate);
  root.mainMissionManager->OnGoalUpdated.Remove(this, &RunnerController::OnMainMissionProgressUpdate);
  // Clears character, so whatever needs the hero's bindings has to be done above.
  CleanCharacterAnimationEvents();
  ForgetGuide();
  StopRoutines();  // those of the guide and of powers that still wait
  CancelInvokes();
  GameTimeScale::EndSlowMotion();  // menus run at normal speed
  // With no earlier high score, a first score above zero counts as one: 0 before and 250 now sets
  // the flag, while a run that scores 0 doesn't.
  if (runnerStateData->HighScore == 0 && runnerStateData->Score > 0) runnerStateData->IsHighScoreReached = true;
  CleanupScene();
  // After CleanupScene, so the level blocks are off the track before the pools are emptied.
  prefabPoolManager->Clear();
  ShowWinter(false);
}

// Writes BossEndProgress in a boss fight and CrashProgress otherwise; the one not written keeps
// its former value. IsBossFight tells which of the two belongs to this run.
void RunnerController::ReportToLevel() {
  const RunnerStateData& data = *runnerStateData;
  GameLevelManager& levels = *Main::Instance().gameLevelManager;
  levels.IsBossFight = data.IsBossFightActive;
  if (data.IsBossFightActive)
    levels.BossEndProgress = bossFightController->GetBossHealthOnEnd();
  else
    levels.CrashProgress = worldStreamingController->LevelProgress();
  // With IsVectory set, the time already stored is left as it is.
  if (!levels.IsVectory) levels.BeatBossTime = bossFightController->BossFightDuration;
}

// Leaves a gadget stage only if the hero is in one. The running state is set afterwards in either
// case, so it overrides whatever the end of the stage has left.
void RunnerController::ResetGadgets() {
  if (InGadgetStage) OnGadgetStageEnd();
  characterPathKinematics->CurrentRunnerState = MotionState::Running;
}

// Besides emptying the track, it takes back the SetGameState(true) of StartRun.
void RunnerController::CleanupScene() {
  collisionController->ClearTriggers();
  RemoveAllLevelBlocks();
  bossFightController->CleanupScene();
  Main::Instance().rtCharacterMgr->SetGameState(false);
}

}  // namespace game

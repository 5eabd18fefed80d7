/*
 * Lets tests stream the real track without playing: it fills the places in Main that the runner
 * code looks at, builds a run from its scene and moves a bare position along it. The constructor
 * does the part that needs no run, Begin builds and starts one, and each Fly is a single frame of
 * it. Begin therefore has to come before Fly, HeroZ and ForEachObject, which all go through run.
 */
#pragma once
// A run without a hero: a marker flies along the real track at a steady speed.
#include "audio/game_audio_event_manager.h"
#include "characters/items/player_attribute_manager.h"
#include "data/test_data.h"
#include "engine/geometry/random.h"
#include "heroes/test_hero.h"
#include "home/builder/builder_manager.h"
#include "progression/events/special_events_manager.h"
#include "progression/levels/game_level_manager.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/missions/runner_task_data_manager.h"
#include "progression/missions/rz_token_collect_mgr.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/rt_character_mgr.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/core/rz_game_manager.h"
#include "runner/core/rz_runner_configuration_mgr.h"
#include "runner/core/streaming/horizon_controller.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/core/streaming/prefab_pool_manager.h"
#include "runner/core/streaming/world_streaming_controller.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/effects/performance_manager.h"
#include "runner/powers/fever_controller.h"
#include "runner/powers/fever_manager.h"
#include "runner/powers/runner_attribute_mgr.h"
#include "runner/powers/runner_skill_manager.h"
#include "runner/track/placeable_object.h"
#include "shell/overlays/coin_change_ani_controller.h"

namespace game {

class MarkerRun : public TestData {
 public:
  explicit MarkerRun(uint64_t seed = 1) {
    // Seeded before anything else is made, so that whatever is drawn from the shared generator
    // afterwards repeats with the same seed.
    engine::Random::Shared().Seed(seed);
    Main& main = Main::Instance();
    // These are plain objects owned here; the ones added to the root or the camera below are
    // components and belong to their scene objects.
    managers_ = std::make_unique<Managers>(*main.eventBus);
    main.configDispatcher = managers_->remote;
    main.runnerManager = managers_->runs;
    main.RZGameMgr = managers_->kind;
    main.rzRunnerConfigurationMgr = managers_->chances;
    main.gameLevelManager = managers_->levels;
    main.runnerAttributeMgr = managers_->attributes;
    main.runnerSkillManager = managers_->skills;
    main.playerAttributeManager = managers_->player;
    main.RZTokenCollectManager = managers_->tokens;
    main.runnerTaskDataManager = managers_->goals;
    main.coinChangeAniController = managers_->balances;
    engine::SceneObject& root = main.Node();
    main.performanceManager = root.Add<PerformanceManager>();
    main.mainMissionManager = root.Add<MainMissionManager>();
    main.specialEventsManager = root.Add<SpecialEventsManager>();
    main.environmentShaderController = root.Add<EnvironmentShaderController>();
    main.environmentShaderController->environmentConfig.WorldCurvatureAnimationFrequency = {0.008f, 0.0051f, 0, 0};
    main.rtCharacterMgr = root.Add<RTCharacterMgr>();
    main.gameAudioEventManager = root.Add<GameAudioEventManager>();
    main.builderManager = root.Add<BuilderManager>();
    main.cameraFollowPlayer = engine::NewObject("Camera").Add<CameraFollowPlayer>();
    // Only now, with Main's places filled.
    EnterGame();
    // The configuration has to be made before the boss times in it can be changed.
    managers_->chances.InitRunConfiguration();
    // No boss comes up: a fight needs a ship, a display and a hero who ends it.
    managers_->chances.RunConfig()->bossConfiguration.BossUnlockTimes = std::numeric_limits<int>::max();
    managers_->runs.Init();
    managers_->kind.CurrentRunnerType = RunnerType::Endless;
    Record().isPassBaseRunnerTutorial = 1;
  }

  // The track's part of a run's start; with a stage the run stays in it.
  void Begin(StageData* stage = nullptr) {
    // The order matters: the figure and the character come first, then the data prepared for the
    // run, then the controllers that are given that data, and the first block last.
    Main::Instance().rtCharacterMgr->SetGameState(true);
    run = engine::Instantiate(*engine::Resources::Load<engine::SceneObject>("scenes/run")).Get<RunnerController>();
    // An empty object stands in for the figure, and its own node serves as the joint for effects.
    run->characterController = engine::NewObject("Figure").Add<FCCharacterController>();
    run->characterController->VFXJoint = run->characterController->Node();
    GameTime::Reset();
    // The kinematics are given a real character, but it is switched off at once, as only the
    // position counts.
    CharacterInstance& nobodySeen = LoadHero();
    nobodySeen.characterController->SetCharacterActive(false);
    run->characterPathKinematics->SetCharacter(&nobodySeen);
    run->universeData = Runs().GetActiveUniverse();
    run->runnerStateData = Runs().PrepareDataForRun(false);
    // After PrepareDataForRun, which provides the data, and before the first block is loaded from
    // StartStage at the end.
    if (stage) run->runnerStateData->StartStage = *stage;
    run->feverController->Init(managers_->fever, *run);
    run->runConfiguration = managers_->chances.RunConfig();
    run->runConfiguration->Init();
    // The pool goes by the worlds in the prepared data, so it can't be filled any earlier.
    run->prefabPoolManager->Init(run->runnerStateData->PooledWorlds);
    run->horizonController->Init(*run->universeData, *run);
    run->teamworkController = nullptr;  // nobody is rescued
    Runs().StartRun();
    Main::Instance().environmentShaderController->StartRun(run->runnerStateData->StartWorld->EnvironmentConfig,
                                                           engine::Vec3(0));
    run->worldStreamingController->StartRun(*run->runnerStateData->StartWorld, false);
    run->SetIncreasedDespawnDistance(false);
    run->SwitchEnvironmentConfig();
    run->LoadInitialWorldLevelBlock(run->runnerStateData->StartStage.Get());
  }

  // One frame, whatever its length: at speed 12 and 1/60 of a second the marker moves 0.2. A long
  // step may pass the ends of several blocks, so the change to the next block is a loop.
  void Fly(float speed, float seconds = 1 / 60.0f) {
    CharacterPathKinematics& hero = *run->characterPathKinematics;
    hero.RunningSpeed = hero.CurrentSpeed = speed;
    // First of all, since the step forward and the horizon below both take their time from
    // GameTime.
    GameTime::Advance(seconds);
    // The track is updated for the place reached in the last frame; the marker moves only
    // afterwards.
    run->UpdateTrack();
    run->OnUpdatePlacables();
    run->DelayedDespawnOnUpdate();
    hero.WorldSpacePosition.z += speed * GameTime::DeltaTime();
    hero.CurrentLanePosition = hero.WorldSpacePosition;
    Main::Instance().environmentShaderController->UpdateEnvironment(hero.WorldSpacePosition, true);
    // No hero is followed here, so the camera is put 3.3 above and 4.6 behind the marker by hand.
    Main::Instance().cameraFollowPlayer->Node().SetPosition(hero.WorldSpacePosition + engine::Vec3(0, 3.3f, -4.6f));
    while (hero.WorldSpacePosition.z > run->ActiveLevelBlockBehaviour->EndPosition.z) run->SetPlayerAtNextLevelBlock();
    run->horizonController->OnUpdate(GameTime::DeltaTime());
    // After the changes of block, so that what they mark for deletion goes in the same frame.
    run->ProcessPlaceablesToDelete();
    engine::World::Instance().Frame(seconds);
  }

  RunnerManager& Runs() { return managers_->runs; }
  float HeroZ() const { return run->characterPathKinematics->WorldSpacePosition.z; }
  // Goes through the run's own two lists, not through copies, so look must not make the run add or
  // remove objects.
  template <class F>
  void ForEachObject(F&& look) {
    for (auto* list : {&run->NearObstacles, &run->LowFarAwayObjects})
      for (auto& object : *list) look(*object);
  }

  engine::Ref<RunnerController> run;

 private:
  // Holds by value what the constructor hands to Main. fever is the exception: it goes to the
  // run's fever controller in Begin.
  struct Managers {
    explicit Managers(EventBus& bus) : chances(bus) {}
    ConfigDispatcher remote;
    RunnerManager runs;
    RZGameManager kind;
    RZRunnerConfigurationMgr chances;
    GameLevelManager levels;
    RunnerAttributeMgr attributes;
    PlayerAttributeManager player;
    RZTokenCollectMgr tokens;
    RunnerTaskDataManager goals;
    FeverManager fever;
    RunnerSkillManager skills;
    CoinChangeAniController balances;
  };
  std::unique_ptr<Managers> managers_;
};

}  // namespace game

#pragma once
#include <memory>

#include "audio/enums.h"
#include "data/enums.h"
#include "runner/character/enums.h"
#include "runner/core/enums.h"
#include "runner/core/placed_objects.h"
#include "runner/effects/shake_camera.h"
#include "runner/hud/guide_fun.h"
#include "runner/track/enums.h"
#include "shell/states/scene_controller.h"

namespace game {

class BossFightController;
class CameraFollowPlayer;
class CharacterAnimationController;
class CharacterInstance;
class CharacterPathKinematics;
class CollidableObject;
class CollisionController;
class FCCharacterController;
class FeverController;
class HorizonController;
class LevelBlockBehaviour;
class PickUpsController;
class PlaceableObject;
class PrefabPoolManager;
class ProjectileController;
class RunConfiguration;
class RunnerGadgetsController;
class RunnerInputController;
class RunnerPhysicsController;
class RunnerSpecialEventController;
class RunnerSpecialEventUIController;
class RunnerStateData;
class RunnerTutorialsController;
class RunnerUIController;
class StageData;
class SuperpowerController;
class UniverseData;
class VfxManager;
class WorldData;
class WorldStreamingController;

// How a run begins.
struct RunEntry {
  bool withIntro = false;       // the hero first plays his entrance, from the hub or from the game-over screen
  bool restart = false;         // the player starts again without going to the hub
  bool benchmark = false;       // nobody plays: the run measures the frame rate
  bool fromIntroStory = false;  // the very first run, right after the story
};

// The scene of a run. It owns the run's parts and the lists of placed objects, starts and ends runs, and steps
// everything in a fixed order each frame. It is big enough: what is new gets a class of its own, and what must stay
// here keeps its state in a struct with one reset, as Teleport does.
//
//   runner_controller.cpp          set-up, start and end of a run
//   runner_controller_step.cpp     the order of each frame, the score
//   runner_controller_track.cpp    the endless track: level blocks, the floating origin, speed, what may come up
//   runner_controller_powers.cpp   superpowers, gadgets, abilities
//   runner_controller_save.cpp     pause, crash, save-me; the guide within a run
//   runner_controller_portals.cpp  the way into other worlds and over the rooftops
//   runner_controller_effects.cpp  what the hero's clips and the track show and count
class RunnerController : public SceneController, public PlacedObjects {
 public:
  RunnerController();
  ~RunnerController() override;
  void Describe(engine::Fields&) override;
  void StartUp() override;

  void Init();     // call once, after the scene is loaded
  void OnEnter();  // the run has become the current state: it listens to the hero's clips
  void OnExit();   // another state covers it, or it closes
  void StartRun(engine::Vec3 startPosition, RunnerStateData& data, const RunEntry& entry);
  void EndRun();
  void OnUpdate() override;
  void OnLateUpdate() override;
  void Pause();
  void Resume(float timeScaling);  // the run's clock eases from that scale back to 1
  void OnCrash();                  // does nothing while a crash is in progress
  void OnQTECrash();               // the same without the crash clip, for a failed quick-time event
  void OnSaveMe(CrashMode mode);
  void OnSaveMeEnd();   // his clip has him on his feet again
  void OnLandingEnd();  // the hero's entrance is over, and the player takes control
  void FinishRun();     // ends the run as if he had lost

  // --- parts of the run's scene ---
  engine::Ref<PrefabPoolManager> prefabPoolManager;
  engine::Ref<CollisionController> collisionController;
  engine::Ref<CharacterPathKinematics> characterPathKinematics;
  engine::Ref<PickUpsController> pickUpsController;
  engine::Ref<RunnerPhysicsController> runnerPhysicsController;
  engine::Ref<BossFightController> bossFightController;
  engine::Ref<RunnerGadgetsController> runnerGadgetsController;
  engine::Ref<HorizonController> horizonController;
  engine::Ref<VfxManager> vfxManager;
  engine::Ref<RunnerInputController> runnerInputController;
  engine::Ref<RunnerUIController> runnerUiController;  // the run's display
  engine::Ref<CharacterAnimationController> characterAnimationController;
  engine::Ref<ProjectileController> projectileController;
  engine::Ref<FeverController> feverController;
  engine::Ref<FCCharacterController> characterController;  // the selected hero's figure
  engine::Ref<SuperpowerController> superpowerController;  // that hero's superpower
  std::unique_ptr<RunnerSpecialEventController> runnerSpecialEventController;
  std::unique_ptr<WorldStreamingController> worldStreamingController;
  std::unique_ptr<RunnerTutorialsController> runnerTutorialsController;

  // --- the run ---
  engine::Ref<UniverseData> universeData;
  engine::Ref<RunnerStateData> runnerStateData;
  engine::Ref<WorldData> StartWorld;
  std::shared_ptr<RunConfiguration> runConfiguration;  // as it was at Init; a newer one waits for the next scene
  bool IsInBenchmarkMode = false;
  bool Paused = false;
  bool CrashInProgress = false;    // from a crash until a save-me or the next run
  bool IsIntroTransition = false;  // the hero is on his way from the hub, and actions are ignored
  bool InSuperpower = false, InGadgetStage = false;
  engine::Event<> OnCleanUp;  // raised when something moving runs him over

  // --- the track ---
  int CurrentSpeed();  // the stage's speed in units a second: 14, 16 … 24
  void SetCurrentSpeed(int speed);
  void UpdateTrack();  // makes blocks and objects ahead of the hero and removes those behind him
  void OffsetTo000();  // moves the world so that the hero stands near the origin
  // Begins the track of a run or a world. Null takes the world's next stage.
  void LoadInitialWorldLevelBlock(StageData* stage);
  void GenerateLevelBlockbehindBoss();                      // begins a fresh track after a boss fight
  void LayRoadsideAgain();                                  // as the world looks that is now shown
  void SetPlayerAtNextLevelBlock();                         // the hero ran off the end of his block
  void RemoveAllLevelBlocks();                              // and every object on them
  void SetIncreasedDespawnDistance(bool increased);         // keeps things longer while the camera can look back
  void ResetCharacterToStartPosition(bool resetRaceStart);  // on a fresh track, without ending the run
  float PlayerSpeedOnSpawningLevelBlock = 0;                // the speed of the block that was made last

  // --- what may come up; the functions that aren't const roll a chance each time they are called ---
  bool CanSpawnGadgets();
  bool CanSpawnBoss();
  void DebugOpenBossFight();  // the next roll for a boss succeeds
  bool CanStartTutorial() const;
  bool IsInSideStageWorld() const;  // a side world or the fever world
  bool IsGuideLevel() const;        // the first level, which explains how to run
  bool CanKnockRaccoonsIntoScreen();
  void SetCanKnockRaccoonsIntoScreen(bool can) { _canKnockRaccoonsIntoScreen = can; }

  void EmptyLevel() { DontSpawnPlaceables = !DontSpawnPlaceables; }  // for the debug page
  void ClearObstaclesWithShield();

  // --- portals, worlds, rooftops ---
  void TriggerPortal(WorldData* nextWorld, PortalConfigType type, bool isVic);
  void TryTriggerTeleportToGadgetStage();  // called when the gadget's entrance has played
  void TriggerHeadStart();                 // takes him through the white to a later stage of this world
  bool IsTeleporting() const;
  void UpdateDips();  // steps the white fade that covers a teleport
  void PortalToBossStage(bool boss);
  WorldData* ChooseNextWorld(const std::vector<engine::Ref<WorldData>>& worlds, WorldData* activeWorld);
  void StartRooftopTransition(bool intro, engine::Vec3 end);  // intro: up onto the rooftops, else down from them
  void OnRooftopTransitionGroundTouch();
  void EndRooftopTransition(bool intro, engine::Vec3 position);
  void StartFadingSpecialHorizon();
  void SwitchEnvironmentConfig();                         // gives the horizon the current world's look
  PortalConfigType PortType = PortalConfigType::Default;  // the kind of the portal that was entered last

  // --- powers ---
  void StartSuperpower();
  void EndSuperpower();
  void SuperpowerIntroEnd();
  void SuperpowerForwardEnd();
  void SuperpowerTeleportIn();
  void SuperpowerTeleportOut();
  void FireBurst();
  void SuperpowerBlast();
  void SuperJumpBlast();
  void JetbikeBlast();                                     // can be called by name, from a clip's event
  void Shockwave(bool fromSuperjump, bool realSuperJump);  // he has slammed onto the ground
  void TryDonutFloorSmash(bool last);
  void ClearWithPower(float seconds);  // a storm clears his way for that long
  void TryStartGadget(GadgetType gadget);
  void OnGadgetObtained();  // the player got one from the offer: the run resumes and starts it
  void SwordAbilityEnd();
  void FireBallAbilityEnd();
  void ResetBossToInitScale();
  void DebugChangeBossHealth();
  void DamageBossByAnimEvent(float value, const std::string& attack);
  // Moves the position to a place nearby where he can stand. False on rooftops when no roof is in reach.
  bool FindSafePosition(engine::Vec3& position);

  // --- fever and quick-time events ---
  void TriggerFever();
  void OnLaneChange(bool left);                // in a fever, a change of lanes looks for an enemy to sprint at
  engine::Ref<CollidableObject> SprintTarget;  // the enemy that he sprints at in a fever
  void ClearSprintTarget();
  engine::Event<> OnSprintAttack;  // the moment at which his sprint's blow lands
  void QteSuccess();
  void QteFailed();
  // The listener gets each swipe as 1 up, 2 down, 3 left, 4 right. A second one is ignored while there is one.
  void RegisterQteListen(const engine::Delegate<void(int)>& swipe);
  void UnRegisterQteListen(const engine::Delegate<void(int)>& swipe);

  // --- effects on the hero and around him ---
  void OnSideHitVfx();
  void OnHitVfx();
  void OnGoldVfx();  // shows that he is protected after a hit
  void StopGoldVfx();
  void OnCheckpointEndVfx();
  void IniCheckPointEffect();
  void ResetCheckPointEffectState();
  void PlayEffectSmoke();
  void HideCharacterRunEffect();
  void ShakeCamera(ShakeType type);
  void EnableVisibleScene(bool enable);
  void SetActivePostProcessing(bool active);

  // --- the guide within a run: stops him and waits for one swipe ---
  void ShowGuide(GuideFun fun, float backdrop);  // backdrop: the opacity of the shade behind the hint
  void HideGuide();
  bool IsShouGuide() const { return shouGuide; }
  void OnlyRecActions(GuideFun fun, bool force);  // waits for that move; if forced, all others are ignored
  bool PreviousAction(GuideFun fun) const;        // whether he made that move within the last half second
  void TriggerPos(engine::Vec3 position);
  void SetGuide();
  void ResetGuide();
  void TimeScale(float speed, float seconds);  // slows the whole game for that long, then hides the hint

  // --- counters, reports ---
  void OnEnableInput();
  void AddToRaccoonBalanceAndUpdateUI(int amount);
  void AddToCoinBalanceAndUpdateUI(int amount);
  std::string GetStateName() const;  // the name of the stage under the hero
  int GetDeathPos() const;           // units from the start of his level block

 private:
  // --- start and end ---
  void SetCallbacks(bool activate);
  void SetSelectedCharacter(CharacterInstance* character);
  void CleanCharacterAnimationEvents();
  void SetStartWorld(WorldData& world);
  void InitBossFightController(bool fromIntroStory);
  void ListenToProgress();
  void ReportToLevel();
  void ResetSuperpower();
  void ResetGadgets();
  void CleanupScene();

  // --- handlers of the events in the hero's clips, and their helpers ---
  void ResumeHp();  // heals one percent
  void OnShowUI();
  void OnLandingStart();
  void OnFloorFallVfx();
  void OnRopeSlideStartVfx();
  void OnRopeSlideEndVfx();
  void OnWaterSplash();
  void OnCheckpointChargeVfx();
  void OnCheckpointHitVfx();
  void OnCheckpointChargeBroken();
  void OnSaveMeChargeVfx();
  void OnEventEndVfx();
  void OnLandingBlastVfx();
  void LoadFeverEnd();
  void OnFeverSprintAttack();
  void CameraBindCharacter();
  void CameraUnBindCharacter();
  void SetMusicState(MusicState state);
  void OnSpecialEventProgressUpdate(GoalType goal, int amount);
  void OnMainMissionProgressUpdate(GoalType goal, int amount);
  void PlayCheckPointEffect();
  CollidableObject* FindNearestEnemy() const;
  RunnerSpecialEventUIController* SpecialEventPanel() const;

  // --- each frame ---
  void UpdateRunner();
  void CalculateScore(engine::Vec3 from, engine::Vec3 to);

  // --- portals, worlds ---
  void TriggerTeleport();
  void UpdateTeleport();
  void HideAllObjects();
  void EndTeleport();  // changes the world, while the picture is white
  void LeavePortal(WorldData& world);
  void SwitchWorld(WorldData& world, bool runStart, int speed, bool isBossFight);
  void EmptyTheTrack();
  void ShowWinter(bool on);  // snow before the camera, frost on the display
  void TeleportToNewWorld(WorldData& world, bool runStart, int nextSpeed, bool isBossFight);
  void TeleportToPreviousWorld();
  void TeleportToFeverWorld();
  void TeleportToGadgetStage();
  void TeleportToBossFight();
  void TeleportToNextWorldAndEndBossFight();
  void OnGadgetStageEnd();
  void OnHeadStartEnd();

  // --- the track ---
  void TryToOffsetTheGameTo000();
  void GenerateLevelBlocksToZPosition(float z);
  LevelBlockBehaviour& GenerateNewLevelBlock(LevelBlockBehaviour* previous, StageData* stage);
  LevelBlockTypes TryGetCheckpointType(const StageData& stage);
  void SetActiveLevelBlockBehaviour(LevelBlockBehaviour& block);
  void CheckAndDeleteUnusedLevelBlocks();
  void TryToSpawnPlaceables();
  void DespawnLevelBlocks();

  // --- powers, save-me, guide ---
  void FireClearingProjectile(ClearType type);
  void ClearObstaclesOnSaveMe();
  void ClearAheadAfterBlast();
  void PlayStorm();  // shows the wind around him and doubles the camera's range
  void ShowRush(bool on);
  void RestoreFarClip();
  void StopClearWithPower();
  void StartGadgetTransition(GadgetType gadget);
  bool FindSafePositionOnRooftop(engine::Vec3& position);
  bool FindSafePositionOnRooftopObstacle(engine::Vec3& position);
  void FindSafePositionInDrowns(engine::Vec3& position);
  engine::Routine RestoreTimeScale(float seconds);

  // A change of world that is under way: from the touch of a portal until the picture is white.
  struct Teleport {
    enum class To { Nowhere, NewWorld, PreviousWorld, GadgetStage, HeadStart };
    To to = To::Nowhere;
    engine::Ref<WorldData> world;
    float untilWhite = 0;  // seconds

    void Reset() { *this = {}; }
  };

  // --- the track ---
  NonReallocatingList<engine::Ref<LevelBlockBehaviour>> LevelBlockBehavioursReadyForDeletion{5};  // behind the hero
  engine::Ref<LevelBlockBehaviour> CurrentSpawningLevelBlockBehaviour;  // the first with objects still to place
  engine::Ref<LevelBlockBehaviour> LastGeneratedLevelBlockBehaviour;    // the end of the chain
  bool DontSpawnPlaceables = false;                                     // the track stays bare
  int LastLoadedLevelBlockIndex = 0;
  int LastCheckpointLevelBlockIndex = 0;
  float LevelBlockRemoveDistance = 5;          // a block goes when it ends so far behind the hero
  float CurrentDespawnDistance = 7;            // an object goes when it ends so far behind him
  engine::Vec3 PositionOffset{0};              // where the run begins
  engine::Vec3 PreviousWorldSpacePosition{0};  // of the hero, before this frame's step
  int m_CurrentSpeed = 14;
  float AccumulatedDistance = 0;  // run since the score was last counted
  float totalDistance = 0;        // run since the start

  // --- other worlds ---
  Teleport teleport_;
  GadgetType CurrentGadget = GadgetType::None;  // the one he has picked up or rides
  engine::Ref<WorldData> CurrentGadgetWorld;

  // --- powers, the picture, the guide ---
  bool isBlastDue_ = false;             // the superpower has ended in this frame; its blast follows in the late step
  bool ClearWithSuperpowerHit = false;  // the superpower breaks what he reaches, in each frame
  float ClearWithPowerTime = 0;         // seconds for which a skill's storm still clears his way
  int oldFarCameraClipPlane = 0;        // the camera's range before a storm doubled it; 0 without a storm
  bool _canKnockRaccoonsIntoScreen = true;
  bool IsSceneVisible = true;
  bool shouGuide = false;  // the guide's hint is on the screen
  engine::RoutineHandle guideRoutine_;
  engine::Ref<CharacterInstance> character_;  // the hero whose clip events the run listens to
};

}  // namespace game

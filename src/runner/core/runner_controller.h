#pragma once
#include <memory>

#include "audio/enums.h"
#include "progression/enums.h"
#include "runner/character/enums.h"
#include "runner/core/enums.h"
#include "runner/core/non_reallocating_list.h"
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
  bool withIntro = false;       // the hero comes from the hub, or rises again
  bool restart = false;         // it follows another one
  bool benchmark = false;       // it measures the picture's speed
  bool fromIntroStory = false;  // the first one, right after the story
};

// The scene of a run. It owns the run's parts and the lists of placed objects, starts and ends runs, and steps
// everything in a fixed order each frame.
//
//   runner_controller.cpp          set-up, start and end of a run
//   runner_controller_step.cpp     the order of each frame, the score
//   runner_controller_track.cpp    the endless track: level blocks, the floating origin, speed, what may come up
//   runner_controller_objects.cpp  what stands on it
//   runner_controller_clear.cpp    obstacles that powers and hits clear away
//   runner_controller_powers.cpp   superpowers, gadgets, abilities
//   runner_controller_save.cpp     pause, crash, save-me; the guide within a run
//   runner_controller_portals.cpp  the way into other worlds and over the rooftops
//   runner_controller_effects.cpp  what the hero's clips and the track show and count
class RunnerController : public SceneController {
 public:
  RunnerController();
  ~RunnerController() override;
  void Describe(engine::Fields&) override;

  void Init();     // once the scene is made
  void OnEnter();  // the run is on top of the screens, or no longer
  void OnExit();
  void StartRun(engine::Vec3 startPosition, RunnerStateData& data, const RunEntry& entry);
  void EndRun();
  void OnUpdate() override;
  void OnLateUpdate() override;
  void Pause();
  void Resume(float timeScaling);  // the run's clock eases from there to normal speed
  void OnCrash();                  // once for each
  void OnQTECrash();               // in a boss's quick-time event
  void OnSaveMe(CrashMode mode);
  void OnLandingEnd();  // he has arrived: from the hub, or through a portal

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
  engine::Ref<SuperpowerController> superpowerController;  // and his power
  std::unique_ptr<RunnerSpecialEventController> runnerSpecialEventController;
  std::unique_ptr<WorldStreamingController> worldStreamingController;
  std::unique_ptr<RunnerTutorialsController> runnerTutorialsController;

  // --- the run ---
  engine::Ref<UniverseData> universeData;
  engine::Ref<RunnerStateData> runnerStateData;
  engine::Ref<WorldData> StartWorld;
  std::shared_ptr<RunConfiguration> runConfiguration;  // taken at the set-up; later ones are for the next
  bool IsInBenchmarkMode = false, Paused = false, CrashInProgress = false;
  bool IsIntroTransition = false;  // on the way from the hub: no action counts
  bool InSuperpower = false, InGadgetStage = false;
  engine::Event<> OnCleanUp;  // he crashed hard, or the run is over

  // --- the track ---
  int CurrentSpeed();  // the speed step: 14, 16 … 24
  void SetCurrentSpeed(int speed);
  void UpdateTrack();                                 // level blocks and placed objects, before the hero moves
  void OffsetTo000();                                 // moves the world so that the hero stands near the origin
  void LoadInitialWorldLevelBlock(StageData* stage);  // the first of a run or a world
  void GenerateLevelBlockbehindBoss();                // the fight is over, the road goes on
  void SetPlayerAtNextLevelBlock();                   // the hero ran off the end of his block
  void RemoveAllLevelBlocks();                        // with everything on them
  void SetIncreasedDespawnDistance(bool increased);
  void ResetCharacterToStartPosition(bool resetRaceStart);     // within the run: a boss fight sets its scene
  engine::Ref<LevelBlockBehaviour> ActiveLevelBlockBehaviour;  // under the hero
  float PlayerSpeedOnSpawningLevelBlock = 0;                   // of the stage whose block came last

  // --- what the choice of the track asks; the chances are rolled by asking ---
  bool CanSpawnGadgets();
  bool CanSpawnBoss();
  bool CanStartTutorial() const;
  bool IsInSideStageWorld() const;  // a side world or the fever world
  bool IsGuideLevel() const;        // the first level, which explains how to run
  bool CanKnockRaccoonsIntoScreen();
  void SetCanKnockRaccoonsIntoScreen(bool can) { _canKnockRaccoonsIntoScreen = can; }

  // --- what stands on the track ---
  void AddPlaceableObjectToTheWorld(PlaceableObject& object);
  void RemovePlaceableObjectFromTheWorld(PlaceableObject& object);
  void RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(PlaceableObject& object);
  void DespawnLater(PlaceableObject& object, float delay);  // seconds of run time
  void AddPlaceableToUpdate(PlaceableObject& object);       // gets OnUpdate in each frame of the run
  void RemovePlaceableFromUpdate(PlaceableObject& object);
  bool isPlaceablesContains(PlaceableObject& object) const;
  void OnUpdatePlacables();
  void OnDoubleCoins(bool start);  // told to all of those
  void DelayedDespawnOnUpdate();
  void ProcessPlaceablesToDelete();  // last of all in a frame

  using Placeables = NonReallocatingList<engine::Ref<PlaceableObject>>;
  Placeables NearObstacles{100};      // close enough to the hero to touch him
  Placeables LowFarAwayObjects{250};  // those still ahead

  // --- clearing ---
  // Blows away what lies within the distance of the position, as far as the type allows; some types only ahead of him.
  void ClearObstacles(float clearDistance, ClearType type, bool& stopClear, engine::Vec3 clearPosition, bool clearLane,
                      float despawnDelay);
  void ClearObstaclesWithRaccoon(engine::Vec3 raccoonPosition, bool finalSmash);
  void ClearObstaclesWithTeamworkFriend(engine::Vec3 friendPosition, bool clearTillEndOfLane);
  void ClearObstaclesWithMoveingObj(float clearDistance, engine::Vec3 position, ClearType type);
  void ClearObstaclesByScientistProjectile(engine::Vec3 projectilePosition);
  void ClearObstaclesDisHit(float clearDistance);  // he was hit: the way before him is free
  void ClearObstaclesWithShield();
  void ClearAllNearAndFarObstacles(bool untilLevelBlockEnd, bool onlyOnLane, bool withVFX, bool includeNonCollidables);
  // Whether the object lies in the region that a clear at that position reaches. It may say that the clear ends there.
  bool TryRemoveObstacle(CollidableObject& object, engine::Vec3 clearPosition, float clearDistance,
                         bool& shouldStopClear, LevelBlockBehaviour* block, bool onRoof, ClearType clearType,
                         bool clearLane);

  // --- portals, worlds, rooftops ---
  void TriggerPortal(WorldData* nextWorld, PortalConfigType type, bool isVic);
  void TryTriggerTeleportToGadgetStage();  // the gadget has appeared
  bool IsTeleporting() const;
  void UpdateDips();  // the white of teleports, in each frame: it clears up after them
  void PortalToBossStage(bool boss);
  WorldData* ChooseNextWorld(const std::vector<engine::Ref<WorldData>>& worlds, WorldData* activeWorld);
  void StartRooftopTransition(bool intro, engine::Vec3 end);  // onto them, or down
  void OnRooftopTransitionGroundTouch();
  void EndRooftopTransition(bool intro, engine::Vec3 position);
  void StartFadingSpecialHorizon();
  void SwitchEnvironmentConfig();                         // light and horizon of the current world
  PortalConfigType PortType = PortalConfigType::Default;  // of the last portal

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
  void JetbikeBlast();                                     // clips may call it
  void Shockwave(bool fromSuperjump, bool realSuperJump);  // he slammed down
  void TryDonutFloorSmash(bool last);
  void ClearWithPower(float seconds);  // nothing stands in his way for so long
  void TryStartGadget(GadgetType gadget);
  void OnGadgetObtained();  // from the offer; the run goes on with it
  void SwordAbilityEnd();
  void FireBallAbilityEnd();
  void ResetBossToInitScale();
  void DamageBossByAnimEvent(float value, const std::string& attack);
  bool FindSafePosition(engine::Vec3& position);  // near the given one; false on rooftops without a roof in reach

  // --- fever and quick-time events ---
  void TriggerFever();
  void OnLaneChange(bool left);                // in a fever
  engine::Ref<CollidableObject> SprintTarget;  // of the fever: the nearest enemy
  void ClearSprintTarget();
  engine::Event<> OnSprintAttack;  // he strikes
  void QteSuccess();
  void QteFailed();
  void RegisterQteListen(const engine::Delegate<void(int)>& swipe);  // 1 up, 2 down, 3 left, 4 right; one at a time
  void UnRegisterQteListen(const engine::Delegate<void(int)>& swipe);

  // --- effects on the hero and around him ---
  void OnSideHitVfx();
  void OnHitVfx();
  void OnGoldVfx();  // he is protected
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
  void ShowGuide(GuideFun fun, float backdrop);  // how opaque it is
  void HideGuide();
  bool IsShouGuide() const { return shouGuide; }
  void OnlyRecActions(GuideFun fun, bool force);  // no other move counts
  bool PreviousAction(GuideFun fun) const;        // his last move was that one
  void TriggerPos(engine::Vec3 position);
  void SetGuide();
  void ResetGuide();
  void TimeScale(float speed, float seconds);  // of the whole game, for so long

  // --- counters, reports ---
  void OnEnableInput();
  void AddToRaccoonBalanceAndUpdateUI(int amount);
  void AddToCoinBalanceAndUpdateUI(int amount);
  std::string GetStateName() const;  // the stage under the hero
  int GetDeathPos() const;           // how far into its level block he is

 private:
  // --- start and end ---
  void SetCallbacks(bool activate);
  void SetSelectedCharacter(CharacterInstance* character);
  void CleanCharacterAnimationEvents();
  void SetStartWorld(WorldData& world);
  void InitBossFightController(engine::Vec3 startPosition, bool fromIntroStory);
  void ListenToProgress();
  void ReportToLevel();
  void ResetSuperpower();
  void ResetGadgets();
  void CleanupScene();

  // --- what the hero's clips tell, besides the operations above ---
  void OnSaveMeEnd();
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
  void EndTeleport();  // the picture is white: the world changes
  void LeavePortal(WorldData& world);
  void SwitchWorld(WorldData& world, bool runStart, int speed, bool isBossFight);
  void EmptyTheTrack();
  void TeleportToNewWorld(WorldData& world, bool runStart, int nextSpeed, bool isBossFight);
  void TeleportToPreviousWorld();
  void TeleportToFeverWorld();
  void TeleportToGadgetStage();
  void TeleportToBossFight();
  void TeleportToNextWorldAndEndBossFight();
  void OnGadgetStageEnd();

  // --- clearing ---
  void ClearIn(Placeables& list, engine::Vec3 clearPosition, bool& stopClear, float clearDistance, bool clearLane,
               ClearType type, float despawnDelay);
  void ClearObstaclesWithSuperpowerHit();  // each frame of such a power
  void ClearObstaclesWithPowerHit();
  void ClearObstaclesWithSnowballHit();
  void ClearObstaclesOnSaveMe();

  // --- the track ---
  void TryToOffsetTheGameTo000();
  void GenerateLevelBlocksToZPosition(float z);
  LevelBlockBehaviour& GenerateNewLevelBlock(LevelBlockBehaviour* previous, StageData* stage);
  LevelBlockTypes TryGetCheckpointType(const StageData& stage);
  void SetActiveLevelBlockBehaviour(LevelBlockBehaviour& block);
  void CheckAndDeleteUnusedLevelBlocks();
  void TryToSpawnPlaceables();
  void MoveObstaclesToNearObstaclesPool();
  void RemoveObstaclesFromTracking(Placeables& list);
  void DespawnPlaceableObject(PlaceableObject& object, bool removeFromLists);
  void DespawnAll(Placeables& list);
  void DespawnLevelBlocks();

  // --- powers, save-me, guide ---
  engine::Routine ClearAheadAfterThisFrame();
  void PlayStorm();  // he sees twice as far, and it blows around him
  void ShowRush(bool on);
  void RestoreFarClip();
  void StopClearWithPower();
  void StartGadgetTransition(GadgetType gadget);
  bool FindSafePositionOnRooftop(engine::Vec3& position);
  bool FindSafePositionOnRooftopObstacle(engine::Vec3& position);
  void FindSafePositionInDrowns(engine::Vec3& position);
  engine::Routine RestoreTimeScale(float seconds);

  Placeables PlaceablesForUpdate{250};
  Placeables DelayedDespawnedObjects{250}, PlaceablesToDeleteAtTheEndOfFrame{350}, PlaceablesToDeleteIterator{350};
  NonReallocatingList<engine::Ref<LevelBlockBehaviour>> LevelBlockBehavioursReadyForDeletion{5};  // behind the hero
  engine::Ref<LevelBlockBehaviour> CurrentSpawningLevelBlockBehaviour;  // places its objects now
  engine::Ref<LevelBlockBehaviour> LastGeneratedLevelBlockBehaviour;    // the end of the chain
  int LastLoadedLevelBlockIndex = 0, LastCheckpointLevelBlockIndex = 0;
  float LevelBlockRemoveDistance = 5, CurrentDespawnDistance = -7;  // behind the hero: of blocks, of objects
  engine::Vec3 PositionOffset{0};                                   // where the run begins
  engine::Vec3 PreviousWorldSpacePosition{0};                       // of the hero, before this frame's step
  int m_CurrentSpeed = 14;
  float AccumulatedDistance = 0, totalDistance = 0;  // since the score was counted; of the run

  bool TeleportingToNewWorld = false, TeleportingToGadgetStage = false,
       TeleportingToPreviousWorld = false;  // at most one
  float untilWhite_ = 0;                    // seconds of the teleport
  engine::Ref<WorldData> WorldToTeleportTo;
  GadgetType CurrentGadget = GadgetType::None;  // of the gadget stage
  engine::Ref<WorldData> CurrentGadgetWorld;

  bool ClearWithSuperpowerHit = false;  // each frame
  float ClearWithPowerTime = 0;         // seconds of the run that the storm still blows
  int oldFarCameraClipPlane = 0;        // before the storm; 0: there is none
  bool _canKnockRaccoonsIntoScreen = true;
  bool IsSceneVisible = true;
  bool shouGuide = false;
  engine::RoutineHandle guideRoutine_;
  engine::Ref<CharacterInstance> character_;  // whose events it hears
};

}  // namespace game

#pragma once
#include <memory>

#include "runner/character/enums.h"
#include "runner/core/enums.h"
#include "runner/core/non_reallocating_list.h"
#include "runner/effects/shake_camera.h"
#include "runner/hud/guide_fun.h"
#include "runner/track/enums.h"
#include "shell/scene_controller.h"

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
class RunnerStateData;
class RunnerTutorialsController;
class RunnerUIController;
class StageData;
class SuperpowerController;
class UniverseData;
class VfxManager;
class WorldData;
class WorldStreamingController;

// The scene of a run. It owns the run's parts and the lists of placed objects, starts and ends runs, and steps
// everything in a fixed order each frame.
//
//   runner_controller.cpp        set-up, start, frame step, end
//   runner_controller_clear.cpp  obstacles that powers and hits clear away
//   runner_controller_effects.cpp  what the hero's clips and the track show and count
//   runner_controller_portals.cpp  the way into other worlds and over the rooftops
//   runner_controller_powers.cpp  superpowers, gadgets, pause, save-me
//   runner_controller_track.cpp  the endless track: level blocks, placed objects, the floating origin
class RunnerController : public SceneController {
 public:
  RunnerController();
  ~RunnerController() override;
  void Describe(engine::Fields&) override;

  void Init();     // once the scene is made
  void OnEnter();  // the run is on top of the screens, or no longer
  void OnExit();
  void StartRun(RunnerStateData& data, engine::Vec3 position, bool withIntro, bool restart, bool fromIntroStory);
  void EndRun();
  void OnUpdate() override;
  void OnLateUpdate() override;
  void Pause();
  void Resume(float timeScaling);  // the run's clock eases from there to normal speed
  void OnCrash();
  void OnQTECrash();  // in a boss's quick-time event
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
  std::shared_ptr<RunConfiguration> runConfiguration;  // taken at the set-up; later ones are for the next
  bool IsInBenchmarkMode = false, Paused = false, CrashInProgress = false;
  bool IsIntroTransition = false;  // on the way from the hub: no action counts
  bool IsTeleporting() const { return TeleportingToNewWorld || TeleportingToPreviousWorld; }
  bool InSuperpower = false, InGadgetStage = false;
  engine::Ref<CollidableObject> SprintTarget;  // of the fever: the nearest enemy
  engine::Event<> OnCleanUp;                   // he crashed hard, or the run is over
  bool Pickup_JetBike = false;                 // the level block that came last has one
  float PlayerSpeedOnSpawningLevelBlock = 0;   // of the stage whose block came last
  int CurrentSpeed() const;                    // the speed step: 14, 16 … 24
  void SetCurrentSpeed(int speed);

  // --- what the choice of the track asks; the chances are rolled by asking ---
  bool CanSpawnGadgets();
  bool CanSpawnBoss();
  bool CanStartTutorial() const;
  bool IsInSideStageWorld() const;  // a side world or the fever world

  // --- the track ---
  void UpdateTrack();  // level blocks and placed objects, before the hero moves
  void TryToOffsetTheGameTo000();
  void OffsetTo000();                                 // moves the world so that the hero stands near the origin
  void LoadInitialWorldLevelBlock(StageData* stage);  // the first of a run or a world
  void GenerateLevelBlocksToZPosition(float z);
  void SetPlayerAtNextLevelBlock();  // the hero ran off the end of his block
  void RemoveAllLevelBlocks();       // with everything on them
  void SetIncreasedDespawnDistance(bool increased);

  void AddPlaceableObjectToTheWorld(PlaceableObject& object);
  void RemovePlaceableObjectFromTheWorld(PlaceableObject& object);
  void RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(PlaceableObject& object);
  void DespawnLater(PlaceableObject& object, float delay);  // seconds of run time
  void AddPlaceableToUpdate(PlaceableObject& object);       // gets OnUpdate in each frame of the run
  void RemovePlaceableFromUpdate(PlaceableObject& object);
  void OnUpdatePlacables();
  void DelayedDespawnOnUpdate();
  void ProcessPlaceablesToDelete();  // last of all in a frame

  using Placeables = NonReallocatingList<engine::Ref<PlaceableObject>>;
  Placeables NearObstacles{100};      // close enough to the hero to touch him
  Placeables LowFarAwayObjects{250};  // those still ahead
  Placeables PlaceablesForUpdate{250};
  engine::Ref<LevelBlockBehaviour> ActiveLevelBlockBehaviour;  // under the hero
  int LastLoadedLevelBlockIndex = 0, LastCheckpointLevelBlockIndex = 0;
  engine::Vec3 PositionOffset{0};              // where the run begins
  engine::Vec3 PreviousWorldSpacePosition{0};  // of the hero, before this frame's step

  // --- clearing ---
  // Blows away what lies within the distance of the position, as far as the type allows; some types only ahead of him.
  void ClearObstacles(float clearDistance, ClearType type, bool& stopClear, engine::Vec3 clearPosition, bool clearLane,
                      float despawnDelay);
  void ClearObstaclesDisHit(float clearDistance);  // he was hit: the way before him is free
  void ClearObstaclesOnSaveMe();
  void Shockwave(bool fromSuperjump, bool realSuperJump);  // he slammed down
  // Whether the object lies in the region that a clear at that position reaches. It may say that the clear ends there.
  bool TryRemoveObstacle(CollidableObject& object, engine::Vec3 clearPosition, float clearDistance,
                         bool& shouldStopClear, LevelBlockBehaviour* block, bool onRoof, ClearType clearType,
                         bool clearLane);

  // --- portals, worlds, rooftops ---
  void TriggerPortal(WorldData* nextWorld, PortalConfigType type, bool isVic);
  void TryTriggerTeleportToGadgetStage();  // the gadget has appeared
  void PortalToBossStage(bool boss);
  WorldData* ChooseNextWorld(const std::vector<engine::Ref<WorldData>>& worlds, WorldData* activeWorld);
  void StartRooftopTransition(bool intro, engine::Vec3 end);  // onto them, or down
  void OnRooftopTransitionGroundTouch();
  void EndRooftopTransition(bool intro, engine::Vec3 position);
  void StartFadingSpecialHorizon();
  void SwitchEnvironmentConfig();  // light and horizon of the current world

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
  void TryDonutFloorSmash(bool last);
  void ClearWithPower(float seconds);
  void TryStartGadget(GadgetType gadget);
  void SwordAbilityEnd();
  void FireBallAbilityEnd();
  void ResetBossToInitScale();
  void DamageBossByAnimEvent(float value, const std::string& attack);
  bool FindSafePosition(engine::Vec3& position);
  void TriggerFever();

  // --- effects on the hero ---
  void OnSideHitVfx();
  void OnHitVfx();
  void OnGoldVfx();  // he is protected
  void StopGoldVfx();
  void IniCheckPointEffect();
  void ResetCheckPointEffectState();
  void ShakeCamera(ShakeType type);

  // --- the guide within a run: stops him and waits for one swipe ---
  void ShowGuide(GuideFun fun, float seconds);
  void HideGuide();
  bool IsShouGuide() const { return shouGuide; }

  // --- enemies, counters ---
  void OnLaneChange(bool left);  // in a fever
  void AddToRaccoonBalanceAndUpdateUI(int amount);
  void AddToCoinBalanceAndUpdateUI(int amount);

 private:
  void SetCallbacks(bool activate);
  void SetSelectedCharacter(CharacterInstance* character);
  void OnSaveMeEnd();
  void UpdateRunner();
  void CalculateScore(engine::Vec3 from, engine::Vec3 to);
  void CleanupScene();
  void UpdateTeleport();
  void ShowWhite();
  void EndTeleport();
  void SwitchWorld(WorldData& world, bool runStart, int speed);
  void RemoveTeleportEffects();
  void ClearIn(Placeables& list, engine::Vec3 clearPosition, bool& stopClear, float clearDistance, bool clearLane,
               ClearType type, float despawnDelay);

  LevelBlockBehaviour& GenerateNewLevelBlock(LevelBlockBehaviour* previous, StageData* stage);
  LevelBlockTypes TryGetCheckpointType(const StageData& stage);
  void SetActiveLevelBlockBehaviour(LevelBlockBehaviour& block);
  void CheckAndDeleteUnusedLevelBlocks();
  void TryToSpawnPlaceables();
  void MoveObstaclesToNearObstaclesPool();
  void RemoveObstaclesFromTracking(Placeables& list);
  void DespawnPlaceableObject(PlaceableObject& object, bool removeFromLists);
  void DespawnAll(Placeables& list);

  Placeables DelayedDespawnedObjects{250}, PlaceablesToDeleteAtTheEndOfFrame{100}, PlaceablesToDeleteIterator{100};
  NonReallocatingList<engine::Ref<LevelBlockBehaviour>> LevelBlockBehavioursReadyForDeletion{5};  // behind the hero
  engine::Ref<LevelBlockBehaviour> CurrentSpawningLevelBlockBehaviour;  // places its objects now
  engine::Ref<LevelBlockBehaviour> LastGeneratedLevelBlockBehaviour;    // the end of the chain
  float LevelBlockRemoveDistance = 5, CurrentDespawnDistance = -7;      // behind the hero: of blocks, of objects
  int m_CurrentSpeed = 14;
  float AccumulatedDistance = 0, totalDistance = 0;  // since the score was counted; of the run
  bool TeleportingToNewWorld = false, TeleportingToPreviousWorld = false;
  engine::Ref<WorldData> WorldToTeleportTo;
  PortalConfigType PortType = PortalConfigType::Default;  // of the last portal
  bool shouGuide = false;
  float teleportTime_ = 0, whiteLeft_ = 0;    // seconds
  engine::Ref<CharacterInstance> character_;  // whose events it hears
};

}  // namespace game

#pragma once
#include "runner/core/enums.h"
#include "runner/core/placed_objects.h"

namespace game {

class RunnerController;
class StageData;

// The endless track of a run, with what stands on it: a chain of level blocks that grows ahead of the hero and goes
// behind him, the origin that follows him, how fast he runs and what may come up.
class RunTrack : public PlacedObjects {
 public:
  explicit RunTrack(RunnerController& run) : run_(run) {}

  void ResetTrack(engine::Vec3 start);  // a run begins there, at the lowest speed
  void UpdateTrack();                   // makes blocks and objects ahead of the hero and removes those behind him
  // Places the objects up to that distance ahead of him, in the blocks that there are.
  void TryToSpawnPlaceables(float distance);
  void OffsetTo000();  // moves the world so that the hero stands near the origin
  // Begins the track of a run or a world. Null takes the world's next stage.
  void LoadInitialWorldLevelBlock(StageData* stage);
  void GenerateLevelBlockbehindBoss();               // begins a fresh track after a boss fight
  void LayRoadsideAgain();                           // as the world looks that is now shown
  void SetPlayerAtNextLevelBlock();                  // the hero ran off the end of his block
  void RemoveAllLevelBlocks();                       // and every object on them
  void HideAllObjects();                             // the same, but the objects' lists keep what they hold
  void SetIncreasedDespawnDistance(bool increased);  // keeps things longer while the camera can look back
  void PutOffCheckpoint();                           // the next one comes as late as after a checkpoint
  void EmptyLevel() { DontSpawnPlaceables = !DontSpawnPlaceables; }  // for the debug page

  int CurrentSpeed();  // the stage's speed in units a second: 14, 16 … 24
  void SetCurrentSpeed(int speed);
  float PlayerSpeedOnSpawningLevelBlock = 0;  // the speed of the block that was made last

  // Moves the position to a place nearby where the hero can stand. False on rooftops when no roof is in reach.
  bool FindSafePosition(engine::Vec3& position);

  // --- what may come up; the functions that aren't const roll a chance each time they are called ---
  bool CanSpawnGadgets();
  bool CanStartTutorial() const;
  bool IsGuideLevel() const;  // the first level, which explains how to run
  bool CanKnockRaccoonsIntoScreen();
  void SetCanKnockRaccoonsIntoScreen(bool can) { _canKnockRaccoonsIntoScreen = can; }

 protected:
  engine::Vec3 PositionOffset{0};              // where the run begins
  engine::Vec3 PreviousWorldSpacePosition{0};  // of the hero, before this frame's step

 private:
  void TryToOffsetTheGameTo000();
  void GenerateLevelBlocksToZPosition(float z);
  LevelBlockBehaviour& GenerateNewLevelBlock(LevelBlockBehaviour* previous, StageData* stage);
  LevelBlockTypes TryGetCheckpointType(const StageData& stage);
  void SetActiveLevelBlockBehaviour(LevelBlockBehaviour& block);
  void CheckAndDeleteUnusedLevelBlocks();
  void DespawnLevelBlocks();
  bool FindSafePositionOnRooftop(engine::Vec3& position);
  bool FindSafePositionOnRooftopObstacle(engine::Vec3& position);
  void FindSafePositionInDrowns(engine::Vec3& position);

  RunnerController& run_;
  NonReallocatingList<engine::Ref<LevelBlockBehaviour>> LevelBlockBehavioursReadyForDeletion{5};  // behind the hero
  engine::Ref<LevelBlockBehaviour> CurrentSpawningLevelBlockBehaviour;  // the first with objects still to place
  engine::Ref<LevelBlockBehaviour> LastGeneratedLevelBlockBehaviour;    // the end of the chain
  bool DontSpawnPlaceables = false;                                     // the track stays bare
  int LastLoadedLevelBlockIndex = 0;
  int LastCheckpointLevelBlockIndex = 0;
  float LevelBlockRemoveDistance = 5;  // a block goes when it ends so far behind the hero
  float CurrentDespawnDistance = 7;    // an object goes when it ends so far behind him
  int m_CurrentSpeed = 14;
  bool _canKnockRaccoonsIntoScreen = true;
};

}  // namespace game

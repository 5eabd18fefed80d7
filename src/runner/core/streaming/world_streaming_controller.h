#pragma once
#include "runner/core/enums.h"
#include "runner/core/non_reallocating_list.h"
#include "runner/core/streaming/world_data.h"

namespace game {

class LevelBlockBehaviour;
class RunnerController;

// Chooses what the run goes on with: for every new level block the stage, and what kind of block it is. It walks the
// stages of the current world and moves between the phases of a run: its start, normal running, boss, gadget, the way
// back from a side world. The run controller asks it and makes the blocks.
class WorldStreamingController {
 public:
  using State = StreamingState;
  using Types = LevelBlockTypes;
  explicit WorldStreamingController(RunnerController& run) : run_(run) {}

  void StartRun(WorldData& startWorld, bool isBossFight);
  void ResetToStartPosition(bool resetRaceStart, bool isBossFight);
  void EndRun();
  // Before the first block of a run or a world: the stages to walk, from that one on; the world's ordinary ones without
  // one.
  void TrySetCollectionAndIndex(StageData* stage);

  // For each new block, in this order.
  struct NextStage {
    StageData& stage;
    bool isNormal;  // its blocks may name their successors
  };
  NextStage GetNextWorldStage(int& numberOfLevelBlocksRunThrough);
  StageData& GoToBossStage();
  void EvaluateAndSet(StageData& stage);  // begins a new list of blocks when the last one is used up
  LevelBlockData* GetNextLevelBlock(int previousStageIndex, const LevelBlockBehaviour* previous, StageData& stage,
                                    bool isNormalStage, Types overrideType);

  // The next block already belongs to that phase, even if the last list isn't used up.
  void ForceChangeStageX(State state);
  void SwitchToBossStart() { ForceChangeStageX(State::BossRunStart); }
  void SwitchToBossCrazy() { ForceChangeStageX(State::BossCrazy); }
  void SwitchToBossSedative() { ForceChangeStageX(State::BossNormal); }
  void SwitchToBossPortal() { ForceChangeStageX(State::RunNormal); }
  void SwitchToGadgetIntro() { CurrentState = State::GadgetIntro; }
  void SetBasicCurrentState() { CurrentState = State::RunNormal; }

  void SwitchToNewWorld(WorldData& newWorld, bool runStart, int currentSpeed, bool isBossFight);
  // Into a world whose stage is a ride; nothing happens when it isn't one.
  void SwitchToGadgetStage(WorldData& gadgetWorld, int currentSpeed);
  void SwitchToFeverStage(WorldData& feverWorld, int currentSpeed);
  void TriggerHeadStart();  // begins the current world again, at a later stage
  // Road, roadside, horizon and light take another world's look; null: the current one's again. The run goes on as it
  // is.
  void ShowWorld(WorldData* other);
  WorldData& ShownWorld() const { return ShownWorldData ? *ShownWorldData : *CurrentWorldData; }
  void SetTimeInPreviousBlock(Types type);  // the hero leaves a block of that type

  StageData* GetCurrentStage() const;
  // The stage that a level or the event runs on. Null where the world's own stages are run: in endless runs, and while
  // a fever leads through another world.
  StageData* GivenStage(const WorldData& world) const;
  float LevelProgress() const;  // the way that the hero has run in a level, 0 to 1; a fever doesn't count

  State CurrentState = State::RunStart;
  engine::Ref<WorldData> CurrentWorldData;
  int CurrentStageIndex = 0;

 private:
  void Reset(WorldData& world);
  void ResetAllStages(WorldData& world);
  void SetTimeInPreviousWorld(const std::string& world);
  void ApplyEnvironmentConfig(const WorldData& world);
  bool StageIsOver() const;
  void Advance(bool afterBoss);
  void GoToNextStage();
  Types ComputeLevelBlockType(StageData& stage);
  Types RollLevelBlockType(StageData& stage);
  void SwitchCurrentState();
  bool EnterGadgetStage(WorldData& world, StageData* stage, int currentSpeed);

  RunnerController& run_;
  engine::Ref<WorldData> ShownWorldData;                                        // null: the current one
  const std::vector<engine::Ref<StageData>>* CurrentStageCollection = nullptr;  // of the current world
  engine::Ref<StageData> CurrentStage;                                          // the latest block belongs to it
  int CurrentBlockIndexInLevelBlocks = 10;  // within the current list of blocks, from 1
  int CurrentBlocksPerLevelBlocks = 0;      // the length of that list
  float TimeOnWorldEnter = 0, TimeOnBlockEnter = 0;
  bool ForceChangeStage = false;           // a new list, even if the last one isn't used up
  bool WasPortalsRecentlyVisited = false;  // right after a start no portal comes
};

}  // namespace game

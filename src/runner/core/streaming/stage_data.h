#pragma once
#include "engine/content/resources.h"
#include "runner/core/streaming/level_blocks.h"

namespace game {

class BossData;

// A part of a world that is run at one speed, with the level blocks to draw from. It remembers how far a run has come
// in it until its Reset.
class StageData : public engine::Asset {
 public:
  using Types = LevelBlockTypes;
  void Describe(engine::Fields&) override;

  engine::Ref<BossData> bossData;
  int PlayerSpeed = 0;
  Types SpecificStageType = Types::None;  // all of its blocks are of this type

  // A list that is empty leaves its turn to LevelBlockItems, which must have at least one block.
  LevelBlocks LevelBlockItems{SelectionGroupMode::LevelNoRepeat, 6};
  LevelBlocks RunStartLevelBlockItems{SelectionGroupMode::Random, 1};
  LevelBlocks CheckpointLevelBlockItems{SelectionGroupMode::Random, 1};
  LevelBlocks PortalLevelBlockItems{SelectionGroupMode::Random, 1};
  LevelBlocks PortalOutroLevelBlockItems{SelectionGroupMode::Random, 1};
  LevelBlocks PortalSideWorldLevelIntroItems{SelectionGroupMode::Random, 1};
  LevelBlocks SpecialLevelBlockIntroItems{SelectionGroupMode::Random, 1};
  LevelBlocks SpecialLevelBlockNormalItems{SelectionGroupMode::LevelNoRepeat, 6};
  LevelBlocks SpecialLevelBlockOutroItems{SelectionGroupMode::Random, 1};
  LevelBlocks GadgetLevelIntroItems{SelectionGroupMode::Random, 1};
  LevelBlocks BossLevelBlockStartItems{SelectionGroupMode::Random, 1};
  LevelBlocks BossLevelBlockNormalItems{SelectionGroupMode::StageNoRepeat, 2};
  LevelBlocks BossLevelBlockCrazyItems{SelectionGroupMode::StageNoRepeat, 2};
  LevelBlocks BossLevelBlockQTEIntroItems{SelectionGroupMode::StageOrder, 1};

  void Reset();
  void GoOnBehind(int blocks);                        // a run comes back to it that has had its first blocks
  LevelBlockData* GetLevelBlock(Types overrideType);  // the next one; an override doesn't count as progress
  void SetCurrentLevelBlocksType(Types type);         // begins that list
  int BlocksInCurrentList() const { return current_ ? (this->*current_).NumberOfLevels : 0; }
  int CurrentLevelBlocksIndex = 1;  // counts from 1
  Types CurrentLevelBlocksType = Types::RunStart;

  std::vector<engine::Ref<LevelBlockData>> AllLevelBlocks() const;
  bool IsPlain() const;  // it has basic blocks only, and a new block never takes it as its stage

  bool WasLastLevelBlockSpawned() const;   // the stage is over
  bool CanSetNextLevelBlocksType() const;  // the list is over

 private:
  using List = LevelBlocks StageData::*;
  List GetBlocksForType(Types type) const;
  LevelBlocks& GetCurrentLevelBlocks();
  List current_ = nullptr;
};

class BossStageData : public StageData {};

}  // namespace game

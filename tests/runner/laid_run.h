#pragma once
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/hero_run.h"

namespace game {

// A run over one block that the test chooses.
struct LaidRun : HeroRun {
  // The track becomes that block, and an empty road behind it.
  void Lay(const std::string& path, int speed = 14) {
    LevelBlockData& block = *engine::Resources::Load<LevelBlockData>("track/blocks/" + path);
    LevelBlockData& empty = engine::NewAsset<LevelBlockData>();
    empty.Length = 100;
    empty.PlayerSpeed = block.PlayerSpeed;
    Lay(block, empty, speed);
  }
  // The track becomes the first block, and the second one again and again.
  void Lay(LevelBlockData& block, LevelBlockData& behind, int speed) {
    Data().StartStage = StageOf(behind, speed);
    hero->ClearDynamicTriggers();
    run->RemoveAllLevelBlocks();
    run->OffsetTo000();
    run->LoadInitialWorldLevelBlock(&StageOf(block, speed));
    hero->OnLateUpdate();  // his figure follows at once: the way onto the roofs begins by where that is
    laid = run->ActiveLevelBlockBehaviour;
    length = float(block.Length);
  }
  static StageData& StageOf(LevelBlockData& block, int speed) {
    StageData& stage = engine::NewAsset<StageData>();
    stage.PlayerSpeed = speed;
    stage.LevelBlockItems = LevelBlocks(SelectionGroupMode::Sequential, 1);
    stage.LevelBlockItems.SelectionItems = {{block}};
    return stage;
  }
  bool IsOnBlock() const { return run->ActiveLevelBlockBehaviour == laid; }
  float Covered() const { return length - (laid->EndPosition.z - hero->WorldSpacePosition.z); }

  engine::Ref<LevelBlockBehaviour> laid;
  float length = 0;
};

}  // namespace game

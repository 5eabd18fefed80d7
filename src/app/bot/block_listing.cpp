#include "app/bot/block_listing.h"

#include <map>

#include "app/bot/way_finder.h"
#include "runner/boss/boss_data.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/core/streaming/universe_data.h"
#include "runner/powers/gadget_stage_data.h"

namespace game {

std::vector<BlockListing> BlockListing::All(const UniverseData& universe) {
  std::vector<engine::Ref<WorldData>> worlds = universe.AllWorlds;
  worlds.insert(worlds.end(), universe.SideWorlds.begin(), universe.SideWorlds.end());
  worlds.insert(worlds.end(), {universe.FeverWorld, universe.BossWorld});
  universe.AddGadgetWorlds(worlds);
  std::map<std::pair<std::string, int>, BlockListing> listings;
  for (auto& world : worlds) {
    std::vector<engine::Ref<StageData>> stages = world->Stages;
    stages.insert(stages.end(), world->BossStages.begin(), world->BossStages.end());
    stages.insert(stages.end(), world->SpecialEventStages.begin(), world->SpecialEventStages.end());
    for (auto& stage : stages) {
      for (auto& block : stage->AllLevelBlocks()) {
        const bool chase =
            stage->Class().IsA(engine::ClassOf<GadgetStageData>()) && block->Type == LevelBlockTypes::Special;
        for (int speed = stage->PlayerSpeed; speed <= stage->PlayerSpeed + (chase ? 50 : 0); speed += 10)
          listings.insert({{block->Path(), speed}, {block.Get(), speed, world->World, stage->bossData.Get()}});
      }
    }
  }
  std::vector<BlockListing> all;
  all.reserve(listings.size());
  for (auto& [key, listing] : listings) all.push_back(listing);
  return all;
}

std::string BlockListing::Name() const { return block->Path() + " at " + std::to_string(speed); }

Course BlockListing::Read() const {
  Course course;
  course.Add(*block, 0, float(speed), world);
  return course;
}

float BlockListing::ForcedMoves() const {
  const Course course = Read();
  const float length = float(block->Length);
  size_t moves = 3 * course.parries.size();
  for (int lane = 0; lane < 3; ++lane) moves += WayFinder::Find(course, {.lane = lane}, length, {}).moves.size();
  return float(moves) / 3 / (length / float(speed) / 60);
}

}  // namespace game

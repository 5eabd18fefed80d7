#include "app/bot/block_listing.h"

#include <map>

#include "app/bot/way_finder.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/core/streaming/universe_data.h"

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
    for (auto& stage : stages) {
      for (auto& block : stage->AllLevelBlocks()) {
        const bool chase = world->World == Worlds::JetbikeWorld && block->Type == LevelBlockTypes::Special;
        for (int speed = stage->PlayerSpeed; speed <= stage->PlayerSpeed + (chase ? 50 : 0); speed += 10)
          listings.insert({{block->Path(), speed}, {block.Get(), speed, world->World}});
      }
    }
  }
  std::vector<BlockListing> all;
  for (auto& [key, listing] : listings) all.push_back(listing);
  return all;
}

std::string BlockListing::Name() const { return block->Path() + " at " + std::to_string(speed); }

Course BlockListing::Read() const {
  Course course;
  course.Add(*block, 0, float(speed), world);
  return course;
}

float BlockListing::ForcedMoves(float carriedAsMoves) const {
  const float length = float(block->Length), minutes = length / float(speed) / 60;
  return WayFinder::ForcedMoves(Read(), length, carriedAsMoves / 60) / minutes;
}

}  // namespace game

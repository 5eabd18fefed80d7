#include "app/scripting/blocks_met.h"

#include "app/bot/block_listing.h"
#include "engine/text/format.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/core/streaming/world_data.h"
#include "runner/track/triggers/kite_trigger.h"

namespace game {

namespace {

constexpr int64_t kSoon = 60 * 60;  // frames
constexpr int kFewPasses = 10;      // tell nothing about a block

}  // namespace

void BlocksMet::BeginRun() {
  ++runs_;
  current_ = nullptr;
  lastMet_.clear();
  repeats_ = flies_ = false;
}

void BlocksMet::Look(const RunnerController& run) {
  ++frame_;
  const LevelBlockBehaviour* block = run.ActiveLevelBlockBehaviour.Get();
  if (!block || !block->LevelBlock || !block->worldData->IsCommonWorld()) return;
  const LevelBlockData& data = *block->LevelBlock;
  const int speed = block->stageData->PlayerSpeed;
  Fate& fate = fates_[&data];
  const auto [passes, isUnknown] = fate.passes.insert({speed, {}});
  if (isUnknown) passes->second.moves = BlockListing{&data, speed, block->worldData->World}.ForcedMoves();
  const bool isDead = run.characterPathKinematics->GameOver;
  if (!std::exchange(isDead_, isDead) && isDead) ++passes->second.deaths;
  if (block == current_) return;
  current_ = block;
  ++passes->second.count;

  const auto [met, isNew] = lastMet_.insert({&data, frame_});
  if (!isNew && std::exchange(met->second, frame_) > frame_ - kSoon) {
    ++fate.returns;
    if (!std::exchange(repeats_, true)) ++repeating_;
  }
  const bool hasKite = std::any_of(data.Placeables.begin(), data.Placeables.end(), [](auto& placement) {
    return placement->Class().IsA(engine::ClassOf<KiteTriggerData>());
  });
  if (hasKite && data.Type != LevelBlockTypes::RunStart && !std::exchange(flies_, true)) ++flying_;
}

std::string BlocksMet::Report() const {
  struct Road {
    float moves = 0, minutes = 0;
  };
  std::map<int, Road> roads;  // by speed
  std::vector<std::pair<float, std::string>> lines;
  for (auto& [block, fate] : fates_) {
    int count = 0, deaths = 0;
    std::string bySpeed;
    for (auto& [speed, passes] : fate.passes) {
      count += passes.count;
      deaths += passes.deaths;
      bySpeed += engine::Format("; at {0} {1} of {2}, {3:0} forced moves a minute", speed, passes.deaths, passes.count,
                                passes.moves);
      const float minutes = float(block->Length * passes.count) / float(speed) / 60;
      roads[speed].moves += passes.moves * minutes;
      roads[speed].minutes += minutes;
    }
    lines.emplace_back(count < kFewPasses ? -1 : float(deaths) / float(count),
                       engine::Format("{0}: {1} of {2} passes deadly, {3} again within a minute{4}\n", block->Path(),
                                      deaths, count, fate.returns, bySpeed));
  }
  std::sort(lines.begin(), lines.end());
  std::string report;
  for (auto& [deadly, line] : lines) report += line;
  report += "forced moves a minute:";
  for (auto& [speed, road] : roads) report += engine::Format(" {0:0} at speed {1},", road.moves / road.minutes, speed);
  report.back() = '\n';
  report +=
      engine::Format("a block comes again within a minute in {0} of {1} runs; {2} have a kite behind their opening\n",
                     repeating_, runs_, flying_);
  return report;
}

}  // namespace game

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
  Fate& fate = fates_[data.Path()];
  const bool isDead = run.characterPathKinematics->GameOver;
  if (!std::exchange(isDead_, isDead) && isDead) ++fate.deaths;
  if (block == current_) return;
  current_ = block;
  ++fate.passes;

  const auto [met, isNew] = lastMet_.insert({&data, frame_});
  if (!isNew && std::exchange(met->second, frame_) > frame_ - kSoon) {
    ++fate.returns;
    if (!std::exchange(repeats_, true)) ++repeating_;
  }
  const bool hasKite = std::any_of(data.Placeables.begin(), data.Placeables.end(), [](auto& placement) {
    return placement->Class().IsA(engine::ClassOf<KiteTriggerData>());
  });
  if (hasKite && data.Type != LevelBlockTypes::RunStart && !std::exchange(flies_, true)) ++flying_;

  const int speed = block->stageData->PlayerSpeed;
  const auto [moves, isUnknown] = movesOf_.insert({{&data, speed}, 0});
  if (isUnknown) moves->second = BlockListing{&data, speed, block->worldData->World}.ForcedMoves();
  const float minutes = float(data.Length) / float(speed) / 60;
  roads_[speed].moves += moves->second * minutes;
  roads_[speed].minutes += minutes;
}

std::string BlocksMet::Report() const {
  std::string report = "forced moves a minute:";
  for (auto& [speed, road] : roads_) report += engine::Format(" {0:0} at speed {1},", road.moves / road.minutes, speed);
  report.back() = '\n';
  report +=
      engine::Format("a block comes again within a minute in {0} of {1} runs; {2} have a kite behind their opening\n",
                     repeating_, runs_, flying_);
  std::vector<std::pair<float, std::string>> deadly, returning;
  for (auto& [path, fate] : fates_) {
    const float deaths = float(fate.deaths) / float(std::max(fate.passes, 1));
    if (fate.passes >= kFewPasses)
      deadly.emplace_back(-deaths, engine::Format(" {0} ({1} of {2} passes)", path, fate.deaths, fate.passes));
    if (fate.returns > 0)
      returning.emplace_back(-float(fate.returns), engine::Format(" {0} ({1})", path, fate.returns));
  }
  auto list = [&](const char* what, auto& lines) {
    std::sort(lines.begin(), lines.end());
    report += what;
    for (size_t i = 0; i < std::min<size_t>(lines.size(), 8); ++i) report += lines[i].second;
    report += "\n";
  };
  list("deadliest:", deadly);
  list("come again most:", returning);
  return report;
}

}  // namespace game

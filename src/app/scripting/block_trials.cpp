#include "app/scripting/block_trials.h"

#include "app/bot/block_listing.h"
#include "app/bot/bot.h"
#include "app/command_line.h"
#include "app/player.h"
#include "app/scripting/endless_runs.h"
#include "engine/drawing/camera.h"
#include "engine/text/format.h"
#include "runner/boss/boss_data.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/core/streaming/universe_data.h"
#include "shell/main.h"

namespace game {

namespace {

constexpr int kPassesOfARun = 5;
constexpr int kPlace = 8;  // units

struct Fate {
  int passes = 0, deaths = 0;
  std::map<int, int> placesOfDeath;  // in steps of kPlace from the block's start, with how many died there

  std::string Worst() const {
    if (placesOfDeath.empty()) return "";
    const auto worst = std::max_element(placesOfDeath.begin(), placesOfDeath.end(),
                                        [](auto& a, auto& b) { return a.second < b.second; });
    return engine::Format(", {0} of them at {1} to {2}", worst->second, worst->first * kPlace,
                          (worst->first + 1) * kPlace);
  }
};

bool NeedsBoss(const BlockListing& listing) {
  return listing.boss && listing.block->Type == LevelBlockTypes::BossNormal;
}

LevelBlockData& EmptyRoad(LevelBlockTypes type) {
  LevelBlockData& empty = engine::NewAsset<LevelBlockData>();
  empty.Length = 96;
  empty.Type = type;
  return empty;
}

// A stage that has nothing but this block, behind an empty road. A boss's block has its boss, whom nothing beats here.
StageData& StageOf(const BlockListing& listing) {
  StageData& stage = engine::NewAsset<StageData>();
  stage.PlayerSpeed = listing.speed;
  stage.SpecificStageType = LevelBlockTypes::Basic;
  stage.RunStartLevelBlockItems.SelectionItems = {{EmptyRoad(LevelBlockTypes::Basic)}};
  stage.LevelBlockItems.SelectionItems = {{*engine::Resources::Load<LevelBlockData>(listing.block->Path())}};
  if (NeedsBoss(listing)) {
    stage.SpecificStageType = LevelBlockTypes::None;
    stage.bossData = *engine::Resources::Load<BossData>(listing.boss->Path());
    stage.bossData->MaxHealth = 1e6f;
    stage.BossLevelBlockStartItems.SelectionItems = {{EmptyRoad(LevelBlockTypes::BossStart)}};
    stage.BossLevelBlockNormalItems.SelectionItems = stage.LevelBlockItems.SelectionItems;
  }
  return stage;
}

void PlayOnce(EndlessRuns& runs, Bot& bot, const BlockListing& listing, Fate& fate) {
  const LevelBlockBehaviour* block = nullptr;
  float place = 0;
  bool awaitsBoss = NeedsBoss(listing);
  for (int passes = 0; RunnerController* run = runs.Current();) {
    const LevelBlockBehaviour* now = run->ActiveLevelBlockBehaviour.Get();
    if (now != block && block && block->LevelBlock == listing.block) {
      ++fate.passes;
      if (++passes == kPassesOfARun) return;
    }
    block = now;
    const CharacterPathKinematics& hero = *run->characterPathKinematics;
    if (awaitsBoss && hero.CanMove) {
      awaitsBoss = false;
      Player::MeetBoss();
      block = nullptr;
      continue;
    }
    if (block && !hero.GameOver) place = hero.WorldSpacePosition.z - block->LevelBlockPosition.z;
    bot.Play(*run);
    Main::Instance().cameraFollowPlayer->camera->SetEnabled(false);  // nobody looks
    runs.Frame();
  }
  ++fate.deaths;
  ++fate.passes;
  ++fate.placesOfDeath[int(place) / kPlace];
}

}  // namespace

std::string TryBlocks(Session& session, const BlockTrialOptions& options) {
  EndlessRuns runs(session);
  std::vector<std::pair<float, std::string>> lines;
  for (const BlockListing& listing : BlockListing::All(*engine::Resources::Load<UniverseData>("track/universe"))) {
    if (listing.block->Path().find(options.part) == std::string::npos) continue;
    const bool needsBoss = NeedsBoss(listing);
    if (listing.block->Type != LevelBlockTypes::Basic && listing.block->Type != LevelBlockTypes::Special && !needsBoss)
      continue;
    auto& worlds = Main::Instance().runnerManager->GetActiveUniverse().AllWorlds;
    auto world = std::find_if(worlds.begin(), worlds.end(), [&](auto& w) { return w->World == listing.world; });
    if (world == worlds.end() && needsBoss) world = worlds.begin();  // the yard looks the same from everywhere
    if (world == worlds.end() || (*world)->World > Worlds::World5) continue;
    Player::StartRunsIn(int(world - worlds.begin()));
    (*world)->Stages = {StageOf(listing)};
    Fate fate;
    Bot bot(BotSkill::Human(), options.seed);
    while (fate.passes < options.passes) {
      runs.Start();
      PlayOnce(runs, bot, listing, fate);
      runs.End();
    }
    const float deadly = float(fate.deaths) / float(fate.passes);
    lines.emplace_back(deadly,
                       engine::Format("{0}: {1} of {2} passes deadly{3}, {4:0} forced moves a minute\n", listing.Name(),
                                      fate.deaths, fate.passes, fate.Worst(), listing.ForcedMoves()));
  }
  if (lines.empty()) throw UsageError("--blocks: no block has " + options.part + " in its path.");
  std::stable_sort(lines.begin(), lines.end(), [](auto& a, auto& b) { return a.first < b.first; });
  std::string report;
  for (auto& [deadly, line] : lines) report += line;
  return report;
}

}  // namespace game

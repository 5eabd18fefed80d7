#include "runner/core/run_worlds.h"

#include "engine/geometry/random.h"
#include "foundation/logging/bl_log.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/streaming/stage_data.h"
#include "runner/core/streaming/universe_data.h"

namespace game {

namespace {
constexpr float kWarp = 0.83f;  // seconds before the white comes
}

bool RunWorlds::EnterPortal(RunnerStateData& data, WorldData* nextWorld, PortalConfigType type) {
  const bool toBoss = type == PortalConfigType::Boss || type == PortalConfigType::BossCrazy;
  if (toBoss) data.PreviousWorld = nullptr;  // the boss is not on the way back
  if (!data.PreviousWorld && !nextWorld) return false;
  if (data.PreviousWorld)
    Begin(Way::Back, data.PreviousWorld.Get());
  else
    Begin(Way::Portal, nextWorld);
  lastPortal_ = type;
  return true;
}

void RunWorlds::Begin(Way way, WorldData* world) {
  way_ = way;
  target_ = world;
  untilWhite_ = kWarp;
}

WorldData* RunWorlds::Target() const { return target_.Get(); }
bool RunWorlds::Step(float seconds) { return untilWhite_ > 0 && (untilWhite_ -= seconds) <= 0; }

RunWorlds::Arrival RunWorlds::Arrive(const UniverseData& universe, RunnerStateData& data, int speed) const {
  WorldData& world = *target_;
  if (way_ == Way::Back) return {world, data.SpeedAtPreviousWorldEnter()};
  switch (lastPortal_) {
    case PortalConfigType::Boss:
    case PortalConfigType::BossCrazy:
      return ArriveAtBoss(world, data, speed);
    case PortalConfigType::SideWorld:
      data.SavePreSP(speed);
      return {.world = world,
              .speed = world.GetTargetStageSpeedByEBSpeed(data.SpeedAtPreviousWorldEnter()),
              .runStart = true};
    case PortalConfigType::IncreaseDefault:
      return {world, world.GetTargetStageSpeedByBSpeed(data.SpeedAtPreviousWorldEnter())};
    case PortalConfigType::Default:
      break;
  }
  if (!data.IsBossFightActive) return {world, world.GetTargetStageSpeedByEBSpeed(data.SpeedAtPreviousWorldEnter())};
  data.IsBossFightActive = false;
  return {.world = universe.GetWorldByIndex(universe.IndexOf(data.PreviousWorld.Get())),
          .speed = data.SpeedAtPreviousWorldEnter(),
          .endsBossFight = true};
}

RunWorlds::Arrival RunWorlds::ArriveAtBoss(WorldData& world, RunnerStateData& data, int speed) {
  if (world.BossStages.empty()) {  // the run goes on there without one
    BlLog::ErrorT("RunnerController", "the world {0} has no stage for a boss fight", world.Name());
    data.IsBossFightActive = false;
    return {world, world.GetTargetStageSpeedByEBSpeed(speed)};
  }
  data.SavePreSP(speed);
  data.BossStage = world.BossStages[0];
  return {.world = world, .speed = data.BossStage->PlayerSpeed, .isBossFight = true};
}

WorldData* DrawNextWorld(const std::vector<engine::Ref<WorldData>>& worlds, WorldData* activeWorld) {
  auto canGo = [&](auto& world) { return world && world.Get() != activeWorld && world->IsValid(); };
  int drawn = engine::Random::Shared().Range(0, int(std::count_if(worlds.begin(), worlds.end(), canGo)));
  for (auto& world : worlds)
    if (canGo(world) && drawn-- == 0) return world.Get();
  return activeWorld;
}

}  // namespace game

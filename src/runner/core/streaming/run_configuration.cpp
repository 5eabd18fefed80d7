#include "runner/core/streaming/run_configuration.h"

#include <algorithm>
#include <utility>

#include "engine/geometry/random.h"
#include "foundation/logging/assert.h"
#include "foundation/logging/bl_log.h"

namespace game {

using Types = LevelBlockTypes;

bool RunConfiguration::BaseConfiguration::EvaluateCondition() {
  bool success = engine::Random::Shared().Range(0.0f, 100.0f) < CurrentChance;
  CurrentChance = success ? BaseChance : CurrentChance + ChanceIncrease;
  return success;
}

bool RunConfiguration::LevelBlocksConfiguration::EvaluateCondition(int speed) {
  return std::find(LevelArray.begin(), LevelArray.end(), speed) != LevelArray.end() &&
         BaseConfiguration::EvaluateCondition();
}

void RunConfiguration::Init() {
  if (std::exchange(Inited, true)) return;
  for (BaseConfiguration* chance : std::initializer_list<BaseConfiguration*>{
           &portalConfiguration, &specialConfiguration, &gagdetConfiguration, &bossConfiguration}) {
    chance->CurrentChance = chance->StartChance;
  }
}

void RunConfiguration::EndRun() {
  portalConfiguration.CurrentChance = portalConfiguration.StartChance;
  gagdetConfiguration.CurrentChance = gagdetConfiguration.StartChance;
}

Types RunConfiguration::EvaluateConditions(int speed, bool canSpawnPortals, bool canSpawnSpecial) {
  Types type = Types::Basic;
  if (PreviousType != Types::Portal && canSpawnPortals && portalConfiguration.EvaluateCondition(speed)) {
    BlLog::Error("EvaluateConditions:True,PreviousType:{0},canSpawnPortals:True,speed:{1}",
                 engine::NameOf(PreviousType), speed);
    type = Types::Portal;
  } else if (PreviousType != Types::Special && canSpawnSpecial && specialConfiguration.EvaluateCondition(speed)) {
    type = Types::Special;
  }
  return PreviousType = type;
}

bool RunConfiguration::CanSpawnCheckpoint(int lastBlockIndex, int lastCheckpointBlockIndex) const {
  const auto& positions = checkpointConfiguration.CheckpointPositions;
  return std::find(positions.begin(), positions.end(), lastBlockIndex) != positions.end() ||
         lastBlockIndex - lastCheckpointBlockIndex >= checkpointConfiguration.RepeatablePosition;
}

RunConfiguration::LevelBlocksConfiguration* RunConfiguration::GetConfigurationFromType(Types type) {
  return type == Types::Special ? &specialConfiguration : type == Types::Portal ? &portalConfiguration : nullptr;
}

void RunConfiguration::SetChance(Types type, float chance) {
  LevelBlocksConfiguration* configuration = GetConfigurationFromType(type);
  Assert::NotNull(configuration, "type");
  configuration->CurrentChance = chance;
}

void RunConfiguration::SetBaseChance(Types type) {
  LevelBlocksConfiguration* configuration = GetConfigurationFromType(type);
  Assert::NotNull(configuration, "type");
  configuration->CurrentChance = configuration->BaseChance;
}

}  // namespace game

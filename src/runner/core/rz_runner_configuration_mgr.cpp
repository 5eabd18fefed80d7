/*
 * Builds the run's chances from row 1 of five tables and publishes them as one shared object. The
 * constructor only registers for the event that announces new tables; until InitRunConfiguration
 * first succeeds, RunConfig is null.
 */
#include "runner/core/rz_runner_configuration_mgr.h"

#include "data/config/run_tables.h"
#include "foundation/events/common_events.h"
#include "foundation/events/event_bus.h"
#include "foundation/logging/bl_log.h"

namespace game {

RZRunnerConfigurationMgr::RZRunnerConfigurationMgr(EventBus& bus) {
  bus.AddListener(CommonEvents::RZ_FILE_CONFIG_DOWN_FINISH,
                  {this, &RZRunnerConfigurationMgr::CallBackInitRunConfiguration});
}

void RZRunnerConfigurationMgr::InitRunConfiguration() {
  const auto* portal = PortalConfigurationMgr::Find(1);
  const auto* special = SpecialConfigurationMgr::Find(1);
  const auto* checkpoint = CheckpointConfigurationMgr::Find(1);
  const auto* boss = BossConfigurationMgr::Find(1);
  const auto* gadget = GagdetConfigurationMgr::Find(1);
  // All or nothing: one missing row keeps the whole present configuration, so old and new chances
  // are never mixed.
  if (!portal || !special || !checkpoint || !boss || !gadget) {
    BlLog::ErrorT("RZRunnerConfigurationMgr", "a table of the run's chances has no row 1; the present chances stay");
    return;
  }
  // Portals and specials have the same columns, so one conversion serves both.
  auto blocks = [](const PortalConfiguration& row) {
    return RunConfiguration::LevelBlocksConfiguration{
        {float(row.BaseChance), float(row.Chanceincrease), float(row.Startchance)}, row.Activelevels};
  };
  auto config = std::make_shared<RunConfiguration>();
  config->portalConfiguration = blocks(*portal);
  config->specialConfiguration = blocks(*special);
  config->checkpointConfiguration = {checkpoint->CheckpointPositions, checkpoint->RepeatablePosition};
  config->bossConfiguration = {{float(boss->BaseChance), float(boss->ChanceIncrease), float(boss->StartChance)},
                               boss->BossUnlockTimes};
  config->gagdetConfiguration = {float(gadget->BaseChance), float(gadget->ChanceIncrease), float(gadget->StartChance)};
  // A new object replaces the pointer and the old one isn't altered, so a run holding it keeps its
  // chances.
  m_RunConfig = std::move(config);
}

}  // namespace game

#pragma once
#include <memory>

#include "engine/objects/value.h"
#include "runner/core/streaming/run_configuration.h"

namespace game {

class EventBus;

// Makes the run's chances from the tables, at the start and whenever new tables arrive. A run keeps those that it began
// with.
class RZRunnerConfigurationMgr : public engine::Object {
 public:
  explicit RZRunnerConfigurationMgr(EventBus& bus);
  void InitRunConfiguration();
  const std::shared_ptr<game::RunConfiguration>& RunConfig() const { return m_RunConfig; }

 private:
  void CallBackInitRunConfiguration(const engine::Value&) { InitRunConfiguration(); }
  std::shared_ptr<game::RunConfiguration> m_RunConfig;
};

}  // namespace game

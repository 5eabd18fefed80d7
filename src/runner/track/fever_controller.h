#pragma once
#include "engine/component.h"
#include "engine/world.h"

namespace game {

class FeverManager;
class RunnerController;

// Collects the energy for a fever within a run.
class FeverController : public engine::Component {
 public:
  using EnergyChange = engine::Delegate<void(int energy, int maximum)>;

  void Describe(engine::Fields&) override;
  void Init(FeverManager&, RunnerController&) { engine::Unbuilt("fever"); }
  void SetAciton(EnergyChange change) { change(0, 1); }
  void AddEnergyByEnemy(int /*count*/) {}
  void OnReset() {}

  float MinTriggerSprintDistance = 0, MaxTriggerSprintDistance = 0;  // ahead of the hero
};

}  // namespace game

#pragma once
#include "engine/content/resources.h"
#include "engine/objects/component.h"

namespace game {

class FeverManager;
class RunnerController;

// How much energy things give.
class FeverEnergyConfig : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;
  int FeverLimit = 100;  // for the first fever of a run; each one makes the next dearer by as much
  int EnemyFeverEnergy = 0, CoinFeverEnergy = 0;
};

// The fever of a run: raccoons and gold fill its gauge, and in the fever's world each strike slows time for a moment.
class FeverController : public engine::Component {
 public:
  using EnergyChange = engine::Delegate<void(int energy, int maximum)>;

  void Describe(engine::Fields&) override;
  void Init(FeverManager& manager, RunnerController& run);
  void SetAciton(EnergyChange change);  // hears it at once, too
  void AddEnergyByEnemy(int amount);
  void AddEnergyByCoin(int amount);  // after doubling
  void OnReset();                    // the run came to the fever's world
  void OnHitEnemy();                 // in a sprint

  float MinTriggerSprintDistance = 0, MaxTriggerSprintDistance = 5;  // ahead of the hero

 private:
  void Gain(int energy);
  void TellEnergy();

  engine::Ref<FeverEnergyConfig> Config;
  float SlowMotionDuration = 0, SlowMotionTimeScale = 1, SlowMotionDelay = 0;  // after a strike
  EnergyChange OnEnergyChangeAction;
  engine::Ref<FeverManager> feverManager;
  engine::Ref<RunnerController> runnerController;
};

}  // namespace game

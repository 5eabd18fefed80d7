/*
 * Fills the gauge in FeverManager from enemies and coins, and tells a single listener after gains
 * and resets. Init must come before the rest, because they work through the manager and the run it
 * stores. Gain is the one way in for energy and turns it away at certain moments of the run, while
 * OnReset empties the gauge and raises its limit.
 */
#include "runner/powers/fever_controller.h"

#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/powers/fever_manager.h"

namespace game {

CLASS(FeverEnergyConfig);
CLASS(FeverController);

void FeverEnergyConfig::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("FeverLimit", FeverLimit)("EnemyFeverEnergy", EnemyFeverEnergy)("CoinFeverEnergy", CoinFeverEnergy);
}

void FeverController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Config", Config)("MaxTriggerSprintDistance", MaxTriggerSprintDistance);
  f("MinTriggerSprintDistance", MinTriggerSprintDistance)("SlowMotionDuration", SlowMotionDuration);
  f("SlowMotionTimeScale", SlowMotionTimeScale)("SlowMotionDelay", SlowMotionDelay);
}

void FeverController::Init(FeverManager& manager, RunnerController& run) {
  feverManager = manager;
  runnerController = run;
  // The manager outlives the run, so the raised limit of an earlier run is put back here. The
  // listener isn't told; it learns the values from SetAciton.
  manager.CurrectEnergy = 0;
  manager.MaxEnergy = Config->FeverLimit;
}

void FeverController::SetAciton(EnergyChange change) {
  OnEnergyChangeAction = std::move(change);
  TellEnergy();
}

void FeverController::TellEnergy() {
  if (OnEnergyChangeAction) OnEnergyChangeAction(feverManager->CurrectEnergy, feverManager->MaxEnergy);
}

void FeverController::AddEnergyByEnemy(int amount) { Gain(amount * Config->EnemyFeverEnergy); }
void FeverController::AddEnergyByCoin(int amount) { Gain(amount * Config->CoinFeverEnergy); }

void FeverController::Gain(int energy) {
  const RunnerController& run = *runnerController;
  // Energy offered in any of these situations is dropped, not saved for later.
  if (run.characterPathKinematics->InFever || run.InGadgetStage || run.runnerStateData->IsBossFightActive ||
      run.bossFightController->isBossShow() || run.IsTeleporting())
    return;
  // The sum isn't capped: 95 and 10 give 105 against a limit of 100.
  feverManager->CurrectEnergy += energy;
  TellEnergy();
}

void FeverController::OnReset() {
  feverManager->CurrectEnergy = 0;
  // With a FeverLimit of 100, the limit goes from 100 to 200, then 300. Any energy above the old
  // limit is lost with the rest.
  feverManager->MaxEnergy += Config->FeverLimit;
  TellEnergy();
}

void FeverController::OnHitEnemy() {
  runnerController->ClearSprintTarget();
  GameTimeScale::StartSlowMotion(SlowMotionDuration, SlowMotionTimeScale, SlowMotionDelay);
}

}  // namespace game

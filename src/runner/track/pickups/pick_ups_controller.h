#pragma once
#include <string>

#include "data/enums.h"
#include "engine/objects/component.h"
#include "runner/character/lock.h"
#include "runner/track/enums.h"

namespace game {

class CharacterInstance;
class EffectController;
class MagnetEffectController;
class ParticleSystemEffect;
class Pickup;
class RunnerController;
class RunnerStateData;

// Everything that pickups do in a run: gold, boosts for some seconds, health. All times are seconds of the run's clock.
//
//   pick_ups_controller.cpp         runs, pickups, gold
//   pick_ups_controller_boosts.cpp  the timed boosts
//   pick_ups_controller_health.cpp  hit points
class PickUpsController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartRun(RunnerStateData& data);
  void EndRun();
  void Reset();  // no boost goes on
  void SetActiveCharacter(CharacterInstance* character);
  void OnUpdate(float deltaTime);

  void PickupBoost(BoostType boost, const std::string& tokenId = {});
  void TryCollectPickup(Pickup& pickup, ClearType type);  // a power cleared it: most of them collect gold
  void CoinCollected();                                   // its sparks

  // The pickup of the superpower comes up after three others at the earliest.
  bool ShouldSpawnSuperpowerPickup() const { return CurrentPowerSpawnChance >= 100; }
  void SuperpowerPickupSpawned(bool superpower) {
    CurrentPowerSpawnChance = superpower ? 25 : CurrentPowerSpawnChance + 25;
  }

  // --- boosts ---
  void StartShield(int seconds);                    // 0: as long as the picked up one; a longer one goes on
  bool CheckShieldCrash();                          // a shield took it, and broke
  void OnShieldEnd(bool immediate, bool fallDown);  // it breaks, unless he falls
  void OnShieldReset(bool immediate);               // it just goes
  void PauseShield(bool pause);
  void StartMagnet(bool isPickup);  // or it came with a ramp
  void OnMagnetEnd(bool immediate);
  void StartDoubleCoins();
  void OnDoubleCoinsEnd(bool immediate);
  void StartScoreMultiplier();  // only its flags: nothing shows it or applies it to the score
  void OnScoreMultiplierEnd() { ScoreMultiplierOn = ScoreMultiplierUIOn = false; }
  void SetMultiplierUi(bool visible) { ScoreMultiplierUIOn = visible; }
  // All of them stand still while he is carried away; those that aren't visible come back afterwards.
  void PauseBoosts(bool pause, bool visible);  // false ends every pause, whoever holds it
  void PauseWhile(Lock& lock);                 // out of sight, as long as that is held

  // --- health ---
  void RecoverHp(int percent);                    // of what he has by himself
  void PersistRecoverHp(int ticks, int percent);  // one a second
  void StopRecoverHp();
  void AddHpMax(int value);

  // --- for the debug panel ---
  void ShieldDebugToggle() { PickupBoost(BoostType::Shield); }
  void VacuumDebugToggle() { PickupBoost(BoostType::Magnet); }
  void DoubleCoinsDebugToggle() { PickupBoost(BoostType::DoubleCoins); }
  void ShowPickupsUi() { DbgPickUpUi = true; }
  bool DbgPickUpUi = false, DbgSpecialEventUi = false;

  bool ShieldInProgress = false, MagnetInProgress = false, DoubleCoinsOn = false, PowerInProgress = false;
  bool ScoreMultiplierOn = false, ScoreMultiplierUIOn = false;
  Lockable BoostsPaused{false};
  float ShieldDurationLeft = 0, MagnetCurrentDurationLeft = 0, DoubleCoinsCurrentDurationLeft = 0;
  float PowerDurationLeft = 0, ScoreMultiplierCurrentDurationLeft = 0;
  float DefaultMagnetRange = 10;  // within it coins come to him

 private:
  static void Count(GoalType goal, int amount = 1, const std::string& tokenId = {});
  void OnGoldCollect(int amount, bool isCoinBox);
  void StartPower();
  void StartSwordAbility();
  void PickUpLevelEnd();
  void EndLevelAtLanding();
  void StandStill(bool visible);
  void GoOn();
  void KeepIconsInStep();
  void RecoverTick(float);

  engine::Ref<RunnerController> runnerController;
  float ShieldDuration = 10, DefaultMagnetDuration = 10, DoubleCoinsDuration = 10, ScoreMultiplierDuration = 10;
  float CurrentPowerSpawnChance = 25;
  bool stoodStill_ = false;  // the boosts, until the next step without a pause
  int recoverHp = 0;         // percent, each second

  // On the hero of the run.
  engine::Ref<MagnetEffectController> Magnet;
  engine::Ref<EffectController> Shield, DoubleCoins, Power;
  engine::Ref<ParticleSystemEffect> CoinPickup;
};

}  // namespace game

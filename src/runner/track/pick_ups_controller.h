#pragma once
#include <string>

#include "engine/component.h"
#include "runner/track/enums.h"

namespace game {

class CharacterInstance;
class Pickup;
class RunnerController;
class RunnerStateData;

// What pickups do once they are taken.
class PickUpsController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void PickupBoost(BoostType boost, const std::string& tokenId = {});
  void TryCollectPickup(Pickup& pickup, ClearType type);  // a power cleared it: most of them collect gold
  void StartRun(RunnerStateData&) {}
  void EndRun() {}
  void OnUpdate(float /*deltaTime*/) {}
  void SetActiveCharacter(CharacterInstance*) {}
  void PauseBoosts(bool /*pause*/, bool /*visible*/) {}
  bool CheckShieldCrash() { return false; }  // a shield took it
  void OnShieldEnd(bool /*instantly*/, bool /*crash*/, bool /*fall*/) {}
  void PauseShield(bool /*pause*/) {}
  void StartMagnet(bool /*isPickup*/) {}  // or it came with a ramp
  void RecoverHp(int /*percent*/) {}
  void StopRecoverHp() {}
  void CoinCollected();  // its sparks

  // The pickup of the superpower comes up after three others at the earliest.
  bool ShouldSpawnSuperpowerPickup() const { return CurrentPowerSpawnChance >= 100; }
  void SuperpowerPickupSpawned(bool superpower) {
    CurrentPowerSpawnChance = superpower ? 25 : CurrentPowerSpawnChance + 25;
  }

  bool DoubleCoinsOn = false, MagnetInProgress = false;
  float DefaultMagnetRange = 10;

 private:
  void OnGoldCollect(int amount);
  engine::Ref<RunnerController> runnerController;
  float CurrentPowerSpawnChance = 25;
};

}  // namespace game

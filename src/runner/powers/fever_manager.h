#pragma once
#include "engine/objects/object.h"

namespace game {

// The fever's gauge. Runs fill it anew each time; it lives as long as the app.
class FeverManager : public engine::Object {
 public:
  void Init() { CurrectEnergy = KillEnemyCount = 0; }
  void Start();                   // the player has tapped the full gauge
  bool PlayerKnowsFever() const;  // he has done so a few times, on whichever day
  bool CanUseFever() const { return CurrectEnergy >= MaxEnergy; }
  void AddKillEnemy() { ++KillEnemyCount; }
  void ResetKillEnemyCount() { KillEnemyCount = 0; }
  int GetKillEnemy() const { return KillEnemyCount; }

  int CurrectEnergy = 0;  // what is over the maximum stays
  int MaxEnergy = 0;

 private:
  int KillEnemyCount = 0;  // of the fever's enemies, in one chain of sprints
};

}  // namespace game

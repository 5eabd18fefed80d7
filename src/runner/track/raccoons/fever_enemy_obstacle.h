#pragma once
#include "runner/track/raccoons/raccoon_obstacle.h"

namespace game {

// The raccoon of the fever's world. A change onto its lane makes the hero sprint at it; each one that he beats in a
// sprint adds to a chain, and one that he merely runs into ends the chain.
class FeverEnemyObstacle : public RaccoonObstacle {
 public:
  FeverEnemyObstacle() { raccoonType = RaccoonType::Fever; }
  void OnDeSpawn(PrefabPoolManager& pool) override;

 protected:
  void Defeat(bool withCollision) override;

 private:
  void OnSprintAttack();
  void DisPostProccesing();
};

}  // namespace game

#pragma once
#include "engine/content/resources.h"

namespace game {

// One boss: its strength, its looks, its attacks.
class BossData : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;
  float MaxHealth = 1000;
};

}  // namespace game

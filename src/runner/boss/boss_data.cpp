#include "runner/boss/boss_data.h"

namespace game {

CLASS(BossData);

void BossData::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("MaxHealth", MaxHealth);
}

}  // namespace game

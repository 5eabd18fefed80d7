#include "characters/character_customizations.h"

#include "runner/effects/projectile_config.h"

namespace game {

CLASS(CharacterCustomizations);

void CharacterCustomizations::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("ProjectilesConfiguration", ProjectilesConfiguration);
}

}  // namespace game

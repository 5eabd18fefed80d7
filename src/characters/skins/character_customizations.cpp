#include "characters/skins/character_customizations.h"

#include "engine/objects/scene_object.h"
#include "runner/effects/projectile_config.h"

namespace game {

CLASS(CharacterCustomizations);

void CharacterCustomizations::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("ProjectilesConfiguration", ProjectilesConfiguration);
  f("MagnetReference", MagnetReference)("ShieldReference", ShieldReference)("DoubleCoinReference", DoubleCoinReference);
  f("PowerReference", PowerReference)("CoinPickupReference", CoinPickupReference);
}

}  // namespace game

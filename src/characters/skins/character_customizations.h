#pragma once
#include "engine/content/resources.h"

namespace game {

class ProjectilesConfiguration;

// What the heroes share: what they carry and send out in runs.
class CharacterCustomizations : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;
  engine::Ref<game::ProjectilesConfiguration> ProjectilesConfiguration;
  engine::Ref<engine::SceneObject> MagnetReference;  // with a MagnetEffectController
  engine::Ref<engine::SceneObject> ShieldReference, DoubleCoinReference, PowerReference;  // an EffectController each
  engine::Ref<engine::SceneObject> CoinPickupReference;                                   // a ParticleSystemEffect
};

}  // namespace game

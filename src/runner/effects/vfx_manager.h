#pragma once
#include "engine/world.h"

namespace game {

ENUM(ParticleType, None, Destruction, DestructionWithCoins, CoinPickup, Teleport, CheckpointDestruction, LandingBlast,
     DisappearPuff, DisappearFeverMonster)

// Short effects of a run, from pools.
class VfxManager : public engine::Component {
 public:
  void Play(ParticleType type, engine::Vec3 /*position*/, float /*scale*/, engine::SceneObject* /*parent*/) {
    if (type != ParticleType::None) engine::Unbuilt("effects of the run");
  }
  void CleanupDelayedDespawns() {}
};

}  // namespace game

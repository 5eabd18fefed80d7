#pragma once
#include "runner/track/audio_trigger.h"

namespace game {

// Base of every raccoon on the track. Until Rufo learns to fight they are in his way like any barrier.
class RaccoonObstacle : public AudioTrigger {
 public:
  void Describe(engine::Fields&) override;
  ObstacleCollisionConfig CollisionConfig() const override { return ObstacleCollisionConfig::Collision; }
  void OnRaccoonHit(ClearType type);
  static RaccoonsConfigType ParseRaccoonConfigType(std::string_view text);  // of the remote configuration

  RaccoonType raccoonType = RaccoonType::Basic;
};

}  // namespace game

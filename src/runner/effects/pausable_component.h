#pragma once
#include "engine/objects/component.h"
#include "runner/effects/game_time_manager.h"

namespace game {

// Lists the players of an effect that follow the run's time, for as long as the effect exists.
class PausableComponent : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void OnDestroy() override;

  GameTimeManager::List<engine::StatePlayer> Animators;
  GameTimeManager::List<engine::ParticleSystem> ParticleSystems;
  GameTimeManager::List<engine::ClipAnimation> Animations;
  GameTimeManager::List<sequencing::PloverSequence> PloverSequences;
};

}  // namespace game

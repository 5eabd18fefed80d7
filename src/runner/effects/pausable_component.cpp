#include "runner/effects/pausable_component.h"

#include "engine/clips/state_player.h"
#include "engine/drawing/particle_system.h"
#include "sequencing/plover_sequence.h"

namespace game {

CLASS(PausableComponent);

void PausableComponent::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Animators", Animators)("ParticleSystems", ParticleSystems);
  f("Animations", Animations)("PloverSequences", PloverSequences);
}

void PausableComponent::StartUp() {
  GameTimeManager::TryAddToAnimatorsList(Animators);
  GameTimeManager::TryAddToAnimationsList(Animations);
  GameTimeManager::TryAddToParticleSystemList(ParticleSystems);
  GameTimeManager::TryAddToPloverSequenceList(PloverSequences);
}

void PausableComponent::OnDestroy() {
  GameTimeManager::TryRemoveFromAnimationsList(Animations);
  GameTimeManager::TryRemoveFromAnimatorsList(Animators);
  GameTimeManager::TryRemoveFromParticleSystemList(ParticleSystems);
  GameTimeManager::TryRemoveFromPloverSequenceList(PloverSequences);
}

}  // namespace game

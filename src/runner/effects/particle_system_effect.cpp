#include "runner/effects/particle_system_effect.h"

#include "engine/drawing/particle_system.h"
#include "engine/objects/scene_object.h"

namespace game {

CLASS(ParticleSystemEffect);

void ParticleSystemEffect::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("ParticleSystems", ParticleSystems);
}

void ParticleSystemEffect::Init() {
  for (auto& particles : ParticleSystems) {
    particles->playOnStart = particles->emissionEnabled = false;
    particles->Emit(particles->maxParticles);  // takes their memory now, not in the run
    particles->Clear();
  }
}

void ParticleSystemEffect::Play(engine::SceneObject* parent) {
  if (parent) {
    Node().SetParent(parent, true);
    Node().SetLocalPosition(engine::Vec3(0));
  }
  for (auto& particles : ParticleSystems)
    for (const engine::ParticleBurst& burst : particles->bursts) particles->Emit(burst.maximum);
}

}  // namespace game

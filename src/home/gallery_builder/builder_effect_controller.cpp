#include "home/gallery_builder/builder_effect_controller.h"

#include "engine/drawing/particle_system.h"

namespace game {

CLASS(BuilderEffectController);
CLASS(BuilderParticlesEffectController);

void BuilderParticlesEffectController::Describe(engine::Fields& f) {
  BuilderEffectController::Describe(f);
  f("ParticleSystems", ParticleSystems);
}

void BuilderParticlesEffectController::OnSpawn() {
  for (const auto& particles : ParticleSystems) particles->Play();
}

}  // namespace game

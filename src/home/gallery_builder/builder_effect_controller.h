#pragma once
#include <vector>

#include "engine/objects/component.h"

namespace engine {
class ParticleSystem;
}

namespace game {

// On an effect that a character brings forth while he mends an attraction. Unused in this edition.
class BuilderEffectController : public engine::Component {
 public:
  virtual void OnSpawn() {}
};

// Unused in this edition.
class BuilderParticlesEffectController : public BuilderEffectController {
 public:
  void Describe(engine::Fields&) override;
  void OnSpawn() override;

 private:
  std::vector<engine::Ref<engine::ParticleSystem>> ParticleSystems;
};

}  // namespace game

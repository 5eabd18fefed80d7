#pragma once
#include <vector>

#include "engine/objects/component.h"

namespace engine {
class ParticleSystem;
}

namespace game {

// A burst that may come again before the last one is over, such as the stars of coins taken in a row.
class ParticleSystemEffect : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init();                             // from now on they emit only when told
  void Play(engine::SceneObject* parent);  // moves there first, unless it is null

 private:
  std::vector<engine::Ref<engine::ParticleSystem>> ParticleSystems;
};

}  // namespace game

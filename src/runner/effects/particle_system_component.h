#pragma once
#include <vector>

#include "engine/objects/component.h"

namespace engine {
class ParticleSystem;
}

namespace game {

// Starts and stops all particles of an effect at once. Its object is only active while the effect plays.
class ParticleSystemComponent : public engine::Component {
 public:
  void StartUp() override;
  void Play();
  void Stop();
  void Pause();

  bool PlayIni = false, Playing = false;  // notes of those who play it

 private:
  std::vector<engine::Ref<engine::ParticleSystem>> m_Particles;
};

}  // namespace game

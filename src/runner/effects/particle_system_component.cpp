#include "runner/effects/particle_system_component.h"

#include "engine/drawing/particle_system.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/bl_log.h"

namespace game {

CLASS(ParticleSystemComponent);

void ParticleSystemComponent::StartUp() {
  for (auto* particles : Node().GetAllBelow<engine::ParticleSystem>(false)) m_Particles.emplace_back(particles);
  if (m_Particles.empty()) {
    BlLog::Error("------------------------------------------->>>ParticleSystemComponent gameObject is null:{0}",
                 Node().Path());
  }
  Node().SetActive(false);
}

void ParticleSystemComponent::Play() {
  Node().SetActive(true);
  if (!Node().ActiveSelf()) Node().SetActive(true);  // its first activation also runs StartUp
  if (m_Particles.empty()) return BlLog::Error("ParticleSystemComponent gameObject is null:{0}", Node().Path());
  for (auto& particles : m_Particles)
    if (particles) particles->Play();
}

void ParticleSystemComponent::Stop() {
  Node().SetActive(false);
  for (auto& particles : m_Particles)
    if (particles) particles->Stop();
}

void ParticleSystemComponent::Pause() {
  for (auto& particles : m_Particles)
    if (particles) particles->Pause();
}

}  // namespace game

#include "sequencing/plover_custom_properties.h"

#include "sequencing/plover_track_group.h"

namespace sequencing {

using engine::ParticleSystem;

std::unique_ptr<PloverAnimationPropertyComponentBase> MakeCustomProperty(std::string_view member, const PloverTrackGroup&) {
  if (member == "ParticleSystem.EmissionEnabled") {
    return std::make_unique<PloverParticleSystemPropertyBase<bool>>(&ParticleSystem::emissionEnabled);
  }
  if (member == "ParticleSystem.SimulationSpeed") {
    return std::make_unique<PloverParticleSystemPropertyBase<float>>(&ParticleSystem::simulationSpeed);
  }
  if (member == "ParticleSystem.StartColor") {
    return std::make_unique<PloverParticleSystemPropertyBase<engine::ParticleGradient>>(&ParticleSystem::startColor);
  }
  const std::string_view kind = member.substr(0, member.find('.')), name = member.substr(std::min(kind.size() + 1, member.size()));
  if (kind == "ShaderFloat") return std::make_unique<PloverShaderGlobalPropertyBase<float>>(name);
  if (kind == "ShaderColor") return std::make_unique<PloverShaderGlobalPropertyBase<engine::Color>>(name);
  if (kind == "ShaderVector") return std::make_unique<PloverShaderGlobalPropertyBase<engine::Vec4>>(name);
  return nullptr;
}

}  // namespace sequencing

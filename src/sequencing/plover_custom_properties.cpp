/*
 * Picks the class of an animated property from the name a track gives. Particle settings are
 * matched by their full names, while shader and material names are split into a kind and the name
 * of the shader's property. Material properties also take over the track's settings and look at
 * the object to learn what carries the material.
 */
#include "sequencing/plover_custom_properties.h"

#include "engine/interface/graphic.h"
#include "sequencing/plover_track_group.h"

namespace sequencing {

using engine::ParticleSystem;

namespace {

template <class T>
std::unique_ptr<PloverAnimationPropertyComponentBase> MakeMaterialProperty(std::string_view name,
                                                                           const PloverTrackGroup& track,
                                                                           const engine::SceneObject& on) {
  auto property = std::make_unique<PloverMaterialPropertyBase<T>>(name);
  // An object that has both a renderer and a graphic is animated through its renderer.
  const bool isRenderer = on.Get<engine::Renderer>() != nullptr;
  property->targetType = isRenderer ? &engine::ClassOf<engine::Renderer>() : &engine::ClassOf<engine::Graphic>();
  // These are set before the property is initialized, because Initialize already consults them
  // when it registers targets for restoring.
  property->m_UseSharedMaterial = track.sharedMaterial;
  property->m_RestoreMaterialOnEnd = track.restoreMaterial;
  property->m_TargetMaterialIndex = track.materialIndex;
  return property;
}

}  // namespace

std::unique_ptr<PloverAnimationPropertyComponentBase> MakeCustomProperty(std::string_view member,
                                                                         const PloverTrackGroup& track,
                                                                         const engine::SceneObject& on) {
  if (member == "ParticleSystem.EmissionEnabled") {
    return std::make_unique<PloverParticleSystemPropertyBase<bool>>(&ParticleSystem::emissionEnabled);
  }
  if (member == "ParticleSystem.SimulationSpeed") {
    return std::make_unique<PloverParticleSystemPropertyBase<float>>(&ParticleSystem::simulationSpeed);
  }
  if (member == "ParticleSystem.StartColor") {
    return std::make_unique<PloverParticleSystemPropertyBase<engine::ParticleGradient>>(&ParticleSystem::startColor);
  }
  // Splits at the first dot: MaterialFloat._Cutoff gives MaterialFloat and _Cutoff. Without a dot
  // the whole text is the kind, and the min keeps substr from starting past the end, so the name
  // is empty.
  const std::string_view kind = member.substr(0, member.find('.')),
                         name = member.substr(std::min(kind.size() + 1, member.size()));
  // The name is only a view into member; the property's constructor copies it into a string of its
  // own.
  if (kind == "ShaderFloat") return std::make_unique<PloverShaderGlobalPropertyBase<float>>(name);
  if (kind == "ShaderColor") return std::make_unique<PloverShaderGlobalPropertyBase<engine::Color>>(name);
  if (kind == "ShaderVector") return std::make_unique<PloverShaderGlobalPropertyBase<engine::Vec4>>(name);
  if (kind == "MaterialFloat") return MakeMaterialProperty<float>(name, track, on);
  if (kind == "MaterialColor") return MakeMaterialProperty<engine::Color>(name, track, on);
  if (kind == "MaterialVector") return MakeMaterialProperty<engine::Vec4>(name, track, on);
  return nullptr;
}

}  // namespace sequencing

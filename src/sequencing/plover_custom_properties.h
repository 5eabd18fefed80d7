#pragma once
// Animated properties that drive their target by code of their own, not through the accessor table. Tracks name them
//
//   ParticleSystem.EmissionEnabled · ParticleSystem.SimulationSpeed · ParticleSystem.StartColor
//   ShaderFloat._Fog · ShaderColor._FogColor · ShaderVector._Curve      values that every shader sees; they need no target
//   MaterialFloat._Cutoff · MaterialColor._Color · MaterialVector._Tiling   of a renderer or an interface graphic
#include "engine/drawing/particle_system.h"
#include "sequencing/plover_animation_property.h"

namespace sequencing {

struct PloverTrackGroup;

// Null when the name is none of those. The target is still to be set.
std::unique_ptr<PloverAnimationPropertyComponentBase> MakeCustomProperty(std::string_view member, const PloverTrackGroup& track);

// One setting of a particle system.
template <class T>
class PloverParticleSystemPropertyBase : public PloverTriggeringPropertyBase<T, engine::Ref<engine::ParticleSystem>> {
 public:
  explicit PloverParticleSystemPropertyBase(T engine::ParticleSystem::*setting) : setting_(setting) {
    this->targetType = &engine::ClassOf<engine::ParticleSystem>();
  }
  T GetValue(engine::Object* target) override {
    const engine::ParticleSystem* system = System(target);
    return system ? system->*setting_ : ZeroValue<T>();
  }
  void SetValue(const T& value, engine::Object* target) override {
    if (engine::ParticleSystem* system = System(target)) system->*setting_ = value;
  }

 protected:
  bool IsCustomValid() const override { return System(this->m_TargetComponent.Get()) != nullptr; }
  std::tuple<engine::Ref<engine::ParticleSystem>> MoreArguments(engine::Object* target) override { return System(target); }

 private:
  static engine::ParticleSystem* System(engine::Object* target) {
    return static_cast<engine::ParticleSystem*>(FindTarget(target, engine::ClassOf<engine::ParticleSystem>()));
  }
  T engine::ParticleSystem::*setting_;
};

// Never read back: it counts as zero before it is written.
template <class T>
class PloverShaderGlobalPropertyBase : public PloverTriggeringPropertyBase<T, std::string> {
 public:
  explicit PloverShaderGlobalPropertyBase(std::string_view name) : m_TargetShaderProperty(name), m_TargetShaderPropertyId(name) {}
  T GetValue(engine::Object*) override { return ZeroValue<T>(); }
  void SetValue(const T& value, engine::Object*) override {
    if constexpr (std::is_same_v<T, float>) engine::ShaderGlobals::SetFloat(m_TargetShaderPropertyId, value);
    else if constexpr (std::is_same_v<T, engine::Color>) engine::ShaderGlobals::SetColor(m_TargetShaderPropertyId, value);
    else engine::ShaderGlobals::SetVector(m_TargetShaderPropertyId, value);
  }

 protected:
  bool IsCustomValid() const override { return true; }
  std::tuple<std::string> MoreArguments(engine::Object*) override { return m_TargetShaderProperty; }

 private:
  std::string m_TargetShaderProperty;
  engine::ShaderName m_TargetShaderPropertyId;
};

}  // namespace sequencing

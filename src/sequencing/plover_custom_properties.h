#pragma once
// Animated properties that drive their target by code of their own, not through the accessor table. Tracks name them
//
//   ParticleSystem.EmissionEnabled, ParticleSystem.SimulationSpeed, ParticleSystem.StartColor
//   MaterialFloat._Cutoff, MaterialColor._Color, MaterialVector._Tiling     of a renderer or an interface graphic
//   ShaderFloat._Fog, ShaderColor._FogColor, ShaderVector._Curve            for all shaders, without a target
#include "engine/drawing/material.h"
#include "engine/drawing/particle_system.h"
#include "sequencing/plover_animation_property.h"
#include "sequencing/plover_material_tracker.h"

namespace sequencing {

struct PloverTrackGroup;

// Null when the name is none of those. The target, on that object, is still to be set.
std::unique_ptr<PloverAnimationPropertyComponentBase> MakeCustomProperty(std::string_view member,
                                                                         const PloverTrackGroup& track,
                                                                         const engine::SceneObject& on);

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
  std::tuple<engine::Ref<engine::ParticleSystem>> MoreArguments(engine::Object* target) override {
    return System(target);
  }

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
  explicit PloverShaderGlobalPropertyBase(std::string_view name)
      : m_TargetShaderProperty(name), m_TargetShaderPropertyId(name) {
    this->targetType = &engine::ClassOf<engine::SceneObject>();  // any will do
  }
  T GetValue(engine::Object*) override { return ZeroValue<T>(); }
  void SetValue(const T& value, engine::Object*) override {
    if constexpr (std::is_same_v<T, float>)
      engine::ShaderGlobals::SetFloat(m_TargetShaderPropertyId, value);
    else if constexpr (std::is_same_v<T, engine::Color>)
      engine::ShaderGlobals::SetColor(m_TargetShaderPropertyId, value);
    else
      engine::ShaderGlobals::SetVector(m_TargetShaderPropertyId, value);
  }

 protected:
  bool IsCustomValid() const override { return true; }
  std::tuple<std::string> MoreArguments(engine::Object*) override { return m_TargetShaderProperty; }

 private:
  std::string m_TargetShaderProperty;
  engine::ShaderName m_TargetShaderPropertyId;
};

// One value of a material on a renderer or an interface graphic. It is written to copies of the object's own, unless
// the shared material is meant; afterwards the earlier materials may be put back.
template <class T>
class PloverMaterialPropertyBase : public PloverTriggeringPropertyBase<T, std::string> {
 public:
  explicit PloverMaterialPropertyBase(std::string_view name)
      : m_TargetMaterialProperty(name), m_TargetMaterialPropertyId(name) {}
  bool m_UseSharedMaterial = false;
  bool m_RestoreMaterialOnEnd = false;
  int m_TargetMaterialIndex = 0;  // of a renderer

  void Initialize(PloverSequence& sequence) override {
    PloverAnimationPropertyBase<T>::Initialize(sequence);
    sequence_ = &sequence;
    RegisterTargets();
  }
  void OnEnter() override {
    PloverAnimationPropertyBase<T>::OnEnter();
    entered_ = true;
    BeginModifications();
  }
  void OnExit() override {
    PloverAnimationPropertyBase<T>::OnExit();
    entered_ = false;
    EndModifications();
  }

  T GetValue(engine::Object* object) override {
    engine::Object* target = FindTarget(object, *this->targetType);
    if (!target) return ZeroValue<T>();
    const engine::Material& material = GetMaterial(*target);
    if constexpr (std::is_same_v<T, float>)
      return material.Float(m_TargetMaterialPropertyId);
    else if constexpr (std::is_same_v<T, engine::Color>)
      return material.GetColor(m_TargetMaterialPropertyId);
    else
      return material.Vector(m_TargetMaterialPropertyId);
  }
  void SetValue(const T& value, engine::Object* target) override {
    if (!target) return;
    engine::Material& material = GetMaterial(*target);
    if constexpr (std::is_same_v<T, float>)
      material.SetFloat(m_TargetMaterialPropertyId, value);
    else if constexpr (std::is_same_v<T, engine::Color>)
      material.SetColor(m_TargetMaterialPropertyId, value);
    else
      material.SetVector(m_TargetMaterialPropertyId, value);
  }

 protected:
  bool IsCustomValid() const override {
    engine::Object* target = this->m_TargetComponent.Get();
    return target && PloverMaterialTracker::MaterialOf(*target, m_TargetMaterialIndex, true);
  }
  std::tuple<std::string> MoreArguments(engine::Object*) override { return m_TargetMaterialProperty; }
  void OnSetTargets(size_t count) override {
    PloverAnimationPropertyBase<T>::OnSetTargets(count);
    if (!this->IsValid()) return;
    RegisterTargets();
    if (!entered_) return;
    EndModifications();
    BeginModifications();
  }

 private:
  bool ShouldRestoreMaterial() const { return m_RestoreMaterialOnEnd && !m_UseSharedMaterial; }
  void RegisterTargets() {
    if (!ShouldRestoreMaterial()) return;
    for (size_t i = 0; i < this->TargetCount(); ++i)
      if (this->Target(i)) PloverMaterialTracker::RegisterRenderer(*this->Target(i));
  }
  void BeginModifications() {
    if (!ShouldRestoreMaterial()) return;
    for (size_t i = 0; i < this->TargetCount(); ++i) {
      if (!this->Target(i)) continue;
      PloverMaterialTracker::BeginMaterialModification(*this->Target(i));
      begun_.emplace_back(this->Target(i));
    }
  }
  void EndModifications() {  // of those that were begun, whoever the targets are by now
    for (auto& target : std::exchange(begun_, {}))
      if (target) PloverMaterialTracker::EndMaterialModification(*target);
  }
  engine::Material& GetMaterial(engine::Object& target) {
    engine::Material* material = PloverMaterialTracker::MaterialOf(target, m_TargetMaterialIndex, m_UseSharedMaterial);
    if (!material)
      PloverAssert::IsTrue(false, "Material is null on {0}, sequence {1}", target.ToText(), sequence_->ToText());
    return *material;
  }

  std::string m_TargetMaterialProperty;
  engine::ShaderName m_TargetMaterialPropertyId;
  PloverSequence* sequence_ = nullptr;
  std::vector<engine::Ref<engine::Object>> begun_;
  bool entered_ = false;
};

}  // namespace sequencing

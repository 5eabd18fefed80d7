#pragma once
// What raccoons hold, in the attraction builder and on the track.
#include <string>

#include "engine/objects/component.h"

namespace engine {
class Material;
class ParticleSystem;
class Renderer;
}  // namespace engine
namespace sequencing {
class PloverSequence;
}

namespace game {

struct BuilderPerformanceSettings;

ENUM(PropHandleType, Undefined, CharacterRootJoint, CharacterAddonJoint)

// The particles that a prop gives off. Unused in this edition.
class BuilderPropEffectController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  virtual void OnSpawn(engine::SceneObject& parent, bool propEffectEnabled);
  virtual void OnDespawn();
  void PlayPropEffect();
  virtual void StopPropEffect();
  virtual void PlayPropEffectSequence(const std::string& /*bookmark*/) {}
  virtual void FreezeRotation() {}
  virtual void UnFreezeRotation() {}

 protected:
  engine::Ref<engine::SceneObject> PropEffectRoot;

 private:
  engine::Ref<engine::SceneObject> PropEffectParticleSystemPrefab;
  engine::Ref<engine::ParticleSystem> PropEffectParticleSystem;
  bool Reparent = true;  // the particles hang on the raccoon, and don't swing with the prop
};

// A stream that pours from a prop. While it is frozen it keeps its direction, however the raccoon moves. Unused in this
// edition.
class BuilderStreamPropEffectController : public BuilderPropEffectController {
 public:
  void Describe(engine::Fields&) override;
  void LateTick() override;
  void OnSpawn(engine::SceneObject& parent, bool propEffectEnabled) override;
  void StopPropEffect() override;
  void PlayPropEffectSequence(const std::string& bookmark) override;
  void FreezeRotation() override;
  void UnFreezeRotation() override;

 private:
  engine::Ref<engine::SceneObject> StreamMesh;
  engine::Ref<sequencing::PloverSequence> PropEffectSequence;
  bool RotationFrozen = false;
  engine::Quat InitialRotation = engine::kNoRotation;       // in the world, when it was frozen
  engine::Quat InitialLocalRotation = engine::kNoRotation;  // when it was spawned
  engine::Vec3 InitialLocalPosition{0};
};

class RaccoonPropController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void InitPropEffect(engine::SceneObject& parent, const BuilderPerformanceSettings& settings);
  // Null without one, and on devices that show none.
  BuilderPropEffectController* EnabledEffect() const { return PropEffectEnabled ? PropEffect.Get() : nullptr; }
  void SetPropMaterial(engine::Material* material);
  void SetColorValues(engine::Color light, engine::Color wrap);  // its material stays shared

 private:
  engine::Ref<engine::Renderer> MeshRenderer;
  engine::Ref<BuilderPropEffectController> PropEffect;
  bool PropEffectEnabled = false;
};

struct RaccoonPropData {
  engine::Ref<engine::SceneObject> Prop;                  // a template with a RaccoonPropController
  engine::Ref<engine::SceneObject> PropHandle;            // where a raccoon on the track holds it
  PropHandleType HandleType = PropHandleType::Undefined;  // where one in the builder does
  DESCRIBE(Prop, PropHandle, HandleType)
};

}  // namespace game

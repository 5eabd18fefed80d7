#pragma once
// The idle effects of the attraction builder: smoke over a wreck, sparkles over what is whole.
#include <vector>

#include "engine/objects/component.h"
#include "home/gallery_builder/builder_performance_settings.h"

namespace engine {
class ParticleSystem;
}
namespace sequencing {
class PloverSequence;
}

namespace game {

struct EffectHookData {
  float Delay = 0;  // seconds, for effects that want to wait
  DESCRIBE(Delay)
};

// On the root of such an effect. Unused in this edition.
class BuilderEffectHookController : public engine::Component {
 public:
  virtual void OnSpawn(bool /*lockedWorld*/, const EffectHookData&) {}
  virtual void OnDespawn() {}  // it may die down; its hook destroys it later
};

// Unused in this edition.
class GenericParticleBuilderEffect : public BuilderEffectHookController {
 public:
  void Describe(engine::Fields&) override;
  void OnSpawn(bool lockedWorld, const EffectHookData& data) override;
  void OnDespawn() override;

 protected:
  std::vector<engine::Ref<engine::ParticleSystem>> ParticleSystems;
};

// Unused in this edition.
class SmokeEffect : public GenericParticleBuilderEffect {
 public:
  void Describe(engine::Fields&) override;
  void OnSpawn(bool lockedWorld, const EffectHookData& data) override;
  void OnDespawn() override;

 private:
  engine::Ref<sequencing::PloverSequence> FadeSequence;
  int LockedWorldRenderQueue = 3000, UnlockedWorldRenderQueue = 3000;
};

// The place of an idle effect. It has its effect while its attraction is at one of its levels, but never in a locked
// world or on a slow device. Unused in this edition.
class BuilderEffectHook : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(bool lockedWorld, const BuilderPerformanceSettings& settings);
  void Deinit() { TryDespawnEffect(); }

  void SpawnEffectForLevel(int levelIndex);
  void SpawnEffect();              // whatever the level
  void OnUpgradeStart(int level);  // the one that is left
  void TrySpawnEffect();
  void TryDespawnEffect();

 private:
  bool IsAllowed() const { return PerformanceSettings.ShowIdleEffects && !LockedWorld; }
  bool IsWantedAt(int level) const;

  engine::Ref<engine::SceneObject> EffectPrefab;
  std::vector<int> LevelIndices;
  EffectHookData ExtraData;

  bool LockedWorld = false;
  BuilderPerformanceSettings PerformanceSettings;
  engine::Ref<BuilderEffectHookController> SpawnedEffect;
};

}  // namespace game

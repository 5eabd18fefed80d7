#pragma once
// Short effects of a run, from pools: dust of what breaks, puffs, sparks. Each goes back a second of run time after it
// began, so a paused run keeps them.
#include "engine/drawing/particle_system.h"
#include "runner/core/streaming/prefab_pool_manager.h"
#include "runner/effects/performance_manager.h"

namespace game {

ENUM(ParticleType, None, Destruction, DestructionWithCoins, CoinPickup, Teleport, CheckpointDestruction, LandingBlast,
     DisappearPuff, DisappearFeverMonster)

// The root of an effect's template. Its particle systems play when the manager says so, not by themselves.
class VFXPoolBase : public PoolPrefabBase {
 public:
  void OnInstantiate() override;
  std::vector<engine::Ref<engine::ParticleSystem>> ParticleSystems;  // all below
};

struct VfxConfig {
  engine::Ref<engine::SceneObject> VfxPrefab;  // with a VFXPoolBase
  ParticleType particleType = ParticleType::None;
  engine::Vec3 offset{0};                // from where it is asked for, in its parent's space
  Quality quality = Quality::Undefined;  // simpler pictures go without
  void Describe(engine::Fields&);
};

class VfxManager : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init();  // makes the pools, for each run anew
  // Under the parent, or the manager's own object.
  void Play(ParticleType type, engine::Vec3 position, float scale, engine::SceneObject* parent);
  void OnUpdate();                // each step of a run
  void CleanupDelayedDespawns();  // before the pools end

 private:
  static constexpr float VFX_LIFETIME = 1;  // seconds of run time
  struct SpawnedVFX {
    engine::Ref<VFXPoolBase> Object;
    float SpawnTime;
  };
  void DespawnFirst(size_t count);

  engine::Ref<game::PrefabPoolManager> prefabPoolManager;
  std::vector<VfxConfig> VfxConfiguration;
  std::vector<SpawnedVFX> spawnedFXs;  // the oldest first
};

}  // namespace game

#include "runner/effects/vfx_manager.h"

#include "engine/objects/scene_object.h"
#include "engine/platform/log.h"
#include "engine/text/format.h"
#include "runner/core/game_time.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

CLASS(VFXPoolBase);
CLASS(VfxManager);

void VFXPoolBase::OnInstantiate() {
  for (auto* system : Node().GetAllBelow<engine::ParticleSystem>()) ParticleSystems.push_back(*system);
  PoolPrefabBase::OnInstantiate();
}

void VfxConfig::Describe(engine::Fields& f) {
  f("VfxPrefab", VfxPrefab)("ParticleType", particleType)("Offset", offset)("Quality", quality);
}

void VfxManager::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("PrefabPoolManager", prefabPoolManager)("VfxConfiguration", VfxConfiguration);
}

void VfxManager::Init() {
  spawnedFXs.reserve(16);
  for (auto& config : VfxConfiguration) prefabPoolManager->CreatePool(*config.VfxPrefab->Get<VFXPoolBase>());
}

void VfxManager::Play(ParticleType type, Vec3 position, float scale, engine::SceneObject* parent) {
  if (type == ParticleType::None) return;
  auto config = std::ranges::find(VfxConfiguration, type, &VfxConfig::particleType);
  if (config == VfxConfiguration.end())
    return engine::LogError(engine::Format("VFX Config for type:{0} is null", engine::NameOf(type)));
  if (Main::Instance().performanceManager->DeviceQuality < config->quality) return;
  VFXPoolBase& effect = prefabPoolManager->Spawn(*config->VfxPrefab->Get<VFXPoolBase>());
  engine::SceneObject& node = effect.Node();
  node.SetParent(parent ? parent : &Node());
  node.SetPosition(position);
  node.SetLocalScale(Vec3(scale));
  node.SetLocalPosition(node.LocalPosition() + config->offset);
  for (auto& system : effect.ParticleSystems) system->Play(false);
  spawnedFXs.push_back({effect, GameTime::Time()});
}

void VfxManager::OnUpdate() {
  const float now = GameTime::Time();
  size_t old = 0;
  while (old < spawnedFXs.size() && now > spawnedFXs[old].SpawnTime + VFX_LIFETIME) ++old;
  DespawnFirst(old);
}

void VfxManager::CleanupDelayedDespawns() { DespawnFirst(spawnedFXs.size()); }

void VfxManager::DespawnFirst(size_t count) {
  for (size_t i = 0; i < count; ++i)
    if (auto& effect = spawnedFXs[i].Object) prefabPoolManager->Despawn(*effect);  // it may have ended with its parent
  spawnedFXs.erase(spawnedFXs.begin(), spawnedFXs.begin() + long(count));
}

}  // namespace game

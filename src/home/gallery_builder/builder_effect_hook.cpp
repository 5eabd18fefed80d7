#include "home/gallery_builder/builder_effect_hook.h"

#include "engine/drawing/material.h"
#include "engine/drawing/particle_system.h"
#include "engine/objects/scene_object.h"
#include "sequencing/plover_sequence.h"

namespace game {

CLASS(BuilderEffectHookController);
CLASS(GenericParticleBuilderEffect);
CLASS(SmokeEffect);
CLASS(BuilderEffectHook).MustBind();

void GenericParticleBuilderEffect::Describe(engine::Fields& f) {
  BuilderEffectHookController::Describe(f);
  f("ParticleSystems", ParticleSystems);
}

void GenericParticleBuilderEffect::OnSpawn(bool, const EffectHookData&) {
  for (const auto& particles : ParticleSystems) particles->Play();
}

void GenericParticleBuilderEffect::OnDespawn() {
  for (const auto& particles : ParticleSystems) particles->Stop();
}

void SmokeEffect::Describe(engine::Fields& f) {
  GenericParticleBuilderEffect::Describe(f);
  f("FadeSequence", FadeSequence)("LockedWorldRenderQueue", LockedWorldRenderQueue);
  f("UnlockedWorldRenderQueue", UnlockedWorldRenderQueue);
}

void SmokeEffect::OnSpawn(bool lockedWorld, const EffectHookData& data) {
  GenericParticleBuilderEffect::OnSpawn(lockedWorld, data);
  for (const auto& particles : ParticleSystems)
    particles->OwnMaterial()->SetRenderQueue(lockedWorld ? LockedWorldRenderQueue : UnlockedWorldRenderQueue);
}

void SmokeEffect::OnDespawn() {
  if (FadeSequence) FadeSequence->Play(true, false);
  GenericParticleBuilderEffect::OnDespawn();
}

void BuilderEffectHook::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("EffectPrefab", EffectPrefab)("LevelIndices", LevelIndices)("ExtraData", ExtraData);
}

void BuilderEffectHook::Init(bool lockedWorld, const BuilderPerformanceSettings& settings) {
  LockedWorld = lockedWorld;
  PerformanceSettings = settings;
}

bool BuilderEffectHook::IsWantedAt(int level) const { return std::ranges::count(LevelIndices, level) > 0; }

void BuilderEffectHook::SpawnEffectForLevel(int levelIndex) {
  if (!IsAllowed()) return;
  if (IsWantedAt(levelIndex))
    TrySpawnEffect();
  else
    TryDespawnEffect();
}

void BuilderEffectHook::SpawnEffect() {
  if (IsAllowed()) TrySpawnEffect();
}

void BuilderEffectHook::OnUpgradeStart(int level) {
  if (SpawnedEffect && !IsWantedAt(level + 1)) SpawnedEffect->OnDespawn();
}

void BuilderEffectHook::TrySpawnEffect() {
  if (SpawnedEffect) return;
  SpawnedEffect = engine::Instantiate(*EffectPrefab, &Node()).Get<BuilderEffectHookController>();
  SpawnedEffect->OnSpawn(LockedWorld, ExtraData);
}

void BuilderEffectHook::TryDespawnEffect() {
  if (SpawnedEffect) engine::Destroy(&SpawnedEffect->Node());
}

}  // namespace game

#include "runner/effects/projectile_config.h"

#include "engine/objects/world.h"
#include "runner/effects/particle_system_effect.h"
#include "sequencing/plover_sequence.h"

namespace game {

using engine::Vec3;

CLASS(BlastProjectile);
CLASS(ProjectilesConfiguration);

void BlastProjectile::Describe(engine::Fields& f) {
  Component::Describe(f);
  f.Optional("PloverSequence", ploverSequence).Optional("Effect", Effect);
}

void BlastProjectile::OnDestroy() {
  if (Effect) engine::Destroy(&Effect->Node());
}

void BlastProjectile::Enable(bool on) {
  Node().SetActive(on);
  if (Effect) Effect->Node().SetActive(on);
}

void BlastProjectile::TryPlayEffects(engine::SceneObject& parent) {
  if (Effect) Effect->Play(&parent);
}

void BlastProjectile::TryPlaySequenceBookmark(const char* bookmark) {
  if (ploverSequence && ploverSequence->BookmarkExists(bookmark)) ploverSequence->Play(bookmark, false);
}

void ProjectileConfig::Describe(engine::Fields& f) {
  f("ProjectileReference", ProjectileReference)("CurveZ", CurveZ)("CurveY", CurveY)("Offset", Offset);
  f("Speed", Speed)("Distance", Distance);
}

void ProjectileConfig::Init(engine::SceneObject& parent) {
  Projectile = engine::Instantiate(*ProjectileReference, &parent).Get<BlastProjectile>();
  if (Projectile->Effect) Projectile->Effect->Init();
  Reset();
}

void ProjectileConfig::DeInit() {
  if (Projectile) engine::Destroy(&Projectile->Node());
}

void ProjectileConfig::Reset() {
  Projectile->Node().SetPosition(Offset);
  StartPosition = Offset;
  Enable(false);
  FadedOut = false;
  Callback = {};
}

void ProjectileConfig::Enable(bool on) {
  Projectile->Enable(on);
  InProgress = on;
}

void ProjectileConfig::OffsetWorld(Vec3 offset) {
  Projectile->Node().SetPosition(Projectile->Node().Position() + offset);
  StartPosition += offset;
  EndPosition += offset;
}

void ProjectileConfig::FadeOut() {
  constexpr const char* EndBookmark = "End";
  Projectile->TryPlaySequenceBookmark(EndBookmark);
  FadedOut = true;
}

void ProjectilesConfiguration::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("ShockwaveBlast", ShockwaveBlast)("SuperjumpShockwaveBlast", SuperjumpShockwaveBlast)("Superjump", Superjump);
  f("SaveMeBlast", SaveMeBlast)("ShieldBlast", ShieldBlast)("SuperpowerBlast", SuperpowerBlast);
}

}  // namespace game

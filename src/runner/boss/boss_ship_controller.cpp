#include "runner/boss/boss_ship_controller.h"

#include "engine/clips/clip_animation.h"
#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"
#include "engine/objects/scene_object.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/effects/particle_system_component.h"
#include "runner/effects/performance_manager.h"
#include "shell/main.h"

namespace game {

CLASS(BossShipController).MustBind();
CLASS(BossShipBountyBoxController).MustBind();

namespace {

constexpr float kBrightestFlash = 0.8f;  // the hull's shape can still be seen

}  // namespace

void BossShipBountyBoxController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("RunnerPremiumMaterial", RunnerPremiumMaterial)("BuilderPremiumMaterial", BuilderPremiumMaterial);
  f("PremiumRenderer", PremiumRenderer);
}

void BossShipBountyBoxController::ToggleBuilderMaterial(bool inBuilder) {
  PremiumRenderer->SetSharedMaterial(inBuilder ? BuilderPremiumMaterial : RunnerPremiumMaterial);
}

void BossShipController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("ShipAnimation", ShipAnimation)("ShipRenderer", ShipRenderer)("m_AnchorMaps", m_AnchorMaps);
  f("HitEffectDuration", HitEffectDuration).Optional("HitEffect", HitEffect).Optional("m_CrazyEffects", m_CrazyEffects);
  f.Optional("FVX_List", FVX_List).Optional("ExtraParts", ExtraParts).Optional("CameraRoot", CameraRoot);
  f.Optional("BountyBox", BountyBox).Optional("ShadowRenderers", ShadowRenderers);
  f.Optional("ShadowMaterial", ShadowMaterial).Optional("PanelShadowMaterial", PanelShadowMaterial);
}

void BossShipController::OnAwake() {
  EnableCustomShadow(Main::Instance().performanceManager->DeviceQuality, nullptr, true);
}

// --- hits and effects ---

void BossShipController::PlayBodyHitEffect() {
  BodyHitEffectTimer = 0;
  if (!HitEffect) return;
  HitEffect->SetActive(false);  // from its start
  HitEffect->SetActive(true);
}

void BossShipController::OnUpdate(float deltaTime) {
  if (!IsFlashing()) return;
  BodyHitEffectTimer = HitEffectDuration > 0 ? engine::Clamp01(BodyHitEffectTimer + deltaTime / HitEffectDuration) : 1;
  // In a material of its own: the next ship doesn't come white when the run is given up just now.
  ShipRenderer->OwnMaterial()->SetFloat("_FlashMult", kBrightestFlash * (1 - BodyHitEffectTimer * BodyHitEffectTimer));
}

void BossShipController::PlayCrazyEffects() {
  if (m_CrazyEffects) m_CrazyEffects->Play();
}

void BossShipController::StopCrazyEffects() {
  if (m_CrazyEffects) m_CrazyEffects->Stop();
}

void BossShipController::SetEffect(int index, bool on) {
  if (index >= 0 && size_t(index) < FVX_List.size()) FVX_List[size_t(index)]->SetActive(on);
}

// --- the ship's own camera ---

void BossShipController::ShowExtraParts(float blendStart, float animationEnd, bool /*followCurve*/) {
  if (!ExtraParts) return;
  ExtraParts->SetActive(true);
  Camera().SetCharacter(&Node(), CameraRoot.Get(), ChosenFigure()->AnimationCameraAttribute.Get());
  Camera().SetAnimatedCameraMode(blendStart, animationEnd, {.clamped = false});
}

void BossShipController::HideExtraParts() {
  if (!ExtraParts) return;
  ExtraParts->SetActive(false);
  const FCCharacterController& hero = *ChosenFigure();
  Camera().SetCharacter(hero.BodyJoint.Get(), hero.AnimationCameraTransform.Get(), hero.AnimationCameraAttribute.Get());
  Camera().SetNormalCameraAfterBlend(0);
}

// --- materials ---

void BossShipController::SetBountyBoxVisible(bool visible) {
  if (BountyBox) BountyBox->Node().SetActive(visible);
}

void BossShipController::ToggleBuilderMaterials(bool inBuilder) {
  engine::Material& hull = *ShipRenderer->SharedMaterial();
  hull.SetKeyword("_BUILDER_ON", inBuilder);
  hull.SetKeyword("_IGNOREFOG_ON", !inBuilder);
  if (BountyBox) BountyBox->ToggleBuilderMaterial(inBuilder);
}

void BossShipController::EnableCustomShadow(Quality quality, engine::Material* material, bool force) {
  const bool wanted = quality > Quality::Low;
  if (!force && wanted == IsShadowEnabled) return;
  DisableShadow();
  IsShadowEnabled = wanted;
  if (!wanted) return;
  const engine::Ref<engine::Material> shadow = material ? material : ShadowMaterial.Get();
  for (auto& renderer : ShadowRenderers)
    renderer->SetSharedMaterials({renderer->SharedMaterial(), shadow, shadow, PanelShadowMaterial});
}

void BossShipController::DisableShadow() {
  for (auto& renderer : ShadowRenderers) renderer->SetSharedMaterials({renderer->SharedMaterial()});
  IsShadowEnabled = false;
}

// --- anchors ---

engine::SceneObject* BossShipController::GetAnchor(ActorAnchorType type) const {
  return FindAnchor(m_AnchorMaps, type);
}

engine::Vec3 BossShipController::GetAnchorPosition(ActorAnchorType type) const {
  const engine::SceneObject* anchor = GetAnchor(type);
  return (anchor ? *anchor : Node()).Position();
}

}  // namespace game

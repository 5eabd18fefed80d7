#pragma once
#include "engine/objects/component.h"
#include "runner/powers/weapons/anchor_map.h"

namespace engine {
class ClipAnimation;
class Material;
class Renderer;
}  // namespace engine

namespace game {

class ParticleSystemComponent;
enum class Quality : int;

// The box that a ship carries; the builder lights it differently from a run. Unused in this edition.
class BossShipBountyBoxController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void ToggleBuilderMaterial(bool inBuilder);

 private:
  engine::Ref<engine::Material> RunnerPremiumMaterial, BuilderPremiumMaterial;
  engine::Ref<engine::Renderer> PremiumRenderer;
};

// What the player sees of a boss: the ship, its flash when it is hit, its effects and shadows, and the points that
// weapons aim at. BossCharacterManager makes and steps it. All but hull and clips may be missing.
class BossShipController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake();
  void OnUpdate(float deltaTime);

  void PlayBodyHitEffect();
  bool IsFlashing() const { return BodyHitEffectTimer < 1; }
  void PlayCrazyEffects();
  void StopCrazyEffects();
  void ShowBossFVX(int index) { SetEffect(index, true); }
  void HideBossFVX(int index) { SetEffect(index, false); }
  // The run's camera follows the ship's own, and blends back between the two times (seconds).
  void ShowExtraParts(float blendStart, float animationEnd, bool followCurve);
  void HideExtraParts();
  void SetBountyBoxVisible(bool visible);
  void ToggleBuilderMaterials(bool inBuilder);
  void EnableCustomShadow(Quality quality, engine::Material* material, bool force);  // its own material for null
  void DisableShadow();

  engine::SceneObject* GetAnchor(ActorAnchorType type) const;
  engine::Vec3 GetAnchorPosition(ActorAnchorType type) const;  // the ship's own without that anchor

  engine::Ref<engine::ClipAnimation> ShipAnimation;

 private:
  void SetEffect(int index, bool on);

  engine::Ref<engine::Renderer> ShipRenderer;
  engine::Ref<engine::SceneObject> HitEffect, ExtraParts, CameraRoot;
  engine::Ref<ParticleSystemComponent> m_CrazyEffects;
  std::vector<engine::Ref<engine::SceneObject>> FVX_List;  // its clips switch them by number
  std::vector<AnchorMap> m_AnchorMaps;
  engine::Ref<BossShipBountyBoxController> BountyBox;
  std::vector<engine::Ref<engine::Renderer>> ShadowRenderers;
  engine::Ref<engine::Material> ShadowMaterial, PanelShadowMaterial;
  float HitEffectDuration = 0.25f;  // seconds
  float BodyHitEffectTimer = 1;     // the share of it that is over
  bool IsShadowEnabled = false;
};

}  // namespace game

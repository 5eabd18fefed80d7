#include "runner/character/tunnel_controller.h"

#include "characters/skins/character_skin_group.h"
#include "engine/drawing/material.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/drawing/particle_system.h"
#include "engine/objects/scene_object.h"
#include "runner/effects/performance_manager.h"
#include "sequencing/plover_sequence.h"
#include "shell/main.h"

namespace game {

CLASS(TunnelController).MustBind();

void TunnelController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("TunnelParent", TunnelParent)("SuperpowerTunnelRenderer", SuperpowerTunnelRenderer);
  f("SuperpowerFlareRenderer", SuperpowerFlareRenderer)("PortalFlareRenderer", PortalFlareRenderer);
  f("TunnelSuperpowerSequence", TunnelSuperpowerSequence)("SuperspeedSequence", SuperspeedSequence);
  f("TunnelPortalSequence", TunnelPortalSequence)("TunnelGadgetSequence", TunnelGadgetSequence);
  f("SpeedVignette", SpeedVignette)("WindEffect", WindEffect)("FX_GadgetBackground", FX_GadgetBackground);
  f("PortalStartBookmark", PortalStartBookmark);
}

void TunnelController::Init(int, CharacterSkinGroup* skin) {
  characterSkinGroup = skin;
  TunnelParent->SetActive(false);
  TunnelPortalSequence->e_OnEndDelegate.Add(this, &TunnelController::OnTunnelPortalEnd);
  if (skin) SetSuperpowerTunnelBackground();
  auto& performance = Main::Instance().performanceManager;
  if (!performance || !performance->UseLowQuality()) return;
  SuperpowerFlareRenderer->SetEnabled(false);
  PortalFlareRenderer->SetEnabled(false);
}

void TunnelController::Enable(TunnelType type, engine::Delegate<void()> onPortalEnd) {
  if (onPortalEnd) TunnelBlankScreenAction = std::move(onPortalEnd);
  inPortal_ = false;
  TunnelSuperpowerSequence->Node().SetActive(type == TunnelType::Superpower);  // it plays when it is shown
  TunnelPortalSequence->Node().SetActive(type == TunnelType::Portal);
  FX_GadgetBackground->SetActive(type == TunnelType::Gadget);
  TunnelParent->SetActive(type != TunnelType::None);
  if (type == TunnelType::Gadget) TunnelGadgetSequence->Play("Jetbike", false);
  if (type == TunnelType::Portal) TunnelPortalSequence->Play(PortalStartBookmark, false);
  inPortal_ = type == TunnelType::Portal;
}

void TunnelController::OnTunnelPortalEnd(sequencing::PloverSequence& portal) {
  if (!std::exchange(inPortal_, false)) return;  // "End" has an end too
  if (const auto action = std::exchange(TunnelBlankScreenAction, {})) action();
  portal.Play("End", false);
}

void TunnelController::EnableSuperspeedTunnel(bool enable, bool overrideFieldOfView, float fieldOfView, bool enhanced) {
  constexpr float kHalfHeight = 1.3f;  // of the vignette
  if (enable) {
    if (overrideFieldOfView)
      SpeedVignette->SetLocalPosition({0, 0, kHalfHeight / std::tan(fieldOfView / 2 * engine::kDegreesToRadians)});
    else if (characterSkinGroup)
      SuperspeedSequence->Play(engine::NameOf(characterSkinGroup->CharacterType), true);
    SuperspeedSequence->Play(enhanced ? "Enhance" : "Normal", true);
  }
  SuperspeedSequence->Play(enable ? "Show" : "Hide", false);
}

void TunnelController::EnhanceSuperspeedTunnel(bool enhanced) {
  SuperspeedSequence->Play(enhanced ? "Enhance" : "Normal", false);
}

void TunnelController::EnableWindEffect(bool on) { on ? WindEffect->Play() : WindEffect->Stop(); }

void TunnelController::SetSuperpowerTunnelBackground() {
  engine::Material& material = *SuperpowerTunnelRenderer->OwnMaterial();
  material.SetColor("_Tex0Color0", characterSkinGroup->ColorLight);
  material.SetColor("_Tex0Color1", characterSkinGroup->ColorMiddle);
  material.SetColor("_Tex0Color2", characterSkinGroup->ColorDark);
}

}  // namespace game

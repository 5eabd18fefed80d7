/*
 * Switches a renderer between the solid and the hologram look through its material. The light and
 * the flare are not touched here; the owner colours them with LightColor.
 */
#include "runner/powers/gadgets/hologram.h"

#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"

namespace game {

void HologramLook::Describe(engine::Fields& f) {
  f.Optional("HologramLight", HologramLight).Optional("HologramFlare", HologramFlare);
  f("RimColorAvailable", RimColorAvailable)("RimColorUnavailable", RimColorUnavailable);
  f("HologramLightColorAvailable", HologramLightColorAvailable);
  f("HologramLightColorUnavailable", HologramLightColorUnavailable);
}

void HologramLook::ShowOn(engine::Renderer& body, bool hologram) const {
  static const engine::ShaderName keyword("_HOLOGRAM_ON"), share("_ItemALL"), rim("_RimColor");
  // Working on the renderer's own material keeps the change from other objects that share the
  // asset.
  engine::Material& material = *body.OwnMaterial();
  material.SetKeyword(keyword, hologram);
  material.SetFloat(share, hologram ? 0.8f : 0);
  material.SetColor(rim, hologram ? RimColorUnavailable : RimColorAvailable);
}

}  // namespace game

#pragma once

#include "engine/content/describe.h"
#include "engine/geometry/math.h"

namespace engine {
class Renderer;
}

namespace game {

// The look of a gadget on the track and on its screen: solid when the player has it, else a hologram.
struct HologramLook {
  void Describe(engine::Fields&);  // its members stand among its owner's
  void ShowOn(engine::Renderer& body, bool hologram) const;
  engine::Color LightColor(bool hologram) const {
    return hologram ? HologramLightColorUnavailable : HologramLightColorAvailable;
  }

  engine::Ref<engine::Renderer> HologramLight, HologramFlare;  // the cone that it stands in, and a glow; both optional
  engine::Color RimColorAvailable = engine::kWhite, RimColorUnavailable = engine::kWhite;
  engine::Color HologramLightColorAvailable = engine::kWhite, HologramLightColorUnavailable = engine::kWhite;
};

}  // namespace game

#include "runner/effects/environment_config.h"

#include "engine/drawing/material.h"
#include "engine/objects/scene_object.h"

namespace game {

void HorizonElement::Describe(engine::Fields& f) {
  f("HorizonPrefab", HorizonPrefab)("SkyMaterial", SkyMaterial)("ElementOffset", ElementOffset)("HighQuality",
                                                                                                HighQuality);
}

}  // namespace game

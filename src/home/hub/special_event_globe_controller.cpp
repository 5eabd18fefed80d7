#include "home/hub/special_event_globe_controller.h"

#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"
#include "engine/objects/scene_object.h"

namespace game {

CLASS(SpecialEventGlobeController).MustBind();

void SpecialEventGlobeController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("GlobeActive", GlobeActive)("GlobeInactive", GlobeInactive)("ContinentsActive", ContinentsActive);
  f("ContinentsInactive", ContinentsInactive)("GlobeRenderer", GlobeRenderer)("ContinentsRenderer", ContinentsRenderer);
  f("GlobeToRotate", GlobeToRotate)("GlobeSparkle", GlobeSparkle);
  f("RotateVector", RotateVector)("RotateVectorStart", RotateVectorStart);
}

void SpecialEventGlobeController::ToggleGlobe(bool enabled) {
  GlobeRenderer->SetSharedMaterial(enabled ? GlobeActive : GlobeInactive);
  ContinentsRenderer->SetSharedMaterial(enabled ? ContinentsActive : ContinentsInactive);
  if (!enabled) GlobeToRotate->SetLocalEuler(RotateVectorStart);
  GlobeSparkle->SetActive(enabled);
  GlobeEnabled = enabled;
}

void SpecialEventGlobeController::OnUpdate() {
  if (GlobeEnabled)
    GlobeToRotate->SetLocalRotation(GlobeToRotate->LocalRotation() * engine::EulerRotation(RotateVector));
}

}  // namespace game

/*
 * Lights one of two indicators, or neither, from the direction the vehicle's node faces, and
 * switches them again when that direction changes.
 */
#include "runner/track/obstacles/turning_indicator_component.h"

#include "engine/drawing/mesh_renderer.h"
#include "engine/objects/scene_object.h"

namespace game {

CLASS(TurningIndicatorComponent);

void TurningIndicatorComponent::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("LeftIndicator", LeftIndicator)("RightIndicator", RightIndicator);
}

void TurningIndicatorComponent::Init() {
  TryEnableIndicators(engine::AngleBetween(engine::LookRotation(Node().Forward()), engine::kNoRotation));
}

void TurningIndicatorComponent::TryEnableIndicators(float angle) {
  // An angle of 90 lights the left one and 270 the right; at exactly 0 or 180 both are dark.
  LeftIndicator->SetEnabled(angle > 0 && angle < 180);
  RightIndicator->SetEnabled(angle > 180 && angle < 360);
  PreviousYRotation = angle;
}

void TurningIndicatorComponent::OnUpdate() {
  const float yaw = engine::EulerAngles(Node().Rotation()).y;
  if (yaw != PreviousYRotation) TryEnableIndicators(yaw);
}

}  // namespace game

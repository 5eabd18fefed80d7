/*
 * Recolours the texts below a node as its toggle goes on and off, with StartUp hooking up the
 * listener.
 */
#include "shell/text/toggle_color.h"

#include "engine/interface/button.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"

namespace game {

CLASS(ToggleColor);

void ToggleColor::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("SelectColor", SelectColor)("HideColor", HideColor);
}

void ToggleColor::StartUp() {
  auto* toggle = Get<engine::Toggle>();
  if (!toggle) return;
  toggle->OnValueChanged.Add(this, &ToggleColor::SetToggleTextColor);
  // The listener hears only later changes, so the state that the toggle starts in is painted here.
  SetToggleTextColor(toggle->IsOn());
}

void ToggleColor::SetToggleTextColor(bool isOn) {
  for (auto* text : Node().GetAllBelow<engine::Text>()) text->SetColor(isOn ? SelectColor : HideColor);
}

}  // namespace game

#include "engine/interface/button.h"

#include "engine/objects/scene_object.h"
#include "engine/platform/log.h"

namespace engine {

CLASS(Button).Call("Click", &Button::Click);
CLASS(Toggle).Call("SetIsOn", &Toggle::SetIsOn);
CLASS(ToggleGroup);

void ListedCall::Describe(Fields& f) { f("Target", Target)("Operation", Operation)("Arguments", Arguments); }

void ListedCall::Do() const {
  if (!Target) return;
  for (Component* component : Target->Components()) {
    const engine::Operation* found = component->Class().FindCall(Operation, Arguments.size());
    if (found) return void(found->call(*component, Arguments));
  }
  LogError(Target->Path() + " has no operation " + Operation + " with " + std::to_string(Arguments.size()) +
           " arguments.");
}

void Button::Describe(Fields& f) {
  Selectable::Describe(f);
  f("Click", calls_);
}

void Button::Click() {
  if (!CanBeUsed()) return;
  Ref<Button> alive(this);
  OnClick();
  for (size_t i = 0; alive && i < calls_.size(); ++i) calls_[i].Do();
}

// --- toggles ---

void Toggle::Describe(Fields& f) {
  Selectable::Describe(f);
  f("IsOn", isOn_)("Group", group_)("On", on_)("Off", off_);
}

void Toggle::OnEnable() {
  Selectable::OnEnable();
  Ref<ToggleGroup> group = std::exchange(group_, nullptr);
  SetGroup(group ? group : Ref<ToggleGroup>(Node().GetAbove<ToggleGroup>()));
  ShowValue();
}
void Toggle::OnDisable() {
  Selectable::OnDisable();
  if (group_) std::erase(group_->toggles_, Ref<Toggle>(this));
}

void Toggle::SetGroup(Ref<ToggleGroup> group) {
  if (group_) std::erase(group_->toggles_, Ref<Toggle>(this));
  group_ = group;
  if (!group_ || !Running()) return;
  group_->toggles_.push_back(this);
  if (isOn_) SetIsOn(true);
}

void Toggle::Click() {
  if (CanBeUsed()) SetIsOn(!isOn_);
}

void Toggle::SetIsOn(bool on) {
  bool grouped = group_ && Running();
  if (grouped && !on && isOn_ && !group_->AllowsNone() && !group_->ChosenBut(this)) return;  // one stays on
  bool changed = std::exchange(isOn_, on) != on;
  if (grouped && on) {
    for (auto& other : std::vector(group_->toggles_))
      if (other && other != this) other->SetIsOn(false);
  }
  if (!changed) return;
  ShowValue();
  OnValueChanged(isOn_);
}

void Toggle::ShowValue() {
  if (on_) on_->SetActive(isOn_);
  if (off_) off_->SetActive(!isOn_);
}

void ToggleGroup::Describe(Fields& f) {
  Component::Describe(f);
  f("AllowsNone", allowsNone_);
}

Toggle* ToggleGroup::ChosenBut(const Toggle* one) const {
  for (auto& toggle : toggles_)
    if (toggle && toggle != one && toggle->IsOn()) return toggle.Get();
  return nullptr;
}

}  // namespace engine

#include "engine/interface/selectable.h"

#include "engine/interface/canvas.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"

namespace engine {

CLASS(Selectable);

namespace {

constexpr float kPressSeconds = 0.08f, kReleaseSeconds = 0.12f;

float Overshoot(float t) {  // goes a little past 1 and comes back
  constexpr float kMuch = 1.7f;
  t -= 1;
  return 1 + t * t * ((kMuch + 1) * t + kMuch);
}

}  // namespace

Selectable::Selectable() {
  constexpr Color kInk{0.169f, 0.133f, 0.314f, 1};
  pressedTint_ = Lerp(kWhite, kInk, 0.14f);
  disabledLabel_ = {0.29f, 0.259f, 0.439f, 1};
}

void Selectable::Describe(Fields& f) {
  Component::Describe(f);
  f("Interactable", interactable_)("Target", target_)("Label", label_)("Icon", icon_)("Face", face_);
  f("PressedSprite", pressedSprite_)("DisabledSprite", disabledSprite_);
  f("HighlightedTint", highlightedTint_)("PressedTint", pressedTint_)("DisabledTint", disabledTint_)("DisabledLabel",
                                                                                                     disabledLabel_);
  f("PressMove", pressMove_)("Costs", costs_)("IgnoresSwipes", ignoresSwipes_);
}

void Selectable::StartUp() {
  if (Graphic* target = Target()) target->SetTakesTouches(true);
}
void Selectable::OnEnable() { ShowState(true); }
void Selectable::OnDisable() {
  pressed_ = hovered_ = false;
  Look(0);
}

Graphic* Selectable::Target() const { return target_ ? target_.Get() : Get<Graphic>(); }

void Selectable::SetInteractable(bool interactable) {
  if (std::exchange(interactable_, interactable) != interactable) ShowState(false);
}

bool Selectable::CanBeUsed() const { return interactable_ && Running() && CanvasGroup::AllowsUse(Node()); }

void Selectable::RefreshBelow(const SceneObject& node) {
  for (Component* component : node.Components()) {
    if (component->Running() && component->Class().IsA(ClassOf<Selectable>()))
      static_cast<Selectable*>(component)->ShowState(false);
  }
  for (SceneObject* child : node.Children())
    if (child->Active()) RefreshBelow(*child);
}

void Selectable::Select() {
  if (EventSystem* system = EventSystem::Current()) system->Select(&Node());
}
bool Selectable::Selected() const {
  EventSystem* system = EventSystem::Current();
  return system && system->Selected() == &Node();
}

ControlState Selectable::State() const {
  if (!CanBeUsed()) return ControlState::Disabled;
  if (pressed_ && hovered_) return ControlState::Pressed;
  return hovered_ ? ControlState::Highlighted : ControlState::Normal;
}

void Selectable::ClearState() {
  pressed_ = hovered_ = false;
  ShowState(true);
}

void Selectable::OnPointerEnter(PointerEvent&) {
  hovered_ = true;
  ShowState(false);
}
void Selectable::OnPointerExit(PointerEvent&) {
  hovered_ = false;
  ShowState(false);
}
void Selectable::OnPointerDown(PointerEvent&) {
  if (!CanBeUsed()) return;
  pressed_ = true;
  Select();
  ShowState(false);
}
void Selectable::OnPointerUp(PointerEvent&) {
  pressed_ = false;
  ShowState(false);
}
void Selectable::OnPointerCancel(PointerEvent&) {
  pressed_ = false;
  ShowState(false);
}

// --- the look ---

void Selectable::ShowState(bool atOnce) {
  if (!Running()) return;
  ControlState state = State();
  bool pressed = state == ControlState::Pressed, disabled = state == ControlState::Disabled;
  if (auto* image = dynamic_cast<Image*>(Target())) {
    image->SetOverrideSprite(pressed ? pressedSprite_ : disabled ? disabledSprite_ : nullptr);
  }
  if (label_) label_->SetTint(disabled ? Graphic::Tint{disabledLabel_, true} : Graphic::Tint{});
  if (icon_) icon_->SetTint({disabled ? Color{1, 1, 1, 0.5f} : kWhite});
  from_ = look_;
  since_ = 0;
  moving_ = !atOnce && from_ != float(pressed);
  if (!moving_) Look(float(pressed));
  SetResting(!moving_ && !NeedsTicks());
}

void Selectable::FrameTick() {
  if (!moving_) return;
  bool pressed = State() == ControlState::Pressed;
  since_ += Time::UnscaledDelta();
  float t = std::min(since_ / (pressed ? kPressSeconds : kReleaseSeconds), 1.0f);
  Look(glm::mix(from_, float(pressed), pressed ? t : Overshoot(t)));
  moving_ = t < 1;
  SetResting(!moving_ && !NeedsTicks());
}

void Selectable::Look(float press) {
  look_ = press;
  ControlState state = Running() ? State() : ControlState::Normal;
  Color rest = state == ControlState::Disabled      ? disabledTint_
               : state == ControlState::Highlighted ? highlightedTint_
                                                    : kWhite;
  if (Graphic* target = Target()) target->SetTint({Lerp(rest, pressedTint_, press)});
  if (!face_) return;
  Vec2 offset = pressMove_ * press;
  face_->SetAnchoredPosition(face_->AnchoredPosition() + offset - faceOffset_);
  faceOffset_ = offset;
}

}  // namespace engine

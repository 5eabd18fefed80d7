#include "engine/interface/slider.h"

#include "engine/drawing/camera.h"
#include "engine/interface/canvas.h"
#include "engine/objects/scene_object.h"

namespace engine {

CLASS(Slider);

void Slider::Describe(Fields& f) {
  Selectable::Describe(f);
  f("Min", min_)("Max", max_)("Value", value_)("WholeNumbers", wholeNumbers_)("Direction", direction_)("Fill", fill_)(
      "Handle", handle_);
}

void Slider::StartUp() {
  Selectable::StartUp();
  ShowValue();
}
void Slider::OnEnable() {
  Selectable::OnEnable();
  ShowValue();
}

void Slider::SetRange(float min, float max) {
  if (min == min_ && max == max_) return;
  min_ = min;
  max_ = max;
  SetValue(value_);
  ShowValue();
}

void Slider::SetWholeNumbers(bool whole) {
  wholeNumbers_ = whole;
  SetValue(value_);
}

void Slider::SetValue(float value) {
  value = std::clamp(value, std::min(min_, max_), std::max(min_, max_));
  if (wholeNumbers_) value = std::round(value);
  if (std::exchange(value_, value) == value) return;
  ShowValue();
  OnValueChanged(value_);
}

void Slider::ShowValue() {
  bool upright = direction_ >= SliderDirection::BottomToTop;
  bool back = direction_ == SliderDirection::RightToLeft || direction_ == SliderDirection::TopToBottom;
  float at = back ? 1 - NormalizedValue() : NormalizedValue();
  int a = upright ? 1 : 0;
  if (fill_) {
    Vec2 min(0), max(1);
    (back ? min : max)[a] = at;
    fill_->SetAnchors(min, max);
  }
  if (handle_) {
    Vec2 min = handle_->AnchorMin(), max = handle_->AnchorMax();
    min[a] = max[a] = at;
    handle_->SetAnchors(min, max);
  }
}

void Slider::OnPointerDown(PointerEvent& event) {
  Selectable::OnPointerDown(event);
  if (!Pressed()) return;
  grip_ = Vec2(0);
  bool onHandle = handle_ && ContainsScreenPoint(*handle_, event.position, event.camera.Get());
  if (onHandle)
    grip_ = ScreenToLocal(handle_->Node(), event.position, event.camera.Get()).value_or(Vec2(0)) -
            Vec2(handle_->LocalRect().Center());
  else
    MoveTo(event);
}

void Slider::OnDrag(PointerEvent& event) {
  if (CanBeUsed()) MoveTo(event);
}

void Slider::MoveTo(PointerEvent& event) {
  UiRect* moving = handle_ ? handle_.Get() : fill_.Get();
  SceneObject* track = moving ? moving->Node().Parent() : nullptr;
  auto* area = track ? track->Get<UiRect>() : nullptr;
  if (!area) return;
  std::optional<Vec2> point = ScreenToLocal(*track, event.position, event.camera.Get());
  if (!point) return;
  Rect line = area->LocalRect();
  Vec2 part = (*point - grip_ - Vec2(line.x, line.y)) / Vec2(line.width, line.height);
  bool upright = direction_ >= SliderDirection::BottomToTop;
  bool back = direction_ == SliderDirection::RightToLeft || direction_ == SliderDirection::TopToBottom;
  float at = Clamp01(upright ? part.y : part.x);
  SetNormalizedValue(back ? 1 - at : at);
}

}  // namespace engine

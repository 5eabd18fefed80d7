#pragma once
// A value that the player drags along a line. The Fill reaches from the beginning to the value, the Handle stands at
// it; both are up to date as soon as the value is set. Without touches (Interactable off) it is a progress bar.
#include "engine/interface/layout_group.h"
#include "engine/interface/selectable.h"

namespace engine {

ENUM(SliderDirection, LeftToRight, RightToLeft, BottomToTop, TopToBottom)

class Slider : public Selectable, public IPointerDrag {
 public:
  void Describe(Fields&) override;
  void StartUp() override;
  void OnEnable() override;

  float Min() const { return min_; }
  float Max() const { return max_; }
  void SetRange(float min, float max);
  void SetWholeNumbers(bool whole);
  float Value() const { return value_; }
  virtual void SetValue(float value);  // kept within the range; tells the listeners when it changes
  float NormalizedValue() const { return InverseLerp(min_, max_, value_); }
  void SetNormalizedValue(float value) { SetValue(min_ + (max_ - min_) * value); }
  UiRect* HandleRect() const { return handle_.Get(); }
  engine::Event<float> OnValueChanged;

  void OnPointerDown(PointerEvent&) override;
  void OnDrag(PointerEvent&) override;

 private:
  void ShowValue();
  void MoveTo(PointerEvent& event);
  float min_ = 0, max_ = 1, value_ = 0;
  bool wholeNumbers_ = false;
  SliderDirection direction_ = SliderDirection::LeftToRight;
  Ref<UiRect> fill_, handle_;
  Vec2 grip_{0};  // where the finger holds the handle
};

}  // namespace engine

#pragma once
// Content that is larger than its window and follows the finger. The window is the Viewport, or the node itself; give
// it a RectMask, and a graphic so that there is something to touch between the content's own.
#include "engine/interface/selectable.h"
#include "engine/interface/ui_rect.h"

namespace engine {

class Scrollbar;

ENUM(ScrollMovement, Unrestricted, Elastic, Clamped)  // what happens at the content's edges

class ScrollRect : public Component, public IPointerDrag, public IPointerScroll {
 public:
  void Describe(Fields&) override;
  void OnEnable() override;
  void OnDisable() override;
  void LateTick() override;  // moves on, and tells the listeners when the content or the window changed

  UiRect* Content() const { return content_.Get(); }
  UiRect& Viewport() const;
  bool Horizontal() const { return horizontal_; }
  bool Vertical() const { return vertical_; }
  void SetAxes(bool horizontal, bool vertical);
  ScrollMovement Movement() const { return movement_; }
  void SetMovement(ScrollMovement movement) { movement_ = movement; }
  void SetWheelStep(float units) { wheelStep_ = units; }  // 0: the wheel does nothing
  void SetBar(Axis axis, Ref<Scrollbar> bar);

  Vec2 Velocity() const { return velocity_; }  // of the content, units a second
  void SetVelocity(Vec2 velocity) { velocity_ = velocity; }
  virtual void StopMovement() { velocity_ = Vec2(0); }
  bool Dragging() const { return dragging_; }
  // Which part is seen: 0 at the left and lower end, 1 at the right and upper one.
  Vec2 NormalizedPosition();
  void SetNormalizedPosition(Vec2 position);
  void SetNormalizedPosition(Axis axis, float position);
  engine::Event<Vec2> OnValueChanged;  // with the normalised position

  void OnPotentialDrag(PointerEvent&) override;
  void OnBeginDrag(PointerEvent&) override;
  void OnDrag(PointerEvent&) override;
  void OnEndDrag(PointerEvent&) override;
  void OnScroll(PointerEvent&) override;

 protected:
  virtual void SetContentPosition(Vec2 position);  // anchored; the axes that don't scroll stay

 private:
  void UpdateBounds();
  Vec2 Overshoot(Vec2 move) const;  // the way back inside after such a move
  void Glide(float seconds);
  void UpdateScrollbars();
  void ListenToBars(bool listen);
  void HorizontalBarMoved(float value);
  void VerticalBarMoved(float value);
  Ref<UiRect> content_, viewport_;
  Ref<Scrollbar> horizontalBar_, verticalBar_;
  bool horizontal_ = false, vertical_ = true, inertia_ = true;
  ScrollMovement movement_ = ScrollMovement::Elastic;
  float elasticity_ = 0.1f;      // seconds to spring back
  float deceleration_ = 0.135f;  // what is left of the speed after a second
  float wheelStep_ = 120;

  Vec2 velocity_{0};
  Rect view_;    // the window
  Rect bounds_;  // the content in the window's space, at least as large
  Rect lastView_, lastBounds_;
  Vec2 lastPosition_{0}, dragFrom_{0}, contentFrom_{0};
  bool dragging_ = false, updatingBars_ = false;
};

// Shows where a ScrollRect is, and moves it.
class Scrollbar : public Selectable, public IPointerDrag {
 public:
  void Describe(Fields&) override;
  void OnEnable() override;
  float Value() const { return value_; }
  void SetValue(float value);  // 0 at the left or lower end, 1 at the other
  float Size() const { return size_; }
  void SetSize(float size);  // the part that is seen
  UiRect* HandleRect() const { return handle_.Get(); }
  engine::Event<float> OnValueChanged;
  void OnPointerDown(PointerEvent&) override;
  void OnDrag(PointerEvent&) override;

 private:
  void ShowValue();
  float PartAt(PointerEvent& event) const;
  Axis axis_ = Axis::Vertical;
  float value_ = 0, size_ = 1, grip_ = 0;
  Ref<UiRect> handle_;
};

}  // namespace engine

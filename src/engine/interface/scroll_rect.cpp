/*
 * Moves a content rectangle behind its window by dragging, wheel, inertia or scrollbars.
 * UpdateBounds expresses both in the window's space as view_ and bounds_, and the calculations of
 * overshoot and position rely on these being fresh. LateTick lets the content glide while no
 * finger holds it, or takes its speed from the drag, then tells bars and listeners if anything
 * changed. Scrollbar turns a press on its track into a value and reports it through an event, to
 * which the ScrollRect listens while it is enabled.
 */
#include "engine/interface/scroll_rect.h"

#include "engine/drawing/camera.h"
#include "engine/interface/canvas.h"
#include "engine/interface/layout.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"

namespace engine {

CLASS(ScrollRect);
CLASS(Scrollbar);

namespace {

// The further the content is dragged over its edge, the less it follows.
float RubberBand(float over, float window) {
  // The result approaches the window's size without reaching it and keeps the sign of the input.
  // In a window of 100, an overshoot of 100 shows as about 35 and one of 400 as about 69.
  return (1 - 1 / (std::abs(over) * 0.55f / window + 1)) * window * (over < 0 ? -1.0f : 1.0f);
}

}  // namespace

void ScrollRect::Describe(Fields& f) {
  Component::Describe(f);
  f("Content", content_)("Viewport", viewport_)("Horizontal", horizontal_)("Vertical", vertical_)("Movement",
                                                                                                  movement_);
  f("Elasticity", elasticity_)("Inertia", inertia_)("Deceleration", deceleration_)("WheelStep", wheelStep_);
  f("HorizontalBar", horizontalBar_)("VerticalBar", verticalBar_);
}

void ScrollRect::OnEnable() { ListenToBars(true); }
void ScrollRect::OnDisable() {
  ListenToBars(false);
  dragging_ = false;
  velocity_ = Vec2(0);
}

void ScrollRect::SetBar(Axis axis, Ref<Scrollbar> bar) {
  // The old bar must be let go before it is replaced, or it would go on moving this content. The
  // new one is joined only while running, as OnEnable does it otherwise.
  ListenToBars(false);
  (axis == Axis::Horizontal ? horizontalBar_ : verticalBar_) = bar;
  if (Running()) ListenToBars(true);
  UpdateBounds();
  UpdateScrollbars();
}

void ScrollRect::ListenToBars(bool listen) {
  auto set = [&](Scrollbar* bar, void (ScrollRect::*moved)(float)) {
    if (bar && listen)
      bar->OnValueChanged.Add(this, moved);
    else if (bar)
      bar->OnValueChanged.Remove(this, moved);
  };
  set(horizontalBar_.Get(), &ScrollRect::HorizontalBarMoved);
  set(verticalBar_.Get(), &ScrollRect::VerticalBarMoved);
}

void ScrollRect::HorizontalBarMoved(float value) {
  // Values set by UpdateScrollbars come back through the bar's event and are ignored here.
  // Otherwise the clamped value would pull content dragged past its edge straight back and stop
  // its movement.
  if (!updatingBars_) SetNormalizedPosition(Axis::Horizontal, value);
}
void ScrollRect::VerticalBarMoved(float value) {
  if (!updatingBars_) SetNormalizedPosition(Axis::Vertical, value);
}

UiRect& ScrollRect::Viewport() const { return viewport_ ? *viewport_ : Node().GetOrAdd<UiRect>(); }

void ScrollRect::SetAxes(bool horizontal, bool vertical) {
  horizontal_ = horizontal;
  vertical_ = vertical;
}

// --- where the content is ---

void ScrollRect::UpdateBounds() {
  UiRect& viewport = Viewport();
  // Without content both are the same, so nothing counts as hidden.
  view_ = bounds_ = viewport.LocalRect();
  if (!content_) return;
  Mat4 toView = viewport.Node().WorldToLocal();
  // Starts as an inside-out box, so that the first corner sets both ends.
  Vec2 low(std::numeric_limits<float>::max()), high(-low);
  for (Vec3 corner : content_->WorldCorners()) {
    Vec2 p(TransformPoint(toView, corner));
    low = glm::min(low, p);
    high = glm::max(high, p);
  }
  // Content smaller than the window counts as large as it, so that it rests where its pivot wants it.
  Vec2 size = high - low, window(view_.width, view_.height), missing = glm::max(window - size, Vec2(0));
  // The missing size is split by the pivot. With a window 300 high, content 200 high and a pivot
  // at the top, all 100 are added below, and the content rests at the window's upper edge.
  low -= missing * content_->Pivot();
  size += missing;
  bounds_ = {low.x, low.y, size.x, size.y};
}

// Content from 0 to 300 in a window from 0 to 100, moved by 20, leaves a gap of 20 at the start;
// low is then -20, which is the way back. As bounds_ is at least as large as the window, a gap can
// open at one end only. Differences within the rounding limit count as none, so they don't start a
// spring.
Vec2 ScrollRect::Overshoot(Vec2 move) const {
  if (movement_ == ScrollMovement::Unrestricted) return Vec2(0);
  constexpr float kRounding = 0.01f;
  Vec2 low = Vec2(view_.x, view_.y) - Vec2(bounds_.x, bounds_.y) - move;
  Vec2 high = low + Vec2(view_.width - bounds_.width, view_.height - bounds_.height);
  Vec2 back(0);
  if (horizontal_) back.x = low.x < -kRounding ? low.x : high.x > kRounding ? high.x : 0;
  if (vertical_) back.y = high.y > kRounding ? high.y : low.y < -kRounding ? low.y : 0;
  return back;
}

void ScrollRect::SetContentPosition(Vec2 position) {
  if (!content_) return;
  Vec2 now = content_->AnchoredPosition();
  if (!horizontal_) position.x = now.x;
  if (!vertical_) position.y = now.y;
  if (position == now) return;
  content_->SetAnchoredPosition(position);
  // Callers go on to use bounds_, which has to follow the move.
  UpdateBounds();
}

Vec2 ScrollRect::NormalizedPosition() {
  UpdateBounds();
  Vec2 hidden(bounds_.width - view_.width, bounds_.height - view_.height);
  Vec2 before(view_.x - bounds_.x, view_.y - bounds_.y);
  Vec2 position;
  // With 200 hidden and 50 of it before the window, the result is 0.25. It can leave the range
  // from 0 to 1 while the content is past its edge. When nothing is hidden there is no ratio to
  // take, so it is either 0 or 1.
  for (int a = 0; a < 2; ++a) position[a] = hidden[a] > 0.01f ? before[a] / hidden[a] : before[a] > 0 ? 1.0f : 0.0f;
  return position;
}

void ScrollRect::SetNormalizedPosition(Vec2 position) {
  SetNormalizedPosition(Axis::Horizontal, position.x);
  SetNormalizedPosition(Axis::Vertical, position.y);
}

void ScrollRect::SetNormalizedPosition(Axis axis, float position) {
  if (!content_) return;
  Layout::RebuildAll();  // the content's size may be about to change
  UpdateBounds();
  int a = int(axis);
  float hidden = a == 0 ? bounds_.width - view_.width : bounds_.height - view_.height;
  // The reverse of NormalizedPosition: 0.25 of 200 hidden puts the content's start 50 before the
  // window's. The difference from the present start is the same step for the anchored position.
  float start = (a == 0 ? view_.x : view_.y) - position * hidden, move = start - (a == 0 ? bounds_.x : bounds_.y);
  if (std::abs(move) < 0.01f) return;
  Vec2 now = content_->AnchoredPosition();
  now[a] += move;
  content_->SetAnchoredPosition(now);
  // Otherwise a glide still under way would carry the content off the place just set.
  velocity_[a] = 0;
  UpdateBounds();
}

// --- fingers ---

void ScrollRect::OnPotentialDrag(PointerEvent& event) {
  constexpr float kSeen = 50;  // units a second; slower than that it seems to stand
  // The speed is taken and cleared in one step, so a press always stops the content, and counts as
  // used only if it was visibly moving.
  event.used = glm::length(std::exchange(velocity_, Vec2(0))) > kSeen;
}

void ScrollRect::OnBeginDrag(PointerEvent& event) {
  if (!content_) return;
  UpdateBounds();
  std::optional<Vec2> point = ScreenToLocal(Viewport().Node(), event.position, event.camera.Get());
  if (!point) return;
  // Both starting points are kept, so OnDrag computes each position from the beginning of the drag
  // and rounding errors don't add up.
  dragFrom_ = *point;
  contentFrom_ = content_->AnchoredPosition();
  dragging_ = true;
}

void ScrollRect::OnDrag(PointerEvent& event) {
  if (!dragging_ || !content_) return;
  std::optional<Vec2> point = ScreenToLocal(Viewport().Node(), event.position, event.camera.Get());
  if (!point) return;
  UpdateBounds();
  Vec2 position = contentFrom_ + *point - dragFrom_;
  Vec2 back = Overshoot(position - content_->AnchoredPosition());
  // First brought fully inside; an elastic rectangle is then let out again by the softened amount.
  // Dragged 100 past the edge of a window of 300, the content shows about 46 past it.
  position += back;
  if (movement_ == ScrollMovement::Elastic) {
    if (back.x != 0) position.x -= RubberBand(back.x, view_.width);
    if (back.y != 0) position.y -= RubberBand(back.y, view_.height);
  }
  SetContentPosition(position);
}

void ScrollRect::OnEndDrag(PointerEvent&) { dragging_ = false; }

void ScrollRect::OnScroll(PointerEvent& event) {
  if (!content_ || wheelStep_ == 0) return;
  UpdateBounds();
  Vec2 notches = event.scroll;
  if (horizontal_ && !vertical_ && notches.x == 0) notches.x = -notches.y;  // a plain wheel moves rows too
  Vec2 move = Vec2(-notches.x, -notches.y) * wheelStep_;
  // Adding the overshoot stops the wheel exactly at the edge, for elastic content too.
  SetContentPosition(content_->AnchoredPosition() + move + Overshoot(move));
}

// --- every frame ---

void ScrollRect::LateTick() {
  if (!content_) return;
  UpdateBounds();
  float seconds = Time::UnscaledDelta();
  if (!dragging_) Glide(seconds);
  Vec2 position = content_->AnchoredPosition();
  if (dragging_ && inertia_ && seconds > 0)
    velocity_ = Lerp(velocity_, (position - lastPosition_) / seconds, seconds * 10);
  if (view_ == lastView_ && bounds_ == lastBounds_ && position == lastPosition_) return;
  UpdateScrollbars();
  OnValueChanged(NormalizedPosition());
  lastView_ = view_;
  lastBounds_ = bounds_;
  // Read again after the listeners have run, so that a move made by one of them isn't reported as
  // new in the next frame.
  lastPosition_ = content_->AnchoredPosition();
}

void ScrollRect::Glide(float seconds) {
  Vec2 back = Overshoot(Vec2(0));
  if ((back == Vec2(0) && velocity_ == Vec2(0)) || seconds <= 0) return;
  constexpr float kStill = 1;
  Vec2 position = content_->AnchoredPosition();
  for (int a = 0; a < 2; ++a) {
    // Past an edge the spring takes over from inertia on that axis, heading for the nearest
    // position inside.
    if (movement_ == ScrollMovement::Elastic && back[a] != 0) {
      position[a] = SmoothDamp(position[a], position[a] + back[a], velocity_[a], elasticity_,
                               std::numeric_limits<float>::max(), seconds);
    } else if (inertia_) {
      // The power makes the slowing independent of the frame rate: two steps of half a second
      // leave as much speed as one of a whole second.
      velocity_[a] *= std::pow(deceleration_, seconds);
      position[a] += velocity_[a] * seconds;
    } else {
      velocity_[a] = 0;
    }
    // The factor alone would never bring the speed to 0, and the glide would go on without end.
    if (std::abs(velocity_[a]) < kStill) velocity_[a] = 0;
  }
  if (movement_ == ScrollMovement::Clamped) position += Overshoot(position - content_->AnchoredPosition());
  SetContentPosition(position);
}

void ScrollRect::UpdateScrollbars() {
  // Comes first because it refreshes the bounds whose sizes are used below.
  Vec2 at = NormalizedPosition();
  updatingBars_ = true;
  auto show = [](Scrollbar* bar, float value, float seen, float whole) {
    if (!bar) return;
    bar->SetSize(whole > 0 ? Clamp01(seen / whole) : 1);
    bar->SetValue(value);
  };
  show(horizontalBar_.Get(), Clamp01(at.x), view_.width, bounds_.width);
  show(verticalBar_.Get(), Clamp01(at.y), view_.height, bounds_.height);
  updatingBars_ = false;
}

// --- Scrollbar ---

void Scrollbar::Describe(Fields& f) {
  Selectable::Describe(f);
  f("Axis", axis_)("Value", value_)("Size", size_)("Handle", handle_);
}

void Scrollbar::OnEnable() {
  Selectable::OnEnable();
  ShowValue();
}

void Scrollbar::SetSize(float size) {
  // The new size is clamped on both sides of the comparison, so 1.2 after 1 is no change.
  if (std::exchange(size_, Clamp01(size)) != Clamp01(size)) ShowValue();
}

void Scrollbar::SetValue(float value) {
  value = Clamp01(value);
  // Listeners hear only of real changes, judged after clamping.
  if (std::exchange(value_, value) == value) return;
  ShowValue();
  OnValueChanged(value_);
}

void Scrollbar::ShowValue() {
  if (!handle_) return;
  Vec2 min = handle_->AnchorMin(), max = handle_->AnchorMax();
  int a = int(axis_);
  // The handle travels over what its own size leaves free: value 0.5 and size 0.25 put it from
  // 0.375 to 0.625.
  min[a] = value_ * (1 - size_);
  max[a] = min[a] + size_;
  handle_->SetAnchors(min, max);
}

float Scrollbar::PartAt(PointerEvent& event) const {
  auto* track = handle_ ? handle_->Node().Parent()->Get<UiRect>() : nullptr;
  std::optional<Vec2> point = track ? ScreenToLocal(track->Node(), event.position, event.camera.Get()) : std::nullopt;
  // With no handle, track or point, the present value stands in for the place.
  if (!point) return value_;
  Rect line = track->LocalRect();
  return axis_ == Axis::Horizontal ? (point->x - line.x) / line.width : (point->y - line.y) / line.height;
}

void Scrollbar::OnPointerDown(PointerEvent& event) {
  Selectable::OnPointerDown(event);
  float from = value_ * (1 - size_), at = PartAt(event);
  // A press on the handle remembers where it was gripped, so it doesn't jump; one beside it brings
  // the handle's middle there. With size 0.2 and value 0.5 the handle begins at 0.4: a press at
  // 0.45 grips at 0.05, one at 0.8 at 0.1, and the value becomes 0.875.
  grip_ = at >= from && at <= from + size_ ? at - from : size_ / 2;
  OnDrag(event);
}

void Scrollbar::OnDrag(PointerEvent& event) {
  // Undoes the formula in ShowValue. A handle of full size has no way to travel, and the division
  // would be by 0.
  if (CanBeUsed() && size_ < 1) SetValue((PartAt(event) - grip_) / (1 - size_));
}

}  // namespace engine

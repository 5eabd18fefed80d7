#include "engine/interface/ui_rect.h"

#include "engine/interface/canvas.h"
#include "engine/objects/scene_object.h"

namespace engine {

CLASS(UiRect);

void UiRect::Describe(Fields& f) {
  Component::Describe(f);
  f("AnchorMin", anchorMin_)("AnchorMax", anchorMax_)("Pivot", pivot_)("Position", anchoredPosition_)("Size",
                                                                                                      sizeDelta_);
  f("PlacedAt", placedAt_);  // content leaves it out; copies of living rectangles need it
}

void UiRect::OnParentChange() {
  Follow();
  Canvas::ContentChanged(Node());
}
void UiRect::OnChildrenChange() { Canvas::ContentChanged(Node()); }

void UiRect::Follow() const {
  SceneObject* up = Node().Parent();
  bool moved = parentId_ != (up ? up->Id() : 0);
  // In the middle of a move, parent_ can still be what lies below this node by now.
  if (parent_ && !moved) parent_->Follow();
  if (!placed_ || moved || placedAt_ != Vec2(Node().LocalPosition())) const_cast<UiRect*>(this)->Place();
}

void UiRect::Place() {
  SceneObject& node = Node();
  SceneObject* up = node.Parent();
  uint32_t upId = up ? up->Id() : 0;
  bool moved = upId != parentId_;
  if (moved) {
    parentId_ = upId;
    parent_ = up ? up->Get<UiRect>() : nullptr;
  }
  Vec2 parentSize(0), anchor(0);
  if (parent_) {
    parentSize = parent_->Size();
    anchor = parentSize * (glm::mix(anchorMin_, anchorMax_, pivot_) - parent_->pivot_);
  }
  Vec2 local(node.LocalPosition());
  if (moved && node.KeptWorldPlace())
    anchoredPosition_ = local - anchor;
  else if (local != placedAt_)
    anchoredPosition_ = placed_ && !parent_ ? local : anchoredPosition_ + local - placedAt_;

  placedAt_ = anchor + anchoredPosition_;
  node.SetLocalPosition(Vec3(placedAt_, node.LocalPosition().z));
  Vec2 size = parentSize * (anchorMax_ - anchorMin_) + sizeDelta_;
  bool first = !std::exchange(placed_, true);
  if (size == size_ && !first) return;
  size_ = size;
  PlaceChildren();
  if (!first) node.RectChanged();
}

void UiRect::PlaceChildren() {
  for (size_t i = 0; i < Node().ChildCount(); ++i) {
    if (auto* child = Node().Child(i).Get<UiRect>()) {
      child->parent_ = this;
      child->Place();
    }
  }
}

Vec2 UiRect::AnchoredPosition() const {
  Follow();
  return anchoredPosition_;
}
Vec2 UiRect::Size() const {
  Follow();
  return size_;
}

void UiRect::SetAnchors(Vec2 min, Vec2 max) {
  if (min == anchorMin_ && max == anchorMax_) return;
  Follow();
  anchorMin_ = min;
  anchorMax_ = max;
  Place();
}

void UiRect::SetPivot(Vec2 pivot) {
  if (pivot == pivot_) return;
  Follow();
  pivot_ = pivot;
  Place();
  PlaceChildren();  // they are measured from the pivot
  Node().RectChanged();
}

void UiRect::SetAnchoredPosition(Vec2 position) {
  Follow();
  if (position == anchoredPosition_) return;
  anchoredPosition_ = position;
  Place();
}

void UiRect::SetSizeDelta(Vec2 size) {
  if (size == sizeDelta_) return;
  Follow();
  sizeDelta_ = size;
  Place();
}

void UiRect::SetOffsets(Vec2 min, Vec2 max) {
  SetSizeDelta(max - min);
  SetAnchoredPosition(glm::mix(min, max, pivot_));
}

void UiRect::SetSize(Axis axis, float size) {
  int a = int(axis);
  Vec2 delta = sizeDelta_;
  delta[a] += size - Size()[a];
  SetSizeDelta(delta);
}

void UiRect::SetFromStart(Axis axis, float distance, float size) {
  Follow();
  int a = int(axis);
  bool down = axis == Axis::Vertical;
  float anchor = down ? 1 : 0, position = down ? -distance - size * (1 - pivot_[a]) : distance + size * pivot_[a];
  if (anchorMin_[a] == anchor && anchorMax_[a] == anchor && sizeDelta_[a] == size && anchoredPosition_[a] == position)
    return;
  anchorMin_[a] = anchorMax_[a] = anchor;
  sizeDelta_[a] = size;
  anchoredPosition_[a] = position;
  Place();
}

Rect UiRect::LocalRect() const {
  Vec2 size = Size(), corner = -pivot_ * size;
  return {corner.x, corner.y, size.x, size.y};
}

std::array<Vec3, 4> UiRect::WorldCorners() const {
  Rect r = LocalRect();
  const Mat4& m = Node().LocalToWorld();
  return {TransformPoint(m, {r.x, r.y, 0}), TransformPoint(m, {r.x, r.y + r.height, 0}),
          TransformPoint(m, {r.x + r.width, r.y + r.height, 0}), TransformPoint(m, {r.x + r.width, r.y, 0})};
}

}  // namespace engine

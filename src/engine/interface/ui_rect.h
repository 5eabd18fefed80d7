#pragma once
// The place of an interface node: a rectangle that hangs by its anchors in the rectangle of its parent.
//
//   "UiRect": { "AnchorMin": [0, 1], "AnchorMax": [1, 1], "Pivot": [0.5, 1], "Position": [0, -40], "Size": [-80, 120] }
//
// is 120 high, 40 below its parent's upper edge, and as wide as the parent less 80. The node stands where the pivot is;
// its children follow at once. A clip or a call may also move the node itself: the rectangle's position follows then.
#include <array>

#include "engine/objects/component.h"

namespace engine {

ENUM(Axis, Horizontal, Vertical)  // as an index into a Vec2

class UiRect final : public Component {
 public:
  void Describe(Fields&) override;
  void StartUp() override { Follow(); }
  void OnParentChange() override;
  void OnChildrenChange() override;

  // Fractions of the parent's rectangle: the point it hangs from, or the part that it stretches with.
  Vec2 AnchorMin() const { return anchorMin_; }
  Vec2 AnchorMax() const { return anchorMax_; }
  void SetAnchors(Vec2 min, Vec2 max);
  Vec2 Pivot() const { return pivot_; }  // a fraction of its own size
  void SetPivot(Vec2 pivot);
  Vec2 AnchoredPosition() const;  // of the pivot, from the anchors
  void SetAnchoredPosition(Vec2 position);
  Vec2 SizeDelta() const { return sizeDelta_; }  // the size without what the anchors stretch
  void SetSizeDelta(Vec2 size);

  // The lower left and the upper right corner, from their anchors.
  Vec2 OffsetMin() const { return AnchoredPosition() - sizeDelta_ * pivot_; }
  Vec2 OffsetMax() const { return AnchoredPosition() + sizeDelta_ * (Vec2(1) - pivot_); }
  void SetOffsets(Vec2 min, Vec2 max);

  Vec2 Size() const;
  float Size(Axis axis) const { return Size()[int(axis)]; }
  void SetSize(Axis axis, float size);  // keeps the anchors
  // Hangs it from the parent's left or upper edge, as layout groups do.
  void SetFromStart(Axis axis, float distance, float size);
  Rect LocalRect() const;                    // in the node's own space, where the pivot is (0, 0)
  std::array<Vec3, 4> WorldCorners() const;  // lower left, upper left, upper right, lower right

 private:
  void Follow() const;  // takes up what happened to the node and its parents
  void Place();
  void PlaceChildren();
  Vec2 anchorMin_{0.5f}, anchorMax_{0.5f}, pivot_{0.5f}, anchoredPosition_{0}, sizeDelta_{0};
  Vec2 placedAt_{0};  // the node's position as it was last written
  Vec2 size_{0};
  Ref<UiRect> parent_;
  uint32_t parentId_ = 0;
  bool placed_ = false;
};

}  // namespace engine

#pragma once
// Groups that place their children one after the other, in the order of the nodes. A child keeps its own size unless
// the group controls it: then it gets what its components ask for, and more when there is room for flexible ones.
//
//   "RowLayout": { "Spacing": 20, "Alignment": "MiddleLeft", "Padding": [16, 8, 16, 8] }
#include "engine/interface/layout.h"

namespace engine {

ENUM(Alignment, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter,
     LowerRight)
// 0 left or upper, 0.5 in the middle, 1 right or lower.
inline float AlignedAlong(Alignment alignment, Axis axis) {
  return float(axis == Axis::Horizontal ? int(alignment) % 3 : int(alignment) / 3) / 2;
}

class LayoutGroup : public Component, public ILayoutElement, public ILayoutController {
 public:
  void Describe(Fields&) override;
  void OnEnable() override { MarkDirty(); }
  void OnDisable() override { MarkDirty(); }
  void OnRectChange() override { MarkDirty(); }
  void OnChildrenChange() override { MarkDirty(); }

  const Vec4& Padding() const { return padding_; }  // left, bottom, right, upper
  Alignment ChildAlignment() const { return alignment_; }

  void Measure(Axis axis) override;  // finds the children, for widths
  LayoutSize SizeAlong(Axis axis) const override { return axis == Axis::Horizontal ? width_ : height_; }

 protected:
  virtual LayoutSize MeasureChildren(Axis axis) = 0;
  const std::vector<UiRect*>& Children() const { return children_; }
  UiRect& Area() const;
  float PaddingStart(Axis axis) const { return axis == Axis::Horizontal ? padding_.x : padding_.w; }
  float PaddingBoth(Axis axis) const {
    return axis == Axis::Horizontal ? padding_.x + padding_.z : padding_.y + padding_.w;
  }
  float StartOf(Axis axis, float content) const;  // where content of that size begins, from the left or upper edge
  void MarkDirty();
  template <class T>
  void Set(T& member, const T& value) {
    if (member == value) return;
    member = value;
    MarkDirty();
  }

 private:
  Vec4 padding_{0};
  Alignment alignment_ = Alignment::UpperLeft;
  std::vector<UiRect*> children_;  // valid during one layout
  LayoutSize width_, height_;
};

// In a row or a column.
class LineLayout : public LayoutGroup {
 public:
  void Describe(Fields&) override;
  void LayOut(Axis axis) override;
  float Spacing() const { return spacing_; }
  void SetSpacing(float spacing) { Set(spacing_, spacing); }

 protected:
  explicit LineLayout(Axis line) : line_(line) {}
  LayoutSize MeasureChildren(Axis axis) override;

 private:
  LayoutSize ChildSize(const UiRect& child, Axis axis) const;
  void LayOutLine(Axis axis);
  Axis line_;
  float spacing_ = 0;
  std::array<bool, 2> control_{};
  std::array<bool, 2> expand_{};  // every child takes a share of what is left over
};
class RowLayout : public LineLayout {
 public:
  RowLayout() : LineLayout(Axis::Horizontal) {}
};
class ColumnLayout : public LineLayout {
 public:
  ColumnLayout() : LineLayout(Axis::Vertical) {}
};

// Cells of one size, row by row. Without a number of columns as many as fit.
class GridLayout : public LayoutGroup {
 public:
  void Describe(Fields&) override;
  void LayOut(Axis axis) override;
  Vec2 CellSize() const { return cellSize_; }
  void SetCellSize(Vec2 size) { Set(cellSize_, size); }
  Vec2 Spacing() const { return spacing_; }
  void SetSpacing(Vec2 spacing) { Set(spacing_, spacing); }
  int Columns() const { return columns_; }

 protected:
  LayoutSize MeasureChildren(Axis axis) override;

 private:
  int ColumnsIn(float width) const;
  float Extent(Axis axis, int cells) const;
  Vec2 cellSize_{100}, spacing_{0};
  int columns_ = 0, rows_ = 0;  // rows without columns: filled column by column
};

}  // namespace engine

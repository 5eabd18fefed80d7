/*
 * Measures the children of a group and places them in a line or a grid. The horizontal Measure
 * collects the children into a list which the later steps on both axes reuse, so it has to come
 * first. The measured sizes are stored per axis, handed out by SizeAlong, and read again when a
 * line shares out its room. A grid derives its rows from the width it was given, so its vertical
 * steps need the horizontal layout to be done.
 */
#include "engine/interface/layout_group.h"

#include "engine/objects/scene_object.h"

namespace engine {

CLASS(LayoutGroup);
CLASS(LineLayout);
CLASS(RowLayout);
CLASS(ColumnLayout);
CLASS(GridLayout);

void LayoutGroup::Describe(Fields& f) {
  Component::Describe(f);
  f("Padding", padding_)("Alignment", alignment_);
}

UiRect& LayoutGroup::Area() const { return Node().GetOrAdd<UiRect>(); }

void LayoutGroup::MarkDirty() { Layout::MarkDirty(Area()); }

void LayoutGroup::Measure(Axis axis) {
  if (axis == Axis::Horizontal) {
    children_.clear();
    for (SceneObject* child : Node().Children()) {
      // Inactive children, those without a rectangle and those told to ignore the layout take no
      // room and aren't moved.
      auto* rect = child->ActiveSelf() ? child->Get<UiRect>() : nullptr;
      auto* element = child->Get<LayoutElement>();
      if (rect && !(element && element->IgnoreLayout())) children_.push_back(rect);
    }
  }
  (axis == Axis::Horizontal ? width_ : height_) = MeasureChildren(axis);
}

// With a size of 300, padding of 10 on both sides and content of 100, 180 are left over; centred,
// the content starts at 10 + 90 = 100. Content that is too large makes the rest negative, so when
// centred it sticks out equally at both ends.
float LayoutGroup::StartOf(Axis axis, float content) const {
  float room = Area().Size(axis) - PaddingBoth(axis) - content;
  return PaddingStart(axis) + room * AlignedAlong(alignment_, axis);
}

// --- rows and columns ---

void LineLayout::Describe(Fields& f) {
  LayoutGroup::Describe(f);
  f("Spacing", spacing_)("ControlWidth", control_[0])("ControlHeight", control_[1]);
  f("ExpandWidth", expand_[0])("ExpandHeight", expand_[1]);
}

LayoutSize LineLayout::ChildSize(const UiRect& child, Axis axis) const {
  // A child that isn't controlled offers its present size as both minimum and preferred, so it
  // can't be squeezed.
  LayoutSize size{child.SizeDelta()[int(axis)], child.SizeDelta()[int(axis)], 0};
  if (control_[size_t(axis)])
    size = {Layout::Min(child, axis), Layout::Preferred(child, axis), Layout::Flexible(child, axis)};
  if (expand_[size_t(axis)]) size.flexible = std::max(size.flexible, 1.0f);
  return size;
}

LayoutSize LineLayout::MeasureChildren(Axis axis) {
  LayoutSize total{0, 0, 0};
  for (const UiRect* child : Children()) {
    LayoutSize size = ChildSize(*child, axis);
    // Along the line the sizes add up; across it the largest child decides.
    if (axis == line_) {
      total = {total.min + size.min + spacing_, total.preferred + size.preferred + spacing_,
               total.flexible + size.flexible};
    } else {
      total = {std::max(total.min, size.min), std::max(total.preferred, size.preferred),
               std::max(total.flexible, size.flexible)};
    }
  }
  // The loop added a spacing after each child, one too many: three children with a spacing of 10
  // have 30 in the sum and need 20.
  float around = PaddingBoth(axis) - (axis == line_ && !Children().empty() ? spacing_ : 0);
  total.min += around;
  total.preferred = std::max(total.preferred + around, total.min);
  return total;
}

void LineLayout::LayOut(Axis axis) {
  if (axis == line_) return LayOutLine(axis);
  float room = Area().Size(axis) - PaddingBoth(axis);
  for (UiRect* child : Children()) {
    LayoutSize size = ChildSize(*child, axis);
    // A child with minimum 20 and preferred 50 gets 50 of a room of 100, all 100 if it is
    // flexible, and 20 if the room is only 10. The inner max keeps the upper bound from falling
    // below the lower one, which std::clamp requires.
    float given = std::clamp(room, size.min, std::max(size.min, size.flexible > 0 ? room : size.preferred));
    if (!control_[size_t(axis)]) given = size.preferred;
    child->SetFromStart(axis, StartOf(axis, given), given);
  }
}

// Surplus goes to flexible children by their shares: 100 left over for shares of 1 and 3 gives 25
// and 75. With no flexible child it moves the whole line according to the alignment.
void LineLayout::LayOutLine(Axis axis) {
  LayoutSize total = SizeAlong(axis);
  float size = Area().Size(axis), surplus = size - total.preferred;
  float at = PaddingStart(axis), share = 0;
  if (surplus > 0 && total.flexible > 0)
    share = surplus / total.flexible;
  else if (surplus > 0)
    at = StartOf(axis, total.preferred - PaddingBoth(axis));
  // How far the children can grow from minimum to preferred. For totals of 100 and 200 and a size
  // of 150 this is 0.5, and a child with 20 and 60 gets 40.
  float between = total.preferred > total.min ? Clamp01((size - total.min) / (total.preferred - total.min)) : 0;
  for (UiRect* child : Children()) {
    LayoutSize wanted = ChildSize(*child, axis);
    float room = glm::mix(wanted.min, wanted.preferred, between) + wanted.flexible * share;
    bool control = control_[size_t(axis)];
    float given = control ? room : wanted.preferred;
    // An uncontrolled child keeps its size and is aligned within its room; the next one starts
    // after the room, not after the child.
    child->SetFromStart(axis, at + (room - given) * AlignedAlong(ChildAlignment(), axis), given);
    at += room + spacing_;
  }
}

// --- grids ---

void GridLayout::Describe(Fields& f) {
  LayoutGroup::Describe(f);
  f("CellSize", cellSize_)("Spacing", spacing_)("Columns", columns_)("Rows", rows_);
}

float GridLayout::Extent(Axis axis, int cells) const {
  int a = int(axis);
  // There is one gap fewer than cells: three cells of 100 with a spacing of 10 take 320.
  return cells > 0 ? float(cells) * (cellSize_[a] + spacing_[a]) - spacing_[a] : 0;
}

int GridLayout::ColumnsIn(float width) const {
  int count = int(Children().size());
  if (columns_ > 0) return columns_;
  // Rounded up, so 7 children in 3 rows need 3 columns.
  if (rows_ > 0) return (count + rows_ - 1) / rows_;
  constexpr float kRounding = 0.001f;
  // The last column needs no gap after it, so one spacing is added to the width: 320 becomes 330,
  // and 330 / 110 gives 3. The small extra keeps a rounding error from costing a column.
  return std::max(1,
                  int((width - PaddingBoth(Axis::Horizontal) + spacing_.x + kRounding) / (cellSize_.x + spacing_.x)));
}

LayoutSize GridLayout::MeasureChildren(Axis axis) {
  int count = int(Children().size());
  float around = PaddingBoth(axis);
  if (axis == Axis::Horizontal) {
    bool free = columns_ <= 0 && rows_ <= 0;
    // A free grid prefers to be about square, 3 columns for 7 children, but can shrink to one.
    // With a fixed count the width passed to ColumnsIn isn't used.
    int most = free ? int(std::ceil(std::sqrt(float(count)))) : ColumnsIn(0);
    return {around + Extent(axis, free ? 1 : most), around + Extent(axis, most), -1};
  }
  int columns = std::max(1, ColumnsIn(Area().Size(Axis::Horizontal)));
  float height = around + Extent(axis, (count + columns - 1) / columns);
  return {height, height, -1};
}

void GridLayout::LayOut(Axis axis) {
  int count = int(Children().size()), a = int(axis);
  int columns = std::max(1, ColumnsIn(Area().Size(Axis::Horizontal))), rows = (count + columns - 1) / columns;
  bool byColumn = columns_ <= 0 && rows_ > 0;
  // Columns that stay empty don't count for the alignment: two children where five would fit are
  // aligned as a block of two.
  float start = StartOf(axis, Extent(axis, axis == Axis::Horizontal ? std::min(columns, std::max(count, 1)) : rows));
  for (int i = 0; i < count; ++i) {
    // With 2 rows filled column by column, the fifth child (i = 4) lands in column 2, row 0.
    int column = byColumn ? i / rows_ : i % columns, row = byColumn ? i % rows_ : i / columns;
    int cell = axis == Axis::Horizontal ? column : row;
    Children()[size_t(i)]->SetFromStart(axis, start + float(cell) * (cellSize_[a] + spacing_[a]), cellSize_[a]);
  }
}

}  // namespace engine

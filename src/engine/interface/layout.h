#pragma once
// Sizes and places that follow from content. Whatever changes marks its rectangle; before the canvases are drawn, the
// marked ones are laid out: sizes are asked from the inside out, then given from the outside in, first widths, then
// heights. At rest nothing is asked.
#include "engine/interface/ui_rect.h"

namespace engine {

struct LayoutSize {  // below 0: it says nothing
  float min = -1, preferred = -1;
  float flexible = -1;  // its share of what is left over
};

// Components that know how large their rectangle should be: texts, images, groups. Of several on a node those with the
// highest priority count, and of these the largest.
struct ILayoutElement {
  virtual ~ILayoutElement() = default;
  virtual void Measure(Axis) {}  // before it is asked; what is below has been measured
  virtual LayoutSize SizeAlong(Axis) const = 0;
  virtual int LayoutPriority() const { return 0; }
};

// Components that place what is below them; the self-controllers among them change their own rectangle.
struct ILayoutController {
  virtual ~ILayoutController() = default;
  virtual void LayOut(Axis) = 0;
};
struct ILayoutSelfController : ILayoutController {};

struct Layout {
  static void MarkDirty(const UiRect& rect);  // with the groups above that depend on it
  static void Rebuild(UiRect& rect);          // now, with all below
  static void RebuildAll();                   // now, whatever is marked

  // What the components of a node ask for; 0 when nobody says anything.
  static float Min(const UiRect& rect, Axis axis);
  static float Preferred(const UiRect& rect, Axis axis);
  static float Flexible(const UiRect& rect, Axis axis);
};

// Says by hand how large a rectangle should be, over what its other components say. Switched off, it says nothing.
class LayoutElement : public Component, public ILayoutElement {
 public:
  void Describe(Fields&) override;
  void OnEnable() override { MarkDirty(); }
  void OnDisable() override { MarkDirty(); }
  void OnParentChange() override { MarkDirty(); }

  bool IgnoreLayout() const { return ignoreLayout_; }  // its group leaves it alone
  void SetIgnoreLayout(bool ignore);
  const LayoutSize& Wanted(Axis axis) const { return axis == Axis::Horizontal ? width_ : height_; }
  void SetWanted(Axis axis, LayoutSize size);
  void SetPreferred(Axis axis, float size);

  LayoutSize SizeAlong(Axis axis) const override { return Wanted(axis); }
  int LayoutPriority() const override { return 1; }

 private:
  void MarkDirty();
  bool ignoreLayout_ = false;
  LayoutSize width_, height_;
};

ENUM(FitMode, None, Min, Preferred)

// Makes a rectangle as large as its content: a text, or a group of others.
class SizeFitter : public Component, public ILayoutSelfController {
 public:
  void Describe(Fields&) override;
  void OnEnable() override { MarkDirty(); }
  void OnRectChange() override { MarkDirty(); }
  void LayOut(Axis axis) override;
  FitMode Mode(Axis axis) const { return axis == Axis::Horizontal ? width_ : height_; }
  void SetMode(Axis axis, FitMode mode);

 private:
  void MarkDirty();
  FitMode width_ = FitMode::None, height_ = FitMode::None;
};

}  // namespace engine

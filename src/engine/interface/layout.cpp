/*
 * Recomputes sizes and places of rectangles whose content has changed. MarkDirty climbs to the
 * topmost rectangle the change can affect and queues it in layoutQueue, which is kept per root.
 * RebuildAll drains that queue in passes, outer rectangles first, through Rebuild, which measures
 * from the children up and then places from the parents down. Widths are finished for the whole
 * subtree before heights are begun, so a height may depend on the final width. LayoutElement feeds
 * sizes into the questions answered by Ask, and SizeFitter turns such answers into the size of its
 * own rectangle.
 */
#include "engine/interface/layout.h"

#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"
#include "engine/platform/log.h"

namespace engine {

CLASS(LayoutElement);
CLASS(SizeFitter);

namespace {

struct LayoutQueue {
  std::vector<Ref<UiRect>> marked, current;
  const UiRect* rebuilding = nullptr;
};
PerRoot<LayoutQueue> layoutQueue;

template <class T, class F>
bool EachRunning(const SceneObject& node, F&& call) {  // false when there is none
  bool any = false;
  for (size_t i = 0; i < node.Components().size(); ++i) {
    Component* component = node.Components()[i];
    T* found = component->Running() ? dynamic_cast<T*>(component) : nullptr;
    if (!found) continue;
    any = true;
    call(*found);
  }
  return any;
}

// A self-controller is an ILayoutController too, hence the second cast: a node with nothing but a
// SizeFitter doesn't count as placing children.
bool PlacesChildren(const SceneObject& node) {
  bool places = false;
  EachRunning<ILayoutController>(node,
                                 [&](ILayoutController& c) { places |= !dynamic_cast<ILayoutSelfController*>(&c); });
  return places;
}

// Children come before their parent, because a group computes its size from theirs. The walk ends
// at a node that neither asks for a size nor places children.
void MeasureBelow(SceneObject& node, Axis axis) {
  if (!EachRunning<ILayoutElement>(node, [](ILayoutElement&) {}) && !PlacesChildren(node)) return;
  for (size_t i = 0; i < node.ChildCount(); ++i)
    if (node.Child(i).ActiveSelf()) MeasureBelow(node.Child(i), axis);
  EachRunning<ILayoutElement>(node, [&](ILayoutElement& element) { element.Measure(axis); });
  // The group above asks for its size.
  EachRunning<ILayoutSelfController>(node, [&](ILayoutSelfController& c) { c.LayOut(axis); });
}

void LayOutBelow(SceneObject& node, Axis axis) {
  // The node's own size must be settled first, since the groups on it divide that size among their
  // children.
  EachRunning<ILayoutSelfController>(node, [&](ILayoutSelfController& c) { c.LayOut(axis); });
  bool any = EachRunning<ILayoutController>(node, [&](ILayoutController& c) {
    // Self-controllers have just run, so they are skipped here, yet they still count for going
    // further down.
    if (!dynamic_cast<ILayoutSelfController*>(&c)) c.LayOut(axis);
  });
  if (!any) return;
  for (size_t i = 0; i < node.ChildCount(); ++i)
    if (node.Child(i).ActiveSelf()) LayOutBelow(node.Child(i), axis);
}

// An element that answers below 0 is passed over before its priority is noted, so it can't silence
// a lower one. If a text prefers 80 at priority 0 and a LayoutElement 120 at priority 1, the
// result is 120; if the LayoutElement says -1, it is 80.
float Ask(const UiRect& rect, Axis axis, float LayoutSize::*member) {
  float wanted = 0;
  int priority = std::numeric_limits<int>::min();
  EachRunning<ILayoutElement>(rect.Node(), [&](ILayoutElement& element) {
    float size = element.SizeAlong(axis).*member;
    if (size < 0 || element.LayoutPriority() < priority) return;
    wanted = element.LayoutPriority() > priority ? size : std::max(wanted, size);
    priority = element.LayoutPriority();
  });
  return wanted;
}

int Depth(const UiRect& rect) {
  int depth = 0;
  for (SceneObject* o = rect.Node().Parent(); o; o = o->Parent()) ++depth;
  return depth;
}

}  // namespace

void Layout::MarkDirty(const UiRect& rect) {
  if (!rect.Node().Active()) return;  // it marks itself when it wakes
  const UiRect* top = &rect;
  for (SceneObject* up = rect.Node().Parent(); up && PlacesChildren(*up); up = up->Parent()) {
    auto* above = up->Get<UiRect>();
    if (!above) break;
    top = above;
  }
  if (top == layoutQueue->rebuilding) return;  // its turn comes in this very pass
  // A rectangle with no placing parent and no running controller of its own has nothing to lay
  // out.
  if (top == &rect && !EachRunning<ILayoutController>(rect.Node(), [](ILayoutController&) {})) return;
  auto& marked = layoutQueue->marked;
  Ref<UiRect> ref(const_cast<UiRect*>(top));
  if (std::find(marked.begin(), marked.end(), ref) == marked.end()) marked.push_back(ref);
}

void Layout::Rebuild(UiRect& rect) {
  if (!rect.Node().Active()) return;
  // The previous value is kept and put back, so that a Rebuild called within another leaves the
  // outer one's state intact.
  const UiRect* outer = std::exchange(layoutQueue->rebuilding, &rect);
  // A failure ends only this rectangle's layout. If rebuilding stayed set after it, RebuildAll
  // would return at once from then on.
  try {
    for (Axis axis : {Axis::Horizontal, Axis::Vertical}) {
      MeasureBelow(rect.Node(), axis);
      LayOutBelow(rect.Node(), axis);
    }
  } catch (const std::exception& error) {
    LogException(error, rect.ToText() + " layout");
  }
  layoutQueue->rebuilding = outer;
  // Drops a mark that was waiting or was added meanwhile, as this layout has covered it.
  std::erase(layoutQueue->marked, Ref<UiRect>(rect));
}

void Layout::RebuildAll() {
  constexpr int kMostPasses = 10;  // groups within groups settle in one or two; two that fight never do
  auto& [marked, current, rebuilding] = *layoutQueue;
  if (rebuilding) return;
  for (int pass = 0; !marked.empty() && pass < kMostPasses; ++pass) {
    // Marks made while this pass runs gather in the emptied list and wait for the next pass. What
    // is left after the last pass stays queued for the next call.
    current.swap(marked);
    marked.clear();
    std::erase_if(current, [](const Ref<UiRect>& rect) { return !rect; });
    if (current.size() > 1) {
      // Outer rectangles go first because they may resize the inner ones; equal depths keep the
      // order in which they were marked.
      std::stable_sort(current.begin(), current.end(), [](auto& a, auto& b) { return Depth(*a) < Depth(*b); });
    }
    for (size_t i = 0; i < current.size(); ++i)
      if (current[i]) Rebuild(*current[i]);
    current.clear();
  }
}

float Layout::Min(const UiRect& rect, Axis axis) { return Ask(rect, axis, &LayoutSize::min); }
float Layout::Preferred(const UiRect& rect, Axis axis) {
  // Never less than the minimum: a minimum of 50 with a preferred size of 30 gives 50.
  return std::max(Ask(rect, axis, &LayoutSize::preferred), Min(rect, axis));
}
float Layout::Flexible(const UiRect& rect, Axis axis) { return Ask(rect, axis, &LayoutSize::flexible); }

// --- LayoutElement ---

void LayoutElement::Describe(Fields& f) {
  Component::Describe(f);
  f("IgnoreLayout", ignoreLayout_)("MinWidth", width_.min)("MinHeight", height_.min);
  f("PreferredWidth", width_.preferred)("PreferredHeight", height_.preferred);
  f("FlexibleWidth", width_.flexible)("FlexibleHeight", height_.flexible);
}

void LayoutElement::MarkDirty() {
  if (auto* rect = Get<UiRect>()) Layout::MarkDirty(*rect);
}

void LayoutElement::SetIgnoreLayout(bool ignore) {
  if (std::exchange(ignoreLayout_, ignore) != ignore) MarkDirty();
}

void LayoutElement::SetWanted(Axis axis, LayoutSize size) {
  LayoutSize& own = axis == Axis::Horizontal ? width_ : height_;
  bool same = own.min == size.min && own.preferred == size.preferred && own.flexible == size.flexible;
  own = size;
  if (!same) MarkDirty();
}
void LayoutElement::SetPreferred(Axis axis, float size) {
  SetWanted(axis, {Wanted(axis).min, size, Wanted(axis).flexible});
}

// --- SizeFitter ---

void SizeFitter::Describe(Fields& f) {
  Component::Describe(f);
  f("Width", width_)("Height", height_);
}

void SizeFitter::MarkDirty() {
  if (auto* rect = Get<UiRect>()) Layout::MarkDirty(*rect);
}

void SizeFitter::SetMode(Axis axis, FitMode mode) {
  if (std::exchange(axis == Axis::Horizontal ? width_ : height_, mode) != mode) MarkDirty();
}

// Runs twice per axis, while measuring so that the parent's group sees the fitted size, and again
// while placing. FitMode::None leaves the size as it is.
void SizeFitter::LayOut(Axis axis) {
  auto* rect = Get<UiRect>();
  if (!rect || Mode(axis) == FitMode::None) return;
  rect->SetSize(axis, Mode(axis) == FitMode::Min ? Layout::Min(*rect, axis) : Layout::Preferred(*rect, axis));
}

}  // namespace engine

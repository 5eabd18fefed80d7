#include "shell/lists/infinite_scroll_rect.h"

#include "engine/interface/layout.h"
#include "engine/objects/scene_object.h"

namespace game {

using engine::Axis;
using engine::UiRect;
using engine::Vec2;

CLASS(InfiniteScrollRect);

void InfiniteScrollRect::Describe(engine::Fields& f) {
  ScrollRect::Describe(f);
  f("FullScrollView", fullScrollView_)("CustomOtherAxis", customOtherAxis_)("ModifiedScale", modifiedScale_);
  f("DragEnabled", dragEnabled_);
}

void InfiniteScrollRect::OnEnable() {
  ScrollRect::OnEnable();
  OnValueChanged.Add(this, &InfiniteScrollRect::UpdateView);
}
void InfiniteScrollRect::OnDisable() {
  ScrollRect::OnDisable();
  OnValueChanged.Remove(this, &InfiniteScrollRect::UpdateView);
}

void InfiniteScrollRect::Setup() {
  const auto& children = Content()->Node().Children();
  pages_.Count = int(std::count_if(children.begin(), children.end(), [](auto* child) { return child->ActiveSelf(); }));
  if (!fullScrollView_) return;
  const Axis along = Direction(), across = along == Axis::Horizontal ? Axis::Vertical : Axis::Horizontal;
  auto resize = [](engine::SceneObject& child, Axis axis, float size) {
    auto* element = child.Get<engine::LayoutElement>();
    if (!element) return;
    element->SetWanted(axis, {size, size});
    child.Get<UiRect>()->SetSize(axis, size);  // for layouts that leave sizes alone
  };
  for (engine::SceneObject* child : children) {
    resize(*child, along, Get<UiRect>()->Size(along));
    if (customOtherAxis_) resize(*child, across, *customOtherAxis_);
  }
}

void InfiniteScrollRect::UpdateView(Vec2 position) {
  if (pages_.Count == 0) return;
  const int axis = int(Direction()), page = pages_.Nearest(position[axis]), half = std::max(0, pages_.Count / 2 - 1);
  const float moved = position[axis] - previous_;
  if (moved < 0 && page - half <= 0 && !BlockToPrevious) MoveChild(false);
  if (moved > 0 && page + half >= pages_.Count - 1 && !BlockToNext) MoveChild(true);
  previous_ = NormalizedPosition()[axis];
}

void InfiniteScrollRect::MoveChild(bool toNext) {
  const engine::SceneObject& content = Content()->Node();
  const bool first = toNext == Horizontal();  // a column's first child is the upper one, on the side of next
  UiRect& child = *content.Child(first ? 0 : content.ChildCount() - 1).Get<UiRect>();
  const Axis axis = Direction();
  const float size = modifiedScale_ ? Content()->Size(axis) / float(pages_.Count) : child.Size(axis);
  Vec2 position = Content()->AnchoredPosition();
  position[int(axis)] += toNext ? size : -size;
  SetContentPosition(position);

  (toNext ? OnPreviousDespawned : OnNextDespawned)(child);
  if (first)
    child.Node().SetLastSibling();
  else
    child.Node().SetFirstSibling();
  childMoved_ = true;
  const OnObjectEvent& spawned = toNext ? OnNextSpawned : OnPreviousSpawned;
  if (spawned.Empty()) return;
  spawned(child);
  (toNext ? BlockToPrevious : BlockToNext) = false;
}

void InfiniteScrollRect::OnBeginDrag(engine::PointerEvent& event) {
  if (dragEnabled_) ScrollRect::OnBeginDrag(event);
}
void InfiniteScrollRect::OnDrag(engine::PointerEvent& event) {
  if (!dragEnabled_) return;
  if (std::exchange(childMoved_, false)) {  // the shifted content is where the finger holds it from now on
    OnEndDrag(event);
    OnBeginDrag(event);
  }
  ScrollRect::OnDrag(event);
}

}  // namespace game

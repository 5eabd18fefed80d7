#pragma once
#include "engine/interface/scroll_rect.h"
#include "shell/lists/abstract_scroll_view_controller.h"

namespace game {

// A strip without ends. Its content holds an odd number of children of one size; near an end, the child from the other
// end moves there and the content shifts by its size, so that nothing moves on the screen. Next leads to 1, the right
// or upper end, previous to 0.
class InfiniteScrollRect : public engine::ScrollRect {
 public:
  using OnObjectEvent = engine::Event<engine::UiRect&>;

  void Describe(engine::Fields&) override;
  void OnEnable() override;
  void OnDisable() override;
  void FirstFrame() override { Setup(); }

  void Setup();  // gives the children their size; again after the widget's own changed
  const ScrollPages& Pages() const { return pages_; }  // one for each child that is switched on
  void SetDragEnabled(bool enabled) { dragEnabled_ = enabled; }
  bool IsDragEnabled() const { return dragEnabled_; }

  // A child leaves one end, then stands at the other.
  OnObjectEvent OnNextDespawned, OnPreviousDespawned, OnNextSpawned, OnPreviousSpawned;
  bool BlockToNext = false, BlockToPrevious = false;  // ends there, until a child moves the other way

  void OnBeginDrag(engine::PointerEvent&) override;
  void OnDrag(engine::PointerEvent&) override;

 private:
  engine::Axis Direction() const { return Horizontal() ? engine::Axis::Horizontal : engine::Axis::Vertical; }
  void UpdateView(engine::Vec2 position);
  void MoveChild(bool toNext);

  bool fullScrollView_ = true;            // children are as long as the widget
  std::optional<float> customOtherAxis_;  // and so long the other way
  bool modifiedScale_ = false;            // the children differ: their average counts
  bool dragEnabled_ = true, childMoved_ = false;
  ScrollPages pages_;
  float previous_ = 0;
};

}  // namespace game

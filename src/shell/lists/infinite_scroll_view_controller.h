#pragma once
#include "shell/lists/infinite_scroll_rect.h"

namespace game {

// A carousel: a ring of items in an odd number of containers, the children of its InfiniteScrollRect's content. The one
// in the middle shows the current item, later ones follow to the right or above. With FiniteLogic the ring is a strip
// with two ends. Fill it, then call RefreshView.
class InfiniteScrollViewController : public AbstractScrollViewController {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void OnEnable() override;
  void LateTick() override;
  void OnDisable() override;

  void RefreshView() override;
  void ForceUpdateCells() override;
  int CurrentIndex() const { return index_; }  // -1 before the first RefreshView
  AbstractCellData* CurrentData() const;       // null when there is none
  AbstractCellController* CurrentController() const;
  bool IsBusy() const override { return centering_ || AbstractScrollViewController::IsBusy(); }
  void SetDragEnabled(bool enabled);

  int GetNextIndex() const { return index_ + 1 >= Count() ? 0 : index_ + 1; }
  int GetPreviousIndex() const { return index_ - 1 < 0 ? Count() - 1 : index_ - 1; }
  int GetCellDataIndex(int index, int offset) const;  // round the ring
  int GetNormalizedLengthToScrollTo(int goal) const;  // items on the shorter way there, below 0 backwards

  // Both give the item that they lead to, or the current one while touches are shut out.
  int Next(bool stopLerping = true) { return Step(1, stopLerping); }
  int Previous(bool stopLerping = true) { return Step(-1, stopLerping); }
  void StopLerping(bool newSwipe);
  void CenterOnCell(int index) override;
  void CenterOnCellAnimated(int index, bool modal) override { Animate(index, 0, modal); }
  engine::Event<int> OnNextCell, OnPreviousCell;  // with the new current item

  void OnPointerDown(engine::PointerEvent&) override;
  void OnPointerUp(engine::PointerEvent&) override;
  void OnBeginDrag(engine::PointerEvent&) override;
  void OnDrag(engine::PointerEvent&) override;
  void OnEndDrag(engine::PointerEvent&) override;

 protected:
  void OnScrollValueChanged(engine::Vec2 position) override;
  void OnWillRenderCanvas() override;
  const ScrollPages& Pages() const override { return Strip().Pages(); }
  void OnContinuousPressApplied() override { StopLerping(true); }
  void ContinuousPressEnded(int direction, bool wasLong) override;
  void SnapEnded() override;

 private:
  struct Container {
    engine::Ref<engine::UiRect> rect;
    CellDataPtr item;  // the cell shows this item
  };
  InfiniteScrollRect& Strip() const { return static_cast<InfiniteScrollRect&>(GetScrollRect()); }
  void LayOut();
  void LayOutEnd(bool last);
  void LayOutRing();
  Container& Of(const engine::UiRect& rect);
  void Spawn(Container& container, int item);
  void Vacate(Container& container);
  void Left(engine::UiRect& rect) { Vacate(Of(rect)); }
  void MovedToNext(engine::UiRect& rect) { Moved(Of(rect), 1); }
  void MovedToPrevious(engine::UiRect& rect) { Moved(Of(rect), -1); }
  void Moved(Container& container, int direction);
  int Seen() const;  // the item in the window: near the ends of a finite strip it isn't the middle one
  int Step(int direction, bool stopLerping);
  void Animate(int index, int direction, bool modal);
  void TouchEnd(int direction);
  void CloseGap();
  void UpdateSwipeEnabled();

  bool finiteLogic_ = false, twoSideHiddenContainers_ = false;
  bool oneCellPerSwipe_ = false;  // a swipe settles on the next item however fast it is
  bool blockTouchesAfterSwipe_ = true;
  float clampVelocity_ = 0;  // units a second; 0: any

  std::vector<Container> containers_;  // as they are authored, wherever they have moved
  int index_ = -1;
  bool laidOut_ = false, shouldUpdateView_ = false, dragEnabled_ = true;
  bool centering_ = false;  // towards TargetSnap, which may lie beyond the strip
  bool jumped_ = false;     // on its way to an item far off, leaving out those between
  bool newSwipe_ = true;    // this swipe has passed no item yet
  bool swiping_ = false;    // until the list has settled
  int dragFrom_ = 0;
};

}  // namespace game

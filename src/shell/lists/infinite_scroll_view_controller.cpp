#include "shell/lists/infinite_scroll_view_controller.h"

#include "engine/interface/layout.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/assert.h"

namespace game {

using engine::UiRect;
using engine::Vec2;

CLASS(InfiniteScrollViewController);

namespace {
constexpr float kMiddle = 0.5f;  // where the middle container is centred
}

void InfiniteScrollViewController::Describe(engine::Fields& f) {
  AbstractScrollViewController::Describe(f);
  f("FiniteLogic", finiteLogic_)("TwoSideHiddenContainers", twoSideHiddenContainers_);
  f("OneCellPerSwipe", oneCellPerSwipe_)("BlockTouchesAfterOnCellPerSwipe", blockTouchesAfterSwipe_);
  f("ClampVelocityValue", clampVelocity_);
}

void InfiniteScrollViewController::StartUp() {
  for (engine::SceneObject* child : Content().Node().Children()) containers_.push_back({child->Get<UiRect>(), {}});
  Assert::IsTrue(containers_.size() % 2 == 1, "The amount of cell containers should be odd");
}

void InfiniteScrollViewController::OnEnable() {
  AbstractScrollViewController::OnEnable();
  Strip().OnNextSpawned.Add(this, &InfiniteScrollViewController::MovedToNext);
  Strip().OnPreviousSpawned.Add(this, &InfiniteScrollViewController::MovedToPrevious);
  Strip().OnNextDespawned.Add(this, &InfiniteScrollViewController::Left);
  Strip().OnPreviousDespawned.Add(this, &InfiniteScrollViewController::Left);
  shouldUpdateView_ = true;
}

void InfiniteScrollViewController::OnDisable() {
  AbstractScrollViewController::OnDisable();
  swiping_ = false;
  Strip().OnNextSpawned.Remove(this, &InfiniteScrollViewController::MovedToNext);
  Strip().OnPreviousSpawned.Remove(this, &InfiniteScrollViewController::MovedToPrevious);
  Strip().OnNextDespawned.Remove(this, &InfiniteScrollViewController::Left);
  Strip().OnPreviousDespawned.Remove(this, &InfiniteScrollViewController::Left);
}

// --- items ---

AbstractCellData* InfiniteScrollViewController::CurrentData() const {
  return index_ >= 0 && index_ < Count() ? At(index_).get() : nullptr;
}
AbstractCellController* InfiniteScrollViewController::CurrentController() const {
  AbstractCellData* item = CurrentData();
  return item ? item->CellControllerRef.Get() : nullptr;
}

int InfiniteScrollViewController::GetCellDataIndex(int index, int offset) const {
  const int sum = index + offset, count = Count();
  return count > 0 ? (sum % count + count) % count : sum;
}

int InfiniteScrollViewController::GetNormalizedLengthToScrollTo(int goal) const {
  const int direct = goal - index_;
  if (finiteLogic_ || std::abs(direct) <= Count() / 2) return direct;
  return direct > 0 ? direct - Count() : direct + Count();
}

void InfiniteScrollViewController::ForceUpdateCells() {
  for (Container& container : containers_)
    if (container.item) container.item->UpdateCellController();
}

// --- containers ---

void InfiniteScrollViewController::RefreshView() {
  if (containers_.empty()) return;  // not awake yet: its first frame does it
  if (laidOut_) index_ = Seen();
  LayOut();
  shouldUpdateView_ = true;
  UpdateSwipeEnabled();
}

void InfiniteScrollViewController::LayOut() {
  jumped_ = false;
  if (index_ == -1) index_ = 0;
  for (size_t i = 0; i < containers_.size(); ++i) {
    containers_[i].rect->Node().SetActive(true);
    containers_[i].rect->Node().SetSiblingIndex(int(i));
    Vacate(containers_[i]);
  }
  Strip().BlockToNext = Strip().BlockToPrevious = false;
  laidOut_ = Count() > 0;
  if (laidOut_) {
    const int half = int(containers_.size()) / 2;
    if (finiteLogic_ && index_ < half)
      LayOutEnd(false);
    else if (finiteLogic_ && index_ > Count() - 1 - half)
      LayOutEnd(true);
    else
      LayOutRing();
    if (finiteLogic_) TargetSnap = Pages().At(Pages().Nearest(Position()));  // they may lie elsewhere now
  }
  ParkIdleCells();
  engine::Layout::RebuildAll();
}

// The first or the last items, in as many containers as there are items for.
void InfiniteScrollViewController::LayOutEnd(bool last) {
  const int all = int(containers_.size()), used = std::min(all, Count());
  const int firstContainer = last ? all - used : 0, firstItem = last ? Count() - used : 0;
  for (int i = 0; i < all; ++i)
    containers_[size_t(i)].rect->Node().SetActive(i >= firstContainer && i < firstContainer + used);
  for (int i = 0; i < used; ++i)
    Spawn(containers_[size_t(firstContainer + (Strip().Horizontal() ? i : used - 1 - i))], firstItem + i);
  Strip().Setup();
  Strip().BlockToPrevious = !last || Count() <= all;
  Strip().BlockToNext = last || Count() <= all;

  engine::Layout::RebuildAll();
  const CellDataPtr& wanted = At(std::clamp(index_, 0, Count() - 1));
  for (Container& container : containers_)
    if (container.item == wanted) SetPosition(GetCenterOnCellTargetPosition(*container.rect)[int(Direction())]);
  index_ = firstItem + used / 2;
}

void InfiniteScrollViewController::LayOutRing() {
  const int half = int(containers_.size()) / 2, next = Strip().Horizontal() ? 1 : -1;
  Strip().Setup();
  index_ = GetCellDataIndex(index_, 0);  // there may have been more items before
  Spawn(containers_[size_t(half)], index_);
  for (int i = 1; i <= half; ++i) {
    Spawn(containers_[size_t(half + i * next)], GetCellDataIndex(index_, i));
    Spawn(containers_[size_t(half - i * next)], GetCellDataIndex(index_, -i));
  }
  SetPosition(kMiddle);
}

InfiniteScrollViewController::Container& InfiniteScrollViewController::Of(const UiRect& rect) {
  return *std::find_if(containers_.begin(), containers_.end(), [&](const Container& c) { return c.rect == &rect; });
}

void InfiniteScrollViewController::Spawn(Container& container, int index) {
  const CellDataPtr item = At(index);   // one that is seen may bring others
  if (item->CellControllerRef) return;  // fewer items than containers: some stay empty
  ShowIn(*container.rect, item);
  container.item = item;
}

void InfiniteScrollViewController::Vacate(Container& container) {
  if (CellDataPtr item = std::exchange(container.item, nullptr)) Despawn(*item);
}

void InfiniteScrollViewController::Moved(Container& container, int direction) {
  TargetSnap -= float(direction) * Pages().Size();  // the strip shifted under it
  index_ = direction > 0 ? GetNextIndex() : GetPreviousIndex();
  (direction > 0 ? OnNextCell : OnPreviousCell)(index_);
  if (Count() > 0) {
    const int item = GetCellDataIndex(index_, direction * int(containers_.size() / 2));
    Spawn(container, item);
    if (finiteLogic_ && direction > 0 && item == Count() - 1) Strip().BlockToNext = true;
    if (finiteLogic_ && direction < 0 && item == 0) Strip().BlockToPrevious = true;
  }
  ParkIdleCells();
  if (oneCellPerSwipe_) newSwipe_ = false;
}

// With fewer items than containers, the one that comes into view next may stand on the other side, or nowhere.
void InfiniteScrollViewController::OnScrollValueChanged(Vec2) {
  const int places = int(containers_.size());
  if (finiteLogic_ || Count() < 2 || Count() >= places || Position() == kMiddle) return;
  const int side = Position() > kMiddle ? 1 : -1, place = places / 2 + (Strip().Horizontal() ? side : -side);
  Container& next = Of(*Content().Node().Child(size_t(place)).Get<UiRect>());
  if (next.item) return;
  const int item = GetCellDataIndex(index_, side);
  for (Container& other : containers_)
    if (other.item == At(item)) Vacate(other);
  Spawn(next, item);
  ParkIdleCells();
}

void InfiniteScrollViewController::OnWillRenderCanvas() {
  if (!std::exchange(shouldUpdateView_, false)) return;
  const bool rests = Snap && !IsBusy();
  SetPosition(rests ? Pages().At(Pages().Nearest(Position())) : engine::Clamp01(Position()));
}

// --- movement ---

void InfiniteScrollViewController::SetDragEnabled(bool enabled) {
  dragEnabled_ = enabled;
  UpdateSwipeEnabled();
}

void InfiniteScrollViewController::UpdateSwipeEnabled() {
  const int places = int(containers_.size()), hidden = twoSideHiddenContainers_ ? 2 : 0;
  Strip().SetDragEnabled(dragEnabled_ && Count() > 1 && (finiteLogic_ || places < Count() + hidden));
}

void InfiniteScrollViewController::StopLerping(bool newSwipe) {
  if (centering_) EnableTouchUiRect(true);
  centering_ = Lerping = false;
  if (newSwipe) newSwipe_ = true;
  if (std::exchange(jumped_, false)) CloseGap();
}

// Stopped on a short cut, the strip holds items from both of its ends. It goes on from the one that is seen.
void InfiniteScrollViewController::CloseGap() {
  const float position = Position();
  const Container& middle = Of(*Content().Node().Child(containers_.size() / 2).Get<UiRect>());
  if (middle.item) index_ = IndexOf(*middle.item);
  LayOut();
  SetPosition(position);
}

void InfiniteScrollViewController::CenterOnCell(int index) {
  StopLerping(false);
  index_ = index;
  if (!laidOut_) return;  // the next RefreshView begins there
  GetScrollRect().StopMovement();
  LayOut();
}

int InfiniteScrollViewController::Seen() const {
  return finiteLogic_ ? index_ + Pages().Nearest(Position()) - Pages().Count / 2 : index_;
}

int InfiniteScrollViewController::Step(int direction, bool stopLerping) {
  if (!IsTouchUiRectNullOrEnabled()) return index_;
  if (stopLerping) StopLerping(true);
  const int target = finiteLogic_    ? std::clamp(Seen() + direction, 0, std::max(Count() - 1, 0))
                     : direction > 0 ? GetNextIndex()
                                     : GetPreviousIndex();
  Animate(target, finiteLogic_ ? 0 : direction, false);
  return target;
}

void InfiniteScrollViewController::Animate(int index, int direction, bool modal) {
  StopLerping(true);
  EnableTouchUiRect(!modal);
  int steps = GetNormalizedLengthToScrollTo(index);
  const int most = int(containers_.size());
  if (!finiteLogic_ && std::abs(steps) > most) {  // only the last few items before the goal pass
    steps = steps > 0 ? most : -most;
    index_ = index - steps;
    jumped_ = true;
  }
  if (direction != 0) steps = direction * std::abs(steps);
  TargetSnap = Pages().At(Pages().Count / 2 + steps);  // the current item stands in the middle
  centering_ = true;
}

void InfiniteScrollViewController::LateTick() {
  if (!centering_) return;
  if (Strip().BlockToNext) TargetSnap = std::min(TargetSnap, 1.0f);  // the strip ends there
  if (Strip().BlockToPrevious) TargetSnap = std::max(TargetSnap, 0.0f);
  if (!UpdateNormalizedPosition(TargetSnap)) return;
  jumped_ = false;  // all that stood here before has passed
  StopLerping(true);
  SnapEnded();
  OnCenteringEnded();
}

void InfiniteScrollViewController::SnapEnded() {
  AbstractScrollViewController::SnapEnded();
  UpdateSwipeEnabled();
  newSwipe_ = true;
  swiping_ = false;
}

void InfiniteScrollViewController::ContinuousPressEnded(int direction, bool wasLong) {
  if (!Snap) return;
  if (wasLong)
    TouchEnd(direction);
  else
    direction > 0 ? Next() : Previous();
}

// Chooses where the strip comes to rest. Direction 0: after a drag.
void InfiniteScrollViewController::TouchEnd(int direction) {
  if (!Running()) return;
  const float position = Position(), speed = Speed();
  const int nearest = FindNearest(position);
  if (clampVelocity_ > 0) {
    Vec2 velocity = GetScrollRect().Velocity();
    velocity[int(Direction())] = std::clamp(speed, -clampVelocity_, clampVelocity_);
    GetScrollRect().SetVelocity(velocity);
  }
  int page = nearest;
  if (direction != 0) {
    if ((Pages().At(nearest) - position) * float(direction) < 0) page += direction;
  } else {
    page = dragFrom_;
    const bool passed = oneCellPerSwipe_ && nearest != dragFrom_;
    if (!passed && std::abs(speed) > InertiaCutoffMagnitude) {
      const int steps = int(std::lround(std::abs(speed) / InertiaCutoffMagnitude));
      if (speed < 0 && (position > kMiddle || !oneCellPerSwipe_)) page = nearest + steps;
      if (speed > 1 && (position < kMiddle || !oneCellPerSwipe_)) page = nearest - steps;
    }
  }
  if (position <= 0 || position >= 1) {  // beyond its ends the strip springs back by itself
    swiping_ = false;
    return;
  }
  page = std::clamp(page, 0, std::max(Pages().Count - 1, 0));
  TargetSnap = oneCellPerSwipe_ && !newSwipe_ ? kMiddle : Pages().At(page);
  StopLerping(false);
  Lerping = true;
}

void InfiniteScrollViewController::OnPointerDown(engine::PointerEvent&) {
  if (!oneCellPerSwipe_ || !swiping_) StopLerping(true);
}

void InfiniteScrollViewController::OnPointerUp(engine::PointerEvent&) {
  if (!Dragged && (Snap || (oneCellPerSwipe_ && swiping_))) Animate(Seen(), 0, false);
}

void InfiniteScrollViewController::OnBeginDrag(engine::PointerEvent&) {
  if (!dragEnabled_) return;
  if (oneCellPerSwipe_ && swiping_ && blockTouchesAfterSwipe_) {
    Strip().SetDragEnabled(false);  // until it has settled
    return;
  }
  StopLerping(true);
  swiping_ = true;
  dragFrom_ = FindNearest(Position());
}

void InfiniteScrollViewController::OnDrag(engine::PointerEvent&) {
  if (!Strip().IsDragEnabled()) return;
  StopLerping(false);
  Dragged = true;
}

void InfiniteScrollViewController::OnEndDrag(engine::PointerEvent&) {
  Dragged = false;
  if (Snap && Strip().IsDragEnabled()) TouchEnd(0);
}

}  // namespace game

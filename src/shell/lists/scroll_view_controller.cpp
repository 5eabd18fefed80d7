/*
 * Keeps a container in the content for each entry of CellDataList, in the same order, and puts
 * cells only into those containers that overlap the view. A change of the entries marks the count
 * as changed; the next ShowVisibleCells, reached through RefreshView, a scroll event or
 * OnWillRenderCanvas, rebuilds the layout, finds the range in view and passes it to ShowWindow.
 * OnWillRenderCanvas also carries out centering, at once or step by step, while snapping sets
 * TargetSnap and Lerping. A touch ends either movement.
 */
#include "shell/lists/scroll_view_controller.h"

#include "engine/interface/canvas.h"
#include "engine/interface/image.h"
#include "engine/interface/layout.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"

namespace game {

using engine::Axis;
using engine::LayoutElement;
using engine::Ref;
using engine::UiRect;
using engine::Vec2;

CLASS(ScrollViewController);

void ScrollViewController::Describe(engine::Fields& f) {
  AbstractScrollViewController::Describe(f);
  f("CustomContainerPrefab", containerPrefab_)("FullScreen", fullScreen_)("CustomOtherAxis", otherAxis_);
  f("Scrollbar", scrollbar_)("ScrollbarHandleImage", scrollbarHandle_);
  f("ScrollbarCanvasGroup", scrollbarGroup_)("ScrollbarFadeAway", scrollbarFades_);
}

void ScrollViewController::OnEnable() {
  AbstractScrollViewController::OnEnable();
  // The handle stays hidden until FadeScrollbar switches it on.
  if (scrollbarHandle_ && scrollbarFades_) scrollbarHandle_->SetEnabled(false);
  shouldUpdateView_ = true;
}

void ScrollViewController::OnDisable() {
  // A centering cut short here could leave the list between two pages, so the nearest one becomes
  // its target.
  if (Snap && centeringOn_) SnapTo(FindNearest(Position()));
  AbstractScrollViewController::OnDisable();
  StopAnimating();
}

// --- rows and their places ---

UiRect& ScrollViewController::MakeContainer(const engine::ClassInfo& cellType) {
  GetCellUiRectPrefab(cellType);  // throws before anything is made
  Ref<UiRect> container;
  if (idleContainers_.empty()) {
    auto& node = containerPrefab_ ? engine::Instantiate(*containerPrefab_, &Content().Node())
                                  : engine::NewObject("Container", &Content().Node());
    container = node.GetOrAdd<UiRect>();
    // SetUpContainer and RefreshView use this component without asking whether it is there.
    node.GetOrAdd<LayoutElement>();
  } else {
    container = idleContainers_.back();
    idleContainers_.pop_back();
    container->Node().SetParent(&Content().Node(), false);
  }
  container->Node().SetActive(true);
  SetUpContainer(*container, cellType);
  return *container;
}

// Serves new containers, reused ones and those whose row changes its kind, so it must overwrite
// whatever the previous kind has set.
void ScrollViewController::SetUpContainer(UiRect& container, const engine::ClassInfo& cellType) {
  const UiRect& prefab = GetCellUiRectPrefab(cellType);
  container.SetAnchors(prefab.AnchorMin(), prefab.AnchorMax());
  container.SetPivot(prefab.Pivot());
  container.SetSizeDelta(prefab.SizeDelta());  // for layouts that leave sizes alone
  engine::Layout::MarkDirty(container);
  const auto* wanted = prefab.Get<LayoutElement>();
  for (Axis axis : {Axis::Horizontal, Axis::Vertical})  // the place may have been that of another kind before
    container.Get<LayoutElement>()->SetWanted(axis, wanted ? wanted->Wanted(axis) : engine::LayoutSize());
}

void ScrollViewController::RemoveContainer(int index) {
  // This reference keeps the container within reach after the erase; it is needed until the
  // container lies among the idle ones.
  Ref<UiRect> container = containers_[size_t(index)];
  containers_.erase(containers_.begin() + index);
  if (centeringOn_ == container) {
    StopAnimating();
    Lerping = Snap;  // to another page
  }
  container->Node().SetActive(false);
  container->Node().SetParent(&Node(), false);
  idleContainers_.push_back(container);
}

void ScrollViewController::Insert(int index, const CellDataPtr& item) {
  if (index < 0 || index > Count()) throw std::out_of_range("there is no place " + std::to_string(index));
  // A kind without a prefab throws here, before either list has grown, so both keep the same
  // length.
  UiRect& container = MakeContainer(item->CellControllerType());
  // A container joins the content as its last child, so only one that goes before others has to
  // move. The order of siblings must match containers_, because the search in ShowVisibleCells
  // relies on it.
  if (index < Count()) container.Node().SetSiblingIndex(index);
  containers_.insert(containers_.begin() + index, container);
  CellDataList.insert(CellDataList.begin() + index, item);
  countChanged_ = true;
  RefreshPages();
}

void ScrollViewController::RemoveAt(int index) {
  // The cell leaves first, so that the container joins the idle ones without it; the entry goes
  // last, since Despawn needs it.
  Despawn(*At(index));
  RemoveContainer(index);
  CellDataList.erase(CellDataList.begin() + index);
  countChanged_ = true;
  RefreshView();
}

bool ScrollViewController::Remove(const AbstractCellData& item) {
  int index = IndexOf(item);
  if (index >= 0) RemoveAt(index);
  return index >= 0;
}

void ScrollViewController::Clear() {
  // From the back, so that erasing a container doesn't shift those still to come. The entries stay
  // until the loop is done, because At(i) reads them.
  for (int i = Count() - 1; i >= 0; --i) {
    Despawn(*At(i));
    RemoveContainer(i);
  }
  CellDataList.clear();
  firstVisible_ = endVisible_ = 0;
  RefreshView();
}

// A row of the same kind keeps its cell, which only gets the new entry; a row out of view has no
// cell, and just the entry changes. Another kind needs the container set up anew and a different
// cell.
void ScrollViewController::Set(int index, const CellDataPtr& item) {
  CellDataPtr old = At(index);
  if (old == item) return;
  Ref<AbstractCellController> cell = old->CellControllerRef;
  if (&old->CellControllerType() == &item->CellControllerType()) {
    CellDataList[size_t(index)] = item;
    // The old entry must not go on pointing to a cell that now shows another one.
    old->CellControllerRef = nullptr;
    if (cell) cell->UpdateCell(item);
    return;
  }
  SetUpContainer(*containers_[size_t(index)], item->CellControllerType());  // throws before anything changed
  Despawn(*old);
  CellDataList[size_t(index)] = item;
  Spawn(index);
  ParkIdleCells();
  countChanged_ = true;  // the next look takes the widget back if it can't be seen
  RefreshPages();
}

UiRect* ScrollViewController::GetContainer(int index) const {
  return index >= 0 && index < Count() ? containers_[size_t(index)].Get() : nullptr;
}

void ScrollViewController::RefreshView() {
  if (fullScreen_) {
    const Axis along = Direction(), across = along == Axis::Horizontal ? Axis::Vertical : Axis::Horizontal;
    const float length = GetScrollRect().Get<UiRect>()->Size(along);
    auto resize = [](UiRect& rect, Axis axis, float size) {
      // Set twice: as a wish for layouts that control sizes, and on the rect for those that don't.
      rect.Get<LayoutElement>()->SetWanted(axis, {size, size});
      rect.SetSize(axis, size);
    };
    for (auto& container : containers_) {
      resize(*container, along, length);
      if (otherAxis_) resize(*container, across, *otherAxis_);
    }
  }
  ShowVisibleCells();
  // Asks for a second look before the next rendering, which also brings the position back into 0
  // to 1 if the content became shorter.
  shouldUpdateView_ = true;
  RefreshPages();
}

void ScrollViewController::ForceUpdateCells() {
  for (int i = 0; i < Count(); ++i) At(i)->UpdateCellController();
}

// --- what can be seen ---

void ScrollViewController::Spawn(int index) {
  const CellDataPtr item = At(index);  // a row that is seen may bring others
  ShowIn(*containers_[size_t(index)], item);
}

void ScrollViewController::OnScrollValueChanged(Vec2) {
  ShowVisibleCells();
  ShowScrollbar();
}

void ScrollViewController::ShowVisibleCells() {
  if (!Node().Active()) return;  // nothing has its place yet
  // The corners compared below are right only after the layout has placed the containers.
  engine::Layout::RebuildAll();
  if (Scrolls()) {
    const bool rows = Direction() == Axis::Vertical;
    const auto view = GetScrollViewUiRect().WorldCorners();  // lower left, upper left, upper right, lower right
    auto count = [&](auto&& liesBefore) {
      // The binary search needs all containers that meet the condition to stand before those that
      // don't, which holds as they lie in list order along the direction. A list of 1000 rows
      // takes about 10 looks.
      auto found = std::partition_point(containers_.begin(), containers_.end(),
                                        [&](const Ref<UiRect>& c) { return liesBefore(c->WorldCorners()); });
      return int(found - containers_.begin());
    };
    // With a view from y = 0 to 300, rows 100 high and 150 scrolled away, row 0 has its lower edge
    // at 350 and lies above the view, so first is 1. Row 4 has its upper edge at 50 and row 5 at
    // -50, so end is 5, and rows 1 to 4 are shown.
    int first = count([&](const auto& c) { return rows ? c[0].y > view[2].y : c[2].x < view[0].x; });
    int end = count([&](const auto& c) { return rows ? c[2].y > view[0].y : c[0].x < view[2].x; });
    ShowWindow(first, end);
  }
  ParkIdleCells();
  engine::Layout::RebuildAll();
}

// The range runs from first up to, but without, end. An unchanged range ends the work early unless
// the count has changed.
void ScrollViewController::ShowWindow(int first, int end) {
  int oldFirst = std::exchange(firstVisible_, first), oldEnd = std::exchange(endVisible_, end);
  if (std::exchange(countChanged_, false)) {  // the old numbers mean nothing any more
    oldFirst = 0;
    oldEnd = Count();
    RefreshPages();
    // The pages have moved with the count, so a list in motion that no finger drags needs a new
    // target.
    if (Snap && !Dragged && (Lerping || Speed() != 0)) SnapTo(FindNearest(Position()));
  } else if (first == oldFirst && end == oldEnd) {
    return;
  }
  // Going from rows 1 to 4 to rows 2 to 5 despawns row 1 and calls Spawn for 2 to 5, including the
  // three that were in view before. Count() is asked again in each pass, since spawning may change
  // the list.
  for (int i = oldFirst; i < std::min(oldEnd, Count()); ++i)
    if (i < first || i >= end) Despawn(*At(i));
  for (int i = first; i < std::min(end, Count()); ++i) Spawn(i);
}

void ScrollViewController::OnWillRenderCanvas() {
  // The flag is cleared before the work, so a request made during it survives until the next call.
  if (std::exchange(shouldUpdateView_, false)) {
    engine::Layout::RebuildAll();  // rows that came while it was hidden don't move the others
    Vec2 position = GetScrollRect().NormalizedPosition();
    GetScrollRect().SetNormalizedPosition(glm::clamp(position, Vec2(0), Vec2(1)));
    ShowVisibleCells();
  }
  // Centering requests wait until here because a target can be computed only once the layout is up
  // to date.
  if (auto* rect = std::get_if<Ref<UiRect>>(&centerOn_)) {
    engine::Layout::RebuildAll();
    if (*rect) GetScrollRect().SetNormalizedPosition(GetCenterOnCellTargetPosition(**rect));
  } else if (auto* position = std::get_if<Vec2>(&centerOn_)) {
    if (GetScrollRect().Horizontal())
      GetScrollRect().SetNormalizedPosition(Axis::Horizontal, engine::Clamp01(position->x));
    if (GetScrollRect().Vertical()) GetScrollRect().SetNormalizedPosition(Axis::Vertical, engine::Clamp01(position->y));
  }
  // Index 0 is the empty state. A request is used once, even if its rect is gone by now.
  if (centerOn_.index() != 0) {
    centerOn_ = {};
    ShowVisibleCells();
  }
  if (!centeringOn_) return;
  // The target is computed anew each time, so the movement follows a row that the layout shifts
  // meanwhile. It goes on until UpdateNormalizedPosition returns true.
  if (!UpdateNormalizedPosition(GetCenterOnCellTargetPosition(*centeringOn_)[int(Direction())])) return;
  // Stopping comes first, so that OnCenteringEnded may start another centering without losing it.
  StopAnimating();
  OnCenteringEnded();
}

// --- movement ---

void ScrollViewController::CenterOnCell(int index) {
  if (UiRect* container = GetContainer(index))
    CenterOnCellUiRect(*container);
  else
    CenterOnNormalizedPosition({0, 1});
}

void ScrollViewController::CenterOnCellAnimated(int index, bool modal) {
  UiRect* container = GetContainer(index);
  if (!container) return;
  // A modal centering blocks touches until StopAnimating gives them back, so every way out of it
  // must go through there.
  EnableTouchUiRect(!modal);
  // Inertia and snapping would otherwise pull against the centering.
  GetScrollRect().StopMovement();
  Lerping = false;
  centeringOn_ = container;
}

void ScrollViewController::StopAnimating() {
  if (centeringOn_) EnableTouchUiRect(true);
  centeringOn_ = nullptr;
}

void ScrollViewController::RefreshPages() {
  if (!Snap) return;
  pages_.Count = Count();
  ApplyLimits();
}

int ScrollViewController::TargetIndex() const {
  return Snap ? FindNearest(Position()) : std::numeric_limits<int>::min();
}

void ScrollViewController::SetLimits(int first, int last) {
  // Limits are shares of the way from the first row to the last: with 11 rows, 2 and 5 become 0.2
  // and 0.5. At least 1 is used, so an empty list or a single row doesn't divide by zero.
  const float rows = float(std::max(Count() - 1, 1));
  least_ = engine::Clamp01(float(first) / rows);
  most_ = engine::Clamp01(float(last) / rows);
  ApplyLimits();
}

void ScrollViewController::ApplyLimits() {
  const float position = Position();
  // Until SetLimits is called, the bounds are the extremes of float and hold nothing back.
  if (position < least_ || position > most_) SetPosition(position < least_ ? least_ : most_);
}

void ScrollViewController::SnapTo(int page) {
  TargetSnap = pages_.At(page);
  StopAnimating();
  Lerping = true;
}

void ScrollViewController::ContinuousPressEnded(int, bool) {
  if (Snap && pages_.Count > 0) SnapTo(FindNearest(Position()));
}

void ScrollViewController::OnPointerDown(engine::PointerEvent&) {
  Lerping = false;
  StopAnimating();
}

void ScrollViewController::OnPointerUp(engine::PointerEvent&) {
  // OnPointerDown stopped the snapping, so a tap without a drag has to start it again. After a
  // drag OnEndDrag does this.
  if (!Dragged && Snap && pages_.Count > 0) SnapTo(FindNearest(Position()));
  Dragged = false;
}

void ScrollViewController::OnBeginDrag(engine::PointerEvent&) { dragFrom_ = FindNearest(Position()); }

void ScrollViewController::OnDrag(engine::PointerEvent&) {
  Lerping = false;
  // While a modal centering blocks touches, a drag doesn't end it.
  if (IsTouchUiRectNullOrEnabled()) StopAnimating();  // it may have begun under the finger
  Dragged = true;
  ApplyLimits();
}

void ScrollViewController::OnEndDrag(engine::PointerEvent&) {
  ApplyLimits();
  Dragged = false;  // a drag that began on a row's button isn't released here
  if (!Snap) return;
  const float speed = Speed(), position = Position();
  int page = FindNearest(position);
  // A quick flick turns one page even if the nearest page is still the one where the drag began.
  // From page 2, a speed of -900 with a cutoff of 200 leads to page 3, and +900 to page 1; the
  // clamp keeps the first and last page in place.
  if (page == dragFrom_ && std::abs(speed) > InertiaCutoffMagnitude) {
    page = dragFrom_ + (speed < 0 ? 1 : speed > 1 ? -1 : 0);
    page = std::clamp(page, 0, std::max(pages_.Count - 1, 0));
  }
  if (position > 0 && position < 1) SnapTo(page);  // beyond its ends the strip springs back by itself
}

// --- the scrollbar ---

void ScrollViewController::ShowScrollbar() {
  if (!scrollbar_ || !scrollbarFades_ || !Running() || Count() == 0) return;
  // Content that fits into the view can't scroll and needs no bar.
  if (Content().Size(Direction()) <= GetScrollRect().Get<UiRect>()->Size(Direction())) return;
  // The new fade goes on from the present alpha, so steady scrolling keeps the bar visible.
  StopRoutines();
  StartRoutine(FadeScrollbar());
}

// A full run takes about 0.9 seconds: 1 / 3.33333 = 0.3 to appear, 0.3 of hold and 0.3 to vanish.
engine::Routine ScrollViewController::FadeScrollbar() {
  constexpr float kSpeed = 3.33333f;  // shares of the full strength a second
  constexpr float kHold = 0.3f;       // seconds
  if (scrollbarHandle_) scrollbarHandle_->SetEnabled(true);
  while (scrollbarGroup_->Alpha() < 1) {
    scrollbarGroup_->SetAlpha(std::min(scrollbarGroup_->Alpha() + kSpeed * engine::Time::Delta(), 1.0f));
    co_await engine::NextFrame{};
  }
  for (float left = kHold; left > 0; left -= engine::Time::Delta()) co_await engine::NextFrame{};
  while (scrollbarGroup_->Alpha() > 0) {
    scrollbarGroup_->SetAlpha(std::max(scrollbarGroup_->Alpha() - kSpeed * engine::Time::Delta(), 0.0f));
    co_await engine::NextFrame{};
  }
  if (scrollbarHandle_) scrollbarHandle_->SetEnabled(false);
}

}  // namespace game

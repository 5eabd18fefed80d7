#include "shell/lists/abstract_scroll_view_controller.h"

#include "engine/interface/layout.h"
#include "engine/objects/time.h"
#include "engine/objects/world.h"
#include "foundation/logging/assert.h"

namespace game {

using engine::Axis;
using engine::ClassInfo;
using engine::UiRect;
using engine::Vec2;
using engine::Vec3;

CLASS(TouchUiRect);
CLASS(AbstractCellController);
CLASS(AbstractScrollViewController);

// --- rows ---

void AbstractCellData::UpdateCellController() {
  if (CellControllerRef) CellControllerRef->UpdateCell();
}

void AbstractCellController::UpdateCell(const CellDataPtr& item) {
  data_ = item;
  item->CellControllerRef = this;
}
void AbstractCellController::UpdateCell() {
  if (CellDataPtr item = data_) UpdateCell(item);
}

int ScrollPages::Nearest(float position) const {
  return std::clamp(int(std::ceil(position * float(Count - 1) - 0.5f)), 0, std::max(Count - 1, 0));
}

int AbstractScrollViewController::IndexOf(const AbstractCellData& item) const {
  for (size_t i = 0; i < CellDataList.size(); ++i)
    if (CellDataList[i].get() == &item) return int(i);
  return -1;
}

// --- the view ---

void AbstractScrollViewController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("NoDeactivations", NoDeactivations)("ScrollRect", scrollRect)("ScrollViewUiRect", ScrollViewUiRect);
  f("TouchUiRect", touchUiRect)("CellControllerPrefabList", CellControllerPrefabList)("Snap", Snap);
  f("ScrollSpeedLinear", ScrollSpeedLinear)("SnapSpeedLinear", SnapSpeedLinear)("SnapSpeed", SnapSpeed);
  f("ContinuousPressTimeTreshold", ContinuousPressTimeTreshold)("ContinuousPressSpeed", ContinuousPressSpeed);
  f("InertiaCutoffMagnitude", InertiaCutoffMagnitude)("PagesInOneSwipeDamp", PagesInOneSwipeDamp);
  f("MaxSteps", MaxSteps);
}

void AbstractScrollViewController::OnEnable() {
  snapping_ = Snap;
  GetScrollRect().SetWheelStep(0);
  GetScrollRect().OnValueChanged.Add(this, &AbstractScrollViewController::OnScrollValueChanged);
  engine::World::Instance().BeforeCanvases.Add(this, &AbstractScrollViewController::BeforeCanvases);
}

void AbstractScrollViewController::OnDisable() {
  if (Snap && (Dragged || held_)) {  // it settles when it is shown again
    TargetSnap = Pages().At(FindNearest(Position()));
    Lerping = std::abs(Position() - TargetSnap) > 0.001f;
  }
  held_ = 0;
  Dragged = false;
  GetScrollRect().OnValueChanged.Remove(this, &AbstractScrollViewController::OnScrollValueChanged);
  engine::World::Instance().BeforeCanvases.Remove(this, &AbstractScrollViewController::BeforeCanvases);
}

void AbstractScrollViewController::OnDestroy() {
  for (auto& [type, cells] : reusableCells_) {
    for (auto& cell : cells)  // those that left the tree don't end with it
      if (cell && !cell->Node().Parent()) engine::Destroy(&cell->Node());
  }
}

void AbstractScrollViewController::BeforeCanvases() {
  OnWillRenderCanvas();
  if (held_) MoveByButton();
  if (snapping_ && Lerping && UpdateNormalizedPosition(TargetSnap)) {
    Lerping = false;
    SnapEnded();
  }
}

UiRect& AbstractScrollViewController::GetScrollViewUiRect() const {
  return ScrollViewUiRect ? *ScrollViewUiRect : *Get<UiRect>();
}

void AbstractScrollViewController::EnableTouchUiRect(bool enable) {
  if (touchUiRect) touchUiRect->SetEnabled(enable);
}

// --- widgets ---

AbstractCellController* AbstractScrollViewController::FindPrefab(const ClassInfo& type) const {
  for (auto& prefab : CellControllerPrefabList)
    if (prefab && &prefab->Class() == &type) return prefab.Get();
  return nullptr;
}

UiRect& AbstractScrollViewController::GetCellUiRectPrefab(const ClassInfo& type) const {
  AbstractCellController* prefab = FindPrefab(type);
  Assert::State(prefab, "CellUiRect of type {0} not found", type.Name());
  return *prefab->Get<UiRect>();
}

AbstractCellController& AbstractScrollViewController::GetReusableCell(const ClassInfo& type) {
  auto& idle = reusableCells_[&type];
  while (!idle.empty()) {
    engine::Ref<AbstractCellController> cell = idle.back();
    idle.pop_back();
    if (!cell) continue;  // went down with a container that somebody destroyed
    std::erase(cellsToDeactivate_, cell);
    cell->Node().SetActive(true);
    cell->SetEnabled(true);
    return *cell;
  }
  AbstractCellController* prefab = FindPrefab(type);
  Assert::State(prefab, "Did not find CellController - check if the cells are linked in CellControllerList");
  return engine::Instantiate(*prefab, &Node());
}

AbstractCellController& AbstractScrollViewController::ShowIn(UiRect& container, const CellDataPtr& item) {
  if (item->CellControllerRef) return *item->CellControllerRef;
  AbstractCellController& cell = GetReusableCell(item->CellControllerType());
  cell.Node().SetParent(&container.Node(), false);
  cell.Node().SetActive(true);
  cell.UpdateCell(item);
  if (item->OnSpawn) item->OnSpawn(*item);
  return cell;
}

void AbstractScrollViewController::Despawn(AbstractCellData& item) {
  engine::Ref<AbstractCellController> cell = item.CellControllerRef;
  if (!cell) return;
  reusableCells_[&cell->Class()].push_back(cell);
  if (NoDeactivations)
    cell->Node().SetParent(nullptr, false);
  else
    cellsToDeactivate_.push_back(cell);
  cell->SetEnabled(false);
  if (item.OnDespawn) item.OnDespawn(item);
  item.CellControllerRef = nullptr;
}

void AbstractScrollViewController::ParkIdleCells() {
  for (auto& cell : cellsToDeactivate_) {
    if (!cell) continue;
    cell->Node().SetActive(false);
    cell->Node().SetParent(&Node(), false);
  }
  cellsToDeactivate_.clear();
}

// --- movement ---

float AbstractScrollViewController::HiddenLength(Axis axis) const {
  return Content().Size(axis) - GetScrollRect().Viewport().Size(axis);
}

int AbstractScrollViewController::FindNearest(float position) const {
  int steps = PagesInOneSwipeDamp > 0 ? int(std::abs(Speed())) / PagesInOneSwipeDamp : 0;
  if (MaxSteps > 0) steps = std::min(steps, MaxSteps);
  int page = Pages().Nearest(position) + (Speed() > 0 ? -steps : steps);
  return std::clamp(page, 0, std::max(Pages().Count - 1, 0));
}

Vec2 AbstractScrollViewController::GetCenterOnCellTargetPosition(const UiRect& rect) const {
  engine::ScrollRect& scroll = GetScrollRect();
  const engine::Rect all = Content().LocalRect();  // from its lower left corner
  const Vec3 middle = Content().Node().PointToLocal(rect.Node().PointToWorld(Vec3(rect.LocalRect().Center(), 0)));
  const Vec2 from = Vec2(middle) - Vec2(all.x, all.y);
  Vec2 position = scroll.NormalizedPosition();
  for (Axis axis : {Axis::Horizontal, Axis::Vertical}) {
    const float hidden = HiddenLength(axis);
    if (hidden > 0 && (axis == Axis::Horizontal ? scroll.Horizontal() : scroll.Vertical()))
      position[int(axis)] = engine::Clamp01((from[int(axis)] - scroll.Viewport().Size(axis) / 2) / hidden);
  }
  return position;
}

bool AbstractScrollViewController::UpdateNormalizedPosition(float target) {
  // Half a unit can't be seen; nearer than that, small strips would take steps too small to be made.
  constexpr float kUnseen = 0.5f;
  const float hidden = HiddenLength(Direction());
  if (hidden < kUnseen) return true;  // there is no other place to go to
  const float there = std::max(0.001f, kUnseen / hidden);
  float position = Position();
  if (ScrollSpeedLinear) {
    float step = SnapSpeedLinear * engine::Time::Delta();
    position = target > position ? std::min(position + step, target) : std::max(position - step, target);
  } else {
    position =
        engine::Clamp01(position + (target - position) * std::min(1.0f, SnapSpeed * engine::Time::SmoothDelta()));
    if (std::abs(position - target) < there) position = target;
  }
  SetPosition(position);
  return std::abs(position - target) < there;
}

// --- held buttons ---

void AbstractScrollViewController::StartPress(int direction) {
  if (!IsTouchUiRectNullOrEnabled() || !Running()) return;
  held_ = direction;
  heldSince_ = engine::Time::UnscaledSeconds();
}

void AbstractScrollViewController::EndPress(int direction) {
  if (held_ != direction) return;
  held_ = 0;
  ContinuousPressEnded(direction, engine::Time::UnscaledSeconds() - heldSince_ > ContinuousPressTimeTreshold);
}

void AbstractScrollViewController::MoveByButton() {
  if (Snap) {
    if (engine::Time::UnscaledSeconds() - heldSince_ <= ContinuousPressTimeTreshold) return;
    OnContinuousPressApplied();
  }
  SetPosition(engine::Clamp01(Position() + float(held_) * ContinuousPressSpeed * engine::Time::SmoothDelta()));
}

}  // namespace game

#pragma once
#include <map>
#include <vector>

#include "engine/interface/event_system.h"
#include "engine/interface/scroll_rect.h"
#include "engine/objects/scene_object.h"
#include "shell/lists/abstract_cell_controller.h"
#include "shell/touch/touch_ui_rect.h"

namespace game {

// Places where a strip can rest, evenly spread over its way from 0 to 1.
struct ScrollPages {
  int Count = 0;
  float Size() const { return Count > 1 ? 1.0f / float(Count - 1) : 0; }
  float At(int page) const { return Size() * float(page); }
  int Nearest(float position) const;  // the first of two equally near ones
};

// What the finite list and the carousel share: rows, the widgets that show them and wait for others, and the ways a
// strip moves without a finger. It drives the ScrollRect of its own node unless it is given another. The widgets'
// templates are the children of a node named CellControllerPrefabList; switch that node off.
class AbstractScrollViewController : public engine::Component,
                                     public engine::IPointerPress,
                                     public engine::IPointerDrag {
 public:
  void Describe(engine::Fields&) override;
  void OnEnable() override;
  void FirstFrame() override { RefreshView(); }
  void OnDisable() override;
  void OnDestroy() override;

  virtual void RefreshView() = 0;  // after rows were added
  virtual void ForceUpdateCells() = 0;
  virtual void Add(const CellDataPtr& item) { CellDataList.push_back(item); }
  virtual void Clear() { CellDataList.clear(); }
  int Count() const { return int(CellDataList.size()); }
  int IndexOf(const AbstractCellData& item) const;  // -1 when it isn't there
  const CellDataPtr& At(int index) const { return CellDataList.at(size_t(index)); }
  const std::vector<CellDataPtr>& Items() const { return CellDataList; }

  virtual void CenterOnCell(int index) = 0;
  // A modal one takes no touches on its way.
  virtual void CenterOnCellAnimated(int index, bool modal) = 0;
  engine::Event<> OnCenteringEnded, OnSnappingEnded;

  void OnPointerCancel(engine::PointerEvent& event) override { OnPointerUp(event); }  // it still has to settle

  virtual bool IsBusy() const { return Dragged || Lerping; }
  engine::ScrollRect& GetScrollRect() const { return scrollRect ? *scrollRect : *Get<engine::ScrollRect>(); }
  engine::UiRect& Content() const { return *GetScrollRect().Content(); }
  engine::UiRect& GetScrollViewUiRect() const;  // what can be seen
  void SetCellControllerPrefabList(std::vector<engine::Ref<AbstractCellController>> prefabs) {
    CellControllerPrefabList = std::move(prefabs);
  }
  void EnableTouchUiRect(bool enable);
  bool IsTouchUiRectNullOrEnabled() const { return !touchUiRect || touchUiRect->Enabled(); }
  void ToggleSnap(bool snap) { Snap = snap; }  // counts from the next time the view is switched on

  // For buttons that scroll while they are held. Previous leads to 0, the left or lower end.
  void PreviousContinuousStart() { StartPress(-1); }
  void PreviousContinuousEnd() { EndPress(-1); }
  void NextContinuousStart() { StartPress(1); }
  void NextContinuousEnd() { EndPress(1); }

 protected:
  virtual void OnScrollValueChanged(engine::Vec2) {}
  virtual void OnWillRenderCanvas() {}
  virtual const ScrollPages& Pages() const = 0;
  virtual void OnContinuousPressApplied() {}  // each frame, before a held button moves a snapping view
  virtual void ContinuousPressEnded(int direction, bool wasLong) = 0;
  virtual void SnapEnded() { OnSnappingEnded(); }

  // The widget that shows the row, in that container; the one it has already stays where it is.
  AbstractCellController& ShowIn(engine::UiRect& container, const CellDataPtr& item);
  void Despawn(AbstractCellData& item);
  void ParkIdleCells();  // switches those off that nobody took over since they were given back
  engine::UiRect& GetCellUiRectPrefab(const engine::ClassInfo& type) const;

  engine::Axis Direction() const {
    return GetScrollRect().Horizontal() ? engine::Axis::Horizontal : engine::Axis::Vertical;
  }
  bool Scrolls() const { return GetScrollRect().Horizontal() || GetScrollRect().Vertical(); }
  float Position() const { return GetScrollRect().NormalizedPosition()[int(Direction())]; }
  void SetPosition(float position) { GetScrollRect().SetNormalizedPosition(Direction(), position); }
  float Speed() const { return GetScrollRect().Velocity()[int(Direction())]; }
  float HiddenLength(engine::Axis axis) const;  // of the content, in units
  int FindNearest(float position) const;        // the page where a strip of that speed comes to rest
  // Where the view stands when the middle of that rectangle is in its middle, on each axis that scrolls.
  engine::Vec2 GetCenterOnCellTargetPosition(const engine::UiRect& rect) const;
  bool UpdateNormalizedPosition(float target);  // one frame's step; true when it is there

  engine::Ref<engine::ScrollRect> scrollRect;
  engine::Ref<engine::UiRect> ScrollViewUiRect;
  engine::Ref<TouchUiRect> touchUiRect;
  std::vector<engine::Ref<AbstractCellController>> CellControllerPrefabList;
  std::vector<CellDataPtr> CellDataList;
  bool NoDeactivations = false;  // idle widgets only leave the tree: for those that are dear to switch on
  bool Snap = false, ScrollSpeedLinear = false;
  float SnapSpeedLinear = 0.75f, SnapSpeed = 4;  // of the whole way, a second
  float ContinuousPressTimeTreshold = 0.3f, ContinuousPressSpeed = 2.5f;
  float InertiaCutoffMagnitude = 800;  // units a second that carry a flick to another page
  int PagesInOneSwipeDamp = 4000;      // and so many more for each further page
  int MaxSteps = 0;                    // 0: any number of further pages

  bool Dragged = false, Lerping = false;
  float TargetSnap = 0;

 private:
  AbstractCellController& GetReusableCell(const engine::ClassInfo& type);
  AbstractCellController* FindPrefab(const engine::ClassInfo& type) const;
  void BeforeCanvases();
  void StartPress(int direction);
  void EndPress(int direction);
  void MoveByButton();

  std::map<const engine::ClassInfo*, std::vector<engine::Ref<AbstractCellController>>> reusableCells_;
  std::vector<engine::Ref<AbstractCellController>> cellsToDeactivate_;
  bool snapping_ = false;
  int held_ = 0;  // the direction of the held button
  double heldSince_ = 0;
};

}  // namespace game

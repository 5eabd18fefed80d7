#pragma once
#include <limits>
#include <optional>
#include <variant>

#include "shell/lists/abstract_scroll_view_controller.h"

namespace engine {
class CanvasGroup;
class Image;
class LayoutElement;
}  // namespace engine

namespace game {

// A list with two ends, such as the settings. Each row has a place of its own in the content, which a RowLayout or
// ColumnLayout with a SizeFitter arranges; the widgets stand only in those places that can be seen. Fill it, then call
// RefreshView.
class ScrollViewController : public AbstractScrollViewController {
 public:
  void Describe(engine::Fields&) override;
  void OnEnable() override;
  void OnDisable() override;

  void Add(const CellDataPtr& item) override { Insert(Count(), item); }
  void Insert(int index, const CellDataPtr& item);
  void RemoveAt(int index);
  bool Remove(const AbstractCellData& item);
  void Clear() override;
  void Set(int index, const CellDataPtr& item);  // in place of the one there
  void RefreshView() override;
  void ForceUpdateCells() override;

  engine::UiRect* GetContainer(int index) const;  // the row's place; null when there is no such row

  // At once, with the next picture. What isn't in the list leads to its start.
  void CenterOnCell(int index) override;
  // On anything in the content.
  void CenterOnCellUiRect(engine::UiRect& rect) { centerOn_ = engine::Ref<engine::UiRect>(rect); }
  void CenterOnNormalizedPosition(engine::Vec2 position) { centerOn_ = position; }
  void CenterOnCellAnimated(int index, bool modal) override;
  void StopAnimating();
  bool IsBusy() const override { return centeringOn_ || AbstractScrollViewController::IsBusy(); }
  void StopLerping() { Lerping = false; }
  void SetLimits(int first, int last);  // rows between which the list can be moved
  int TargetIndex() const;              // the page it rests on; -2147483648 when it doesn't snap

  void OnPointerDown(engine::PointerEvent&) override;
  void OnPointerUp(engine::PointerEvent&) override;
  void OnBeginDrag(engine::PointerEvent&) override;
  void OnDrag(engine::PointerEvent&) override;
  void OnEndDrag(engine::PointerEvent&) override;

 protected:
  void OnScrollValueChanged(engine::Vec2) override;
  void OnWillRenderCanvas() override;
  const ScrollPages& Pages() const override { return pages_; }
  void ContinuousPressEnded(int direction, bool wasLong) override;

 private:
  engine::UiRect& MakeContainer(const engine::ClassInfo& cellType);
  void SetUpContainer(engine::UiRect& container, const engine::ClassInfo& cellType);
  void RemoveContainer(int index);
  void Spawn(int index);
  void ShowWindow(int first, int end);
  void RefreshPages();
  void ApplyLimits();
  void SnapTo(int page);
  void ShowVisibleCells();
  void ShowScrollbar();
  engine::Routine FadeScrollbar();

  engine::Ref<engine::SceneObject> containerPrefab_;
  bool fullScreen_ = false;  // each row is as long as the view
  std::optional<float> otherAxis_;
  engine::Ref<engine::Scrollbar> scrollbar_;
  engine::Ref<engine::Image> scrollbarHandle_;
  engine::Ref<engine::CanvasGroup> scrollbarGroup_;
  bool scrollbarFades_ = true;

  std::vector<engine::Ref<engine::UiRect>> containers_, idleContainers_;  // one for each row, in their order
  int firstVisible_ = 0, endVisible_ = 0;
  bool countChanged_ = false, shouldUpdateView_ = false;

  std::variant<std::monostate, engine::Ref<engine::UiRect>, engine::Vec2> centerOn_;
  engine::Ref<engine::UiRect> centeringOn_;  // the animated one
  ScrollPages pages_;
  int dragFrom_ = 0;
  float least_ = std::numeric_limits<float>::lowest(), most_ = std::numeric_limits<float>::max();
};

}  // namespace game

#pragma once
#include "engine/geometry/curve.h"
#include "shell/lists/abstract_cell_controller.h"

namespace engine {
class Text;
}

namespace sequencing {
class PloverSequence;
}

namespace game {

class InfiniteScrollViewController;

class AgeGateScrollerData : public AbstractCellData {
 public:
  static constexpr int kNoYear = -1;  // the entry "----", on which the wheel starts so that it suggests no answer

  explicit AgeGateScrollerData(int year) : Year(year) {}
  const engine::ClassInfo& CellControllerType() const override;
  const int Year;
};

// The wheel of birth years, from this year back to 1900 and round again. A finger turns it, or the arrows beside it.
class AgeGateScrollViewController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(int defaultAge);  // the entry without a year follows that age's
  int GetCurrentYear() const;

  // A press is one step; a held arrow goes on with the next when that is over.
  void SetHoldingScrollLeft(bool held);
  void SetHoldingScrollRight(bool held);

  engine::Event<> OnScrollValueChanged;

 private:
  void Scroll(int direction);
  void JumpComplete();
  void OnSnapped();

  engine::Ref<InfiniteScrollViewController> myScroller;
  int LowerYearLimit = 1900;
  int CurrentCenteredCellIndex = 0;
  bool IsHoldingDownLeft = false, IsHoldingDownRight = false;
  bool ShouldWaitForFinish = false;  // a step is under way
};

// One year. It grows and rises towards the wheel's middle, and is fully shown only there.
class AgeGateCellView : public AbstractCellController {
 public:
  void Describe(engine::Fields&) override;
  void UpdateCell(const CellDataPtr& item) override;
  void LateTick() override;

 private:
  engine::Ref<engine::Text> YearText;
  engine::Ref<engine::SceneObject> ContainerTransform;  // the wheel
  engine::Ref<sequencing::PloverSequence> FadeSequence;
  float MaxDistance = 400;  // from the middle, in units; the curves run from 0 there to 1 in the middle
  engine::Curve AnimationCurve = engine::Curve::Linear(0, 0.5f, 1, 1);  // its scale
  engine::Curve VerticalOffsetAnimationCurve = engine::Curve::Linear(0, -16, 1, 0);
  bool active = true;  // it is faded in
};

}  // namespace game

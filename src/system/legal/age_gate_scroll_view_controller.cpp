#include "system/legal/age_gate_scroll_view_controller.h"

#include "engine/interface/text.h"
#include "engine/platform/date_time.h"
#include "sequencing/plover_sequence.h"
#include "shell/lists/infinite_scroll_view_controller.h"

namespace game {

CLASS(AgeGateScrollViewController).MustBind();
CLASS(AgeGateCellView).MustBind().Needs(engine::Bookmark, "FadeIn", "FadeOut");

namespace {
constexpr float kStepSeconds = 0.15f;
constexpr float kMiddleRange = 60;  // units within which a year counts as being in the middle
}  // namespace

const engine::ClassInfo& AgeGateScrollerData::CellControllerType() const { return engine::ClassOf<AgeGateCellView>(); }

void AgeGateScrollViewController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("myScroller", myScroller)("LowerYearLimit", LowerYearLimit);
}

void AgeGateScrollViewController::Init(int defaultAge) {
  const int thisYear = engine::DateTime::Now().Year();
  for (int year = thisYear; year >= LowerYearLimit; --year) {
    myScroller->Add(std::make_shared<AgeGateScrollerData>(year));
    if (year != thisYear - defaultAge) continue;
    CurrentCenteredCellIndex = myScroller->Count();
    myScroller->Add(std::make_shared<AgeGateScrollerData>(AgeGateScrollerData::kNoYear));
  }
  myScroller->RefreshView();
  myScroller->CenterOnCell(CurrentCenteredCellIndex);
  myScroller->OnSnappingEnded.Add(this, &AgeGateScrollViewController::OnSnapped);
}

int AgeGateScrollViewController::GetCurrentYear() const {
  if (myScroller->Count() == 0) return AgeGateScrollerData::kNoYear;
  return static_cast<AgeGateScrollerData&>(*myScroller->At(CurrentCenteredCellIndex)).Year;
}

void AgeGateScrollViewController::SetHoldingScrollLeft(bool held) {
  IsHoldingDownLeft = held;
  if (held) Scroll(-1);
}

void AgeGateScrollViewController::SetHoldingScrollRight(bool held) {
  IsHoldingDownRight = held;
  if (held) Scroll(1);
}

void AgeGateScrollViewController::Scroll(int direction) {
  if (myScroller->Count() == 0 || std::exchange(ShouldWaitForFinish, true)) return;
  CurrentCenteredCellIndex = myScroller->GetCellDataIndex(CurrentCenteredCellIndex, direction);
  myScroller->CenterOnCellAnimated(CurrentCenteredCellIndex, false);
  Invoke(&AgeGateScrollViewController::JumpComplete, kStepSeconds);
  OnScrollValueChanged();
}

void AgeGateScrollViewController::JumpComplete() {
  ShouldWaitForFinish = false;
  if (IsHoldingDownLeft != IsHoldingDownRight) Scroll(IsHoldingDownLeft ? -1 : 1);
}

void AgeGateScrollViewController::OnSnapped() {
  if (ShouldWaitForFinish) return;
  CurrentCenteredCellIndex = myScroller->CurrentIndex();
  OnScrollValueChanged();
}

void AgeGateCellView::Describe(engine::Fields& f) {
  AbstractCellController::Describe(f);
  f("YearText", YearText)("ContainerTransform", ContainerTransform)("FadeSequence", FadeSequence);
  f("MaxDistance", MaxDistance)("AnimationCurve", AnimationCurve);
  f("VerticalOffsetAnimationCurve", VerticalOffsetAnimationCurve);
}

void AgeGateCellView::UpdateCell(const CellDataPtr& item) {
  AbstractCellController::UpdateCell(item);
  const int year = static_cast<AgeGateScrollerData&>(*item).Year;
  YearText->SetText(year < 0 ? "----" : std::to_string(year));
}

void AgeGateCellView::LateTick() {
  const float distance = std::abs(ContainerTransform->PointToLocal(Node().Position()).x);
  const float nearness = engine::Clamp01(1 - distance / MaxDistance);
  YearText->Node().SetLocalScale(engine::Vec3(AnimationCurve.Evaluate(nearness)));
  YearText->Area().SetAnchoredPosition({0, VerticalOffsetAnimationCurve.Evaluate(nearness)});
  if (active == (distance < kMiddleRange)) return;
  active = !active;
  FadeSequence->Stop();
  FadeSequence->Play(active ? "FadeIn" : "FadeOut", false);
}

}  // namespace game

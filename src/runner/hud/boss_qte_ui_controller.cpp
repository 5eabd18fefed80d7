#include "runner/hud/boss_qte_ui_controller.h"

#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/interface/text.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/text/format.h"
#include "progression/tutorial/tutorial_helper.h"
#include "sequencing/plover_sequence.h"
#include "shell/images/ui_graphics.h"

namespace game {

CLASS(BossQTEUIController).MustBind().Needs(engine::Bookmark, "Show", "Hide");

void BossQTEUIController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("CatchAllTouchesButton", CatchAllTouchesButton)("BossHealthProgressBar", BossHealthProgressBar);
  f("FillImage", FillImage)("HealthBarGradient", HealthBarGradient);
  f("Divider3StagesImages", Divider3StagesImages)("Divider4StagesImages", Divider4StagesImages);
  f("TimerText", TimerText)("TutorialHandAnchor", TutorialHandAnchor)("ShowHideBossUISequence", ShowHideBossUISequence);
  f("DurationToShowTapTheScreen", DurationToShowTapTheScreen);
  f("NumberOfTapsToHideTapScreen", NumberOfTapsToHideTapScreen);
}

void BossQTEUIController::StartUp() {
  CatchAllTouchesButton->OnClick.Add(this, &BossQTEUIController::ProcessTapAndHideTapIndicatorIfNeeded);
}

void BossQTEUIController::ShowHideBossUI(bool show) {
  if (!show) return ShowHideBossUISequence->Play("Hide", false);
  if (Node().ActiveSelf()) return;
  Node().SetActive(true);
  ShowHideBossUISequence->Play("Show", false);
  ShowHideBossUISequence->CustomUpdate(engine::Time::Delta());
}

// --- the time ---

void BossQTEUIController::SetBossFightCountdown(const CountdownTimer& countdown, float qteDuration) {
  QteCountdownTimer = &countdown;
  QteDurationInTenthOfSeconds = int(qteDuration) * 10;
}

void BossQTEUIController::OnUpdate(float deltaTime) {
  if (!QteCountdownTimer) return;
  TapTheScreenIdleTimer.OnUpdate(deltaTime);
  const int tenths = QteCountdownTimer->Started() ? int(QteCountdownTimer->Timer() * 10) : QteDurationInTenthOfSeconds;
  if (std::exchange(CurrentDisplayedTimer, tenths) != tenths)
    TimerText->SetText(engine::Format("{0}", double(tenths) / 10));
}

// --- the hand ---

void BossQTEUIController::SetTappingEnabled(bool enabled) {
  CatchAllTouchesButton->SetInteractable(enabled);
  enabled ? ShowTapIndicatorVisible() : HideTapIndicator();
}

void BossQTEUIController::Resume() {
  if (CatchAllTouchesButton->CanBeUsed()) ShowTapIndicatorVisible();
}

void BossQTEUIController::ProcessTapAndHideTapIndicatorIfNeeded() {
  if (++numberOfTapsDone == NumberOfTapsToHideTapScreen) {
    TutorialHelper::Hide();
    TapTheScreenIdleTimer.Start(DurationToShowTapTheScreen);
  }
  if (tapAction_) tapAction_();
}

void BossQTEUIController::ShowTapIndicatorVisible() {
  TutorialHelper::SetData(TutorialMode::FastClick);
  TutorialHelper::SetTargetAndRotation(*TutorialHandAnchor, 225);
  TutorialHelper::Show();
  numberOfTapsDone = 0;
}

void BossQTEUIController::HideTapIndicator() {
  TapTheScreenIdleTimer.Pause();
  TutorialHelper::Hide();
}

// --- the boss's health ---

void BossQTEUIController::UpdateBossHealth(float current, float maximum) {
  const float share = maximum > 0 ? current / maximum : 0;
  BossHealthProgressBar->SetProgress(share);
  FillImage->SetColor(HealthBarGradient.Evaluate(share));
}

void BossQTEUIController::ShowDividers(bool threeStages) {
  for (auto& divider : Divider3StagesImages) divider->SetEnabled(threeStages);
  for (auto& divider : Divider4StagesImages) divider->SetEnabled(!threeStages);
}

}  // namespace game

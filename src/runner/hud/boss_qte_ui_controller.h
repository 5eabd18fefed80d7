#pragma once
#include "engine/geometry/curve.h"
#include "engine/objects/component.h"
#include "foundation/threading/timer_manager.h"

namespace engine {
class Button;
class Image;
class Text;
class UiRect;
}  // namespace engine
namespace sequencing {
class PloverSequence;
}

namespace game {

class ProgressBarController;

// A panel for beating a boss by tapping anywhere: his health, the tenths of seconds left, and a hand that comes back
// when the player stops. Its owner gives it the countdown and steps it; the gallery does. Unused in this edition.
class BossQTEUIController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;

  // The countdown stays the owner's. Until it has started, the whole seconds of the duration show.
  void SetBossFightCountdown(const CountdownTimer& countdown, float qteDuration);
  void OnUpdate(float deltaTime);
  void SetTappingEnabled(bool enabled);
  void SetBossQTETapAction(engine::Delegate<void()> action) { tapAction_ = std::move(action); }
  void UpdateBossHealth(float current, float maximum);
  void Switch3StagesHealthbar() { ShowDividers(true); }
  void Switch4StagesHealthbar() { ShowDividers(false); }
  void ShowHideBossUI(bool show);
  void Pause() { HideTapIndicator(); }
  void Resume();

 private:
  void ProcessTapAndHideTapIndicatorIfNeeded();
  void ShowTapIndicatorVisible();
  void HideTapIndicator();
  void ShowDividers(bool threeStages);

  engine::Ref<engine::Button> CatchAllTouchesButton;
  engine::Ref<ProgressBarController> BossHealthProgressBar;
  engine::Ref<engine::Image> FillImage;
  engine::Gradient HealthBarGradient;  // from empty to full
  std::vector<engine::Ref<engine::Image>> Divider3StagesImages, Divider4StagesImages;
  engine::Ref<engine::Text> TimerText;
  engine::Ref<engine::UiRect> TutorialHandAnchor;
  engine::Ref<sequencing::PloverSequence> ShowHideBossUISequence;
  float DurationToShowTapTheScreen = 3;  // seconds until the hand is back
  int NumberOfTapsToHideTapScreen = 2;

  engine::Delegate<void()> tapAction_;
  const CountdownTimer* QteCountdownTimer = nullptr;
  CountdownTimer TapTheScreenIdleTimer{{this, &BossQTEUIController::ShowTapIndicatorVisible}};
  int QteDurationInTenthOfSeconds = 0;
  int CurrentDisplayedTimer = -1;  // tenths of seconds
  int numberOfTapsDone = 0;        // since the hand came
};

}  // namespace game

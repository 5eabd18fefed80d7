/*
 * Fills in and places the upgrade button of an attraction, and passes its events on to the screen.
 * Init stores the camera, the screen and the authored scale, so it must run before the button is
 * placed or reports anything. RefreshUi shows the price and progress of a level, while
 * UpdateUiPosition projects the world position anew at each call. Sequences play the show, hide
 * and fill motions and reach back into this class through members bound by name.
 */
#include "home/gallery_builder/attraction_upgrade_button_ui_controller.h"

#include "data/backend/builder_upgrade_config.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/material.h"
#include "engine/interface/image.h"
#include "engine/interface/text.h"
#include "engine/interface/ui_rect.h"
#include "engine/text/format.h"
#include "home/gallery_builder/builder_ui_controller.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/images/ui_graphics.h"

namespace game {

using engine::UiRect;
using engine::Vec2;

// SetUpgradeButtonVisible plays these two bookmarks by name, so the strings here and there have to
// stay the same.
CLASS(AttractionUpgradeButtonUIController).MustBind().Needs(engine::Bookmark, "SHOW", "HIDE");
BIND_MEMBERS(AttractionUpgradeButtonUIController)
    .Call<&AttractionUpgradeButtonUIController::StartUpgradeAnimation>("StartUpgradeAnimation")
    .Field<&AttractionUpgradeButtonUIController::OverlayColor>("OverlayColor")
    .Call<&AttractionUpgradeButtonUIController::SetOverlayColor>("SetOverlayColor");

std::string StartUpgradeAnimationData::ToText() const {
  return engine::Format("[StartUpgradeAnimationData AttractionIndex={0} ButtonWorldPosition=({1}, {2}, {3})]",
                        AttractionIndex, ButtonWorldPosition.x, ButtonWorldPosition.y, ButtonWorldPosition.z);
}

void AttractionUpgradeButtonUIController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("GameActionButton", gameActionButton)("FreeVideoButton", FreeVideoButton)("PriceText", PriceText);
  f("CoinIcon", CoinIcon)("GemIcon", GemIcon)("ButtonSequence", ButtonSequence)("FillSequence", FillSequence);
  f.Optional("ExclamationMarkSceneObject", ExclamationMarkSceneObject);
  f("FirstDividerImageUpgradesCount", FirstDividerImageUpgradesCount)("DividerImagesObjects", DividerImagesObjects);
  f("ProgressFillMask", ProgressFillMask)("ProgressFillImage", ProgressFillImage);
}

void AttractionUpgradeButtonUIController::Init(engine::Camera& worldCamera, BuilderUIController& screen) {
  worldCamera_ = worldCamera;
  screen_ = screen;
  // Kept because UpdateUiPosition scales from this value each time; scaling the current value
  // instead would shrink the button further with every call.
  authoredScale_ = Node().LocalScale();
  // A private copy keeps the overlay colour off other images that use the same material. This
  // object owns it and destroys it in OnDestroy.
  fillMaterial_ = ProgressFillImage->GetMaterial()->Copy();
  ProgressFillImage->SetMaterial(fillMaterial_);
}

void AttractionUpgradeButtonUIController::OnDestroy() { engine::Destroy(fillMaterial_.Get()); }

// --- price and progress ---

void AttractionUpgradeButtonUIController::RefreshUi(const BuilderUpgradeData& upgradeData, int levelsCount,
                                                    int currentLevelIndex, bool animateProgressFill) {
  SetPrice(upgradeData);
  // The first level is there without an upgrade, so five levels make a bar of four fields.
  SetProgressBarUpgradesCount(levelsCount - 1);
  SetProgressBarProgressFill(levelsCount - 1, currentLevelIndex, animateProgressFill);
  if (ExclamationMarkSceneObject) ExclamationMarkSceneObject->SetActive(false);
  // Forgetting the last report makes the next reporting call of UpdateVideoAvailability tell the
  // screen again, even if the offer is the same.
  reportedVideo_.reset();
}

void AttractionUpgradeButtonUIController::SetPrice(const BuilderUpgradeData& upgradeData) {
  UpgradePrice = upgradeData.UpgradePrice;
  PriceText->SetText(std::to_string(UpgradePrice));
  CoinIcon->SetActive(upgradeData.CurrencyId == "coins");
  // Any currency other than "coins" shows the gem, so exactly one icon is active.
  GemIcon->SetActive(!CoinIcon->ActiveSelf());
}

void AttractionUpgradeButtonUIController::SetProgressBarUpgradesCount(int upgradesCount) {
  for (const auto& divider : DividerImagesObjects) divider->SetActive(false);
  // Each divider object fits one number of fields. If the first is for 3, a bar of 4 uses index 1.
  // A count below the first wraps to a huge index, and at() throws as it does for one too large.
  DividerImagesObjects.at(size_t(upgradesCount - FirstDividerImageUpgradesCount))->SetActive(true);
}

void AttractionUpgradeButtonUIController::SetProgressBarProgressFill(int upgradesCount, int currentLevelIndex,
                                                                     bool animateProgressFill) {
  // Level index 1 with 4 upgrades fills 0.25 of the bar. The casts prevent an integer division,
  // which would give 0 until the last level.
  const float fill = engine::Clamp01(float(currentLevelIndex) / float(upgradesCount));
  if (animateProgressFill) {
    // Starting from the amount shown now lets the bar grow on from where it stands.
    FillSequence->SetFloatParameter("FillAmountStart", ProgressFillMask->FillAmount);
    FillSequence->SetFloatParameter("FillAmountEnd", fill);
    FillSequence->Play(true, false);
  } else {
    ProgressFillMask->SetFillAmount(fill);
  }
  ProgressFillImage->SetEnabled(fill > 0);
  ProgressFillMask->SetEnabled(fill > 0);
}

void AttractionUpgradeButtonUIController::SetOverlayColor(engine::Color) {
  // The bound field carries the colour and the argument is ignored: a sequence sets OverlayColor,
  // then calls this to apply it. Before Init there is no material, and the call does nothing.
  if (fillMaterial_) fillMaterial_->SetColor("_OverlayColor", OverlayColor);
}

// --- place and state ---

void AttractionUpgradeButtonUIController::UpdateUiPosition(bool leftmost, bool rightmost) {
  constexpr float kPush = 0.7f;                // the outer buttons move this share of their way to the edge
  constexpr float kNarrowestAspect = 0.4614f;  // on wider screens the attractions look smaller, and so do the buttons
  UiRect& area = *Get<UiRect>();
  const Vec2 screen = screen_->Get<UiRect>()->Size();
  // Viewport coordinates have their centre at 0.5, so this gives an offset from the middle of the
  // screen. On a screen 1000 wide, a viewport x of 0.75 becomes 250.
  Vec2 place = (Vec2(worldCamera_->WorldToViewport(WorldPosition)) - 0.5f) * screen;
  const float edge = (screen.x - area.Size().x) / 2;
  // At the edge value the button just touches the side of the screen. With a width of 200 on that
  // screen the edge is 400, and a rightmost button at 250 moves to 355. If both flags are set,
  // left wins.
  if (leftmost || rightmost) place.x = engine::Lerp(place.x, leftmost ? -edge : edge, kPush);
  area.SetAnchoredPosition(place);
  // An aspect of 0.4614 or less keeps the full size, 0.5625 gives about 0.97 of it, and from
  // 1.4614 on it stays at 0.7.
  Node().SetLocalScale(authoredScale_ * (1 - 0.3f * engine::Clamp01(worldCamera_->Aspect() - kNarrowestAspect)));
}

void AttractionUpgradeButtonUIController::SetClickable(bool clickable) { gameActionButton->SetInteractable(clickable); }

void AttractionUpgradeButtonUIController::SetUpgradeButtonVisible(bool isVisible, bool instant, float delay) {
  ButtonVisible = isVisible;
  ButtonSequence->Play(isVisible ? "SHOW" : "HIDE", instant, sequencing::PloverSequencePlayFlags::kNone, delay);
}

void AttractionUpgradeButtonUIController::SetUpgrading(bool upgrading) {
  ButtonSequence->SetBoolParameter("Upgrading", upgrading);
}

void AttractionUpgradeButtonUIController::StartUpgradeAnimation() {
  screen_->StartUpgradeAnimation({AttractionIndex, WorldPosition});
}

// --- the video ---

void AttractionUpgradeButtonUIController::SetFreeButtonEnable(bool isVideoEnabled, bool isHighestPriority) {
  // Only stores the flags; the button itself changes at the next UpdateVideoAvailability.
  IsVideoAllowed = isVideoEnabled;
  IsHighestPriority = isHighestPriority;
}

void AttractionUpgradeButtonUIController::UpdateVideoAvailability(bool available, bool reportEvent) {
  const bool offered = available && IsVideoAllowed && IsHighestPriority;
  if (!reportEvent) {
    reportedVideo_.reset();
  } else if (std::exchange(reportedVideo_, offered) != offered) {
    // Stays empty when a video is offered, and also when both flags allow one but none is
    // available.
    const char* reason = !IsVideoAllowed      ? "not upgradable with video"
                         : !IsHighestPriority ? "not highest priority"
                                              : "";
    screen_->OnVideoButtonVisible(offered, AttractionIndex, UpgradePrice, reason);
  }
  FreeVideoButton->Node().SetActive(offered);
}

}  // namespace game

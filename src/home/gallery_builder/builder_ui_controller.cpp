/*
 * Drives the attraction builder's screen by turning clicks into game actions and by playing one
 * sequence both ways to show and hide the interface. The owner sets the cameras before it adds
 * upgrade buttons, because each new button is initialised with the world camera. A button's index
 * is its position in the list, and the actions it fires carry that index. A click on an upgrade
 * hides the buttons and the screen, and StartUpgradeAnimation later clears the mark on the chosen
 * one. When the sequence ends, a flag kept from its start decides which builder event goes out.
 */
#include "home/gallery_builder/builder_ui_controller.h"

#include "engine/drawing/camera.h"
#include "home/builder/builder_events.h"
#include "home/gallery_builder/attraction_controller.h"
#include "home/gallery_builder/attraction_upgrade_button_ui_controller.h"
#include "home/gallery_builder/attraction_upgrade_data.h"
#include "home/gallery_builder/builder_data.h"
#include "runner/hud/score_panel_controller.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/overlays/currency_ui_controller.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

// The two bookmarks are the names PlayShowHide passes to the sequence, so they have to change
// together.
CLASS(BuilderUIController).MustBind().Needs(engine::Bookmark, "SHOW", "HIDE");
BIND_MEMBERS(BuilderUIController).Call<&BuilderUIController::UpdateHighScore>("UpdateHighScore");

void BuilderUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("CloseButton", CloseButton)("GoButton", GoButton)("ShopButton", ShopButton)("BoxesButton", BoxesButton);
  f("AttractionUpgradeButtonsPlacehodler", AttractionUpgradeButtonsPlacehodler);
  f("ScorePanelController", scorePanelController)("CurrencyUIController", currencyUIController);
  f("TouchBlocker", TouchBlocker)("ShowHideSequence", ShowHideSequence);
}

void BuilderUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  CloseButton->RegisterClick(*gameStateManager, GameAction::Close);
  GoButton->RegisterClick(*gameStateManager, GameAction::Go);
  ShopButton->RegisterClick(*gameStateManager, GameAction::Shop);
  BoxesButton->RegisterClick(*gameStateManager, GameAction::Box);
  ShowHideSequence->e_OnEndDelegate.Add(this, &BuilderUIController::OnUIAnimationFinished);
}

// Both handlers are removed before any is added, so calling this twice with true doesn't subscribe
// them twice. With false it stops after the removal.
void BuilderUIController::SetUiHooksEnabled(bool enabled) {
  BuilderEvents& events = BuilderEvents::Get();
  events.OnAttractionUpgradeMultiplierVfxStart.Remove(this, &BuilderUIController::OnMultiplierVfxStart);
  events.OnBuilderScrollStart.Remove(this, &BuilderUIController::OnScrollStart);
  if (!enabled) return;
  events.OnAttractionUpgradeMultiplierVfxStart.Add(this, &BuilderUIController::OnMultiplierVfxStart);
  events.OnBuilderScrollStart.Add(this, &BuilderUIController::OnScrollStart);
}

// --- showing and hiding ---

void BuilderUIController::ShowUI() {
  // This has to run before the next line, which reads the Go button's state: the button is off by
  // then, so the currency display is switched on.
  TryShowGoButton();
  currencyUIController->Node().SetActive(!GoButton->Node().ActiveSelf());
  PlayShowHide(true, 0);
}

void BuilderUIController::HideUI() {
  HideUpgradeButtons();
  PlayShowHide(false, 0);
}

// The flag remembers the direction until the sequence ends. A later call overwrites it, so the end
// is reported for the latest direction asked for.
void BuilderUIController::PlayShowHide(bool show, float delay) {
  ShowHideSequence->Play(show ? "SHOW" : "HIDE", false, sequencing::PloverSequencePlayFlags::kNone, delay);
  IsShowOrHideUIAnimationPlaying = show;
}

void BuilderUIController::OnUIAnimationFinished(sequencing::PloverSequence&) {
  const BuilderEvents& events = BuilderEvents::Get();
  (IsShowOrHideUIAnimationPlaying ? events.OnShowUIAnimationFinished : events.OnHideUIAnimationFinished)();
}

void BuilderUIController::TryShowGoButton() {
  // With the Go button already off nothing happens, and the score panel keeps whatever state it
  // has.
  if (!GoButton->Node().ActiveSelf()) return;
  GoButton->Node().SetActive(false);
  scorePanelController->Node().SetActive(true);
}

void BuilderUIController::HideScore() { scorePanelController->AnimateHide(); }

void BuilderUIController::BlockTouches(bool block) { TouchBlocker->SetActive(block); }

void BuilderUIController::OnMultiplierVfxStart(const AttractionUpgradeData& upgrade) {
  // The level index selects the origin, and at() throws when the attraction has no origin for that
  // level.
  const engine::Vec3 origin = upgrade.attractionData->MultiplierVfxOrigins.at(size_t(upgrade.LevelIndex));
  scorePanelController->AnimateShow(*upgrade.Attraction, upgrade.LevelIndex, {origin, 0}, *UICamera, *WorldCamera);
}

// --- the buttons ---

BuilderUIController::UpgradeButton& BuilderUIController::AddUpgradeButton(const UpgradeButton& original) {
  UpgradeButton& button = engine::Instantiate(original, AttractionUpgradeButtonsPlacehodler.Get());
  button.Init(*WorldCamera, *this);
  // The index is taken before the button joins the list, so the first gets 0 and the next 1. It
  // must be set before the registrations below, which pass it along with their actions. Buttons
  // must therefore be added in the order of the attractions.
  button.AttractionIndex = int(UpgradeButtons.size());
  button.gameActionButton->RegisterDown(*gameStateManager, GameAction::UiButtonDown);
  button.gameActionButton->RegisterClick(*gameStateManager, GameAction::UpgradeAttraction, button.AttractionIndex);
  button.FreeVideoButton->RegisterClick(*gameStateManager, GameAction::WatchVideo, button.AttractionIndex);
  UpgradeButtons.push_back(button);
  return button;
}

void BuilderUIController::DestroyUpgradeButtons() {
  // The exchange leaves the member list empty before the first button is destroyed, and buttons
  // added afterwards are numbered from 0 again.
  for (const auto& button : std::exchange(UpgradeButtons, {})) engine::Destroy(&button->Node());
}

void BuilderUIController::AdjustButtonPositions() {
  constexpr int kRightmost = 1, kLeftmost = 3;  // in every world these two attractions stand at the sides
  // Button 3 gets (true, false), button 1 gets (false, true), and the others get false twice.
  for (const auto& button : UpgradeButtons)
    button->UpdateUiPosition(button->AttractionIndex == kLeftmost, button->AttractionIndex == kRightmost);
}

void BuilderUIController::HideUpgradeButtons() {
  for (const auto& button : UpgradeButtons) {
    if (button->Node().ActiveSelf()) button->SetUpgradeButtonVisible(false, false, 0);
  }
}

// Staggers the hiding of the active buttons. With a delay of 0.2, four active buttons and
// attraction 1 upgrading, buttons 0, 2 and 3 go at 0.2, 0.23 and 0.26 seconds and button 1 at 0.5.
void BuilderUIController::HideUpgradeButtonsOnUpgrade(int upgradingAttractionIndex, float delay) {
  constexpr float kUpgradingDelay = 0.5f, kStep = 0.03f;
  for (const auto& button : UpgradeButtons) {
    if (!button->Node().ActiveSelf()) continue;
    const bool upgrading = button->AttractionIndex == upgradingAttractionIndex;
    button->SetUpgrading(upgrading);
    button->SetUpgradeButtonVisible(false, false, upgrading ? kUpgradingDelay : delay);
    // Inactive buttons and the upgrading one don't advance the delay, so the others follow each
    // other without a gap.
    if (!upgrading) delay += kStep;
  }
}

void BuilderUIController::SetUpgradeButtonsClickEnabled(bool enabled) {
  for (const auto& button : UpgradeButtons) {
    if (button->Node().ActiveSelf()) button->SetClickable(enabled);
  }
}

void BuilderUIController::OnUpgradeButtonClicked(int attractionIndex) {
  constexpr float kDelay = 0.2f;  // seconds
  // The first of the other buttons and the screen's own sequence share this delay, so they start
  // to leave together. The buttons are still visible until then, which is why their clicks are
  // switched off at once.
  HideUpgradeButtonsOnUpgrade(attractionIndex, kDelay);
  SetUpgradeButtonsClickEnabled(false);
  PlayShowHide(false, kDelay);
}

void BuilderUIController::StartUpgradeAnimation(const StartUpgradeAnimationData& data) {
  // Takes back the mark that HideUpgradeButtonsOnUpgrade set, before the action is fired. The
  // attraction index is used as a list position, and at() throws if there is no such button.
  UpgradeButtons.at(size_t(data.AttractionIndex))->SetUpgrading(false);
  gameStateManager->FireAction(GameAction::StartUpgradeAnimation, engine::Value::Of(data));
}

// --- videos ---

void BuilderUIController::OnVideoUpdate() {
  constexpr double kCheckForVideoInterval = 3;  // seconds
  // After a check at 10 seconds, calls up to and including 13 return here. As the last time starts
  // at 0, the first check also waits until the clock has passed 3.
  if (engine::Time::Seconds() <= LastTimeCheckedForVideo + kCheckForVideoInterval) return;
  LastTimeCheckedForVideo = engine::Time::Seconds();
  UpdateVideoAvailability();
}

void BuilderUIController::UpdateVideoAvailability(bool videoAvailable, bool reportEvents) {
  for (const auto& button : UpgradeButtons) {
    // Buttons that aren't visible are skipped, so they keep their earlier video state and report
    // nothing.
    if (button->ButtonVisible) button->UpdateVideoAvailability(videoAvailable, reportEvents);
  }
}

void BuilderUIController::OnVideoButtonVisible(bool videoAvailable, int attractionIndex, int upgradePrice,
                                               const std::string& reason) {
  // The delegate may have no listener, so it is tested before the call.
  if (OnAddVideoObjectShowEvent) OnAddVideoObjectShowEvent(videoAvailable, attractionIndex, upgradePrice, reason);
}

}  // namespace game

/*
 * Fills the rows of the settings, the legal terms and the list of countries. Each data class names
 * its widget's class in CellControllerType, and that widget's UpdateCell casts the item back to
 * this data class without a check, so the two have to be changed together. UpdateCell sets texts
 * and pictures from the data and registers the click with the current state manager. The widgets
 * only send actions; they change no setting themselves.
 */
#include "system/settings/settings_cells.h"

#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "runner/effects/performance_manager.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_controller_manager.h"
#include "shell/text/localizer.h"

namespace game {

using engine::ClassInfo;
using engine::ClassOf;

CLASS(LabelledCellController).MustBind();
CLASS(SettingsButtonCellController);
// UpdateCell plays these four bookmarks by name, so the names here and there have to agree.
CLASS(CheckboxCellController).Needs(engine::Bookmark, "SetOn", "SetOff", "TurnOn", "TurnOff");
CLASS(CountryPreviewCellController);
CLASS(CountryCellController).MustBind();
CLASS(PerformanceCellController).MustBind();
CLASS(GooglePlayCellController);
CLASS(GameCenterCellController);
CLASS(AchievementCellController).MustBind();

namespace {
// Looked up at each call instead of being stored, so a click goes to the manager that was current
// when the row was last updated.
FCGameStateManager& States() { return *StateControllerManager::GetCurrentGameStateManager(); }
}  // namespace

const ClassInfo& SettingsButtonCellData::CellControllerType() const { return ClassOf<SettingsButtonCellController>(); }
const ClassInfo& CheckboxCellData::CellControllerType() const { return ClassOf<CheckboxCellController>(); }
const ClassInfo& CountryPreviewCellData::CellControllerType() const { return ClassOf<CountryPreviewCellController>(); }
const ClassInfo& CountryCellData::CellControllerType() const { return ClassOf<CountryCellController>(); }
const ClassInfo& PerformanceCellData::CellControllerType() const { return ClassOf<PerformanceCellController>(); }

const ClassInfo& GamesServiceCellData::CellControllerType() const {
  if (SettingsType == SettingsCellType::GooglePlay) return ClassOf<GooglePlayCellController>();
  if (SettingsType == SettingsCellType::GameCenter) return ClassOf<GameCenterCellController>();
  // The fallback, so it serves Achievemetns and whatever other type the data was made with.
  return ClassOf<AchievementCellController>();
}

void LabelledCellController::Describe(engine::Fields& f) {
  AbstractCellController::Describe(f);
  f("Button", Button)("Text", Text);
}

void SettingsButtonCellController::UpdateCell(const CellDataPtr& item) {
  AbstractCellController::UpdateCell(item);
  Text->Localize(static_cast<SettingsButtonCellData&>(*item).LocalizationKey);
  // The row's data goes along with the click, because all button rows send the same action and the
  // state tells them apart by SettingsType.
  Button->RegisterClick(States(), GameAction::ButtonSetting, item.get());
}

void CheckboxCellController::Describe(engine::Fields& f) {
  LabelledCellController::Describe(f);
  f("PloverSequence", ploverSequence);
}

void CheckboxCellController::UpdateCell(const CellDataPtr& item) {
  AbstractCellController::UpdateCell(item);
  const auto& cell = static_cast<CheckboxCellData&>(*item);
  Text->Localize(cell.LocalizationKey);
  Button->RegisterClick(States(), GameAction::ToggleSetting, item.get());
  // The exchange reads the flag and clears it in one step, so only the first update takes this
  // branch. Later ones play a motion only if the value differs from the last: checked after
  // unchecked plays TurnOn, checked after checked plays nothing.
  if (std::exchange(FromMenu, false))
    ploverSequence->Play(cell.IsChecked ? "SetOn" : "SetOff", false);
  else if (cell.IsChecked != WasChecked)
    ploverSequence->Play(cell.IsChecked ? "TurnOn" : "TurnOff", false);
  // Stored after the first update too. Otherwise a box that starts checked would still count as
  // unchecked, and its second update would play TurnOn without a change.
  WasChecked = cell.IsChecked;
}

void CountryPreviewCellController::Describe(engine::Fields& f) {
  LabelledCellController::Describe(f);
  f("CountryPreviewText", CountryPreviewText);
}

void CountryPreviewCellController::UpdateCell(const CellDataPtr& item) {
  AbstractCellController::UpdateCell(item);
  const auto& cell = static_cast<CountryPreviewCellData&>(*item);
  Text->Localize(cell.LocalizationKey);
  CountryPreviewText->Localize(CountryCellData::CountryKey(cell.CountryCode));
  // This action is CountrySelect; a row in the list of countries sends CountrySelected instead.
  Button->RegisterClick(States(), GameAction::CountrySelect, item.get());
}

void CountryCellController::Describe(engine::Fields& f) {
  AbstractCellController::Describe(f);
  f("Button", Button)("DefaultText", DefaultText)("SelectedText", SelectedText);
  f("DefaultBackground", DefaultBackground)("SelectedBackground", SelectedBackground);
}

void CountryCellController::UpdateCell(const CellDataPtr& item) {
  AbstractCellController::UpdateCell(item);
  const auto& cell = static_cast<CountryCellData&>(*item);
  // Sends the bare code, unlike the rows that send their whole data.
  Button->RegisterClick(States(), GameAction::CountrySelected, cell.CountryCode);
  // One of the two backgrounds is shown, and each has its own text below it. Only the text of the
  // visible one is set; the other is hidden along with its background, so what it last held
  // doesn't matter.
  DefaultBackground->SetActive(!cell.IsSelected);
  SelectedBackground->SetActive(cell.IsSelected);
  (cell.IsSelected ? SelectedText : DefaultText)->Localize(CountryCellData::CountryKey(cell.CountryCode));
}

void PerformanceCellController::Describe(engine::Fields& f) {
  AbstractCellController::Describe(f);
  f("ButtonLow", ButtonLow)("ButtonMid", ButtonMid)("ButtonHigh", ButtonHigh)("ButtonOn", ButtonOn);
  f("ButtonOff", ButtonOff);
}

void PerformanceCellController::UpdateCell(const CellDataPtr& item) {
  AbstractCellController::UpdateCell(item);
  const Quality chosen = static_cast<PerformanceCellData&>(*item).quality;
  // Sets up one button: its click carries its own level, and its picture tells whether that level
  // is the chosen one. With Mid chosen, the middle button gets ButtonOn and the others ButtonOff.
  // Each update has to go through all three, or the former choice would keep its mark.
  const auto show = [&](GameActionButton& button, Quality quality) {
    button.RegisterClick(States(), GameAction::PerformanceSelected, quality);
    button.Get<engine::Image>()->SetSprite(quality == chosen ? ButtonOn : ButtonOff);
  };
  show(*ButtonLow, Quality::Low);
  show(*ButtonMid, Quality::Mid);
  show(*ButtonHigh, Quality::High);
}

void GooglePlayCellController::Describe(engine::Fields& f) {
  LabelledCellController::Describe(f);
  f("GooglePlayButton", GooglePlayButton)("Checkmark", Checkmark);
}

void GooglePlayCellController::UpdateCell(const CellDataPtr& item) {
  AbstractCellController::UpdateCell(item);
  const auto& cell = static_cast<GamesServiceCellData&>(*item);
  // The click carries the opposite of the present state: true while signed out, false while signed
  // in.
  Button->RegisterClick(States(), GameAction::GooglePlay, !cell.IsSignedIn);
  GooglePlayButton->SetActive(!cell.IsSignedIn);
  // The button goes by the sign-in alone, but the checkmark and the label go by IsOpen. A player
  // who is signed in and can still trigger a remote restore therefore sees neither button nor
  // checkmark, and the label still offers to connect.
  Checkmark->SetActive(!cell.IsOpen());
  Text->Localize(cell.IsOpen() ? "settings.gplay_connect" : "settings.gplay_connected");
}

void GameCenterCellController::Describe(engine::Fields& f) {
  LabelledCellController::Describe(f);
  f("GameCenterButton", GameCenterButton)("GameCenterImage", GameCenterImage);
}

void GameCenterCellController::UpdateCell(const CellDataPtr& item) {
  AbstractCellController::UpdateCell(item);
  const bool open = static_cast<GamesServiceCellData&>(*item).IsOpen();
  Button->RegisterClick(States(), GameAction::GameCenter);
  // Both go by IsOpen, so exactly one of them is active. Unlike in the Google Play row, a restore
  // that can still be triggered keeps the button active after signing in.
  GameCenterButton->SetActive(open);
  GameCenterImage->SetActive(!open);
  Text->Localize(open ? "settings.gamecenter_connect" : "settings.gamecenter_connected");
}

void AchievementCellController::Describe(engine::Fields& f) {
  AbstractCellController::Describe(f);
  f("AchievementsButton", AchievementsButton)("SignInGooglePlayButton", SignInGooglePlayButton);
  f("AchievementsArrow", AchievementsArrow);
}

void AchievementCellController::UpdateCell(const CellDataPtr& item) {
  AbstractCellController::UpdateCell(item);
  const bool signedIn = static_cast<GamesServiceCellData&>(*item).IsSignedIn;
  AchievementsArrow->SetActive(signedIn);
  // While signed out, this button isn't hidden but takes no input, and the sign-in button appears
  // in place of the arrow.
  AchievementsButton->SetInteractable(signedIn);
  AchievementsButton->RegisterClick(States(), GameAction::Achievements, item.get());
  SignInGooglePlayButton->Node().SetActive(!signedIn);
  // The same action comes from the Google Play row with a bool as its data, so whoever handles it
  // has to expect both kinds.
  SignInGooglePlayButton->RegisterClick(States(), GameAction::GooglePlay, item.get());
}

}  // namespace game

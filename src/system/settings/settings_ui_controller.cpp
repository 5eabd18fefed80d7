#include "system/settings/settings_ui_controller.h"

#include "data/save/app_const.h"
#include "foundation/io/build_config.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action.h"
#include "shell/lists/scroll_view_controller.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"
#include "system/settings/links.h"

namespace game {

CLASS(SettingsUIController).Needs(engine::Bookmark, "CLOSE");
BIND_MEMBERS(SettingsUIController).Call<&SettingsUIController::ExitDialog>("ExitDialog");

using Type = SettingsCellType;

namespace {

bool IsChecked(Type type, const SettingsData& data) {
  switch (type) {
    case Type::Music:
      return data.IsMusicActive;
    case Type::SoundFX:
      return data.IsSfxActive;
    case Type::InterestAds:
      return data.AreInterestBasedAdsDisabled;
    case Type::Notifications:
      return data.SubscribedToPushNotifications;
    default:
      return data.ReminderSoundActive;
  }
}

}  // namespace

void SettingsUIController::Describe(engine::Fields& f) {
  SettingsPageUIController::Describe(f);
  f("DialogSequence", DialogSequence)("ScrollView", ScrollView)("DebugStrip", DebugStrip);
}

void SettingsUIController::OnAwake() {
  SettingsPageUIController::OnAwake();
  if (BuildConfig::IsProdOrDevel || AppConst::Get().IsBlDebug) engine::Instantiate(*DebugStrip, &Node());
}

template <class Cell, class... A>
void SettingsUIController::AddCellData(A&&... arguments) {
  const auto cell = std::make_shared<Cell>(std::forward<A>(arguments)...);
  CellDatas[cell->SettingsType] = cell.get();
  ScrollView->Add(cell);
}

void SettingsUIController::ReloadScrollView(const SettingsData& data, StoreGroup group) {
  const auto addButton = [&](Type type, const char* key) { AddCellData<SettingsButtonCellData>(type, key); };
  const auto addCheckbox = [&](Type type, const char* key) {
    AddCellData<CheckboxCellData>(type, key, IsChecked(type, data));
  };
  const bool hasReminders = group != StoreGroup::Bemobi && group != StoreGroup::Gameloft;
  const bool hasOnlineServices = hasReminders && group != StoreGroup::China;

  ScrollView->Clear();
  CellDatas.clear();
  if (hasOnlineServices && group != StoreGroup::Amazon && data.GameCenterAvailable && data.AgeGatePassed) {
    AddCellData<GamesServiceCellData>(Type::GooglePlay, data.IsSignedIntoGameCenter, data.CanRestoreWithGameCenter);
    AddCellData<GamesServiceCellData>(Type::Achievemetns, data.IsSignedIntoGameCenter);
  }
  if (hasOnlineServices && data.PushNotificationsAvailable) addCheckbox(Type::Notifications, "settings.notifications");
  addCheckbox(Type::Music, "settings.music");
  addCheckbox(Type::SoundFX, "settings.sfx");
  if (hasReminders) addCheckbox(Type::ReminderSound, "settings.reminder");
  if (Links::Get().HasLegalTerms()) addButton(Type::LegalTerms, "settings.legal_terms");
  if (hasOnlineServices && data.AgeGatePassed) {
    if (data.IsGdprConsentRequired)
      addButton(Type::InterestAds, "settings.interest-based_ads");
    else
      addCheckbox(Type::InterestAds, "settings.interest_based_ads");
  }
  if (data.ShowRewardProbabilities) addButton(Type::RewardProbabilities, "settings.probabilities");
  if (data.ShowHowToPlay) addButton(Type::HowToPlay, "settings.how_to_play");
  if (data.ShowEnterCoupon) addButton(Type::EnterCoupon, "settings.entercoupon");
  AddCellData<PerformanceCellData>(data.quality);
  ScrollView->RefreshView();
}

void SettingsUIController::UpdateCell(Type type, const SettingsData& data) {
  const auto found = CellDatas.find(type);
  if (found == CellDatas.end()) return;
  SettingsCellData* cell = found->second.Get();
  if (auto* checkbox = dynamic_cast<CheckboxCellData*>(cell)) checkbox->IsChecked = IsChecked(type, data);
  if (auto* performance = dynamic_cast<PerformanceCellData*>(cell)) performance->quality = data.quality;
  if (auto* service = dynamic_cast<GamesServiceCellData*>(cell)) service->IsSignedIn = data.IsSignedIntoGameCenter;
  cell->UpdateCellController();
}

void SettingsUIController::PlayExitSequence() {
  if (!DialogSequence->Playing()) DialogSequence->Play("CLOSE", false);
}

// Straight to the state: as an action of its own it could meet another one in this frame and be refused.
void SettingsUIController::ExitDialog() {
  gameStateManager->StateOf(GameStates::Settings).OnAction(GameAction::ExitGame, {});
}

}  // namespace game

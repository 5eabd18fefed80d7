/*
 * Gathers the present settings for the screen and applies what the player changes. The values live
 * in the audio manager, the performance manager and the preferences, so after a change the state
 * reads them again through CurrentData and has the screen update the one row concerned. Going back
 * only starts the exit sequence; the change to the home screen is a separate step, made on
 * ExitGame.
 */
#include "system/settings/settings_state.h"

#include "audio/game_audio_event_manager.h"
#include "foundation/common/app_plugin.h"
#include "foundation/events/common_events.h"
#include "foundation/prefs/user_prefs.h"
#include "foundation/social/reminder_plugin.h"
#include "foundation/text/localization_manager.h"
#include "home/hub/home_state_data.h"
#include "runner/effects/performance_manager.h"
#include "shell/actions/game_action.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/states/game_states.h"
#include "system/legal/gdpr2_state.h"
#include "system/settings/links.h"

namespace game {

void SettingsState::OnLoad(BaseGameState* previousState, const Value& data) {
  SettingsPageState::OnLoad(previousState, data);
  // Registered from loading to unloading rather than from entering to leaving. OnUnload has to
  // name the same event, object and method to remove it.
  Main::Instance().eventBus->AddListener(CommonEvents::PUSH_REGISTRATION,
                                         {this, &SettingsState::OnPushSubscriptionChanged});
}

void SettingsState::OnUnload() {
  Main::Instance().eventBus->RemoveListener(CommonEvents::PUSH_REGISTRATION,
                                            {this, &SettingsState::OnPushSubscriptionChanged});
}

void SettingsState::OnEnter(BaseGameState* previousState, const Value& data) {
  SettingsPageState::OnEnter(previousState, data);
  // Must come before CurrentData below, which reports the row for the probabilities only if this
  // address isn't empty.
  if (BuildStore::Group == StoreGroup::Gameloft)
    RewardProbabilitiesUrl = Links::Get().Gameloft.RewardProbabilities + L10n::Language();
  Screen().ReloadScrollView(CurrentData());
}

// The audio manager keeps what is muted while the screen wants what is active, hence the
// negations. The reminder sound counts as on until a choice has been stored.
SettingsData SettingsState::CurrentData() const {
  const Main& root = Main::Instance();
  return {.CanRestoreWithGameCenter = BuildStore::Group != StoreGroup::Amazon,
          .IsMusicActive = !root.gameAudioEventManager->MuteMusic(),
          .IsSfxActive = !root.gameAudioEventManager->MuteSfx(),
          .ReminderSoundActive = UserPrefs::GetBool(ReminderPlugin::SoundEnabledPref, true),
          .ShowHowToPlay = !HowToPlayUrl.empty(),
          .ShowRewardProbabilities = !RewardProbabilitiesUrl.empty(),
          .quality = root.performanceManager->DeviceQuality};
}

void SettingsState::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
      return Screen().PlayExitSequence();
    case GameAction::ExitGame: {
      // The home screen learns from this whether a level was picked here. Picking the level that
      // was already in use counts too, as the flag is set without comparing.
      const auto scenario =
          IsPerformanceChanged ? HomeStateScenario::PerformanceChangedInSettings : HomeStateScenario::None;
      return void(ChangeState(GameStates::Home, Value::Of(HomeStateData(scenario, false))));
    }
    case GameAction::ToggleSetting:
      // If the data is no checkbox row, the action ends here and isn't passed on to the base
      // class.
      if (const auto* cell = data.As<CheckboxCellData>()) Toggle(*cell);
      return;
    case GameAction::ButtonSetting:
      if (const auto* cell = data.As<SettingsButtonCellData>()) HandleButtonPressed(*cell);
      return;
    case GameAction::PerformanceSelected:
      IsPerformanceChanged = true;
      // The override has to come before the update, because CurrentData reads the level back from
      // the performance manager. Data without a level counts as Mid.
      Main::Instance().performanceManager->OverrideDeviceQuality(data.Or(Quality::Mid));
      return Screen().UpdateCell(SettingsCellType::Quality, CurrentData());
    case GameAction::Achievements:
      if (!AppPlugin::IsNetworkAvailable()) ChangeState(GameStates::NoConnection);
      return;
    default:
      SettingsPageState::OnAction(action, data);
  }
}

void SettingsState::Toggle(const CheckboxCellData& cell) {
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  const SettingsCellType type = cell.SettingsType;
  // The cell still holds the value from before the click. If music is on and its box checked,
  // SetMuteMusic gets true and turns it off. The reminder's preference says enabled rather than
  // muted, so there the value is negated.
  if (type == SettingsCellType::Music) audio.SetMuteMusic(cell.IsChecked);
  if (type == SettingsCellType::SoundFX) audio.SetMuteSfx(cell.IsChecked);
  if (type == SettingsCellType::ReminderSound) UserPrefs::SetBool(ReminderPlugin::SoundEnabledPref, !cell.IsChecked);
  // The reminder sound needs this as well, since above it was only set and not yet saved.
  audio.SaveUserPrefs();  // writes the whole store
  audio.PlaySettingsToggleSound();
  // Read anew after the change, so the row shows what was really stored.
  Screen().UpdateCell(type, CurrentData());
}

void SettingsState::HandleButtonPressed(const SettingsButtonCellData& cell) {
  switch (cell.SettingsType) {
    case SettingsCellType::LegalTerms:
      // The cast drops the result of ChangeState, which lets this void method return in the same
      // statement.
      return void(ChangeState(GameStates::LegalTerms));
    case SettingsCellType::InterestAds:
      return void(ChangeState(GameStates::GDPR2, Value::Of(GDPR2Data{false})));
    case SettingsCellType::HowToPlay:
      return OpenUrl(HowToPlayUrl);
    case SettingsCellType::RewardProbabilities:
      return OpenUrl(RewardProbabilitiesUrl);
    case SettingsCellType::EnterCoupon:
      return void(ChangeState(GameStates::EnterCoupon));
    default:
      return;
  }
}

// The event's value isn't used; the event only prompts a fresh look at the row.
void SettingsState::OnPushSubscriptionChanged(const Value&) {
  Screen().UpdateCell(SettingsCellType::Notifications, CurrentData());
}

}  // namespace game

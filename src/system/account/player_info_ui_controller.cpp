/*
 * Shows the player info screen: a settings page and an info page, of which entering one hides the
 * other, with a dialog of reward chances and a gift view besides. OnAwake registers the buttons,
 * so a press goes to the game state as an action and may come back as a call such as
 * SetRewardProbDlgShow. The music and sound switches send actions too, but redraw themselves from
 * their toggles. The info page is filled from the profile each time it is entered.
 */
#include "system/account/player_info_ui_controller.h"

#include "audio/game_audio_event_manager.h"
#include "engine/interface/image.h"
#include "engine/interface/input_field.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "foundation/text/localization_manager.h"
#include "progression/rewards/reward_chances.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "system/account/account_data.h"
#include "system/account/head_panel.h"
#include "system/account/rz_player_info_mgr.h"

namespace game {

// The strings are the names by which these methods can be called, so the spelling of SwtichTab has
// to match what the tabs use.
CLASS(PlayerInfoUIController)
    .MustBind()
    .Call("SwtichTab", &PlayerInfoUIController::SwtichTab)
    .Call("DeleteData", &PlayerInfoUIController::DeleteData);

void PlayerInfoUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_ChangeNameBtn", m_ChangeNameBtn)("m_CopyNameBtn", m_CopyNameBtn)("m_ReturnButton", m_ReturnButton);
  f("m_PrivacypolicyBtn", m_PrivacypolicyBtn)("m_PermissionsBtn", m_PermissionsBtn)("m_EulaButton", m_EulaButton);
  f("m_RewardProbButton", m_RewardProbButton)("m_RewardProbClose", m_RewardProbClose);
  f("m_DeleteDataButton", m_DeleteDataButton)("m_ThirdInformationButton", m_ThirdInformationButton);
  f("m_AppInformationButton", m_AppInformationButton)("m_playerName", m_playerName)("m_playerId", m_playerId);
  f("m_HeadPanel", m_HeadPanel)("RewardProbDlg", RewardProbDlg)("PageInfo", PageInfo)("PageSetting", PageSetting);
  f("ContentText", ContentText)("GiftView", GiftView)("GiftInput", GiftInput);
  f("MusicToggleOn", MusicToggleOn)("MusicToggleOff", MusicToggleOff)("SoundToggleOn", SoundToggleOn);
  f("SoundToggleOff", SoundToggleOff)("MusicImageOn", MusicImageOn)("MusicImageOff", MusicImageOff);
  f("SoundImageOn", SoundImageOn)("SoundImageOff", SoundImageOff);
  f("On_ON_Sp", On_ON_Sp)("On_OFF_Sp", On_OFF_Sp)("Off_ON_Sp", Off_ON_Sp)("Off_OFF_Sp", Off_OFF_Sp);
}

void PlayerInfoUIController::OnAwake() {
  UIController::OnAwake();
  FCGameStateManager& states = *gameStateManager;
  m_ChangeNameBtn->RegisterClick(states, GameAction::PlayerNameChange);
  m_CopyNameBtn->RegisterClick(states, GameAction::PlayerNameCopy);
  m_ReturnButton->RegisterClick(states, GameAction::Return);
  m_PrivacypolicyBtn->RegisterClick(states, GameAction::PrivacyPolicyPressed);
  m_PermissionsBtn->RegisterClick(states, GameAction::PermissionsPressed);
  m_EulaButton->RegisterClick(states, GameAction::Eula);
  m_RewardProbButton->RegisterClick(states, GameAction::RewardProb);
  m_RewardProbClose->RegisterClick(states, GameAction::RewardProbClose);
  m_DeleteDataButton->RegisterClick(states, GameAction::PlayerDeleteData);
  m_ThirdInformationButton->RegisterClick(states, GameAction::PlayerThirdInformation);
  m_AppInformationButton->RegisterClick(states, GameAction::PlayerAppInformation);

  // The toggles take the current mute flags before the listeners are added below. The other way
  // round, setting them could fire the setting actions and save the preferences just because the
  // page was opened.
  const GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  (audio.MuteMusic() ? MusicToggleOff : MusicToggleOn)->SetIsOn(true);
  (audio.MuteSfx() ? SoundToggleOff : SoundToggleOn)->SetIsOn(true);
  // Listening to the "on" toggle is enough: the two form a group, so choosing "off" changes this
  // one too and reports false.
  MusicToggleOn->OnValueChanged.Add(this, &PlayerInfoUIController::OnMusicChanged);
  SoundToggleOn->OnValueChanged.Add(this, &PlayerInfoUIController::OnSoundChanged);
  // Needed once by hand, since no listener was in place when the toggles were set.
  ShowSwitches();
  SetRewardProbDlgShow(false);
}

// The action reaches PlayerInfoState::OnAction, which sets the mute flag and saves it; only the
// sprites are left to do here.
void PlayerInfoUIController::OnMusicChanged(bool on) {
  gameStateManager->FireAction(GameAction::MusicSetting, on);
  ShowSwitches();
}

void PlayerInfoUIController::OnSoundChanged(bool on) {
  gameStateManager->FireAction(GameAction::SoundSetting, on);
  ShowSwitches();
}

// The "on" toggle alone is read, and the "off" image takes the opposite. With music off this gives
// On_OFF_Sp and Off_ON_Sp: the first part tells which toggle it is, the second whether it is
// chosen.
void PlayerInfoUIController::ShowSwitches() {
  const bool music = MusicToggleOn->IsOn(), sound = SoundToggleOn->IsOn();
  MusicImageOn->SetSprite(music ? On_ON_Sp : On_OFF_Sp);
  MusicImageOff->SetSprite(music ? Off_OFF_Sp : Off_ON_Sp);
  SoundImageOn->SetSprite(sound ? On_ON_Sp : On_OFF_Sp);
  SoundImageOff->SetSprite(sound ? Off_OFF_Sp : Off_ON_Sp);
}

// None leaves the screen as it is. The settings page is shown without a report to the SDK.
void PlayerInfoUIController::SwtichTab(PlayerInfoTab tab) {
  if (tab == PlayerInfoTab::SettingTab) EnterSettingTab();
  if (tab != PlayerInfoTab::InfoTab) return;
  EnterInfoTab();
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::PlayerInfo);
}

void PlayerInfoUIController::EnterSettingTab() {
  PageInfo->SetActive(false);
  PageSetting->SetActive(true);
}

void PlayerInfoUIController::EnterInfoTab() {
  PageInfo->SetActive(true);
  PageSetting->SetActive(false);
  const RZPlayerInfoMgr& profile = *Main::Instance().rzPlayerInfoMgr;
  // The name is optional in the profile; a translated text takes its place until there is one.
  m_playerName->SetText(profile.GetPlayerName().value_or(L10n::GetText("player.unnamed")));
  m_playerId->SetText("ID: " + std::to_string(profile.GetRoleId()));
  // With showMarks false both marks stay hidden, so the owned count of 1 has no effect here. An id
  // of 0 or -1 becomes the first head inside the panel.
  m_HeadPanel->Init(profile.GetSystemHeadId(), 1, false);
}

// Hiding returns early and leaves the text alone. Showing builds it anew and moves it back to its
// starting position, so that an earlier scroll does not remain.
void PlayerInfoUIController::SetRewardProbDlgShow(bool show) {
  RewardProbDlg->SetActive(show);
  if (!show) return;
  ContentText->SetText(RewardChances());
  ContentText->Area().SetAnchoredPosition({0, 0});
}
void PlayerInfoUIController::ShowGiftView(bool show) { GiftView->SetActive(show); }
const std::string& PlayerInfoUIController::GetInputFieldContent() const { return GiftInput->GetText(); }
void PlayerInfoUIController::RemoveInputFieldFocus() { GiftInput->Unfocus(); }
// The gift view is asked first. With both layers open, the first press of the back button closes
// the gift view, the second the dialog, and the third leaves the page.
GameAction PlayerInfoUIController::ActionOfLeaving() const {
  if (GiftView->ActiveSelf()) return GameAction::Close;
  return RewardProbDlg->ActiveSelf() ? GameAction::RewardProbClose : GameAction::Return;
}
// Goes straight to AccountData, past the two warning pages of PlayerDeleteDataState.
void PlayerInfoUIController::DeleteData() { AccountData::DeleteEverywhere(); }

}  // namespace game

/*
 * Runs the player's own page: it picks the tab on entry, redraws the page when the profile
 * changes, and turns actions into calls on the publisher's SDK, the audio manager or another
 * state. Buttons reach OnAction through the clicks that the controller registers, and an action
 * without a case goes on to the base class. The profile listener lives from OnEnter to OnExit, and
 * both have to name the same object and method.
 */
#include "system/account/player_info_state.h"

#include "audio/game_audio_event_manager.h"
#include "engine/objects/scene_object.h"
#include "engine/platform/system.h"
#include "foundation/events/common_events.h"
#include "publisher/sdk_center_manager.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "shell/actions/game_action.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/states/game_states.h"
#include "system/account/player_info_ui_controller.h"
#include "system/account/rz_player_info_mgr.h"

namespace game {

PlayerInfoUIController& PlayerInfoState::Screen() const { return static_cast<PlayerInfoUIController&>(*uiController); }

void PlayerInfoState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  // Coming back from the rename dialog shows the info tab, where the new name stands. Any other
  // way in, also one without a previous state, shows the settings.
  const bool afterRenaming = previousState && previousState->GameState == GameStates::AlertChangeName;
  Screen().SwtichTab(afterRenaming ? PlayerInfoTab::InfoTab : PlayerInfoTab::SettingTab);
  Main::Instance().eventBus->AddListener(CommonEvents::RZ_PLAYERINFO_UPDATE,
                                         {this, &PlayerInfoState::OnProfileChanged});
}

void PlayerInfoState::OnExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnExit(nextState, data);
  if (nextState && nextState->GameState == GameStates::Settings)
    Screen().Node().SetActive(false);  // it has a title, too
  Main::Instance().eventBus->RemoveListener(CommonEvents::RZ_PLAYERINFO_UPDATE,
                                            {this, &PlayerInfoState::OnProfileChanged});
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None);
}

// Skips SwtichTab, so the redraw is not reported to the SDK as another visit. It also brings the
// info page to the front if the settings were open.
void PlayerInfoState::OnProfileChanged(const Value&) { Screen().EnterInfoTab(); }

void PlayerInfoState::OnAction(GameAction action, const Value& data) {
  SdkCenterManager& sdk = SdkCenterManager::Instance();
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  switch (action) {
    case GameAction::BackButton:
      // ActionOfLeaving gives Close, RewardProbClose or Return, never BackButton, so this call
      // goes just one level deeper.
      return OnAction(Screen().ActionOfLeaving(), data);
    case GameAction::Close:
      return Screen().ShowGiftView(false);
    case GameAction::PrivacyPolicyPressed:
      return sdk.showPrivacyAgreement("privacy_policy");
    case GameAction::Eula:
      return sdk.showPrivacyAgreement("eula");
    case GameAction::PlayerThirdInformation:
      return sdk.showPrivacyAgreement("third_information");
    case GameAction::PlayerAppInformation:
      return sdk.showPrivacyAgreement("app_information");
    case GameAction::PermissionsPressed:
      return sdk.setPermissionsManagement();
    case GameAction::RewardProb:
    case GameAction::RewardProbClose:
      return Screen().SetRewardProbDlgShow(action == GameAction::RewardProb);
    case GameAction::MusicSetting:
      // The value says whether music is on while the manager keeps a mute flag, hence the
      // negation: true leads to SetMuteMusic(false). Without a value the music counts as on.
      audio.SetMuteMusic(!data.Or(true));
      return audio.SaveUserPrefs();
    case GameAction::SoundSetting:
      audio.SetMuteSfx(!data.Or(true));
      return audio.SaveUserPrefs();
    case GameAction::QualitySetting:
      return;
    case GameAction::Return:
      return void(ChangeState(nullptr));
    case GameAction::PlayerDeleteData:
      return void(ChangeState(GameStates::DeleteData));
    case GameAction::PlayerNameChange:
      return void(ChangeState(GameStates::AlertChangeName));
    case GameAction::PlayerNameCopy:
      // Copies the role id, not the name, and without the "ID: " that the page puts before it.
      return engine::System::SetClipboard(std::to_string(Main::Instance().rzPlayerInfoMgr->GetRoleId()));
    default:
      BaseGameState::OnAction(action, data);
  }
}

}  // namespace game

#pragma once
#include "shell/states/ui_controller.h"

namespace engine {
class Image;
class InputField;
class Sprite;
class Text;
class Toggle;
}  // namespace engine

namespace game {

enum class GameAction : int;

class GameActionButton;
class HeadPanel;

ENUM(PlayerInfoTab, None, SettingTab, InfoTab)

// The two pages of player info. Its tabs call SwtichTab.
class PlayerInfoUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

  void SwtichTab(PlayerInfoTab tab);
  void EnterInfoTab();
  void EnterSettingTab();
  void SetRewardProbDlgShow(bool show);
  void ShowGiftView(bool show);
  const std::string& GetInputFieldContent() const;  // of the gift view
  void RemoveInputFieldFocus();
  GameAction ActionOfLeaving() const;  // of the button that closes what lies on top
  void DeleteData();                   // for testers: no control calls it

 private:
  void OnMusicChanged(bool on);
  void OnSoundChanged(bool on);
  void ShowSwitches();

  engine::Ref<GameActionButton> m_ChangeNameBtn, m_CopyNameBtn, m_ReturnButton, m_PrivacypolicyBtn, m_PermissionsBtn,
      m_EulaButton, m_RewardProbButton, m_RewardProbClose, m_DeleteDataButton, m_ThirdInformationButton,
      m_AppInformationButton;
  engine::Ref<engine::Text> m_playerName, m_playerId, ContentText;
  engine::Ref<HeadPanel> m_HeadPanel;
  engine::Ref<engine::SceneObject> RewardProbDlg, PageInfo, PageSetting, GiftView;
  engine::Ref<engine::InputField> GiftInput;

  // A switch is a group of two toggles, "on" and "off"; each has one sprite while it is chosen and one while it isn't.
  engine::Ref<engine::Toggle> MusicToggleOn, MusicToggleOff, SoundToggleOn, SoundToggleOff;
  engine::Ref<engine::Image> MusicImageOn, MusicImageOff, SoundImageOn, SoundImageOff;
  engine::Ref<engine::Sprite> On_ON_Sp, On_OFF_Sp, Off_ON_Sp, Off_OFF_Sp;
};

}  // namespace game

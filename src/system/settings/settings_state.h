#pragma once
#include "system/settings/settings_ui_controller.h"

namespace game {

// The list of all settings. The quality button of player info leads here; that page has switches for music and sound
// itself.
class SettingsState : public SettingsPageState {
 public:
  using SettingsPageState::SettingsPageState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnUnload() override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  SettingsUIController& Screen() const { return static_cast<SettingsUIController&>(*uiController); }
  SettingsData CurrentData() const;
  void Toggle(const CheckboxCellData& cell);
  void HandleButtonPressed(const SettingsButtonCellData& cell);
  void OnPushSubscriptionChanged(const Value&);

  std::string HowToPlayUrl, RewardProbabilitiesUrl;  // each has a row only while it isn't empty
  bool IsPerformanceChanged = false;                 // at any time since the start
};

}  // namespace game

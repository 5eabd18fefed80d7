#pragma once
// What the settings and the legal pages have in common: a close button, and a footer with the app's name and links.
#include "shell/states/base_game_state.h"
#include "shell/states/offseted_ui_controller.h"

namespace engine {
class Text;
}

namespace game {

class GameActionButton;

class SettingsFooterController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(FCGameStateManager& states);
  static std::string GetAppNameAndVersion();
  void SetUdid(std::string udid) { Udid = std::move(udid); }
  void ToggleUdid();  // shows the device's id in place of the app's name, or the name again

 private:
  engine::Ref<GameActionButton> BrightloomButton, OthersButton, UdidButton;
  engine::Ref<engine::Text> Text;
  std::string Udid;
  bool isUdidDisplayed = false;
};

class SettingsPageUIController : public OffsetedUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

  engine::Ref<SettingsFooterController> FooterController;

 private:
  engine::Ref<GameActionButton> CloseButton;
};

// Takes the actions of those two: closing, links, the device's id.
class SettingsPageState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnAction(GameAction action, const Value& data) override;
};

}  // namespace game

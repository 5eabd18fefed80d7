#pragma once
#include "shell/states/base_game_state.h"
#include "shell/states/ui_controller.h"

namespace game {

class ClickableText;
class GameActionButton;

inline constexpr const char* kConsentLinkColor = "#499bc1";  // of the links within the consent texts

struct GdprConsentData {
  bool ShowInitialDisclaimer = true;  // else the text for a player who agreed to an older version
  DESCRIBE(ShowInitialDisclaimer)
};

// Asks for consent before the first run; either answer starts the game. This edition never opens it by itself.
class GDPRState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  bool CanOpen() const { return false; }
  bool TryOpen() const { return false; }
};

class GDPRUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnEnter(const GdprConsentData& data);

 private:
  engine::Ref<GameActionButton> ButtonYes, ButtonNo;
  engine::Ref<ClickableText> ButtonOpen, ButtonUpdateOpen, ButtonPrivacyPolicy;
  engine::Ref<engine::SceneObject> Description3Default;
};

}  // namespace game

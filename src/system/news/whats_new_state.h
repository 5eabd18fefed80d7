#pragma once
#include <string>

#include "shell/states/base_game_state.h"
#include "shell/states/offseted_ui_controller.h"

namespace engine {
class Text;
}

namespace game {

class GameActionButton;

// What this version brings, shown once for each. Builds for no store never open it by themselves.
class WhatsNewState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;

  void Init();
  bool CanOpen() const;
  bool TryOpen();
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  bool CheckIfShown() const;
  void MarkShown();
  std::string AppVersion;  // "1.4"
  bool AlreadyShown = false;
};

class WhatsNewUIController : public OffsetedUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  engine::Ref<GameActionButton> ButtonClose;
  engine::Ref<engine::Text> FirstItemTitleText, FirstItemDescriptionText;
};

}  // namespace game

#pragma once
#include "shell/states/base_game_state.h"
#include "shell/states/ui_controller.h"
#include "shell/touch/haste_guard.h"

namespace engine {
class Text;
}

namespace game {

class GameActionButton;

// Deletes the account after two warnings, each on a page of its own. Player info leads here.
class PlayerDeleteDataState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  void Confirm();

  bool IsOpenAffirm = false;  // the second page is shown
  HasteGuard haste_;          // both pages have their button in one place
};

class PlayerDeleteDataUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void InitUI();
  void SetFirstPage();
  void SetAffirmPage();
  static std::string TransformString(std::string_view text);  // a tab becomes an indent, a written "\n" a line break

 private:
  void SetPage(const char* titleKey, const std::string& body);

  engine::Ref<GameActionButton> ConfirmButton, CloseButton;
  engine::Ref<engine::Text> TitleText, ContentText;
};

}  // namespace game

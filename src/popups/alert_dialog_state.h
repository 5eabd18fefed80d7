#pragma once
#include <memory>
#include <string>

#include "shell/states/popup_state.h"

namespace engine {
class Text;
}

namespace game {

class GameActionButton;

struct AlertDialogInfo {
  std::string Title;
  std::string Content;
  engine::Delegate<void(bool)> Method;  // true for OK
  bool ShowCancelButton = true;
  int Time = 0;  // seconds until OK may be pressed
  DESCRIBE(Title, Content, ShowCancelButton, Time)
};

class AlertDialogUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void Init(const AlertDialogInfo& info);
  void ShowCountdown(int seconds);

 private:
  engine::Ref<engine::Text> m_Title;
  engine::Ref<engine::Text> m_Content;
  engine::Ref<engine::Text> m_CancelText;  // the label of OK
  engine::Ref<GameActionButton> m_CancelButton;
  engine::Ref<GameActionButton> m_ConfirmButton;
};

// The common question with OK and cancel; AlertState::ShowDialog opens it.
class AlertDialogState : public PopupState<AlertDialogUIController> {
 public:
  using PopupState::PopupState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnUnload() override;

 private:
  void CountDown(float);
  void Answer(bool agreed);

  std::shared_ptr<AlertDialogInfo> CurrentInfo;
  int timer = 0;  // seconds until OK may be pressed
};

}  // namespace game

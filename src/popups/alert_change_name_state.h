#pragma once
#include "shell/states/popup_state.h"

namespace engine {
class InputField;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;

class AlertChangeNameUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  const std::string& TypedName() const;
  void ClearName();

 private:
  engine::Ref<GameActionButton> m_BtnCancel, m_BtnOk;
  engine::Ref<engine::InputField> m_InputField;
  engine::Ref<engine::SceneObject> m_NeedPrice, m_FreeLabel;
  engine::Ref<engine::Text> m_NeedPriceLabel;
};

// Gives the player another name; player info opens it. A name that is refused leaves it open.
class AlertChangeNameState : public PopupState<AlertChangeNameUIController> {
 public:
  using PopupState::PopupState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  bool TryRename(const std::string& name);
};

}  // namespace game

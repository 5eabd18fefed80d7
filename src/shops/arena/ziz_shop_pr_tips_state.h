#pragma once
#include <vector>

#include "shell/states/popup_state.h"

namespace engine {
class Text;
}

namespace game {

class GameActionButton;

class ZIZShopPRTipsUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  engine::Ref<GameActionButton> m_ButtonClose;
  std::vector<engine::Ref<engine::Text>> m_QualityLableList;
};

// The chance of each quality in a draw of the arena's shop.
class ZIZShopPRTipsState : public PopupState<ZIZShopPRTipsUIController> {
 public:
  using PopupState::PopupState;
  void OnAction(GameAction action, const Value& data) override;
};

}  // namespace game

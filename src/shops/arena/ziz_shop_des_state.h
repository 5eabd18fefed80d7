#pragma once
#include "shell/states/popup_state.h"

namespace game {

class GameActionButton;

class ZIZShopDesUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  engine::Ref<GameActionButton> m_ButtonBack, m_ButtonLotteryTips;
  engine::Ref<engine::SceneObject> m_ListRoot, m_ItemPrefab;
};

// Everything that a draw of the arena's shop can give.
class ZIZShopDesState : public PopupState<ZIZShopDesUIController> {
 public:
  using PopupState::PopupState;
  void OnAction(GameAction action, const Value& data) override;
};

}  // namespace game

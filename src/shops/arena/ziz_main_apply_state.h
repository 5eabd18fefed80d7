#pragma once
#include "shell/states/popup_state.h"

namespace engine {
class Image;
}

namespace game {

class GameActionButton;

class ZIZMainApplyUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void Init(bool isApply);

 private:
  engine::Ref<GameActionButton> m_ButtonApply, m_ButtonClose, m_ButtonClose2;
  engine::Ref<engine::SceneObject> m_GOGameTitle, m_GOApplyTitle, m_GOGameDes, m_GOApplyDes;
  engine::Ref<engine::Image> m_FirstExtraReward;
  engine::Ref<engine::SceneObject> Items, m_ItemPrefab;  // what the first rank wins
};

// The sign-up for a season, which stays until the server accepts it. With the data false, only the arena's rules.
class ZIZMainApplyState : public PopupState<ZIZMainApplyUIController> {
 public:
  using PopupState::PopupState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  void OnSignUp(const Value& status);
};

}  // namespace game

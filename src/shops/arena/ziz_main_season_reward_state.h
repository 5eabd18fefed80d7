#pragma once
#include "shell/states/popup_state.h"

namespace engine {
class Text;
}

namespace game {

class GameActionButton;

class ZIZMainSeasonRewardUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void Init(int rank);

 private:
  engine::Ref<engine::Text> m_ITRank;
  engine::Ref<GameActionButton> m_ButtonReceive;
  engine::Ref<engine::SceneObject> m_ItemRoot, m_ItemPrefab;
};

// What the player's rank of the last season has won. It is granted when the server confirms the claim.
class ZIZMainSeasonRewardState : public PopupState<ZIZMainSeasonRewardUIController> {
 public:
  using PopupState::PopupState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  void OnAnswered(const Value&) { GoBack(); }
};

}  // namespace game

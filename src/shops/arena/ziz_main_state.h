#pragma once
#include "shell/states/popup_state.h"

namespace engine {
class Text;
}

namespace game {

class GameActionButton;
class ZIZCommonBottomTab;
class ZIZMainGetTicket;

// Season, rank, scores and tickets.
class ZIZMainUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnEnable() override;
  void OnDisable() override;
  void RefreshInfo(const engine::Value& = {});

  engine::Ref<ZIZMainGetTicket> m_GetTicketPanel;

 private:
  void RefreshTickets(const engine::Value& = {});
  engine::Routine CountSeasonDown();

  engine::Ref<GameActionButton> m_ButtonStart, m_ButtonShowRank, m_ButtonDesTips;
  engine::Ref<engine::Text> m_ITSelfRank, m_ITCurrentScore, m_TextHistoryScore, m_TextSeasonTime;
  engine::Ref<engine::Text> m_TextTicket, m_TextCurrentTicket, m_TextIndex;
  engine::Ref<engine::SceneObject> m_GONotRank, m_GORankAdd;
  engine::Ref<ZIZCommonBottomTab> m_BottomTab;
};

// A screen for the arena with nothing but its start button. Unused in this edition.
class ZIZMainStartUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  engine::Ref<GameActionButton> btn_start;
};

// The arena. A reward of the last season comes first, then the sign-up for this one.
class ZIZMainState : public PopupState<ZIZMainUIController> {
 public:
  using PopupState::PopupState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnUpdate() override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  void OnSeasonInfo(const Value&);
};

}  // namespace game

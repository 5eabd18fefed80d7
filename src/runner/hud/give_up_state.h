#pragma once
#include "shell/states/base_game_state.h"
#include "shell/states/ui_controller.h"

namespace game {

class GameActionButton;

struct GiveUpData {
  bool IsDebug = false;  // only to be looked at: every button closes it
};

// Asks whether to give up the paused run. Music and looping sounds are silent meanwhile.
class GiveUpState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;

 private:
  GiveUpData giveUpData;
  bool IsMusicMuted = false, IsSfxMuted = false;  // when it opened: mutes are counted, and those stay
};

class GiveUpUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  engine::Ref<GameActionButton> ButtonYes, ButtonNo, ButtonClose;
  engine::Ref<GameActionButton> ButtonSkip;  // all that lies beside the question
};

}  // namespace game

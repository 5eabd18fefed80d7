#pragma once
#include "shell/states/base_game_state.h"

namespace game {

class CharacterSelectionController;
class CharacterSelectionUIController;

// A room with portals, in which the heroes can be looked at. Looking changes nothing: he who was selected before still
// is afterwards. The hub of this edition leads to the skins instead.
class CharacterSelectionState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnUpdate() override;
  void OnAction(GameAction action, const Value& data) override;
  void OnPreExit(BaseGameState* nextState, const Value& data) override;
  void OnUnload() override;

  void OnTransitionEnd() { IsTransitioning = false; }
  void NavigateToHomeScreen();

 private:
  CharacterSelectionController& Room() const;
  CharacterSelectionUIController& Screen() const;
  void Leave();

  bool IsTransitioning = false;  // the screen comes or goes, and takes no actions
  bool isLeft_ = false;          // it has gone, while a popup lay over it
};

}  // namespace game

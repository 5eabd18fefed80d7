#pragma once
#include "shell/states/base_game_state.h"
#include "shell/states/ui_controller.h"

namespace game {

class GameActionButton;

// The pause of an endless run.
class ZIZPauseState : public BaseGameState {
 public:
  explicit ZIZPauseState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::ZIZPause) {}
  void OnAction(GameAction action, const Value& data) override;
};

class ZIZPauseUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  engine::Ref<GameActionButton> ButtonResume, ButtonHome;
};

}  // namespace game

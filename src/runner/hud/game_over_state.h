#pragma once
#include "shell/base_game_state.h"
#include "shell/ui_controller.h"

namespace engine {
class Text;
}

namespace game {

class GameActionButton;

// What the run brought, and the way to the next one.
class GameOverState : public BaseGameState {
 public:
  explicit GameOverState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::GameOver) {}
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
};

class GameOverUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  engine::Ref<engine::Text> Score, Coins, Distance;
  engine::Ref<GameActionButton> ButtonHome, ButtonRestart;
};

}  // namespace game

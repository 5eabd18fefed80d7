#pragma once
#include "shell/states/base_game_state.h"
#include "shell/states/offseted_ui_controller.h"

namespace engine {
class Text;
}

namespace game {

class GameActionButton;
class RunnerStateData;

// What the run brought, and the way to the next one.
class GameOverState : public BaseGameState {
 public:
  explicit GameOverState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::GameOver) {}
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
};

class GameOverUIController : public OffsetedUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnUpdate() override;  // the score counts up

  void Init(const RunnerStateData& runnerData);

 private:
  engine::Ref<engine::Text> m_ScoreText, GetGoldText, lb_enemy, Distance;
  engine::Ref<GameActionButton> ButtonHome, ButtonRestart;
  bool IsPlayScoreAnimation = false;
  int64_t ScoreValue = 0;
  float CurScorePlayTime = 0, ScorePlayTime = 1.2f, ScoreDelayPlayTime = 1;  // seconds
};

}  // namespace game

#pragma once
#include "runner/hud/run_pause_ui_controller.h"
#include "shell/states/base_game_state.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;

// The pause of an endless run while its mission is open.
class MainMissionPauseState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
};

class MainMissionPauseUIController : public RunPauseUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void InitUI();

 private:
  engine::Ref<GameActionButton> btn_goMain, btn_goBack;
  engine::Ref<engine::Image> MainMissionIcon, FillAmount;
  engine::Ref<engine::Text> MissionDesc, AmountText, CompleteTxt;
};

}  // namespace game

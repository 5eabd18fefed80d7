#pragma once
#include "runner/hud/run_pause_ui_controller.h"
#include "shell/states/base_game_state.h"

namespace engine {
class Image;
class Slider;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;

// The pause of a run of the special event. Leaving from here forfeits the run's stars.
class SpecialEventPasueUIState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
};

class SpecialEventPasueUIController : public RunPauseUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  void InitData();

  engine::Ref<GameActionButton> GoBack, GoMain, GoClose;
  engine::Ref<engine::SceneObject> ItemParent;
  engine::Ref<engine::Text> TaskDescText;
  engine::Ref<engine::Image> TaskIcon;
  engine::Ref<engine::Slider> TaskFillAmount;
  std::vector<engine::Ref<engine::Text>> RewardTarges;
  std::vector<engine::Ref<engine::SceneObject>> RewardStars;
};

}  // namespace game

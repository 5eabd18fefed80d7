#pragma once
#include "shell/base_game_state.h"
#include "shell/ui_controller.h"

namespace engine {
class Text;
}

namespace game {

class GameActionButton;

// Offers to go on after a crash, for a price that rises with each time.
class SaveMeState : public BaseGameState {
 public:
  explicit SaveMeState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::SaveMe) {}
  void OnAction(GameAction action, const Value& data) override;
};

class SaveMeUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  engine::Ref<engine::Text> Price;
  engine::Ref<GameActionButton> ButtonSaveMe, ButtonGiveUp;
};

}  // namespace game

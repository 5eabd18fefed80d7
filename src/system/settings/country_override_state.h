#pragma once
#include "shell/states/base_game_state.h"
#include "shell/states/offseted_ui_controller.h"

namespace game {

class GameActionButton;
class ScrollViewController;

// The list of countries, opened with the code of the one to mark. This edition doesn't keep the choice.
class CountryOverrideState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
};

class CountryOverrideUIController : public OffsetedUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void SetData(const std::string& selectedCode);

 private:
  engine::Ref<ScrollViewController> ScrollView;
  engine::Ref<GameActionButton> CloseButton;
  std::vector<std::string> Countries;  // ISO 3166-1 alpha-2
};

}  // namespace game

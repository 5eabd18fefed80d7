#pragma once
#include "shell/states/base_game_state.h"
#include "shell/states/ui_controller.h"

namespace game {

class GameActionButton;

// Asks for a rating in the store, counts how often it did and remembers the answer. This edition never finds the
// moment right, so it doesn't open by itself.
class RateAppState : public BaseGameState {
 public:
  static constexpr const char* HasRatedKey = "RateThisAppDialogState.HasRated";
  static constexpr const char* HasPressedDontLikeKey = "RateThisAppDialogState.HasPressedDontLike";
  static constexpr const char* NumberOfShowedKey = "RateThisAppDialogState.NumberOfShowed";

  using BaseGameState::BaseGameState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  bool TryOpen(const std::string& /*previousStateName*/) const { return false; }

  static bool HasRated();
  static bool HasPressedDontLike();
  static int NumberOfShowed();

 private:
  void CloseWith(const char* answerKey);
};

class RateAppUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  engine::Ref<GameActionButton> ButtonRate, ButtonLater, ButtonDontLike, ButtonClose, ButtonSkip;
};

}  // namespace game

#pragma once
#include "shell/states/base_game_state.h"
#include "shell/states/ui_controller.h"

namespace game {

class AgeGateScrollViewController;
class GameActionButton;
class GameDelegateButton;

// Asks for the year of birth, then leads to the gender gate. The year isn't kept, and nothing in this edition opens it.
class AgeGateState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

  static int DetermineDefaultAge(std::string_view countryCode);  // from which that country lets a player consent
};

class AgeGateUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void Init(int defaultAge);
  int GetYear() const;  // -1 while none is chosen

 private:
  void BindArrow(GameDelegateButton& arrow, void (AgeGateScrollViewController::*hold)(bool));
  void OnYearSelected();

  engine::Ref<AgeGateScrollViewController> ageGateScrollViewController;
  AudioEventObject AudioEventYearTick;
  engine::Ref<GameDelegateButton> ButtonLeft, ButtonRight;
  engine::Ref<GameActionButton> ButtonOk, ButtonPrivacyPolicy;
};

}  // namespace game

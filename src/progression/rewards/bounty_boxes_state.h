#pragma once
#include "progression/rewards/boxes_manager.h"
#include "shell/states/base_game_state.h"

namespace game {

class BountyBoxesUIController;

// The boxes screen, over the hub: the raccoon boxes that the player holds, and the three offers. Every way of opening
// one leads to BoxesRewardState.
class BountyBoxesState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;

  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnUnload() override { DrawHub(true); }
  void OnActionWatchVideoPremiumBox();  // no button leads here

 private:
  BountyBoxesUIController& Screen() const;
  void DrawHub(bool draw);
  void Buy(BoxType type);
  void Open(const std::optional<OpenBoxData>& box);
  void GoHome();
  void GoToShop();
};

}  // namespace game

#pragma once
#include <deque>
#include <functional>

#include "progression/rewards/boxes_manager.h"
#include "publisher/enums.h"
#include "shell/states/base_game_state.h"

namespace game {

class BountyBoxesUIController;

// The boxes screen, over the hub: the raccoon boxes that the player holds, and the three offers. What he opens is shown
// by BoxesRewardState, one box after the other: a video's answer can come while another box is shown.
class BountyBoxesState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;

  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnUnload() override;
  void OnActionWatchVideoPremiumBox();  // no button leads here

 private:
  BountyBoxesUIController& Screen() const;
  void DrawHub(bool draw);
  void Buy(BoxType type);
  void PlayVideoFor(ADPositon placement, std::function<std::optional<OpenBoxData>()> open);
  void Show(std::optional<OpenBoxData> box);
  void ShowNext();
  void GoHome();
  void GoToShop();

  std::deque<OpenBoxData> unseen_;
};

}  // namespace game

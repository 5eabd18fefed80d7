#pragma once
#include <string>

#include "shell/states/base_game_state.h"

namespace game {

class RZShopUIController;

// The shop for real money: a pack for each row of the pay table. It only starts a purchase and shows how that ended;
// the goods are credited by the publisher's side, also when the shop was left meanwhile.
class RZShopState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;

 private:
  RZShopUIController& Screen() const;
  void BuyStuff(const std::string& iapId);
  void BuySuccess(const std::string& iapId);
  void BuyFailed();  // or cancelled
};

}  // namespace game

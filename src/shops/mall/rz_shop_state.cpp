/*
 * Connects the shop's screen with the payment service. Loading adds a card for each row of the pay
 * table; entering registers the callbacks for a purchase's outcome, and leaving removes them. A
 * Buy action carries the product id, which goes to Pay behind the loading page, and each callback
 * takes that page away again.
 */
#include "shops/mall/rz_shop_state.h"

#include "data/config/shop_tables.h"
#include "home/hub/home_state_data.h"
#include "publisher/sdk/rz_sdk_pay_manager.h"
#include "publisher/sdk_center_manager.h"
#include "shell/actions/game_action.h"
#include "shell/states/game_states.h"
#include "shops/mall/rz_shop_ui_controller.h"

namespace game {

RZShopUIController& RZShopState::Screen() const { return static_cast<RZShopUIController&>(*uiController); }

void RZShopState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  for (const PayConfig& pack : PayConfigMgr::List()) Screen().initializeItem(pack);
}

void RZShopState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  SdkCenterManager::Instance().RegisterPayCallBack({this, &RZShopState::BuySuccess}, {this, &RZShopState::BuyFailed},
                                                   {this, &RZShopState::BuyFailed});
  // Init hides the loading page, so the check for a running payment must come after it, or the
  // page would vanish at once.
  Screen().Init();
  if (SdkCenterManager::Instance().IsPaying()) Screen().ShowLoadingPage();  // he had left before its outcome came
}

void RZShopState::OnExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnExit(nextState, data);
  SdkCenterManager::Instance().UnRegisterPayCallBack();
}

void RZShopState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::BackButton || action == GameAction::Close)
    ChangeState(GameStates::Home, Value::Of(HomeStateData{}));
  else if (action == GameAction::Buy)
    BuyStuff(data.ToText());
  else
    BaseGameState::OnAction(action, data);
}

void RZShopState::BuyStuff(const std::string& iapId) {
  Screen().ShowLoadingPage();
  SdkCenterManager::Instance().Pay(iapId);
}

void RZShopState::BuySuccess(const std::string& iapId) {
  Screen().HideLoadingPage();
  // A bought id without a row in the pay table opens no reward dialog, and the player stays in the
  // shop.
  if (const PayConfig* pack = FindPayConfig(iapId)) ChangeState(GameStates::RZRewardDialog, Value::Of(*pack));
}

void RZShopState::BuyFailed() { Screen().HideLoadingPage(); }

}  // namespace game

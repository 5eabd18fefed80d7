#include "popups/not_enough_currency_state.h"

#include "data/items/rz_item_mgr.h"
#include "engine/interface/text.h"
#include "foundation/common/app_plugin.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_data_type.h"
#include "shell/text/image_text_controller.h"
#include "shell/text/localizer.h"
#include "shops/mall/iap_item_image_setter.h"
#include "shops/mall/shop_state.h"

namespace game {

CLASS(NotEnoughCurrencyUIController).MustBind();
STATE_DATA(NotEnoughCurrency, NotEnoughCurrencyStateData);

void NotEnoughCurrencyState::OnEnter(BaseGameState* previousState, const Value& data) {
  PopupState::OnEnter(previousState, data);
  shortage_ = data.Or(shortage_);
  const int tokens = Main::Instance().rzItemMgr->GetCurrency(ItemType::Token);
  Screen().Init(shortage_.Diff, shortage_.CurrencyType, L10n::GetText("popup.buy"), tokens);
}

void NotEnoughCurrencyState::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
      return GoBack();
    case GameAction::Shop:
      ChangeState(GameStates::Shop, Value::Of(ShopStateData{.ScrollToTokens = true}));
      return;
    case GameAction::Buy:
      if (shortage_.CurrencyType == CurrencyType::Tokens && !AppPlugin::IsNetworkAvailable())
        ChangeState(GameStates::NoConnection);
      return;
    default:
      BaseGameState::OnAction(action, data);
  }
}

void NotEnoughCurrencyUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("ButtonBuy", ButtonBuy)("ButtonClose", ButtonClose)("ButtonSkip", ButtonSkip)("ButtonToken", ButtonToken);
  f("Title", Title)("PriceText", PriceText)("AmountText", AmountText)("TokenBalance", TokenBalance);
  f("TokenPanel", TokenPanel)("CoinsPanel", CoinsPanel)("IapItemImageSetter", iapItemImageSetter);
}

void NotEnoughCurrencyUIController::OnAwake() {
  ButtonBuy->RegisterClick(*gameStateManager, GameAction::Buy);
  ButtonToken->RegisterClick(*gameStateManager, GameAction::Shop);
  for (const auto& button : {ButtonClose, ButtonSkip}) button->RegisterClick(*gameStateManager, GameAction::Close);
}

void NotEnoughCurrencyUIController::Init(int diff, CurrencyType currency, const std::string& price, int tokenBalance) {
  const bool isTokens = currency == CurrencyType::Tokens;
  PriceText->SetText(price);
  TokenBalance->SetValue(tokenBalance);
  AmountText->SetText("+" + std::to_string(diff));
  TokenPanel->SetActive(isTokens);
  CoinsPanel->SetActive(!isTokens);
  Title->Localize(isTokens ? "not_enough.credits" : "not_enough.coins");
}

void NotEnoughCurrencyUIController::SetTokenImage(std::string_view productId) {
  iapItemImageSetter->SetImage(productId);
}

}  // namespace game

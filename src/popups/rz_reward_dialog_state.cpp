#include "popups/rz_reward_dialog_state.h"

#include "data/config/shop_tables.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(RZRewardDialogUIController).MustBind();

void RZRewardDialogState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  if (const auto* pack = data.As<PayConfig>()) static_cast<RZRewardDialogUIController&>(*uiController).Show(*pack);
}

void RZRewardDialogUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("CurrencyImage", CurrencyImage)("CurrencyText", CurrencyText)("CloseBtn", CloseBtn)("Atlas", Atlas);
}

void RZRewardDialogUIController::OnAwake() {
  UIController::OnAwake();
  CloseBtn->RegisterClick(*gameStateManager, GameAction::Close);
}

void RZRewardDialogUIController::Show(const PayConfig& pack) {
  const bool hasGoods = !pack.Goods.empty() && pack.Goods[0].size() == 2;
  CurrencyText->SetText(hasGoods ? "+" + std::to_string(pack.Goods[0][1]) : "");
  if (engine::Sprite* picture = Atlas->Find(pack.SpriteName)) {
    CurrencyImage->SetSprite(picture);
    CurrencyImage->SetNativeSize();
  }
}

}  // namespace game

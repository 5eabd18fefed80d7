/*
 * Runs the token shop as a popup that closes in two steps. Close or Back only starts the closing
 * sequence; ExitDialog, which the sequence calls, then hands ExitGame to the state, and that goes
 * back. While the boxes panel is on, the controller regularly raises an event from which the state
 * notes whether a video is there. The free box leads to the no-connection screen, and the purchase
 * actions are dropped.
 */
#include "shops/mall/shop_state.h"

#include "data/items/rz_item_mgr.h"
#include "foundation/common/app_plugin.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/overlays/currency_ui_controller.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_data_type.h"
#include "system/start/no_connection_state.h"

namespace game {

CLASS(ShopUIController).MustBind().Needs(engine::Bookmark, "CLOSE");
// The sequence reaches these methods by the quoted names, so a renamed method has to keep its text
// here.
BIND_MEMBERS(ShopUIController)
    .Call<&ShopUIController::ExitDialog>("ExitDialog")
    .Call<&ShopUIController::TryToFocusOnTokens>("TryToFocusOnTokens");
STATE_DATA(Shop, ShopStateData);

void ShopState::OnLoad(BaseGameState* previousState, const Value& data) {
  PopupState::OnLoad(previousState, data);
  Screen().FreeBoxShowEvent.Add(this, &ShopState::OnFreeBoxVideoShow);
}

void ShopState::OnEnter(BaseGameState* previousState, const Value& data) {
  PopupState::OnEnter(previousState, data);
  stateData = data.Share<ShopStateData>();
  // Forgets the answer of an earlier visit until the controller's next check.
  FreeBoxVideoEvent = VideoOption::None;
  Screen().CurrencyUiController->UpdateTokenBalance(Main::Instance().rzItemMgr->GetCurrency(ItemType::Token));
}

void ShopState::OnExit(BaseGameState*, const Value&) {
  if (uiController) Screen().CurrencyUiController->Deinit();
}

void ShopState::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
      return Screen().PlayExit();
    case GameAction::ExitGame:
      return GoBack();
    case GameAction::Box:
      if (data.Or(0) == kFreeBox) OpenFreeBox();
      return;
    case GameAction::Buy:
    case GameAction::RestorePurchases:
    case GameAction::Info:
    case GameAction::Claim:
      return;
    default:
      BaseGameState::OnAction(action, data);
  }
}

void ShopState::OpenFreeBox() {
  // Online, the reason is the missing ad; offline, it is the connection that a video needs.
  const auto reason = AppPlugin::IsNetworkAvailable() ? NoConnectionType::NoAdAvailable : NoConnectionType::WatchVideo;
  ChangeState(GameStates::NoConnection, Value::Of(NoConnectionData{reason}));
}

void ShopUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("CloseButton", CloseButton).Optional("FreeBoxButton", FreeBoxButton)("DialogSequence", DialogSequence);
  f("CurrencyUiController", CurrencyUiController)("ShowBoxesPanel", ShowBoxesPanel);
}

void ShopUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  CloseButton->RegisterClick(*gameStateManager, GameAction::Close);
  // The layout may lack this button, as Describe marks it optional.
  if (FreeBoxButton) FreeBoxButton->RegisterClick(*gameStateManager, GameAction::Box, ShopState::kFreeBox);
}

void ShopUIController::OnUpdate() {
  if (!ShowBoxesPanel) return;
  // The counter starts at the full interval, so the first update with the panel on already raises
  // the event; later ones follow about three seconds apart.
  TimeSinceBoxesVideoCheck += engine::Time::Delta();
  if (TimeSinceBoxesVideoCheck < kVideoCheckInterval) return;
  TimeSinceBoxesVideoCheck = 0;
  FreeBoxShowEvent(false);
}

void ShopUIController::PlayExit() {
  // A close while the sequence is playing is ignored, so a second tap doesn't start it over.
  if (!DialogSequence->Playing()) DialogSequence->Play("CLOSE", false);
}

// Straight to the state: as an action of its own it could meet another one in this frame and be refused.
void ShopUIController::ExitDialog() { gameStateManager->StateOf(GameStates::Shop).OnAction(GameAction::ExitGame, {}); }

}  // namespace game

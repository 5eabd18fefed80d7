#include "shell/overlays/currency_ui_controller.h"

#include "sequencing/plover_sequence.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/text/image_text_controller.h"

namespace game {

using sequencing::PloverSequence;

CLASS(CurrencyUIController);

namespace {

void Update(int& shown, int balance, const engine::Ref<ImageTextController>& digits,
            const engine::Ref<PloverSequence>& pulse) {
  if (balance == shown) return;
  if (shown != -1 && pulse) pulse->Play(true, false);
  shown = balance;
  if (digits) digits->SetValue(balance);
}

}  // namespace

void CurrencyUIController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f.Optional("CoinImageTextController", CoinImageTextController);
  f.Optional("GemImageTextController", GemImageTextController);
  f.Optional("TokenImageTextController", TokenImageTextController);
  f.Optional("RaccoonImageTextController", RaccoonImageTextController);
  f.Optional("CoinBalanceSequence", CoinBalanceSequence).Optional("GemBalanceSequence", GemBalanceSequence);
  f.Optional("TokenBalanceSequence", TokenBalanceSequence).Optional("RaccoonBalanceSequence", RaccoonBalanceSequence);
  f.Optional("ShowHideSequence", ShowHideSequence);
}

void CurrencyUIController::OnEnable() {
  if (!EventBus) EventBus = Main::Instance().eventBus;
  using Self = CurrencyUIController;
  EventBus->OnCurrencyCoinsChange.Add(this, &Self::UpdateCoinBalance);
  EventBus->OnCurrencyGemsChange.Add(this, &Self::UpdateGemBalance);
  EventBus->OnCurrencyTokensChange.Add(this, &Self::UpdateTokenBalance);
  EventBus->OnCurrencyRaccoonsChange.Add(this, &Self::UpdateRaccoonBalance);
  EventBus->OnCurrencyPanelShow.Add(this, &Self::ShowCurrencyPanel);
  EventBus->OnCurrencyPanelHide.Add(this, &Self::HideCurrencyPanel);
}

void CurrencyUIController::Deinit() {
  if (!EventBus) return;
  using Self = CurrencyUIController;
  EventBus->OnCurrencyCoinsChange.Remove(this, &Self::UpdateCoinBalance);
  EventBus->OnCurrencyGemsChange.Remove(this, &Self::UpdateGemBalance);
  EventBus->OnCurrencyTokensChange.Remove(this, &Self::UpdateTokenBalance);
  EventBus->OnCurrencyRaccoonsChange.Remove(this, &Self::UpdateRaccoonBalance);
  EventBus->OnCurrencyPanelHide.Remove(this, &Self::HideCurrencyPanel);
  EventBus->OnCurrencyPanelShow.Remove(this, &Self::ShowCurrencyPanel);
}

void CurrencyUIController::UpdateCoinBalance(int balance) {
  Update(CoinBalance, balance, CoinImageTextController, CoinBalanceSequence);
}
void CurrencyUIController::UpdateGemBalance(int balance) {
  Update(GemBalance, balance, GemImageTextController, GemBalanceSequence);
}
void CurrencyUIController::UpdateTokenBalance(int balance) {
  Update(TokenBalance, balance, TokenImageTextController, TokenBalanceSequence);
}
void CurrencyUIController::UpdateRaccoonBalance(int balance) {
  Update(RaccoonBalance, balance, RaccoonImageTextController, RaccoonBalanceSequence);
}

void CurrencyUIController::ShowCurrencyPanel() {
  if (ShowHideSequence) ShowHideSequence->Play("SHOW", false);
}
void CurrencyUIController::HideCurrencyPanel() {
  if (ShowHideSequence) ShowHideSequence->Play("HIDE", false);
}

}  // namespace game

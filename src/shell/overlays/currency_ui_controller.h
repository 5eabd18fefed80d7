#pragma once
#include "engine/objects/component.h"

namespace sequencing {
class PloverSequence;
}

namespace game {

class FCEventBus;
class ImageTextController;

// The currency panel of a screen: balances in digits. It hears of them on the game's bus while it is shown, and pulses
// those that change.
class CurrencyUIController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnEnable() override;
  void OnDisable() override { Deinit(); }

  void Deinit();  // hears nothing more
  void UpdateCoinBalance(int balance);
  void UpdateGemBalance(int balance);
  void UpdateTokenBalance(int balance);
  void UpdateRaccoonBalance(int balance);
  void ShowCurrencyPanel();
  void HideCurrencyPanel();

  engine::Ref<ImageTextController> CoinImageTextController, GemImageTextController, TokenImageTextController,
      RaccoonImageTextController;
  engine::Ref<FCEventBus> EventBus;  // the app-wide one, unless another was given
  engine::Ref<sequencing::PloverSequence> CoinBalanceSequence, GemBalanceSequence, TokenBalanceSequence,
      RaccoonBalanceSequence, ShowHideSequence;

 private:
  int RaccoonBalance = -1, CoinBalance = -1, GemBalance = -1, TokenBalance = -1;  // shown last
};

}  // namespace game

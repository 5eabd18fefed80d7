#pragma once
#include "foundation/events/event_bus.h"

namespace game {

// The game's one event bus, with typed events for the currency panel: new balances, and when it shows and hides.
class FCEventBus : public EventBus {
 public:
  engine::Event<int> OnCurrencyCoinsChange, OnCurrencyGemsChange, OnCurrencyTokensChange, OnCurrencyRaccoonsChange;
  engine::Event<> OnCurrencyPanelShow, OnCurrencyPanelHide;

  void CurrencyCoinsChange(int coins) { OnCurrencyCoinsChange(coins); }
  void CurrencyGemsChange(int gems) { OnCurrencyGemsChange(gems); }
  void CurrencyTokensChange(int tokens) { OnCurrencyTokensChange(tokens); }
  void CurrencyRaccoonsChange(int raccoons) { OnCurrencyRaccoonsChange(raccoons); }
  void CurrencyPanelShow() { OnCurrencyPanelShow(); }
  void CurrencyPanelHide() { OnCurrencyPanelHide(); }
};

}  // namespace game

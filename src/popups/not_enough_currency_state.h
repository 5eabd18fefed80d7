#pragma once
#include <string>

#include "shell/states/popup_state.h"

namespace engine {
class Text;
}

namespace game {

class GameActionButton;
class IapItemImageSetter;
class ImageTextController;
class Localizer;

ENUM(CurrencyType, Coins, Tokens)
ENUM(NotEnoughCurrencyStateScenario, None, CoinsForBuilderAttractionUpgrade, CoinsForRaccoonBox, TokensForSaveMe,
     TokensForGadget)

struct NotEnoughCurrencyStateData {
  game::CurrencyType CurrencyType = game::CurrencyType::Coins;
  int Diff = 0;  // how much is missing
  std::string EventId = {};
  NotEnoughCurrencyStateScenario Scenario = NotEnoughCurrencyStateScenario::None;
  engine::Value Data = {};
  engine::Delegate<void()> ConversionAction = {};
  DESCRIBE(CurrencyType, Diff, EventId, Scenario)
};

class NotEnoughCurrencyUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void Init(int diff, CurrencyType currency, const std::string& price, int tokenBalance);
  void SetTokenImage(std::string_view productId);

 private:
  engine::Ref<GameActionButton> ButtonBuy, ButtonClose, ButtonSkip, ButtonToken;
  engine::Ref<Localizer> Title;
  engine::Ref<engine::Text> PriceText, AmountText;
  engine::Ref<ImageTextController> TokenBalance;
  engine::Ref<engine::SceneObject> TokenPanel, CoinsPanel;
  engine::Ref<IapItemImageSetter> iapItemImageSetter;
};

// Offers what is missing for a purchase, and leads to the token shop. No store stands behind its buy button.
class NotEnoughCurrencyState : public PopupState<NotEnoughCurrencyUIController> {
 public:
  using PopupState::PopupState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  NotEnoughCurrencyStateData shortage_;  // stays while it is entered without one
};

}  // namespace game

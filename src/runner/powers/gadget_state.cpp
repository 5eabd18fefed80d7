/*
 * Runs the jetbike's screen as a game state. OnLoad keeps the placement data and arms the intro,
 * and each OnEnter sets up the scene, then the tutorial, then the screen. The buttons registered
 * in OnAwake are tied to GameAction values, which OnAction answers by closing, changing state or
 * calling the tutorial. A trip to the shop for an automatic purchase takes this state and its data
 * along, so that the player can be brought back to it.
 */
#include "runner/powers/gadget_state.h"

#include "data/items/rz_item_mgr.h"
#include "engine/objects/scene_object.h"
#include "foundation/common/app_plugin.h"
#include "foundation/logging/assert.h"
#include "progression/rewards/gadgets_manager.h"
#include "progression/tutorial/gadgets_tutorial_controller.h"
#include "runner/powers/gadgets/gadgets_controller.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_data_type.h"
#include "shell/text/image_text_controller.h"
#include "shell/text/localizer.h"
#include "shops/mall/shop_state.h"
#include "system/start/no_connection_state.h"

namespace game {

STATE_DATA(Gadget, GadgetsStateData);
// ShowUI and HideUI play these bookmarks by the same names, so a rename must be made in both
// places.
CLASS(GadgetUIController).MustBind().Needs(engine::Bookmark, "Show", "Hide");

namespace {
// Balance, prices and title all go by this one value. Another gadget here also needs a title key
// in GetLocalizationKeyForTitle, which throws for anything but the jetbike.
constexpr GadgetType kGadget = GadgetType::JetBike;
}

void GadgetState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  const auto* place = data.As<GadgetsStateData>();
  // Without data of the right type, the defaults apply: everything at the origin, a field of view
  // of 60 and no automatic purchase.
  gadgetsStateData = place ? *place : GadgetsStateData{};
  introPlayed_ = false;
}

void GadgetState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  Main& root = Main::Instance();
  GadgetsManager& gadgets = *root.gadgetsManager;
  auto& screen = static_cast<GadgetUIController&>(*uiController);
  // The exchange yields the old flag, so the last argument is true on the first entry after a load
  // and false when the state is entered again without one.
  static_cast<GadgetsController&>(*sceneController)
      .Init(gadgets, gadgetsStateData, *this, gadgets.GetGadgetBalance(kGadget), !std::exchange(introPlayed_, true));
  // The tutorial has to be started before the screen's Init, which is given TutorialInProgress to
  // choose between the free label and the price.
  screen.TutorialController->Init(gadgets);
  screen.TutorialController->TryStartTutorial();
  screen.Init(gadgets.GetGadgetPrices(kGadget), screen.TutorialController->TutorialInProgress,
              root.rzItemMgr->GetCurrency(ItemType::Token), kGadget);
}

void GadgetState::OnPreExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnPreExit(nextState, data);
  // The state can be left without a screen, and then there is no tutorial to stop.
  if (uiController) static_cast<GadgetUIController&>(*uiController).TutorialController->TryStopTutorial();
}

void GadgetState::OnAction(GameAction action, const Value& data) {
  auto& screen = static_cast<GadgetUIController&>(*uiController);
  switch (action) {
    // Both ways out do the same: the scene begins its exit while the screen plays its hiding.
    // Changing state right here would cut both short.
    case GameAction::BackButton:
    case GameAction::Close:  // the end of the scene's sequence leaves the state
      static_cast<GadgetsController&>(*sceneController).OnExit();
      return screen.HideUI();
    case GameAction::Shop:
      ChangeState(GameStates::Shop, Value::Of(ShopStateData{.ScrollToTokens = true, .ShowBoxesPanel = true}));
      return;
    // Only a press during the tutorial has an effect here. Otherwise the action ends here and
    // isn't handed to the base state.
    case GameAction::Buy:
      if (screen.TutorialController->TutorialInProgress) screen.TutorialController->OnFreeButtonClicked();
      return;
    case GameAction::WatchVideo:
      // Only the lack of a network is answered here, with a screen that says what the connection
      // was wanted for.
      if (!AppPlugin::IsNetworkAvailable())
        ChangeState(GameStates::NoConnection, Value::Of(NoConnectionData{NoConnectionType::WatchVideo}));
      return;
    default:
      BaseGameState::OnAction(action, data);
  }
}

void GadgetState::ChangeStateToShopWithAutoBuy() {
  // AutoBuy is set before the data is handed to the shop, so that OnLoad finds it set when that
  // data comes back.
  gadgetsStateData.AutoBuy = true;
  // This is the whole price, not what the player still lacks: at a price of 50 and a balance of
  // 20, the shop is told 50.
  const int price = Main::Instance().gadgetsManager->GetGadgetPrices(kGadget).Price;
  ChangeState(GameStates::Shop, Value::Of(ShopStateData{.ScrollToTokens = true,
                                                        .ShowBoxesPanel = true,
                                                        .CurrencyAndAmount = {"tokens", price},
                                                        .AutoBuyState = this,
                                                        .AutoBuyData = Value::Of(gadgetsStateData)}));
}

// --- the screen ---

void GadgetUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("ButtonClose", ButtonClose)("ButtonBuy", ButtonBuy)("ButtonToken", ButtonToken)("ButtonVideo", ButtonVideo);
  f("ButtonBuy1", ButtonBuy1)("TokensBalanceTextController", TokensBalanceTextController)("PriceText", PriceText);
  f("PriceText1", PriceText1)("TitleText", TitleText)("GadgetsTutorialController", TutorialController);
  f("UISequence", UISequence)("pnl_ButtonBoth", pnl_ButtonBoth);
}

void GadgetUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  ButtonClose->RegisterClick(*gameStateManager, GameAction::Close);
  ButtonBuy->RegisterClick(*gameStateManager, GameAction::Buy);
  // Both buy buttons send the same action, since EnableVideoButton decides which of them the
  // player gets to see.
  ButtonBuy1->RegisterClick(*gameStateManager, GameAction::Buy);
  ButtonToken->RegisterClick(*gameStateManager, GameAction::Shop);
  ButtonVideo->RegisterClick(*gameStateManager, GameAction::WatchVideo);
}

// Fills in the texts and the balance before ShowUI, so that the screen doesn't appear with old
// values. An unsupported gadget throws at the title, before anything is shown.
void GadgetUIController::Init(const GadgetPrice& price, bool isTutorial, int balance, GadgetType gadget) {
  if (isTutorial) {
    PriceText->Localize("home.free");
  } else {
    PriceText->Localize("argument_with_sprite", price.Price);
    PriceText1->Localize("argument_with_sprite", price.Price);
  }
  TitleText->Localize(GetLocalizationKeyForTitle(gadget));
  Refresh(balance);
  ShowUI();
}

const char* GadgetUIController::GetLocalizationKeyForTitle(GadgetType gadget) {
  if (gadget != GadgetType::JetBike) throw InvalidOperationError("Gadget type not yet supported, please add");
  return "gadget.jet_bike";
}

void GadgetUIController::ShowUI() { UISequence->Play("Show", false); }
void GadgetUIController::HideUI() { UISequence->Play("Hide", false); }
void GadgetUIController::Refresh(int balance) { TokensBalanceTextController->SetValue(balance); }

void GadgetUIController::EnableVideoButton(bool canShow) {
  // The panel and the single buy button exclude each other: true shows the panel and hides
  // ButtonBuy, false does the reverse.
  pnl_ButtonBoth->SetActive(canShow);
  ButtonBuy->Node().SetActive(!canShow);
}

}  // namespace game

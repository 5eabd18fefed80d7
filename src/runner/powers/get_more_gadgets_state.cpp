/*
 * Shows an offer for a gadget over the run, counts down, and returns to the run without the gadget
 * when time runs out or the player turns it down. The state owns the offer and the timer; the UI
 * controller only displays them and turns button clicks into actions that come back to OnAction.
 * For a new offer the countdown starts when the popup's sequence calls StartCountdown, which fires
 * an action through the state manager. A visit to the shop leaves the offer stored, so the popup
 * can be filled again on return.
 */
#include "runner/powers/get_more_gadgets_state.h"

#include "data/items/rz_item_mgr.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/text/json.h"
#include "foundation/logging/bl_log.h"
#include "runner/core/runner_entry_data.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state_data.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/images/ui_graphics.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_data_type.h"
#include "shell/text/image_text_controller.h"
#include "shell/text/localizer.h"
#include "shell/text/string_format_helper.h"
#include "shops/mall/shop_state.h"

namespace game {

STATE_DATA(GetMoreGadgets, GetMoreGadgetsData);
CLASS(GetMoreGadgetsUIController).MustBind();
BIND_MEMBERS(GetMoreGadgetsUIController)
    .Call<&GetMoreGadgetsUIController::UpdateProgressBar>("UpdateProgressBar")
    .Call<&GetMoreGadgetsUIController::StartCountdown>("StartCountdown");

void GetMoreGadgetsState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  const auto* offer = data.As<GetMoreGadgetsData>();
  // Without offer data the stored offer stays, so price, buttons and title are the same as before
  // the shop.
  if (offer) offer_ = *offer;
  // The full time is given on each entry, including the return from the shop.
  CurrentTimer = ProgressBarTime;
  Countdown = !offer;  // a new offer waits until its popup has appeared; back from the shop it counts at once
  auto& screen = static_cast<GetMoreGadgetsUIController&>(*uiController);
  screen.EnableTokensButton(offer_.CanShowTokens);
  screen.EnableVideoButton(offer_.CanShowVideo);
  screen.UpdateProgressBar(1);
  // The token balance is read afresh here, so a change made in the shop shows at once. No picture
  // is passed, which leaves the popup's own in place.
  screen.Init(nullptr, offer_.Price, Main::Instance().rzItemMgr->GetCurrency(ItemType::Token), offer_.GadgetType);
}

void GetMoreGadgetsState::OnUpdate() {
  BaseGameState::OnUpdate();
  // The timer also stands still while another state is the current one, so an offer can't run out
  // underneath it.
  if (!Countdown || gameStateManager->CurrentState.Get() != this) return;
  // Testing before the bar is updated keeps the progress above zero: with 1 second left of 4 the
  // bar gets 0.25, and at 0 or below the offer ends instead.
  if (CurrentTimer <= 0) return Decline();
  static_cast<GetMoreGadgetsUIController&>(*uiController).UpdateProgressBar(CurrentTimer / ProgressBarTime);
  CurrentTimer -= engine::Time::Delta();
}

void GetMoreGadgetsState::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
    case GameAction::Skip:
      return Decline();
    case GameAction::Shop:
      ChangeState(GameStates::Shop, Value::Of(ShopStateData{.ScrollToTokens = true}));
      return;
    // Both actions are swallowed here and don't reach the base state, so the popup stays open and
    // the timer runs on.
    case GameAction::Buy:
    case GameAction::WatchVideo:
      return;  // gadgets aren't sold
    // Comes from the UI controller's StartCountdown; until then OnUpdate returns early and the bar
    // stays full.
    case GameAction::StartCountDown:
      Countdown = true;
      return;
    default:
      BaseGameState::OnAction(action, data);
  }
}

// Closing, skipping, going back and running out of time all end here. A debug offer has no run to
// return to, so it changes to no state at all.
void GetMoreGadgetsState::Decline() {
  if (offer_.IsDebug)
    ChangeState(nullptr);
  else
    HandleGetMoreGadgetsAction(false, -1, false);
}

// The outcome travels to the runner state as entry data. A refusal passes a price of -1, which
// can't be mistaken for a gadget that cost nothing.
void GetMoreGadgetsState::HandleGetMoreGadgetsAction(bool gadgetObtained, int price, bool video) {
  const RunnerEntryData entry{
      .AfterGetGadgets = true, .AfterVideo = video, .GadgetPrice = price, .GadgetObtained = gadgetObtained};
  ChangeState(GameStates::Runner, Value::Of(entry));
}

engine::Json GetMoreGadgetsState::GetOfferEventData() const {
  // A run must exist when this is called, since its data is dereferenced without a test.
  const RunnerStateData& run = *Main::Instance().runnerManager->runnerStateData;
  engine::Json event = engine::Json::NewObject();
  event.Set("RunType", run.GetRunType());
  event.Set("WorldId", run.AnalyticsLastWorldName);
  event.Set("SpeedAtPickup", run.GadgetInfo.SpeedAtPickup);
  return event;
}

// --- the popup ---

void GetMoreGadgetsUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("ButtonTokens", ButtonTokens)("ButtonVideo", ButtonVideo)("ButtonClose", ButtonClose)("ButtonShop", ButtonShop);
  f("ButtonSkip", ButtonSkip)("TokenButtonPosition", TokenButtonPosition)("VideoButtonPosition", VideoButtonPosition);
  f("TokensPriceText", TokensPriceText)("DialogTitleText", DialogTitleText);
  f("TokensTextController", TokensTextController)("ProgressBarController", progressBarController);
  f("GadgetImage", GadgetImage)("InitSequences", InitSequences);
}

void GetMoreGadgetsUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  // Clicks are registered once, on waking, and not in Init, which runs again each time the state
  // is entered.
  ButtonTokens->RegisterClick(*gameStateManager, GameAction::Buy);
  ButtonVideo->RegisterClick(*gameStateManager, GameAction::WatchVideo);
  ButtonClose->RegisterClick(*gameStateManager, GameAction::Close);
  ButtonSkip->RegisterClick(*gameStateManager, GameAction::Skip);
  ButtonShop->RegisterClick(*gameStateManager, GameAction::Shop);
}

void GetMoreGadgetsUIController::Init(engine::Sprite* picture, int price, int tokensBalance, GadgetType gadget) {
  // The price is passed as the argument of a localized text, so the translation decides where the
  // number stands beside the sprite.
  TokensPriceText->Localize("argument_with_sprite", StringFormatHelper::FormatCurrencyAmountLong(price));
  DialogTitleText->Localize(GetGadgetTitleKey(gadget));
  TokensTextController->SetValue(tokensBalance);
  if (picture) GadgetImage->SetSprite(picture);
  for (auto& sequence : InitSequences) {
    // The sequences are started again on each entry, so the popup also appears anew after the
    // shop.
    sequence->Play(true, false);
    sequence->CustomUpdate(engine::Time::Delta());  // the first picture shows its first step
  }
}

std::string GetMoreGadgetsUIController::GetGadgetTitleKey(GadgetType gadget) {
  // A type without its own title is logged and gets the general one, so the popup still has a
  // heading. A new gadget type needs its key added here.
  if (gadget == GadgetType::JetBike) return "gadget.bike_popup";
  BlLog::Error("No title key found for gadgetType:{0}", engine::NameOf(gadget));
  return "dialog.get_more_gadgets";
}

void GetMoreGadgetsUIController::UpdateProgressBar(float left) { progressBarController->SetProgress(left); }
void GetMoreGadgetsUIController::StartCountdown() { gameStateManager->FireAction(GameAction::StartCountDown); }

// The button and its place in the row are switched together, so that a hidden button leaves no
// gap.
void GetMoreGadgetsUIController::EnableVideoButton(bool on) {
  ButtonVideo->Node().SetActive(on);
  VideoButtonPosition->SetActive(on);
}

void GetMoreGadgetsUIController::EnableTokensButton(bool on) {
  ButtonTokens->Node().SetActive(on);
  TokenButtonPosition->SetActive(on);
}

}  // namespace game

#include "shops/offers/special_offer_state.h"

#include <cmath>

#include "audio/game_audio_event_manager.h"
#include "engine/drawing/particle_system.h"
#include "shell/actions/game_action.h"
#include "shell/fc_event_bus.h"
#include "shell/layout/ui_manager.h"
#include "shell/main.h"
#include "shell/states/game_states.h"

namespace game {

CLASS(SpecialOfferUIController);
CLASS(SpecialOfferButtonController);
CLASS(CharacterSpecialOfferButtonController);

namespace {
constexpr int kPurchaseRewarded = 51;  // the event bus's number for a purchase that was rewarded
}

void SpecialOfferState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  if (!data) return;
  Main& root = Main::Instance();
  GameAudioEventManager& audio = *root.gameAudioEventManager;
  mute_.Begin(audio);
  root.eventBus->AddListener(kPurchaseRewarded, {this, &SpecialOfferState::OnPurchaseRewarded});
}

void SpecialOfferState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::BackButton || action == GameAction::Close)
    ChangeState(nullptr);
  else if (action != GameAction::Confirm)
    BaseGameState::OnAction(action, data);
}

void SpecialOfferState::OnPurchaseRewarded(const Value&) { ChangeState(nullptr); }

void SpecialOfferState::OnExit(BaseGameState* nextState, const Value&) {
  if (!nextState || nextState->GameState != GameStates::NoConnection) EndOffer();
}

void SpecialOfferState::EndOffer() {
  Main& root = Main::Instance();
  mute_.End(*root.gameAudioEventManager);
  root.eventBus->RemoveListener(kPurchaseRewarded, {this, &SpecialOfferState::OnPurchaseRewarded});
}

int SpecialOfferUIController::GetScaledFontSize(int baseSize) {
  const UIManager& ui = *Main::Instance().uiManager;
  return int(std::lround(ui.UiScreenSize.y / ui.UiReferenceResolution.y * float(baseSize)));
}

void SpecialOfferButtonController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Glow", Glow);
}

void SpecialOfferButtonController::LateTick() {
  if (!Glow || Glow->Playing() == Visible) return;
  if (Visible)
    Glow->Play();
  else
    Glow->Pause();
}

}  // namespace game

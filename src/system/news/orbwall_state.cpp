/*
 * Keeps the game silent while the offer wall is open, and waits for the device side to report that
 * it was closed. That report becomes a Close action, so it takes the same path as a Close from
 * elsewhere.
 */
#include "system/news/orbwall_state.h"

#include "audio/game_audio_event_manager.h"
#include "foundation/events/common_events.h"
#include "shell/actions/game_action.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

void OrbwallState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  mute_.Begin(*Main::Instance().gameAudioEventManager);
  Main::Instance().eventBus->AddListener(CommonEvents::NATIVE_DIALOG_CANCEL, {this, &OrbwallState::OnClose});
}

void OrbwallState::OnExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnExit(nextState, data);
  mute_.End(*Main::Instance().gameAudioEventManager);
  // Names the same object and method as OnEnter did, to take off that very listener.
  Main::Instance().eventBus->RemoveListener(CommonEvents::NATIVE_DIALOG_CANCEL, {this, &OrbwallState::OnClose});
}

void OrbwallState::OnClose(const Value&) { gameStateManager->FireAction(GameAction::Close); }

}  // namespace game

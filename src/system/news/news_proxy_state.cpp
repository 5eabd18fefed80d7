/*
 * Ends on exit the mute that entering began; both go through the same TemporaryMute, so that each
 * Begin meets its End.
 */
#include "system/news/news_proxy_state.h"

#include "audio/game_audio_event_manager.h"
#include "shell/main.h"

namespace game {

void NewsProxyState::OnExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnExit(nextState, data);
  MuteMusic(false);
}

void NewsProxyState::MuteMusic(bool mute) {
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  if (mute)
    mute_.Begin(audio);
  else
    mute_.End(audio);
}

}  // namespace game

#include "audio/temporary_mute.h"

#include "audio/game_audio_event_manager.h"

namespace game {

void TemporaryMute::Begin(GameAudioEventManager& audio) {
  if (!audio.MuteMusic()) {
    audio.SetMuteMusic(true);
    mutedMusic_ = true;
  }
  if (!audio.MuteSfx()) {
    audio.SetMuteSfx(true);
    mutedSfx_ = true;
  }
}

void TemporaryMute::End(GameAudioEventManager& audio) {
  if (std::exchange(mutedMusic_, false)) audio.SetMuteMusic(false);
  if (std::exchange(mutedSfx_, false)) audio.SetMuteSfx(false);
}

}  // namespace game

#include "shell/states/menu_music.h"

#include "audio/audio_event_music_controller.h"
#include "audio/game_audio_event_manager.h"
#include "shell/main.h"

namespace game {

CLASS(MenuMusic).MustBind();

namespace {
constexpr int kTrack = 0;  // the game's own music has 1 and 2
}

void MenuMusic::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Piece", Piece);
}

void MenuMusic::FrameTick() {
  const GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  if (!music_) music_ = audio.MusicController;
  if (!audio.IsMusicHeld) music_->MusicPlayWhenAlone(kTrack, Piece);
}

// Another menu that is open takes the fading piece up in the next frame.
void MenuMusic::OnDisable() {
  if (music_) music_->MusicStop(kTrack, false);
}

}  // namespace game

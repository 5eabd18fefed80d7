#include "audio/game_audio_event_manager.h"

namespace game {

CLASS(GameAudioEventManager);

void GameAudioEventManager::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("BtnPressSound", BtnPressSound);
}

}  // namespace game

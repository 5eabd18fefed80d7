#pragma once
#include "audio/audio_event_object.h"
#include "audio/enums.h"
#include "engine/world.h"

namespace game {

class CharacterPathKinematics;

// The game's front to all sound: music states, mute switches, the sounds of the interface.
class GameAudioEventManager : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init() { engine::Unbuilt("music and sounds"); }
  void SetMusicState(MusicState) { engine::Unbuilt("music that follows the game"); }
  void PlayRunStateMusic() { SetMusicState(MusicState::Run); }
  void RegisterDelegates(CharacterPathKinematics&) {}  // his crashes and falls change the music
  void PlayBtnPressSound() { BtnPressSound.Play(); }
  float GetCoinVolume() { return 1; }  // each coin taken soon after another one is louder and higher
  float GetCoinPitch() { return 1; }

  AudioEventObject BtnPressSound;
  engine::Ref<AudioEventData> WorldMusic, WorldRooftopMusic, GadgetMusic;  // of where the run is
};

}  // namespace game

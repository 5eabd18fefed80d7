#pragma once
#include <array>
#include <map>

#include "audio/audio_event_object.h"
#include "audio/enums.h"
#include "engine/objects/world.h"

namespace engine {
class AudioSource;
}

namespace game {

// The game's front to all sound: the music that follows what happens, the player's mute switches, the sounds of the
// interface.
class GameAudioEventManager : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void FrameTick() override;
  void Init();

  void SetMusicState(MusicState state);  // one without music of its own leaves what plays
  void RevertMusicState() { SetMusicState(PreviousMusicState); }
  void PlayOutro() { SetMusicState(MusicState::Outro); }
  void RegisterDelegates(engine::Event<>& crashStarted, engine::Event<>& fallStarted);  // the hero's: the outro plays

  void PlayBtnPressSound() { BtnPressSound.Play(); }
  float GetCoinVolume() { return coinVolume_.Next(0.5f, 0.02f, 1); }  // each coin taken soon after another one is
  float GetCoinPitch() { return coinPitch_.Next(1, 0.04f, 2); }       // louder and higher

  AudioEventObject BtnPressSound;
  engine::Ref<AbstractAudioEventData> WorldMusic, WorldRooftopMusic, GadgetMusic;  // of where the run is
  MusicState PreviousMusicState = MusicState::None, CurrentMusicState = MusicState::None;

 private:
  struct Track {
    engine::Ref<engine::AudioSource> source;
    engine::Ref<AudioEventData> music;
    float share = 0;  // of its volume
    bool leaves = false;
  };
  struct CoinRamp {
    float value = 0;
    double last = -1;  // unscaled seconds
    float Next(float first, float step, float highest);
  };
  AbstractAudioEventData* MusicOf(MusicState state) const;
  void PlayMusic(AudioEventData& music);
  void FadeOutMusic();

  std::map<std::string, engine::Ref<AbstractAudioEventData>> Music;  // by the state's name
  std::array<Track, 2> tracks_;                                      // so that one can come while the other goes
  CoinRamp coinVolume_, coinPitch_;
};

}  // namespace game

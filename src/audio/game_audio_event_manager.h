#pragma once
#include "audio/audio_event_object.h"
#include "audio/enums.h"
#include "engine/objects/world.h"

namespace engine {
class AudioMixer;
}

namespace game {

class AudioEvent;
class AudioEventMusicController;

// The sounds of a run, whose clips are made ahead, a few in each frame.
class PreloadAudioHolder : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;
  void PreloadAudio() const;
  std::vector<engine::Ref<AudioEventData>> AudioForPreload;
};

// What is heard in a world of the builder, before and after its repairs.
struct MusicBuilderTypeData {
  engine::Ref<AbstractAudioEventData> RuinedWorldAudio, CompletedWorldAudio;
  DESCRIBE(RuinedWorldAudio, CompletedWorldAudio)
};

// The game's front to all sound: the music that follows what happens, the player's mute switches, the sounds of the
// interface and of rewards, and the builder's ambience. It lives on the root's object.
class GameAudioEventManager : public engine::Component {
 public:
  using Data = engine::Ref<AbstractAudioEventData>;

  void Describe(engine::Fields&) override;
  void Init();

  // Mutes are counted: two calls with true need two with false.
  bool MuteMusic() const { return muteMusic_; }
  bool MuteSfx() const { return muteSfx_; }
  void SetMuteMusic(bool mute);
  void SetMuteSfx(bool mute, bool instant = false);
  void SaveUserPrefs() const;  // these two settings
  bool GameMuteSfxLoopable() const;
  void SetGameMuteSfxLoopable(bool mute);  // the looping sounds of a run, at once

  void SetMusicState(MusicState state);  // machines/music decides what that plays, within this call
  void RevertMusicState() { SetMusicState(PreviousMusicState); }
  void PlayRunStateMusic() { SetMusicState(MusicState::Run); }
  void PlayOutro() { SetMusicState(MusicState::Outro); }
  void RegisterDelegates(engine::Event<>& crashStarted, engine::Event<>& fallStarted);  // the hero's: the outro plays
  void PrepareMusic(Data data) const;     // ahead of its play, or it may begin a moment late
  void MixedMusicWithSound(bool silent);  // the music goes on unheard, for a sound that needs the stage

  // For the events of the music's machine. Tracks 1 and 2 take turns: music is put on the next one, then played.
  int GetNextActiveMusicTrack() const { return ActiveMusicTrack == 1 ? 2 : 1; }
  void ChangeActiveMusicTrack() { ActiveMusicTrack = GetNextActiveMusicTrack(); }
  void SetNextActiveTrackAudio(Data data);
  void SetWorldMusicAsNextActiveTrackAudio() { SetNextActiveTrackAudio(WorldMusic); }
  void SetWorldRooftopMusicAsNextActiveTrackAudio() { SetNextActiveTrackAudio(WorldRooftopMusic); }
  void SetGadgetMusicAsNextActiveTrackAudio();  // and plays it
  void PlayMusicOnNextActiveTrack(bool resetPlayBackMode);
  void PlayOrGoOn(Data data);  // the same piece comes back from its fade-out, any other begins
  void SetNewRunStateMusic();
  void PlayOutroSting(Data data);  // on the next bar, where the music ends

  // Two loops, of the torn and of the mended world, mixed by how far its repairs have come, 0 to 1.
  void SetBuilderData(int worldIndex, float upgradeProgress, bool restartAmbientSfxs);
  void PlayBuilderSfx();
  void StopBuilderSfx();

  void PlaySpendCoins() { CoinsSpendSound.Play(); }
  void PlayGainCoins() { CoinsGainSound.Play(); }
  void PlaySpendGems() { GemsSpendSound.Play(); }
  void PlayGainGems() { GemsGainSound.Play(); }
  void PlaySpendTokens() { TokensSpendSound.Play(); }
  void PlayGainTokens() { TokensGainSound.Play(); }
  void PlayBtnPressSound() { BtnPressSound.Play(); }
  void PlayStatesOpenSound() { StatesOpenSound.Play(); }
  void PlayStatesCloseSound() { StatesCloseSound.Play(); }
  void PlayVorodAdvancedSound() { VorodAdvancedSound.Play(); }
  void PlayVorodLevelUpSound() { VorodLevelUpSound.Play(); }
  void PlayReceiveRwardsSound() { ReceiveRwardsSound.Play(); }
  void PlaySettingsToggleSound() { SettingsToggleSound.Play(); }
  void PlayWeaponUpgradeSound() { WeaponUpgradeSound.Play(); }

  // Each coin that is taken soon after another one is louder and higher.
  float GetCoinVolume() { return coinVolume_.Next(0.5f, 0.02f, 1); }
  float GetCoinPitch() { return coinPitch_.Next(1, 0.04f, 2); }

  engine::Ref<AudioEventMusicController> MusicController;
  engine::Ref<engine::AudioMixer> Mixer;
  Data WorldMusic, WorldRooftopMusic, GadgetMusic;  // of where the run is; the run writes them
  engine::Delegate<MusicState()> MusicStateOfRun;   // set by the run: BossMusic, Gadget or Run
  MusicState PreviousMusicState = MusicState::None, CurrentMusicState = MusicState::None;
  bool IsMusicHeld = false;  // an interstitial has stopped it; until the next state is set, the menus are silent, too
  int ActiveMusicTrack = 1;

 private:
  struct CoinRamp {
    float value = 0;
    double last = -1;  // unscaled seconds
    float Next(float first, float step, float highest);
  };

  AudioEventObject CoinsSpendSound, CoinsGainSound, GemsSpendSound, GemsGainSound, TokensSpendSound, TokensGainSound;
  AudioEventObject BtnPressSound, StatesOpenSound, StatesCloseSound, SettingsToggleSound;
  AudioEventObject VorodAdvancedSound, VorodLevelUpSound, ReceiveRwardsSound, WeaponUpgradeSound;
  Data NewGadgetMusic;
  engine::Ref<PreloadAudioHolder> RunnerAudioForPreload;
  engine::Curve BuilderAmbientIncompleteVolumeCurve = engine::Curve::Linear(0, 1, 1, 0);
  engine::Curve BuilderAmbientCompleteVolumeCurve = engine::Curve::Linear(0, 0, 1, 1);
  float BuilderMinVolumeDb = -30, BuilderMaxVolumeDb = 0;
  std::vector<MusicBuilderTypeData> BuilderAmbientSfxAudios;  // by world

  bool muteMusic_ = false, muteSfx_ = false;
  int musicStateParameterIndex_ = -1;
  int builderWorldIndex_ = 0;
  std::array<engine::Ref<AudioEvent>, 2> builderAmbience_;
  CoinRamp coinVolume_, coinPitch_;
};

}  // namespace game

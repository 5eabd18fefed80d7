#pragma once
#include "audio/audio_event.h"
#include "audio/audio_event_data.h"

namespace engine {
class AudioMixer;
class AudioMixerSnapshot;
}  // namespace engine

namespace game {

class AnimationStateMachine;

// The music: a few tracks that last as long as the app, and stings, short pieces that play once. What plays when is
// decided by the state machine beside it (machines/music), whose events call these operations by name.
//
// A track that doesn't exist makes an operation do nothing. A volume or pitch of -1 leaves the present one.
class AudioEventMusicController : public engine::Component {
 public:
  using Data = engine::Ref<AbstractAudioEventData>;

  void Describe(engine::Fields&) override;
  void Init();

  void MusicSetTrackData(int track, Data data);  // the record that it has already changes nothing
  void MusicPlay(int track, float volume, float pitch);
  // The first track at `start` on the sound clock, the second right after it.
  void MusicPlayStitch(int track1, int track2, float volume, float pitch, float start);
  void MusicTweak(int track, float volume, float pitch) { PrepareForTrack(track, volume, pitch); }
  void MusicStop(int track, bool immediate);
  void MusicStopAll(bool immediate);
  // For music that gives way to any other track or sting, and comes back behind it: to be called in each frame.
  void MusicPlayWhenAlone(int track, const Data& data);
  // On the next bar of `trackToStop`, or now when that is silent. Nothing happens when its record has no tempo.
  void MusicPlayOnMusicBeat(int trackToStop, bool stopMusic, bool stopMusicImmediate, int trackToPlay, float volume,
                            float pitch, bool resetPlayMode);

  void StingPlay(Data data, float volume, float pitch);
  // On the next bar of `track`. When that only waits for its start, it is dropped, the bar is that of `previousTrack`,
  // and the result is false; it is false too when the sting was refused.
  bool StingPlayOnNextMusicBeat(Data data, int track, int previousTrack, bool stopMusic, bool stopMusicImmediate,
                                float volume, float pitch);
  void StopAllStings();
  bool IsStingPlaying(Data data) const;

  void MixedBGM(bool silent);  // the tracks go on unheard
  void MixerMute(engine::Ref<engine::AudioMixer> mixer, const std::string& group, bool mute);
  void SetMixerSnapshot(engine::Ref<engine::AudioMixerSnapshot> snapshot, float blendTime);
  void SetTrigger(const std::string& name, int value);  // of the machine; the same again does nothing

  AudioEvent* PrepareForTrack(int track, float volume, float pitch);  // null when there is no such track

  engine::Ref<AnimationStateMachine> Machine;
  int MaxTracks = 3;
  std::vector<engine::Ref<AudioEvent>> Tracks;
  std::vector<engine::Ref<AudioEvent>> Stings;
  bool DebugInfo = false;

 private:
  AudioEvent* Track(int track) const;
  AudioEvent* CreateSting(const Data& data, float volume, float pitch);
  void OnStingDestroy(AudioEvent* sting);

  std::vector<std::shared_ptr<AudioEventInfo>> trackInfos_;
  std::string currentlySetTrigger_;
  int currentlySetParameter_ = 0;
};

}  // namespace game

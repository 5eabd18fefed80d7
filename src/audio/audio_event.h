#pragma once
// One sound on an object of its own, with two sources, so that a clip can begin while the one before it ends. The pool
// hands these out (audio_event_manager.h); whoever keeps one sets its volume and pitch, stops it, and gives it back.
//
// Times that must be met exactly are given on the sound clock, DspTime().
#include <memory>

#include "audio/audio_event_fade.h"
#include "audio/audio_event_play_mode.h"
#include "engine/objects/component.h"

namespace engine {
class AudioSource;
}

namespace game {

struct AudioEventInfo;
struct AudioSourceData;

class AudioEvent : public engine::Component {
 public:
  void OnEnable() override;
  void OnDestroy() override;

  void Initialize(AudioEventData& data);
  void ResetForPool();

  void Play();
  // `start` is on the sound clock; when it is past, now. A sound that plays already comes back from its fade-out and
  // forgets its scheduled stop.
  void PlayFullArg(bool withFade, int playModeIndex, std::shared_ptr<AudioEventInfo> info, double start,
                   bool resetPlayMode, bool clipAlreadySet);
  void PrepareMainClip(int playModeIndex, bool resetPlayMode);  // chooses it ahead of its play
  void Stop(bool immediate);                     // else with the record's fade-out, once it has been heard
  void StopDelayed(double end, bool immediate);  // on the sound clock; a fade-out is over by then
  void Pause(bool pause);
  void Release();  // the pool takes it back once it has stopped
  void OnUpdate(float deltaTime, bool updateLoop);

  float Volume() const { return volume_; }
  void SetVolume(float volume);  // 0 to 1
  float Pitch() const { return pitch_; }
  void SetPitch(float pitch);  // 0 to 5
  void SetMute(bool mute);

  bool IsPlaying() const { return Is(EAudioEventState::Playing); }  // also while it waits for its time or is paused
  bool IsStopping() const { return Is(EAudioEventState::Stopping); }
  bool IsStoppingOrStopped() const { return IsStopping() || EventState == 0; }
  bool IsAutoDelete() const { return EventAttributes & int(EAudioEventAttributes::AutoDelete); }
  EFadeDirection EventFadeStatus() const { return fadeMain_.FadeDirection; }
  AudioEventData* Data() const { return data_.Get(); }
  const AudioEventDataClip* GetActiveAudioEventDataClip() const;  // null without a record
  const AudioEventDataClip* ClipDataMain() const { return data_ ? clipMain_ : nullptr; }
  float GetSourceTime() const;    // seconds since the clip's musical start
  float GetSourceLength() const;  // seconds of the clip
  static double DspTime();
  std::string ToString() const;
  std::string RenderDebugGui(bool full) const;  // the text of its box on a debug page

  int EventState = 0;                         // EAudioEventState
  int EventAttributes = 0;                    // EAudioEventAttributes
  engine::Event<AudioEvent*> OnEventDestroy;  // the pool took it back, or it ended; whoever listens leaves then

 private:
  friend struct AudioEventManager;
  bool Is(EAudioEventState state) const { return EventState & int(state); }
  void Set(EAudioEventState state, bool on) { EventState = on ? EventState | int(state) : EventState & ~int(state); }
  void CopyAudioSourceSettings(engine::AudioSource& source, const AudioSourceData& data);
  void ChooseClip(engine::AudioSource& source, const AudioEventDataClip*& slot, int playModeIndex);
  void SourcePlay(bool withFade);
  void SourcePlayDelayed(double start, bool withFade);
  void UpdateDelayedStop(double now);
  void UpdateCycle(double now);
  void GoOn();  // the main source has ended
  void ApplyVolumes();
  float ClipPitch() const;
  bool StopAtPitchZero();      // true when it did: such a clip would never end
  double SecondsLeft() const;  // until the main clip ends, at its pitch
  void TellInfo();

  engine::Ref<engine::AudioSource> sourceMain_, sourceAux_;  // they change places from clip to clip of a cycle
  engine::Ref<AudioEventData> data_;
  float volumeInitial_ = 1, pitchInitial_ = 1;                         // drawn at every start
  float volume_ = 1, pitch_ = 1;                                       // the caller's
  const AudioEventDataClip *clipMain_ = nullptr, *clipAux_ = nullptr;  // in the record
  AudioEventPlayMode playMode_;
  float startPoint_ = 0;  // seconds
  AudioEventFade fadeMain_, crossFadeMain_, crossFadeAux_;
  double startDelayDspTime_ = 0, stopDelayDspTime_ = 0;
  int64_t beganInFrame_ = 0;
  std::shared_ptr<AudioEventInfo> info_;
};

}  // namespace game

#pragma once
// A sound of the game as an authored record: its clips, which of them plays next, and how. Most fields can be left out:
//
//   content/sound_events/lane.json
//   { "class": "AudioEventData", "AudioDefinitions": [ { "ClipReference": "@sounds/lane" } ],
//     "Pitch": { "Min": 0.95, "Max": 1.05 }, "InstanceLimit": 2, "OverlappingLimitRelativeLength": 0.2 }
#include "audio/enums.h"
#include "engine/content/resources.h"
#include "engine/geometry/curve.h"

namespace engine {
class AudioClip;
class AudioMixerGroup;
class Random;
enum class AudioRolloffMode : int;
}  // namespace engine

namespace game {

class AudioEventData;

class AbstractAudioEventData : public engine::Asset {
 public:
  virtual AudioEventData* GetAudioEventData() = 0;  // the record to play now
};

// A range that a new value is drawn from each time.
struct AudioMinMax {
  float Min = 1, Max = 1;
  float Value() const;
  DESCRIBE(Min, Max)
};

struct AudioEventDataClip {
  engine::Ref<engine::AudioClip> ClipReference;
  float Probability = 100;  // weight in the Probability play mode
  float Volume = 1, Pitch = 1;
  std::vector<float> StartPoints;             // seconds; one of them is drawn
  float BeatsPerMinute = 0;                   // of music that others follow on the beat
  float LeadInLength = 0, LeadOutLength = 0;  // seconds before the musical start and after the musical end

  engine::AudioClip* Clip() const;
  float GetRandomStartPoint() const;
  float GetBeatsPerMinuteTimer() const { return 60 / BeatsPerMinute * 4; }  // seconds of a bar of four beats
  void Describe(engine::Fields&);
};

struct AudioEventDataFade {
  AudioMinMax FadeInTime{0, 0}, FadeOutTime{0, 0};                // seconds
  engine::Curve FadeInCurve = engine::Curve::Linear(0, 0, 1, 1);  // volume by what is done of the fade
  engine::Curve FadeOutCurve = engine::Curve::Linear(0, 1, 1, 0);
  DESCRIBE(FadeInTime, FadeOutTime, FadeInCurve, FadeOutCurve)
};

// What a record sets on its sources.
struct AudioSourceData {
  engine::Ref<engine::AudioMixerGroup> MixerGroup;  // none: the sound effects
  bool bypassEffects = false, bypassListenerEffects = false, bypassReverbZones = false;
  float dopplerLevel = 0, panStereo = 0;
  float spatialBlend = 0, spread = 0;
  float minDistance = 0, maxDistance = 100;
  engine::AudioRolloffMode rolloffMode{1};  // Linear
  void Describe(engine::Fields&);
};

// A step of the Custom play mode: so many plays in that mode, below 0 for ever. A UserDefined step plays that one clip.
struct CustomPlayModeEntry {
  EPlayMode PlayMode = EPlayMode::Sequential;
  int Value = 0;
  DESCRIBE(PlayMode, Value)
};

class AudioEventData : public AbstractAudioEventData {
 public:
  void Describe(engine::Fields&) override;
  AudioEventData* GetAudioEventData() override { return this; }

  std::vector<AudioEventDataClip> AudioDefinitions;
  AudioSourceData SourceData;
  EPlayMode PlayMode = EPlayMode::Sequential;
  ELoopMode LoopMode = ELoopMode::OneShot;
  EPriority Priority = EPriority::Normal;
  int InstanceLimit = 0;  // that sound at once; 0: any number
  std::vector<CustomPlayModeEntry> CustomPlayModeList;
  float OverlappingLimitRelativeLength = 0;  // with a limit: none starts within this share of another one's length
  AudioMinMax Volume, Pitch;
  AudioEventDataFade FadeInOut, CrossFade;
  EAudioEventDataAttributes Attributes = EAudioEventDataAttributes::None;

  int InstanceCounter = 0;  // handed out by the pool now
};

// What plays, for those who asked to be told.
struct AudioEventInfo {
  int EventState = 0;  // EAudioEventState
  engine::Ref<engine::AudioClip> CurrentClip;
};

// Draws for sounds only, so that what is heard never changes what happens.
engine::Random& SoundRandom();

}  // namespace game

#pragma once
#include <array>
#include <vector>

#include "engine/content/resources.h"
#include "engine/objects/component.h"

namespace game {

class AbstractAudioEventData;
class AudioEvent;
class BaseGameState;

// Sounds from which a clip's event picks one by its model's ArrayAudioIndex.
class AudioEventDataArray : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;
  std::vector<engine::Ref<AbstractAudioEventData>> DataArray;
};

// Receives the events of an animated model's clips, and plays their sounds: any number of single ones and four loops.
// It stands beside the model's state machine. All that it started ends when it is reset, disabled or destroyed.
class BaseAnimationEvents : public engine::Component {
 public:
  using Sound = engine::Ref<AbstractAudioEventData>;
  static constexpr int MaxLoopAudioEvents = 4;
  static constexpr int WindLoop = 2;  // the slot of a hero's wind

  BaseAnimationEvents();
  void Describe(engine::Fields&) override;
  virtual void Reset() { ClearSounds(); }
  virtual void OnAwake() {}
  void OnDisable() override { ClearSounds(); }
  void OnDestroy() override { ClearSounds(); }
  virtual void OnUpdate();  // its owner calls it once a frame
  void OnStatePreEnter(BaseGameState*, const engine::Value&) { ClearSounds(); }
  void OnStatePreExit(BaseGameState*, const engine::Value&) { ClearSounds(); }
  void ClearSounds();

  void PlayLoopAudioEvent(int slot, Sound sound);  // a loop that plays already goes on
  void PlayLoopAudioEventSlot0(Sound sound) { PlayLoopAudioEvent(0, sound); }
  void StopLoopAudioEvent(int slot);  // at the next OnUpdate, unless it is played again before
  void InternalStopLoopAudioEvent(int slot);
  void PauseAllLoopAudioEvents(bool pause);

  void PlayOneShotAudioEvent(Sound sound, float volume);
  void PlayOneShotAudioEvent(Sound sound) { PlayOneShotAudioEvent(sound, 1); }
  void PlayOneShotAudioEventWithRandomVolume(Sound sound, float min, float max);
  void PlayOneShotAudioEventFromArrayWithAudioIndex(engine::Ref<AudioEventDataArray> sounds);
  void PlayOneShotAudioMixed(Sound sound, float delay);  // the music is turned down for so many seconds
  void ResumeToBGM();

  int CharacterAudioIndex = 0;                             // whose voice it has: a CharacterType
  engine::Ref<engine::SceneObject> SoundEmitingTransform;  // single sounds come from there
  bool AudioEnabled = true;
  int ArrayAudioIndex = 0;

 private:
  struct Loop {
    engine::Ref<AudioEvent> event;
    bool stops = false;  // at the next OnUpdate
  };
  void OnAudioEventDestroy(AudioEvent* event);

  std::array<Loop, MaxLoopAudioEvents> loops_;
  std::vector<engine::Ref<AudioEvent>> AudioEvents;  // the single sounds that still play
  bool musicIsDown_ = false;
};

}  // namespace game

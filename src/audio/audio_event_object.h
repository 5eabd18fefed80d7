#pragma once
#include <memory>

#include "audio/audio_event_data.h"

namespace engine {
class SceneObject;
}

namespace game {

// A sound as components hold it: the record, and how loud, how high and where it is played there.
struct AudioEventObject {
  engine::Ref<AbstractAudioEventData> audioEventData;
  float Volume = 1, Pitch = 1;
  float Delay = 0;                                   // its start on the sound clock; what is past is now
  engine::Ref<engine::SceneObject> AttachTransform;  // it moves with it and ends with it
  int UserDefinedPlayIndex = 0;                      // the clip that the UserDefined play mode takes

  void Play() const { InternalPlay(Volume, Pitch, nullptr, nullptr); }
  void Play(float volume, float pitch) const { InternalPlay(Volume * volume, Pitch * pitch, nullptr, nullptr); }
  void PlayWithInfo(std::shared_ptr<AudioEventInfo> info) const {
    InternalPlay(Volume, Pitch, std::move(info), nullptr);
  }
  void PlayOnPosition(const engine::SceneObject& place) const { InternalPlay(Volume, Pitch, nullptr, &place); }
  void Describe(engine::Fields&);

 private:
  void InternalPlay(float volume, float pitch, std::shared_ptr<AudioEventInfo>, const engine::SceneObject* place) const;
};

}  // namespace game

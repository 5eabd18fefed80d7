#pragma once
#include "audio/audio_event_data.h"

namespace game {

// A sound as components hold it: the record and how loud and high it is played there.
struct AudioEventObject {
  engine::Ref<AbstractAudioEventData> audioEventData;
  float Volume = 1, Pitch = 1;
  void Play() const;
  void Describe(engine::Fields& f) { f("AudioEventData", audioEventData)("Volume", Volume)("Pitch", Pitch); }
};

}  // namespace game

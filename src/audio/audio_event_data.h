#pragma once
// A sound of the game as an authored record: its clips and how they are played.
#include "engine/resources.h"

namespace engine {
class AudioClip;
}

namespace game {

class AudioEventData;

class AbstractAudioEventData : public engine::Asset {
 public:
  virtual AudioEventData* GetAudioEventData() = 0;  // the record to play now
};

struct AudioEventDataClip {
  engine::Ref<engine::AudioClip> Clip;
  float Volume = 1, Pitch = 1;
  void Describe(engine::Fields&);
};

class AudioEventData : public AbstractAudioEventData {
 public:
  void Describe(engine::Fields&) override;
  AudioEventData* GetAudioEventData() override { return this; }
  std::vector<AudioEventDataClip> AudioDefinitions;
};

}  // namespace game

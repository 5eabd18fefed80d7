#pragma once
#include "audio/audio_event_data.h"

namespace game {

// The music of a world of the run. A world that names none has that of track/worlds/base.
struct MusicWorldTypeData {
  engine::Ref<AbstractAudioEventData> IntroAudio;   // for a run that starts from the hub
  engine::Ref<AbstractAudioEventData> RunnerAudio;  // after a portal
  engine::Ref<AbstractAudioEventData> RooftopIntroAudio, RooftopRunnerAudio;
  DESCRIBE(IntroAudio, RunnerAudio, RooftopIntroAudio, RooftopRunnerAudio)
};

}  // namespace game

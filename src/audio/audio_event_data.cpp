/*
 * Names the fields that a sound record is loaded from, and draws its random volumes, pitches and
 * start points. A draw isn't stored here: each call of Value takes a new one from SoundRandom, so
 * AudioEvent keeps the volume and pitch it drew for as long as it plays.
 */
#include "audio/audio_event_data.h"

#include "engine/geometry/random.h"
#include "engine/objects/per_root.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/audio_mixer.h"
#include "engine/sound/audio_source.h"

namespace game {

CLASS(AbstractAudioEventData);
CLASS(AudioEventData);

namespace {
engine::PerRoot<engine::Random> soundRandom;
}

engine::Random& SoundRandom() { return *soundRandom; }

float AudioMinMax::Value() const { return SoundRandom().Range(Min, Max); }

void AudioEventDataClip::Describe(engine::Fields& f) {
  // These strings are the keys in the content files, so renaming one here leaves that field of
  // existing records unread.
  f("ClipReference", ClipReference)("Probability", Probability)("Volume", Volume)("Pitch", Pitch);
  f("StartPoints", StartPoints)("BeatsPerMinute", BeatsPerMinute);
  f("LeadInLength", LeadInLength)("LeadOutLength", LeadOutLength);
}

engine::AudioClip* AudioEventDataClip::Clip() const { return ClipReference.Get(); }

float AudioEventDataClip::GetRandomStartPoint() const {
  // Without start points the clip begins at 0.
  return StartPoints.empty() ? 0 : StartPoints[size_t(SoundRandom().Range(0, int(StartPoints.size())))];
}

void AudioSourceData::Describe(engine::Fields& f) {
  f("MixerGroup", MixerGroup)("bypassEffects", bypassEffects)("bypassListenerEffects", bypassListenerEffects);
  f("bypassReverbZones", bypassReverbZones)("dopplerLevel", dopplerLevel)("panStereo", panStereo);
  f("spatialBlend", spatialBlend)("spread", spread)("minDistance", minDistance)("maxDistance", maxDistance);
  f("rolloffMode", rolloffMode);
}

// InstanceCounter isn't listed: it counts events handed out at run time and doesn't belong in the
// record's content.
void AudioEventData::Describe(engine::Fields& f) {
  f("AudioDefinitions", AudioDefinitions)("SourceData", SourceData)("PlayMode", PlayMode)("LoopMode", LoopMode);
  f("Priority", Priority)("InstanceLimit", InstanceLimit)("CustomPlayModeList", CustomPlayModeList);
  f("OverlappingLimitRelativeLength", OverlappingLimitRelativeLength)("Volume", Volume)("Pitch", Pitch);
  f("FadeInOut", FadeInOut)("CrossFade", CrossFade)("Attributes", Attributes);
}

}  // namespace game

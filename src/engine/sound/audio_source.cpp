/*
 * Turns a source's place in the scene into the volume, pan and pitch the mixer plays it with, as
 * heard by the current listener. The clip's sound goes to the SoundSource base at start-up or when
 * the clip changes; Place() then measures the way to the listener and keeps the distance for its
 * next call.
 */
#include "engine/sound/audio_source.h"

#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/audio_mixer.h"

namespace engine {

CLASS(AudioSource);
CLASS(AudioListener);
CLASS(AudioReverbZone);

namespace {
PerRoot<std::vector<AudioListener*>> listeners;
}

void AudioSource::Describe(Fields& f) {
  Component::Describe(f);
  f("Clip", clip_)("Volume", volume)("Pitch", pitch)("Pan", pan)("Loop", loop)("Mute", mute)("PlayOnStart",
                                                                                             playOnStart);
  f("Output", output)("SpatialBlend", spatialBlend)("Spread", spread)("DopplerLevel", dopplerLevel);
  f("MinDistance", minDistance)("MaxDistance", maxDistance)("RolloffMode", rolloffMode);
  f("BypassEffects", bypassEffects)("BypassListenerEffects", bypassListenerEffects)("BypassReverbZones",
                                                                                    bypassReverbZones);
}

void AudioSource::StartUp() { SetSound(clip_ ? clip_->Sound() : nullptr); }

void AudioSource::OnEnable() {
  if (playOnStart) Play();
}

AudioClip* AudioSource::Clip() const { return clip_.Get(); }

void AudioSource::SetClip(Ref<AudioClip> clip) {
  if (clip == clip_) return;
  clip_ = clip;
  SetSound(clip_ ? clip_->Sound() : nullptr);
}

bool AudioSource::OnPlay() {
  // Otherwise the way covered between two plays would count as one frame's speed and bend the
  // pitch.
  lastDistance_ = -1;
  return Running();
}

float AudioSource::VolumeAt(float distance) const {
  if (distance <= minDistance) return 1;
  // From 1 to 500, a source 4 away plays at 0.25, and beyond 500 it stays at 0.002. The inner max
  // keeps a maxDistance below minDistance from raising it above 1.
  if (rolloffMode == AudioRolloffMode::Logarithmic)
    return minDistance / std::min(distance, std::max(minDistance, maxDistance));
  return 1 - InverseLerp(minDistance, maxDistance, distance);
}

SoundSource::Placement AudioSource::Place() {
  Placement placement;
  if (output) placement.volume = output->Gain();
  AudioListener* listener = spatialBlend > 0 ? AudioListener::Current() : nullptr;
  if (!listener) return placement;
  Vec3 way = listener->Node().DirectionToLocal(Node().Position() - listener->Node().Position());
  float distance = glm::length(way), blend = Clamp01(spatialBlend);
  placement.volume *= Lerp(1.0f, VolumeAt(distance), blend);
  // At distance 0 there is no direction, and the division would fail.
  if (distance > 0) placement.pan = blend * 0.8f * way.x / distance * (1 - spread / 180);
  float speed = lastDistance_ >= 0 && Time::Delta() > 0 ? (distance - lastDistance_) / Time::Delta() : 0;
  lastDistance_ = distance;
  constexpr float kSoundSpeed = 343;
  // Moving away at 34.3 a second with full doppler and blend gives 343 / 377.3, a pitch of 0.91.
  // The max keeps the divisor positive when the source approaches faster than sound.
  placement.pitch = std::clamp(kSoundSpeed / std::max(1.0f, kSoundSpeed + speed * dopplerLevel * blend), 0.5f, 2.0f);
  return placement;
}

void AudioListener::OnEnable() { listeners->push_back(this); }
// If this was the current one, the one switched on before it takes over again.
void AudioListener::OnDisable() { std::erase(*listeners, this); }
AudioListener* AudioListener::Current() { return listeners->empty() ? nullptr : listeners->back(); }

void AudioReverbZone::Describe(Fields& f) {
  Component::Describe(f);
  f("MinDistance", minDistance)("MaxDistance", maxDistance);
}

}  // namespace engine

/*
 * Starts and stops the sounds that an animated model's clips ask for. Single sounds are listed
 * until their event is destroyed, and loops sit in numbered slots. Stopping a loop only marks its
 * slot, and OnUpdate carries it out, so a loop that the next clip asks for again in the meantime
 * goes on without a gap. Both kinds report their end to OnAudioEventDestroy, which drops the
 * references. ClearSounds ends everything at once, the lowered music included.
 */
#include "runner/character/base_animation_events.h"

#include "audio/audio_event_data.h"
#include "audio/audio_event_manager.h"
#include "audio/game_audio_event_manager.h"
#include "engine/objects/scene_object.h"
#include "foundation/util/static_random.h"
#include "shell/main.h"

namespace game {

using engine::With;
using Sound = BaseAnimationEvents::Sound;

CLASS(AudioEventDataArray);
CLASS(BaseAnimationEvents)
    .Call("ClearSounds", &BaseAnimationEvents::ClearSounds)
    .Call("PlayLoopAudioEvent", &BaseAnimationEvents::PlayLoopAudioEvent)
    .Call("PlayLoopAudioEventSlot0", &BaseAnimationEvents::PlayLoopAudioEventSlot0)
    .Call("StopLoopAudioEvent", &BaseAnimationEvents::StopLoopAudioEvent)
    .Call("InternalStopLoopAudioEvent", &BaseAnimationEvents::InternalStopLoopAudioEvent)
    .Call("PauseAllLoopAudioEvents", &BaseAnimationEvents::PauseAllLoopAudioEvents)
    .Call("PlayOneShotAudioEvent", With<Sound>(&BaseAnimationEvents::PlayOneShotAudioEvent))
    .Call("PlayOneShotAudioEvent", With<Sound, float>(&BaseAnimationEvents::PlayOneShotAudioEvent))
    .Call("PlayOneShotAudioEventWithRandomVolume", &BaseAnimationEvents::PlayOneShotAudioEventWithRandomVolume)
    .Call("PlayOneShotAudioEventFromArrayWithAudioIndex",
          &BaseAnimationEvents::PlayOneShotAudioEventFromArrayWithAudioIndex)
    .Call("PlayOneShotAudioMixed", &BaseAnimationEvents::PlayOneShotAudioMixed)
    .Call("ResumeToBGM", &BaseAnimationEvents::ResumeToBGM);

namespace {

constexpr size_t kSoundsAtOnce = 16;  // as many as the pool has
constexpr int kAutoDelete = int(EAudioEventAttributes::AutoDelete);

// A pooled event can return with the listener of its earlier use, which OnAudioEventDestroy leaves
// in place. Adding it again would have one ending handled twice.
void ListenOnce(AudioEvent& event, const engine::Delegate<void(AudioEvent*)>& listener) {
  if (!event.OnEventDestroy.Has(listener)) event.OnEventDestroy.Add(listener);
}

void TurnMusicDown(bool down) {
  if (auto& audio = Main::Instance().gameAudioEventManager) audio->MixedMusicWithSound(down);
}

}  // namespace

void AudioEventDataArray::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("DataArray", DataArray);
}

// Room is taken in advance, so that adding a sound during play allocates nothing up to this
// number.
BaseAnimationEvents::BaseAnimationEvents() { AudioEvents.reserve(kSoundsAtOnce); }

void BaseAnimationEvents::Describe(engine::Fields& f) {
  Component::Describe(f);
  f.Optional("SoundEmitingTransform", SoundEmitingTransform)("ArrayAudioIndex", ArrayAudioIndex);
  f("AudioEnabled", AudioEnabled);
}

void BaseAnimationEvents::OnUpdate() {
  for (int slot = 0; slot < MaxLoopAudioEvents; ++slot)
    if (loops_[size_t(slot)].stops) InternalStopLoopAudioEvent(slot);
}

void BaseAnimationEvents::ClearSounds() {
  while (!AudioEvents.empty()) {
    // The copy keeps the event alive after it has left the list. Taking it from the back, with the
    // list read anew each time, holds no iterator across the calls below.
    const engine::Ref<AudioEvent> event = AudioEvents.back();
    AudioEvents.pop_back();
    if (!event) continue;
    // The listener goes before Stop, so that stopping cannot lead back into OnAudioEventDestroy
    // while the list is being emptied.
    event->OnEventDestroy.Remove(this, &BaseAnimationEvents::OnAudioEventDestroy);
    event->Stop(false);
  }
  // The slots are stopped directly rather than marked, since no OnUpdate need follow a disable or
  // destroy.
  for (int slot = 0; slot < MaxLoopAudioEvents; ++slot) InternalStopLoopAudioEvent(slot);
  if (musicIsDown_) ResumeToBGM();  // the delayed call would end with the model
}

// It stays a listener of the pooled event, because leaving a list while that is being called takes memory.
void BaseAnimationEvents::OnAudioEventDestroy(AudioEvent* event) {
  std::erase(AudioEvents, engine::Ref<AudioEvent>(event));
  for (Loop& loop : loops_)
    if (loop.event.Get() == event) loop.event = nullptr;
}

// --- loops ---

void BaseAnimationEvents::PlayLoopAudioEvent(int slot, Sound sound) {
  if (!AudioEnabled || !sound) return;
  // A slot outside 0 to 3 throws here. A negative one does too, as the cast makes it huge.
  Loop& loop = loops_.at(size_t(slot));
  // Takes back a stop that was asked for since the last OnUpdate.
  loop.stops = false;
  if (!loop.event) {
    loop.event = AudioEventManager::CreateAudioEvent(sound->GetAudioEventData(), nullptr, 0);
    if (!loop.event) return;
    ListenOnce(*loop.event, {this, &BaseAnimationEvents::OnAudioEventDestroy});  // a stronger one may take its place
  }
  if (!loop.event->IsPlaying()) loop.event->Play();
}

void BaseAnimationEvents::StopLoopAudioEvent(int slot) { loops_.at(size_t(slot)).stops = true; }

void BaseAnimationEvents::InternalStopLoopAudioEvent(int slot) {
  // The exchange empties the slot and clears its stop mark in one step, before the event is
  // touched.
  const engine::Ref<AudioEvent> event = std::exchange(loops_.at(size_t(slot)), {}).event;
  if (!event) return;
  event->OnEventDestroy.Remove(this, &BaseAnimationEvents::OnAudioEventDestroy);
  event->Stop(false);
  // Loops are created without AutoDelete, so they are given back by hand here, unlike single
  // sounds.
  event->Release();
}

void BaseAnimationEvents::PauseAllLoopAudioEvents(bool pause) {
  for (Loop& loop : loops_)
    if (loop.event) loop.event->Pause(pause);
}

// --- single sounds ---

void BaseAnimationEvents::PlayOneShotAudioEvent(Sound sound, float volume) {
  if (!AudioEnabled || !sound) return;
  AudioEvent* event =
      AudioEventManager::CreateAudioEvent(sound->GetAudioEventData(), SoundEmitingTransform.Get(), kAutoDelete);
  if (!event) return;
  ListenOnce(*event, {this, &BaseAnimationEvents::OnAudioEventDestroy});
  event->SetVolume(volume);
  AudioEvents.emplace_back(event);
  // Play comes last, when the event is already listed and listened to, so that even an immediate
  // end finds its entry to remove.
  event->Play();
}

void BaseAnimationEvents::PlayOneShotAudioEventWithRandomVolume(Sound sound, float min, float max) {
  PlayOneShotAudioEvent(sound, StaticRandom::NextFloat(min, max));
}

void BaseAnimationEvents::PlayOneShotAudioEventFromArrayWithAudioIndex(engine::Ref<AudioEventDataArray> sounds) {
  // The index must lie within the array, or at() throws.
  PlayOneShotAudioEvent(sounds->DataArray.at(size_t(ArrayAudioIndex)));
}

void BaseAnimationEvents::PlayOneShotAudioMixed(Sound sound, float delay) {
  // Overlapping mixed sounds turn the music down just once, because the flag stays set until
  // ResumeToBGM.
  if (!std::exchange(musicIsDown_, true)) TurnMusicDown(true);
  PlayOneShotAudioEvent(sound);
  Invoke(&BaseAnimationEvents::ResumeToBGM, delay);
}

void BaseAnimationEvents::ResumeToBGM() {
  // A clip or ClearSounds may call this before the delay is over. The waiting call is cancelled,
  // or it would raise the music during a later mixed sound.
  CancelInvoke(&BaseAnimationEvents::ResumeToBGM);
  musicIsDown_ = false;
  TurnMusicDown(false);
}

}  // namespace game

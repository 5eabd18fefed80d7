/*
 * Keeps a pool of sound events that are handed out, ticked while active and taken back.
 * CreateAudioEvent moves an event from the free list to the used one and counts it on its record;
 * DeleteAudioEvent undoes both. The active list is separate: events join it when they start and
 * leave it when they stop. OnUpdate ticks the active ones, then collects used ones marked
 * AutoDelete that no longer play, and prepares some clips ahead. Callbacks change these lists
 * while they are walked, hence Step and the copies.
 */
#include "audio/audio_event_manager.h"

#include <algorithm>

#include "audio/audio_event_data.h"
#include "audio/audio_mixer_extension.h"
#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/objects/world.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/audio_mixer.h"
#include "engine/sound/audio_source.h"

namespace game {

namespace {

using Events = std::vector<engine::Ref<AudioEvent>>;

struct Pool {
  int size = 8;
  bool debugInfo = false;
  Events free;                             // idle ones, taken from the front
  Events used;                             // those handed out
  Events active;                           // started, ticked every frame; music too, which isn't handed out
  engine::Ref<engine::SceneObject> group;  // above all of them
  engine::Ref<engine::AudioMixerGroup> effects;

  std::vector<engine::Ref<AudioEventData>> preload;
  size_t preloadNext = 0;
  int preloadCount = 5;
  std::vector<engine::Ref<engine::AudioClip>> preloaded;
};
engine::PerRoot<Pool> pool;

bool Has(const Events& events, const AudioEvent* event) {
  return std::find(events.begin(), events.end(), event) != events.end();
}

void Forget(Events& events, const AudioEvent* event) {
  std::erase_if(events, [&](const auto& other) { return other == event; });
}

// The step may take its event out of the list, and the next one moves into its place.
template <class F>
void Step(Events& events, F step) {
  std::erase_if(events, [](const auto& event) { return !event; });
  for (size_t i = 0; i < events.size();) {
    const engine::Ref<AudioEvent> event = events[i];
    if (event) step(*event);
    // Moves on only if the event still holds its place: when B leaves A, B, C at index 1, C is now
    // there and must not be skipped.
    if (i < events.size() && events[i].Any().Id() == event.Any().Id()) ++i;
  }
}

// Tells everyone that the event ends, and whether the pool had handed it out.
bool End(AudioEvent& event) {
  // Listeners hear of it first, before Stop clears the state and while the record is still set.
  // The used list keeps a second call from lowering InstanceCounter twice.
  event.OnEventDestroy(&event);
  event.Stop(true);
  if (!Has(pool->used, &event)) return false;
  Forget(pool->used, &event);
  if (event.Data()) --event.Data()->InstanceCounter;
  return true;
}

AudioEvent* FindWeaker(EPriority priority) {
  AudioEvent* weakest = nullptr;
  for (auto& event : pool->used) {
    // Only AutoDelete events of strictly lower priority may go; among equals the one handed out
    // longest ago is found first.
    if (!event || !event->IsAutoDelete() || !event->Data() || event->Data()->Priority >= priority) continue;
    if (!weakest || event->Data()->Priority < weakest->Data()->Priority) weakest = event.Get();
  }
  return weakest;
}

}  // namespace

void AudioEventManager::Init(int poolSize) {
  Cleanup();
  pool->size = poolSize;
  for (Events* events : {&pool->free, &pool->used, &pool->active}) events->reserve(size_t(poolSize) * 2);
  for (int i = 0; i < poolSize; ++i) pool->free.push_back(CreateAudioEventInstance());
  AudioMixerExtension::OnInit();
}

void AudioEventManager::Cleanup() {
  // Copies, because deleting changes both lists. The used ones come first: they land in the free
  // list, which is then destroyed whole.
  for (auto& event : Events(pool->used)) DeleteAudioEvent(event.Get());
  for (auto& event : Events(pool->free))
    if (event) engine::Destroy(&event->Node());
  pool->used.clear();
  pool->free.clear();
}

AudioEvent* AudioEventManager::CreateAudioEventInstance() {
  if (!pool->group) {
    pool->group = engine::NewObject("AudioEvents");
    pool->group->survivesLoads = true;
  }
  engine::SceneObject& object = engine::NewObject("AudioEvent", pool->group.Get());
  auto& main = object.Add<engine::AudioSource>();  // before the event, so that they can play when it is switched on
  auto& aux = object.Add<engine::AudioSource>();
  AudioEvent& event = object.Add<AudioEvent>();
  event.sourceMain_ = main;
  event.sourceAux_ = aux;
  event.ResetForPool();
  return &event;
}

// --- handing out and taking back ---

bool AudioEventManager::CanPlay(AudioEventData* data) {
  if (!data) return false;
  if (data->InstanceLimit > 0) {
    if (data->InstanceCounter >= data->InstanceLimit) return false;
    // With a share of 0.2 and a clip of 2 s, a new one is refused until the other has played 0.4 s
    // past its musical start.
    const float share = data->OverlappingLimitRelativeLength;
    for (auto& event : pool->active)
      if (share > 0 && event && event->Data() == data && event->GetSourceTime() < event->GetSourceLength() * share)
        return false;
  }
  // Asking has an effect: a full pool gives up a weaker event here. If there is none the answer is
  // still true, and CreateAudioEvent then returns null.
  if (pool->free.empty() && int(pool->used.size()) >= pool->size) DeleteAudioEvent(FindWeaker(data->Priority));
  return true;
}

AudioEvent* AudioEventManager::CreateAudioEvent(AudioEventData* data, engine::SceneObject* parent, int attributes) {
  if (!CanPlay(data)) return nullptr;
  AudioEvent* event = nullptr;
  if (!pool->free.empty()) {
    event = pool->free.front().Get();
    pool->free.erase(pool->free.begin());
  } else if (int(pool->used.size()) >= pool->size) {
    return nullptr;
  }
  // The free list can be empty below the pool's size when events were destroyed with their
  // parents; a new one makes up for it.
  if (!event) event = CreateAudioEventInstance();
  pool->used.push_back(event);
  // Before Initialize, which adds the record's attribute to these.
  event->EventAttributes = attributes;
  if (parent) {
    event->Node().SetParent(parent, false);
    event->Node().SetLocalPosition(engine::Vec3(0));
  }
  event->Initialize(*data);
  ++data->InstanceCounter;
  return event;
}

void AudioEventManager::DeleteAudioEvent(AudioEvent* event) {
  // An event that is already idle must not tell its listeners of another end.
  if (!event || !pool->group || Has(pool->free, event)) return;
  const bool wasUsed = End(*event);
  event->Node().SetParent(pool->group.Get(), false);
  event->Node().SetLocalPosition(engine::Vec3(0));
  // Resetting drops the record, so it follows End, which needs it for the counter.
  event->ResetForPool();
  if (wasUsed) pool->free.push_back(event);
}

void AudioEventManager::DestroyAudioEvent(AudioEvent* event) {
  // The object is going away, so the event isn't put back in the free list.
  if (pool->group) End(*event);
}

void AudioEventManager::PlayOneShot(AudioEventData* data, double start, engine::SceneObject* parent) {
  AudioEvent* event = CreateAudioEvent(data, parent, int(EAudioEventAttributes::AutoDelete));
  if (event) event->PlayFullArg(true, 0, nullptr, start, true, false);
}

void AudioEventManager::OnLevelLoaded() {
  // A copy, as each deletion takes its event off the active list.
  const Events events = pool->active;
  for (auto& event : events)
    if (event && event->EventAttributes & int(EAudioEventAttributes::StopOnSceneChange)) DeleteAudioEvent(event.Get());
}

// --- each frame ---

void AudioEventManager::RegisterActiveAudioEvent(AudioEvent* event) {
  if (!Has(pool->active, event)) pool->active.push_back(event);
}
void AudioEventManager::UnregisterActiveAudioEvent(AudioEvent* event) { Forget(pool->active, event); }

void AudioEventManager::OnUpdate() {
  const float deltaTime = engine::Time::Delta();
  AudioMixerExtension::OnUpdate(deltaTime);
  Step(pool->active, [&](AudioEvent& event) { event.OnUpdate(deltaTime, true); });
  // An AutoDelete event must be started before the next tick, or it is taken back here unplayed;
  // one waiting for its start counts as playing.
  Step(pool->used, [](AudioEvent& event) {
    if (event.IsAutoDelete() && !event.IsPlaying()) DeleteAudioEvent(&event);
  });
  PreloadData(pool->preloadCount);
}

bool AudioEventManager::DebugInfo() { return pool->debugInfo; }
void AudioEventManager::SetDebugInfo(bool on) { pool->debugInfo = on; }

bool AudioEventManager::IsAnyAudioPlaying() {
  auto plays = [](const auto& event) { return event && event->IsPlaying(); };
  return std::any_of(pool->active.begin(), pool->active.end(), plays) ||
         std::any_of(pool->used.begin(), pool->used.end(), plays);
}

// --- preloading ---

void AudioEventManager::StartPreloadingAudio(std::vector<engine::Ref<AudioEventData>> records, int count) {
  pool->preload = std::move(records);
  pool->preloadCount = count;
}

void AudioEventManager::PreloadData(int count) {
  // The count is of records, empty ones too: 12 records at 5 a frame take three frames.
  for (; count > 0 && pool->preloadNext < pool->preload.size(); --count, ++pool->preloadNext) {
    const auto& record = pool->preload[pool->preloadNext];
    if (!record) continue;
    for (const AudioEventDataClip& definition : record->AudioDefinitions) {
      engine::AudioClip* clip = definition.Clip();
      // Clips shared by several records are prepared once; the list holds references to them until
      // ReleasePreloadedData.
      if (!clip || std::find(pool->preloaded.begin(), pool->preloaded.end(), clip) != pool->preloaded.end()) continue;
      clip->Prepare();
      pool->preloaded.push_back(clip);
    }
  }
}

void AudioEventManager::ReleasePreloadedData() { pool->preloaded.clear(); }

engine::AudioMixerGroup* AudioEventManager::EffectsGroup() {
  if (!pool->effects) pool->effects = engine::Resources::Load<engine::AudioMixerGroup>("mixer/SFX");
  return pool->effects.Get();
}

}  // namespace game

/*
 * Keeps a mute count and at most one running volume blend for each mixer group. Mute counts its
 * callers and goes to SetFloat when the first mute comes or none is left. SetFloat sets the volume
 * at once or leaves a blend, which OnUpdate carries on frame by frame.
 */
#include "audio/audio_mixer_extension.h"

#include <algorithm>

#include "engine/geometry/math.h"
#include "engine/objects/per_root.h"
#include "engine/sound/audio_mixer.h"

namespace game {

namespace {

struct GroupState {
  engine::Ref<engine::AudioMixerGroup> group;
  int mutedRefCount = 0;
};
struct Blend {
  engine::Ref<engine::AudioMixerGroup> group;
  float start = 0, target = 0;  // decibels
  float time = 0, timer = 0;    // seconds
};
struct State {
  std::vector<GroupState> groups;
  std::vector<Blend> blends;
};
engine::PerRoot<State> state;

template <class T>
T& Of(std::vector<T>& list, engine::AudioMixerGroup* group) {
  auto found = std::find_if(list.begin(), list.end(), [&](const T& item) { return item.group == group; });
  return found != list.end() ? *found : list.emplace_back(T{.group = group});
}

}  // namespace

void AudioMixerExtension::OnInit() {
  state->groups.reserve(8);
  state->blends.reserve(8);
}

void AudioMixerExtension::OnUpdate(float deltaTime) {
  std::erase_if(state->blends, [&](Blend& blend) {
    if (!blend.group) return true;
    blend.timer += deltaTime;
    // The time can't be 0 here, because SetFloat makes a blend only for a blendTime above 0.
    blend.group->SetVolume(engine::Lerp(blend.start, blend.target, blend.timer / blend.time));
    return blend.timer >= blend.time;
  });
}

bool AudioMixerExtension::SetFloat(engine::AudioMixer& mixer, std::string_view name, float target, float blendTime) {
  engine::AudioMixerGroup* group = mixer.Find(name);
  if (!group) return false;
  if (blendTime > 0) {
    Of(state->blends, group) = {group, group->Volume(), target, blendTime, 0};
  } else {
    // A blend still running would overwrite the new volume in the next OnUpdate.
    std::erase_if(state->blends, [&](const Blend& blend) { return blend.group == group; });
    group->SetVolume(target);
  }
  return true;
}

void AudioMixerExtension::Mute(engine::AudioMixer& mixer, std::string_view name, bool mute, bool instant) {
  engine::AudioMixerGroup* group = mixer.Find(name);
  if (!group) return;
  // This reference into groups stays valid over the call of SetFloat, which adds only to blends.
  int& count = Of(state->groups, group).mutedRefCount;
  count = std::max(0, count + (mute ? 1 : -1));
  // Two mutes give 1 and 2, two unmutes then 1 and 0: only the first and the last touch the
  // volume. An unmute at 0 stays at 0 and sets full volume again.
  if (count == (mute ? 1 : 0))
    SetFloat(mixer, name, mute ? ParameterValueMin : ParameterValueMax, instant ? 0 : DefaultBlendTime);
}

bool AudioMixerExtension::IsMuted(engine::AudioMixer& mixer, std::string_view name) {
  engine::AudioMixerGroup* group = mixer.Find(name);
  return group && Of(state->groups, group).mutedRefCount > 0;
}

}  // namespace game

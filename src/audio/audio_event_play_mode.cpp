/*
 * Chooses the next clip of a record by its play mode and keeps the place reached between calls.
 * Choose sends a plain mode straight to ChooseBy; for Custom it first takes the mode from the
 * present step of the record's program. The indices kept here belong to one record and aren't
 * checked against another, so Reset must come before a change of record.
 */
#include "audio/audio_event_play_mode.h"

#include <algorithm>
#include <numeric>

#include "audio/audio_event_data.h"
#include "engine/geometry/random.h"
#include "engine/objects/per_root.h"

namespace game {

namespace {
engine::PerRoot<std::vector<int>> randomizerIndexFill;  // one for all, so that shuffling takes no memory
}

void AudioEventPlayMode::Reset() {
  PlayModeIndex = CustomPlayModeIndex = CustomPlayModeValue = 0;
  PlayModeIndexPool.clear();
}

const AudioEventDataClip* AudioEventPlayMode::Choose(const AudioEventData& data, int requested) {
  if (data.PlayMode != EPlayMode::Custom) return ChooseBy(data.PlayMode, data, requested);
  if (data.CustomPlayModeList.empty()) return nullptr;
  const CustomPlayModeEntry& step = data.CustomPlayModeList[size_t(CustomPlayModeIndex)];
  const AudioEventDataClip* clip =
      step.PlayMode == EPlayMode::RandomNoRepeatGlobal ? nullptr : ChooseBy(step.PlayMode, data, step.Value);
  ++CustomPlayModeValue;
  // Value is a number of plays, but for UserDefined it is the clip's index, so that step ends
  // after one play. With a Value of 3 the third choice moves on; a negative Value stays in its
  // step until Reset.
  if (step.Value >= 0 && (CustomPlayModeValue >= step.Value || step.PlayMode == EPlayMode::UserDefined)) {
    CustomPlayModeIndex = (CustomPlayModeIndex + 1) % int(data.CustomPlayModeList.size());
    CustomPlayModeValue = 0;
  }
  return clip;
}

const AudioEventDataClip* AudioEventPlayMode::ChooseBy(EPlayMode mode, const AudioEventData& data, int requested) {
  const auto& clips = data.AudioDefinitions;
  const int count = int(clips.size());
  if (count == 0) return nullptr;
  switch (mode) {
    case EPlayMode::Sequential: {
      const AudioEventDataClip& clip = clips[size_t(PlayModeIndex)];
      PlayModeIndex = (PlayModeIndex + 1) % count;
      return &clip;
    }
    case EPlayMode::Probability: {
      float sum = 0;
      for (const AudioEventDataClip& clip : clips) sum += clip.Probability;
      // The weights needn't add up to 1: with 1 and 3 and a draw of 0.5, rest goes from 2 to 1 to
      // -2, which takes the second clip. If all are 0, the first is taken.
      float rest = sum * SoundRandom().Value();
      for (int i = 0; i < count; ++i) {
        rest -= clips[size_t(i)].Probability;
        if (rest <= 0) return &clips[size_t(PlayModeIndex = i)];
      }
      return nullptr;
    }
    case EPlayMode::RandomNoRepeat:
    case EPlayMode::RandomNoRepeatGlobal:
      // Refilling when one is left, not when none is, lets Refill keep that one in front.
      if (PlayModeIndexPool.size() <= 1) Refill(count);
      PlayModeIndex = PlayModeIndexPool.front();
      PlayModeIndexPool.erase(PlayModeIndexPool.begin());
      return &clips[size_t(PlayModeIndex)];
    case EPlayMode::UserDefined:
      return &clips[size_t(PlayModeIndex = std::clamp(requested, 0, count - 1))];
    case EPlayMode::Custom:
      break;  // a program has no programs
  }
  return nullptr;
}

// The one that is left stays in front, so none is played twice in a row.
void AudioEventPlayMode::Refill(int count) {
  std::vector<int>& fill = *randomizerIndexFill;
  fill.resize(size_t(count));
  std::iota(fill.begin(), fill.end(), 0);
  while (!fill.empty()) {
    const auto drawn = fill.begin() + SoundRandom().Range(0, int(fill.size()));
    if (std::find(PlayModeIndexPool.begin(), PlayModeIndexPool.end(), *drawn) == PlayModeIndexPool.end())
      PlayModeIndexPool.push_back(*drawn);
    fill.erase(drawn);
  }
}

}  // namespace game

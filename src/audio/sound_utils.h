#pragma once
#include <array>
#include <span>

namespace game {

// Pitches of musical tones, counted in semitones. Unused in this edition.
struct SoundUtils {
  static constexpr int BaseToneIndex = 60;
  static constexpr std::array<int, 8> MajorScaleTonesInc = {0, 2, 4, 5, 7, 9, 11, 12};  // up to the octave

  static float GetPitchForTone(int toneIndexDiff);
  static float GetPitchForTone(int baseToneIndex, int wantedToneIndex) {
    return GetPitchForTone(wantedToneIndex - baseToneIndex);
  }
  // The i-th tone of a scale that goes on above its octave, or turns round there and at its first tone.
  static int GetScaleToneInc(int i, std::span<const int> scale);
  static int GetMajorScaleToneInc(int i) { return GetScaleToneInc(i, MajorScaleTonesInc); }
  static int GetScaleToneIncPingPong(int i, std::span<const int> scale);
};

}  // namespace game

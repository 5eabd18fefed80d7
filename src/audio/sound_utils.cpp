#include "audio/sound_utils.h"

#include <cmath>

namespace game {

float SoundUtils::GetPitchForTone(int toneIndexDiff) { return std::exp2(float(toneIndexDiff) / 12); }

int SoundUtils::GetScaleToneInc(int i, std::span<const int> scale) {
  const int count = int(scale.size());
  return scale[size_t(i % count)] + scale.back() * (i / count);
}

int SoundUtils::GetScaleToneIncPingPong(int i, std::span<const int> scale) {
  const int count = int(scale.size()), period = 2 * count - 2;
  if (period > 0) i %= period;
  return scale[size_t(i < count ? i : period - i)];
}

}  // namespace game

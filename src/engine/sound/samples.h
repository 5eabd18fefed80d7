#pragma once
// Recorded or rendered sound as the mixer plays it. It never changes once it is shared, so the mixing thread reads it freely.
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace engine {

struct Samples {
  int rate = 48000;           // frames a second
  int channels = 1;           // 1 or 2
  std::vector<int16_t> data;  // frame by frame, left before right

  int64_t Frames() const { return int64_t(data.size()) / channels; }
  double Seconds() const { return double(Frames()) / rate; }
};

// A .wav or .ogg file. Null and an error line when it is missing or damaged.
std::shared_ptr<const Samples> ReadSamples(const std::string& file);

}  // namespace engine

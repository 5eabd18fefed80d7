#pragma once
// Recorded or rendered sound as the mixer plays it. Its length is known at once; the samples themselves may be made
// later, on a thread of their own, and never when nobody listens.
#include <atomic>
#include <cstdint>
#include <functional>
#include <future>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class Samples {
 public:
  using Data = std::vector<int16_t>;  // frame by frame, left before right

  Samples(int rate, int channels, Data data);
  Samples(int rate, int channels, int64_t frames, std::function<Data()> make);
  Samples(const Samples&) = delete;

  int Rate() const { return rate_; }          // frames a second
  int Channels() const { return channels_; }  // 1 or 2
  int64_t Frames() const { return frames_; }
  double Seconds() const { return double(frames_) / rate_; }

  const int16_t* Get() const { return ready_.load(std::memory_order_acquire); }  // null until they are made; any thread
  void Prepare() const;                                                          // begins to make them
  const int16_t* Wait() const;

 private:
  int rate_, channels_;
  int64_t frames_;
  mutable Data data_;
  mutable std::atomic<const int16_t*> ready_ = nullptr;
  mutable std::function<Data()> make_;
  mutable std::future<void> work_;  // last: its end waits for the thread
};

// A .wav or .ogg file. Throws std::runtime_error with the reason when it is missing or damaged.
std::shared_ptr<const Samples> ReadSamples(const std::string& file);

}  // namespace engine

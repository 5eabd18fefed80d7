#pragma once
// Mixes all sources into one stereo stream. The game thread talks to it once a frame (Publish, Refresh), the mixing
// thread, or the game itself when there is no device, calls Mix. Its clock is the number of frames mixed.
#include <array>
#include <mutex>

#include "engine/sound/sound_source.h"
#include "engine/sound/voice.h"

namespace engine {

class SoundMixer {
 public:
  static constexpr int kRate = 48000;
  static constexpr int kVoices = 96;  // further sounds stay silent

  static SoundMixer& Shared();  // the running game's own, stepped by its frames

  SoundMixer() = default;
  ~SoundMixer();

  // Seconds mixed. Stands still during a frame, so it agrees with every source's Time().
  double Clock() const { return double(clock_) / kRate; }
  int Playing() const;  // sources that play
  bool Heard() const { return heard_; }
  // Whether somebody listens: else no sound needs to be made. A file waits for one that isn't made yet; for a device
  // that begins a little later, so that no frame has to wait.
  void SetHeard(bool heard, bool waits = false) {
    heard_ = heard;
    waits_ = waits;
  }

  void Publish();  // hands over what the game changed
  void Refresh();  // takes back the clock, times and ends

  // The next frames, left and right in turn, within -1 to 1. Without `out` all sounds take the same steps unheard.
  void Mix(float* out, int frames);

 private:
  friend class SoundSource;
  struct Channel {  // the game's side of a voice
    bool taken = false, fresh = false, ends = false, leaves = false;
    SoundSource* source = nullptr;         // null while its last fade is heard
    std::shared_ptr<const Samples> sound;  // kept until the voice is over
    Voice::Settings settings;
  };
  int Take(SoundSource& source);
  void Release(int voice);
  void Limit(float* out, int frames);

  std::array<Channel, kVoices> channels_;
  int64_t clock_ = 0;
  bool heard_ = false, waits_ = false;

  std::mutex lock_;  // held by the game for a few copies a frame; guards what follows
  std::array<Voice, kVoices> voices_;
  int64_t mixed_ = 0;
  float peak_ = 0;
};

}  // namespace engine

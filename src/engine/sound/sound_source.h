#pragma once
// Plays one sound at a time through a mixer. The game sets it freely during a frame; the mixer hears all of it at once
// at the frame's end. So sources started in the same frame, or scheduled for the same time, begin on the same sample,
// and a time set right after Play is where the sound starts.
#include <cstdint>
#include <memory>

#include "engine/sound/samples.h"

namespace engine {

class SoundMixer;

class SoundSource {
 public:
  explicit SoundSource(SoundMixer* mixer = nullptr) : mixer_(mixer) {}  // null: the game's own
  SoundSource(const SoundSource&) = delete;
  SoundSource& operator=(const SoundSource&) = delete;
  virtual ~SoundSource() { Stop(); }  // what plays fades out in a few milliseconds, here and elsewhere

  float volume = 1;  // 0 to 1
  float pitch = 1;   // 2 is an octave up; at 0 the sound stands still
  float pan = 0;     // -1 left, 1 right
  bool loop = false;
  bool mute = false;

  const std::shared_ptr<const Samples>& Sound() const { return sound_; }
  void SetSound(std::shared_ptr<const Samples> sound);  // another one than before stops what plays

  void Play();                // from Time(), which is the beginning unless it was set; goes on after a pause
  void PlayAt(double clock);  // on the mixer's clock; at once when that is past
  void StopAt(double clock);  // also for the next play
  void Stop();                // forgets time and schedule
  void Pause() { paused_ = IsPlaying(); }  // puts off a scheduled start and end as well
  void Resume() { paused_ = false; }

  // From the call of Play on, also while it waits for its time or is paused.
  bool IsPlaying() const { return voice_ >= 0; }
  double Time() const;  // seconds into the sound
  void SetTime(double seconds);

 protected:
  struct Placement {
    float volume = 1, pan = 0, pitch = 1;
  };
  virtual bool OnPlay() { return true; }    // false: not now
  virtual Placement Place() { return {}; }  // once a frame while it plays: what its place and its group do to it

 private:
  friend class SoundMixer;
  static constexpr int64_t kNever = int64_t(1) << 60;
  void Begin(int64_t start);
  void HasEnded();

  SoundMixer* mixer_;
  std::shared_ptr<const Samples> sound_;
  int voice_ = -1;
  int64_t position_ = 0;  // in frames of the sound
  int64_t start_ = 0, end_ = kNever;
  bool paused_ = false;
};

}  // namespace engine

#pragma once
// Where the mix goes: to the device, into a WAV file, or nowhere. Without a device the game's frames drive the clock,
// so a session with a fixed step sounds the same every time.
#include <cstdint>
#include <cstdio>
#include <string>
#include <vector>

namespace engine {

class SoundMixer;

class SoundOutput {
 public:
  static SoundOutput& Shared();  // of SoundMixer::Shared(); silent until it is opened
  explicit SoundOutput(SoundMixer& mixer) : mixer_(mixer) {}
  SoundOutput(const SoundOutput&) = delete;
  ~SoundOutput() { Close(); }

  // False and a log line when there is none: the game goes on in silence. One that goes away later is looked for.
  bool OpenDevice();
  bool OpenFile(const std::string& path);  // false and an error line when it can't be written
  void Close();

  void SetPaused(bool paused);  // the clock stands still
  void Step(double seconds);    // once a frame, after everything that starts or changes sounds

 private:
  bool FindDevice();
  void WriteHeader();
  void Write(int64_t frames);

  SoundMixer& mixer_;
  uint32_t device_ = 0;
  bool isLost_ = false;  // the device went away
  double silent_ = 0;    // seconds since then, or since it was last looked for
  bool paused_ = false;
  std::FILE* file_ = nullptr;
  std::string path_;
  int64_t written_ = 0;  // frames in the file
  double seconds_ = 0;   // stepped without a device,
  int64_t stepped_ = 0;  // and the frames mixed for them
  std::vector<float> mix_;
  std::vector<int16_t> block_;
};

}  // namespace engine

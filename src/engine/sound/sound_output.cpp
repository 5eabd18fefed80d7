#include "engine/sound/sound_output.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/objects/per_root.h"
#include "engine/objects/time.h"
#include "engine/objects/world.h"
#include "engine/platform/log.h"
#include "engine/sound/sound_mixer.h"

namespace engine {

namespace {

constexpr int kWriteBlock = 1024;  // frames mixed at a time into a file

struct GameSound {
  GameSound() {
    World::Instance().AddStep(World::Step::End, [this] {
      output.SetPaused(World::Instance().AppPaused());
      output.Step(double(Time::UnscaledDelta()));
    });
  }
  SoundMixer mixer;
  SoundOutput output{mixer};
};
PerRoot<GameSound> gameSound;

}  // namespace

SoundMixer& SoundMixer::Shared() { return gameSound->mixer; }
SoundOutput& SoundOutput::Shared() { return gameSound->output; }

bool SoundOutput::OpenDevice() {
  if (FindDevice()) return true;
  LogWarning(std::string("No sound device, the game stays silent: ") + SDL_GetError());
  return false;
}

bool SoundOutput::FindDevice() {
  Close();
  SDL_AudioSpec wanted{};
  wanted.freq = SoundMixer::kRate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 1024;  // 21 ms: a busy machine asks for the next ones up to 20 ms late
  wanted.userdata = &mixer_;
  wanted.callback = [](void* mixer, Uint8* out, int bytes) {
    static_cast<SoundMixer*>(mixer)->Mix(reinterpret_cast<float*>(out), bytes / int(2 * sizeof(float)));
  };
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
    device_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!device_) SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }
  if (!device_) return false;
  // When the sound server is away later, SDL shall wait for it, and not take the card that the server needs.
  SDL_SetHint(SDL_HINT_AUDIODRIVER, SDL_GetCurrentAudioDriver());
  mixer_.SetHeard(true);
  SDL_PauseAudioDevice(device_, paused_);
  return true;
}

bool SoundOutput::OpenFile(const std::string& path) {
  Close();
  file_ = std::fopen(path.c_str(), "wb");
  if (!file_) {
    LogError(path + ": " + std::strerror(errno));
    return false;
  }
  mixer_.SetHeard(true, true);
  path_ = path;
  written_ = 0;
  mix_.resize(kWriteBlock * 2);
  block_.resize(kWriteBlock * 2);
  WriteHeader();
  return true;
}

void SoundOutput::Close() {
  isLost_ = false;
  mixer_.SetHeard(false);
  if (device_) {
    SDL_CloseAudioDevice(device_);  // waits for the mixing thread
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    device_ = 0;
  }
  if (file_) {
    WriteHeader();  // now with the length
    bool failed = std::ferror(file_);
    if (std::fclose(file_) != 0 || failed) LogError(path_ + ": the recording couldn't be written whole");
    file_ = nullptr;
  }
}

void SoundOutput::WriteHeader() {
  struct {
    char riff[4] = {'R', 'I', 'F', 'F'};
    uint32_t rest;
    char wave[8] = {'W', 'A', 'V', 'E', 'f', 'm', 't', ' '};
    uint32_t formatSize = 16;
    uint16_t pcm = 1, channels = 2;
    uint32_t rate = SoundMixer::kRate, bytesPerSecond = SoundMixer::kRate * 4;
    uint16_t bytesPerFrame = 4, bits = 16;
    char data[4] = {'d', 'a', 't', 'a'};
    uint32_t size;
  } header;
  static_assert(sizeof(header) == 44);
  header.size = uint32_t(std::min<int64_t>(written_ * 4, UINT32_MAX - 44));
  header.rest = header.size + 36;
  std::fseek(file_, 0, SEEK_SET);
  std::fwrite(&header, sizeof(header), 1, file_);
}

void SoundOutput::SetPaused(bool paused) {
  if (paused == paused_) return;
  paused_ = paused;
  if (device_) SDL_PauseAudioDevice(device_, paused);
}

void SoundOutput::Step(double seconds) {
  // A sound server that restarts takes its devices along, and SDL's connection to it.
  if (device_ && SDL_GetAudioDeviceStatus(device_) == SDL_AUDIO_STOPPED) isLost_ = true;
  if (isLost_ && (silent_ += seconds) >= 1) {
    silent_ = 0;
    isLost_ = !FindDevice();
  }
  mixer_.Publish();
  if (!device_ && !paused_) {
    seconds_ += seconds;
    int64_t frames = std::llround(seconds_ * SoundMixer::kRate) - stepped_;
    stepped_ += frames;
    Write(frames);
  }
  mixer_.Refresh();
}

void SoundOutput::Write(int64_t frames) {
  while (frames > 0) {
    int n = int(std::min<int64_t>(frames, kWriteBlock));
    frames -= n;
    mixer_.Mix(file_ ? mix_.data() : nullptr, n);
    if (!file_) continue;
    for (size_t i = 0; i < size_t(n) * 2; ++i)
      block_[i] = int16_t(std::lround(std::clamp(mix_[i] * 32768, -32768.0f, 32767.0f)));
    std::fwrite(block_.data(), 4, size_t(n), file_);
    written_ += n;
  }
}

}  // namespace engine

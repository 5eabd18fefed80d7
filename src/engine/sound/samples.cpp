/*
 * Holds 16-bit sound that is either there from the start, read from a file, or made by a function
 * on a thread of its own. Readers see the samples only through ready_, which is set once they are
 * complete. Files are decoded in full at once, and WAV data is converted to 16 bits in one or two
 * channels.
 */
#include "engine/sound/samples.h"

#include <SDL2/SDL.h>

#include <cstdlib>
#include <stdexcept>

#include "engine/storage/files.h"

#define STB_VORBIS_HEADER_ONLY
#include <stb/stb_vorbis.h>

namespace engine {

// The members are set in the order the class declares them: the frames are counted before `data`
// is moved away, and ready_ is taken from data_ after it has arrived.
Samples::Samples(int rate, int channels, Data data)
    : rate_(rate),
      channels_(channels),
      frames_(int64_t(data.size()) / channels),
      data_(std::move(data)),
      ready_(data_.data()) {}

Samples::Samples(int rate, int channels, int64_t frames, std::function<Data()> make)
    : rate_(rate), channels_(channels), frames_(frames), make_(std::move(make)) {}

// Makes them at most once, as work_ stays valid afterwards. Nothing guards work_, so Prepare() and
// Wait() must not run on two threads at once; Get() may.
void Samples::Prepare() const {
  if (work_.valid() || !make_) return;
  work_ = std::async(std::launch::async, [this] {
    data_ = make_();
    // Holds the result to the promised length, with silence for what is missing. It must come
    // before the store, as resizing can move the samples.
    data_.resize(size_t(frames_ * channels_));
    ready_.store(data_.data(), std::memory_order_release);
  });
}

const int16_t* Samples::Wait() const {
  if (const int16_t* ready = Get()) return ready;
  Prepare();
  // An exception from make_ stays in work_ and isn't thrown here; the caller then gets null.
  if (work_.valid()) work_.wait();
  return Get();
}

namespace {

std::shared_ptr<const Samples> ReadOgg(const std::string& bytes) {
  int channels = 0, rate = 0;
  short* data = nullptr;
  const auto* start = reinterpret_cast<const unsigned char*>(bytes.data());
  int frames = stb_vorbis_decode_memory(start, int(bytes.size()), &channels, &rate, &data);
  // Takes hold of the memory before the checks, so that it is freed when they throw.
  std::unique_ptr<short, void (*)(void*)> owner(data, std::free);
  if (frames < 0) throw std::runtime_error("it isn't an OGG sound");
  if (channels < 1 || channels > 2) throw std::runtime_error("a sound has one or two channels");
  return std::make_shared<Samples>(rate, channels, Samples::Data(data, data + size_t(frames) * size_t(channels)));
}

std::shared_ptr<const Samples> ReadWav(const std::string& bytes) {
  SDL_AudioSpec spec;
  Uint8* data = nullptr;
  Uint32 size = 0;
  if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1, &spec, &data, &size)) {
    throw std::runtime_error(SDL_GetError());
  }
  std::unique_ptr<Uint8, void (*)(Uint8*)> owner(data, SDL_FreeWAV);
  int channels = spec.channels == 1 ? 1 : 2;
  SDL_AudioCVT convert;
  if (SDL_BuildAudioCVT(&convert, spec.format, spec.channels, spec.freq, AUDIO_S16SYS, Uint8(channels), spec.freq) <
      0) {
    throw std::runtime_error(SDL_GetError());
  }
  // The conversion works in place and may grow: 8-bit sound needs twice its bytes as 16-bit.
  std::vector<Uint8> work(size_t(size) * size_t(convert.len_mult ? convert.len_mult : 1));
  std::copy(data, data + size, work.begin());
  convert.buf = work.data();
  convert.len = int(size);
  // Stands as the result's length when no conversion is needed.
  convert.len_cvt = int(size);
  if (convert.needed && SDL_ConvertAudio(&convert) < 0) throw std::runtime_error(SDL_GetError());
  const auto* first = reinterpret_cast<const int16_t*>(work.data());
  return std::make_shared<Samples>(spec.freq, channels,
                                   Samples::Data(first, first + convert.len_cvt / 2 / channels * channels));
}

}  // namespace

std::shared_ptr<const Samples> ReadSamples(const std::string& file) {
  auto bytes = ReadFile(file);
  if (!bytes) throw std::runtime_error("there is no such file");
  auto samples = file.ends_with(".ogg") ? ReadOgg(*bytes) : ReadWav(*bytes);
  if (samples->Frames() == 0) throw std::runtime_error("it holds no sound");
  return samples;
}

}  // namespace engine

#include "engine/sound/samples.h"

#include <SDL2/SDL.h>

#include <cstdlib>
#include <stdexcept>

#include "engine/files.h"
#include "engine/log.h"

#define STB_VORBIS_HEADER_ONLY
#include <stb/stb_vorbis.h>

namespace engine {

namespace {

Samples ReadOgg(const std::string& bytes) {
  Samples samples;
  short* data = nullptr;
  const auto* start = reinterpret_cast<const unsigned char*>(bytes.data());
  int frames = stb_vorbis_decode_memory(start, int(bytes.size()), &samples.channels, &samples.rate, &data);
  std::unique_ptr<short, void (*)(void*)> owner(data, std::free);
  if (frames < 0) throw std::runtime_error("it isn't an OGG sound");
  if (samples.channels < 1 || samples.channels > 2) throw std::runtime_error("a sound has one or two channels");
  samples.data.assign(data, data + size_t(frames) * size_t(samples.channels));
  return samples;
}

Samples ReadWav(const std::string& bytes) {
  SDL_AudioSpec spec;
  Uint8* data = nullptr;
  Uint32 size = 0;
  if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1, &spec, &data, &size)) {
    throw std::runtime_error(SDL_GetError());
  }
  std::unique_ptr<Uint8, void (*)(Uint8*)> owner(data, SDL_FreeWAV);
  Samples samples;
  samples.rate = spec.freq;
  samples.channels = spec.channels == 1 ? 1 : 2;
  SDL_AudioCVT convert;
  if (SDL_BuildAudioCVT(&convert, spec.format, spec.channels, spec.freq, AUDIO_S16SYS, Uint8(samples.channels), spec.freq) < 0) {
    throw std::runtime_error(SDL_GetError());
  }
  std::vector<Uint8> work(size_t(size) * size_t(convert.len_mult ? convert.len_mult : 1));
  std::copy(data, data + size, work.begin());
  convert.buf = work.data();
  convert.len = int(size);
  convert.len_cvt = int(size);
  if (convert.needed && SDL_ConvertAudio(&convert) < 0) throw std::runtime_error(SDL_GetError());
  const auto* first = reinterpret_cast<const int16_t*>(work.data());
  samples.data.assign(first, first + convert.len_cvt / 2 / samples.channels * samples.channels);
  return samples;
}

}  // namespace

std::shared_ptr<const Samples> ReadSamples(const std::string& file) {
  try {
    auto bytes = ReadFile(file);
    if (!bytes) throw std::runtime_error("there is no such file");
    Samples samples = file.ends_with(".ogg") ? ReadOgg(*bytes) : ReadWav(*bytes);
    if (samples.data.empty()) throw std::runtime_error("it holds no sound");
    return std::make_shared<Samples>(std::move(samples));
  } catch (const std::exception& error) {
    LogError(file + ": " + error.what());
    return nullptr;
  }
}

}  // namespace engine

/*
 * Adds echo and room to a finished mix and turns it into 16-bit samples of even loudness. Both
 * effects go through Run(), which feeds them frame by frame and lets a loop ring into its own
 * beginning. The tail functions tell how long an effect goes on, so a sound that doesn't loop
 * needs that much silence behind it before the effects are added. Master() comes last, as it
 * measures the whole result.
 */
#include "engine/sound/effects.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "engine/sound/synth.h"

namespace engine {

namespace {

constexpr int kRate = Synth::kRate;
constexpr float kMostEcho = 0.8f;

// Sends every frame through `process`, which changes it. A loop first hears its own last seconds.
template <class Process>
void Run(Mixdown& mix, float tail, Process process) {
  size_t rest = size_t(tail * kRate), count = mix.channels[0].size(), channels = mix.channels.size();
  if (count == 0) return;
  std::array<float, 2> frame{};
  if (mix.loops) {
    for (size_t i = 0; i < rest; ++i) {
      // The run-up ends on the loop's last frame, so the delays hold what the first frame should
      // follow. With 100 frames and a tail of 250 it starts at frame 50 and goes round until 99.
      // Its output is dropped; only the state inside `process` stays.
      for (size_t c = 0; c < channels; ++c) frame[c] = mix.channels[c][(count - rest % count + i) % count];
      process(frame);
    }
  }
  for (size_t i = 0; i < count; ++i) {
    for (size_t c = 0; c < channels; ++c) frame[c] = mix.channels[c][i];
    process(frame);
    for (size_t c = 0; c < channels; ++c) mix.channels[c][i] = frame[c];
  }
}

struct Delay {
  explicit Delay(size_t length) : samples(std::max<size_t>(1, length)) {}
  float Read() const { return samples[at]; }
  // Read() comes before Write() in each frame: the slot holds the sample from one full length ago
  // until this overwrites it.
  void Write(float x) {
    samples[at] = x;
    if (++at == samples.size()) at = 0;
  }
  std::vector<float> samples;
  size_t at = 0;
};

struct Softener {  // takes the edge off, more each time round
  float Step(float x, float share) { return value += share * (x - value); }
  float value = 0;
};

// How loud a fifth of a second of it is at its loudest: about the time the ear adds up, with its poor hearing of low
// tones.
float Loudness(const Mixdown& mix) {
  constexpr size_t kWindow = kRate / 5, kHop = kRate / 20;
  std::vector<double> energy(mix.channels[0].size() / kHop + 1);
  for (const auto& channel : mix.channels) {
    Softener low, middle;
    for (size_t i = 0; i < channel.size(); ++i) {
      float x = channel[i] - low.Step(channel[i], 0.013f);  // below 100 Hz
      x += 0.6f * (x - middle.Step(x, 0.18f));              // above 1500 Hz
      energy[i / kHop] += double(x * x);
    }
  }
  double loudest = 0;
  for (size_t i = 0; i < energy.size(); ++i) {
    double sum = 0;
    // A window is four steps of a twentieth of a second. One that runs past the end is still
    // divided by its full length below, so a sound of one step at a level of 0.4 counts as 0.2.
    for (size_t k = i; k < std::min(energy.size(), i + kWindow / kHop); ++k) sum += energy[k];
    loudest = std::max(loudest, sum);
  }
  return float(std::sqrt(loudest / double(kWindow * mix.channels.size())));
}

}  // namespace

// Counts the rounds until an echo has fallen to a thousandth: at 0.5 about ten, so 2.5 seconds for
// echoes 0.25 apart. At an amount of 1 the logarithm would be 0 and the echo endless, hence the
// cap, which AddEcho() shares.
float EchoTail(float amount, float seconds) {
  return amount > 0 ? seconds * std::log(0.001f) / std::log(std::min(amount, kMostEcho)) : 0;
}

float RoomTail(float amount, float seconds) { return amount > 0 ? seconds * 1.2f : 0; }

void AddEcho(Mixdown& mix, float amount, float seconds) {
  amount = std::min(amount, kMostEcho);
  std::array<Delay, 2> delays{Delay(size_t(seconds * kRate)), Delay(size_t(seconds * kRate))};
  std::array<Softener, 2> soft;
  Run(mix, EchoTail(amount, seconds), [&](std::array<float, 2>& frame) {
    for (size_t c = 0; c < mix.channels.size(); ++c) {
      frame[c] += amount * soft[c].Step(delays[c].Read(), 0.35f);
      // The echo goes back in together with the new sound, so each round is quieter and duller
      // than the last.
      delays[c].Write(frame[c]);
    }
  });
}

// Eight delays that feed one another, as sound goes to and fro between walls.
void AddRoom(Mixdown& mix, float amount, float seconds) {
  constexpr std::array<size_t, 8> kLengths{1433, 1601, 1867, 2053, 2251, 2399, 2617, 2797};
  std::vector<Delay> lines(kLengths.begin(), kLengths.end());
  std::vector<Delay> spread{Delay(142), Delay(379), Delay(107), Delay(277)};
  std::array<Softener, 8> soft;
  std::array<float, 8> keep;
  // Whatever its length, each line loses 60 decibels in `seconds`: one that lasts a tenth of that
  // keeps 0.5 a pass, and ten passes leave a thousandth.
  for (size_t i = 0; i < 8; ++i) keep[i] = std::pow(10.0f, -3.0f * float(kLengths[i]) / (seconds * kRate));
  bool wide = mix.channels.size() == 2;
  Run(mix, RoomTail(amount, seconds), [&](std::array<float, 2>& frame) {
    float in = wide ? 0.5f * (frame[0] + frame[1]) : frame[0];
    for (Delay& delay : spread) {
      // An all-pass step: it smears a click over time but leaves the balance of tones as it was.
      float old = delay.Read(), now = in - 0.6f * old;
      delay.Write(now);
      in = old + 0.6f * now;
    }
    std::array<float, 8> out;
    float sum = 0;
    for (size_t i = 0; i < 8; ++i) sum += out[i] = keep[i] * soft[i].Step(lines[i].Read(), 0.45f);
    // All lines must be read before any is written, as each gets a share of the sum. Taking off a
    // quarter of it for eight lines keeps the energy the same, so only `keep` and the softeners
    // let the room die away.
    for (size_t i = 0; i < 8; ++i) lines[i].Write(in + out[i] - sum / 4);
    float left = out[0] - out[2] + out[4] - out[6], right = out[1] - out[3] + out[5] - out[7];
    frame[0] += amount * (wide ? left : 0.7f * (left + right));
    frame[1] += amount * right;
  });
}

Samples::Data Master(const Mixdown& mix, float volume) {
  constexpr float kLoudness = 0.2f, kHighest = 0.9f;
  float peak = 0;
  for (auto& channel : mix.channels)
    for (float x : channel) peak = std::max(peak, std::abs(x));
  // The smaller factor wins: a loudness of 0.1 asks for 2, but a peak of 0.5 allows 1.8. Silence
  // gets 0, since both divisions would fail.
  float gain = peak == 0 ? 0 : volume * std::min(kLoudness / Loudness(mix), kHighest / peak);
  // The last two-hundredth of a second fades out against a click; a loop must not, or its seam
  // would be heard.
  size_t count = mix.channels[0].size(), fade = mix.loops ? 0 : std::min<size_t>(count, kRate / 200);
  Samples::Data samples(count * mix.channels.size());
  int16_t* out = samples.data();
  for (size_t i = 0; i < count; ++i) {
    float end = count - i < fade ? float(count - i) / float(fade) : 1;
    for (auto& channel : mix.channels)
      *out++ = int16_t(std::lround(std::clamp(channel[i] * gain * end, -1.0f, 1.0f) * 32767));
  }
  return samples;
}

}  // namespace engine

#include "engine/sound/synth.h"

#include <array>
#include <cmath>
#include <numbers>

namespace engine {

CLASS(Instrument);

void Layer::Describe(Fields& f) {
  f("wave", wave)("volume", volume)("ratio", ratio)("hertz", hertz)("bend", bend);
  f("vibrato", vibrato)("vibratoRate", vibratoRate)("width", width);
  f("fm", fm)("fmRatio", fmRatio)("fmDecay", fmDecay);
  f("delay", delay)("attack", attack)("hold", hold)("decay", decay)("sustain", sustain)("release", release);
  f("lowpass", lowpass)("highpass", highpass)("resonance", resonance);
  f("times", times)("every", every)("nearer", nearer)("rise", rise)("fade", fade);
}

void Instrument::Describe(Fields& f) {
  Asset::Describe(f);
  f("layers", layers)("strum", strum);
}

namespace {

constexpr float kPi = std::numbers::pi_v<float>;
constexpr int kBlock = 32;    // samples between two looks at envelope, pitch and filters
constexpr int kCycle = 2048;  // samples of one turn
constexpr int kHarmonics = 128;
constexpr int kStringTones = 24;
constexpr float kSilence = 3e-4f;  // -70 dB
constexpr float kLongest = 30;     // seconds

float Fall(float seconds, float time) { return time > 0 ? std::exp2(-9.966f * seconds / time) : 1; }  // 60 dB in `time`

float Level(const Layer& layer, float t, float held) {
  float ringing = std::max(0.0f, t - held);
  t = std::min(t, held);
  float level = 1;
  if (t < layer.attack)
    level = t / layer.attack;
  else if (t > layer.attack + layer.hold) {
    level = layer.sustain + (1 - layer.sustain) * Fall(t - layer.attack - layer.hold, layer.decay);
  }
  return ringing > 0 ? level * Fall(ringing, std::max(0.005f, layer.release)) : level;
}

bool FadesAlone(const Layer& layer) { return layer.decay > 0 && layer.sustain < kSilence; }

// When it can't be heard any more.
float EndOf(const Layer& layer, float held) {
  constexpr float kFalls = 1.174f;  // times the time of 60 dB
  float end = std::min(kLongest, held + kFalls * std::max(0.005f, layer.release));
  return FadesAlone(layer) ? std::min(end, layer.attack + layer.hold + kFalls * layer.decay) : end;
}

// Without an end given, a tone that doesn't fade by itself lasts for its `hold`.
float HeldFor(const Layer& layer, size_t held) {
  if (held == Synth::kUntilSilent && !FadesAlone(layer)) return layer.attack + layer.hold;
  return std::min(kLongest, float(held) / Synth::kRate);
}

float ValueAt(const Points& points, float t) {
  for (size_t i = 1; i < points.size(); ++i) {
    if (t < points[i].x) return Lerp(points[i - 1].y, points[i].y, InverseLerp(points[i - 1].x, points[i].x, t));
  }
  return points.empty() ? 0 : points.back().y;
}

Points Logarithms(Points hertz) {  // the ear hears steps of pitch as factors
  for (Vec2& point : hertz) point.y = std::log2(std::max(10.0f, point.y));
  return hertz;
}

class Filter {
 public:
  void Set(float hertz, float resonance) {
    float g = std::tan(kPi * std::clamp(hertz, 10.0f, 0.45f * Synth::kRate) / Synth::kRate);
    damping_ = 1.4142f * (1 - std::min(resonance, 0.97f));
    a_ = 1 / (1 + g * (g + damping_));
    b_ = g * a_;
    c_ = g * b_;
  }
  void Low(std::array<float, kBlock>& wave) {
    for (float& x : wave) {
      x = Step(x);
      x = low_;
    }
  }
  void High(std::array<float, kBlock>& wave) {
    for (float& x : wave) x = x - damping_ * Step(x) - low_;
  }

 private:
  float Step(float in) {  // the band between, and low_
    float v = in - second_;
    float band = a_ * first_ + b_ * v;
    low_ = second_ + b_ * first_ + c_ * v;
    first_ = 2 * band - first_;
    second_ = 2 * low_ - second_;
    return band;
  }
  float damping_ = 1, a_ = 0, b_ = 0, c_ = 0, first_ = 0, second_ = 0, low_ = 0;
};

float Read(const std::vector<float>& cycle, double turns) {
  double at = (turns - std::floor(turns)) * kCycle;
  int i = int(at);
  return cycle[size_t(i)] + float(at - i) * (cycle[size_t(i) + 1] - cycle[size_t(i)]);
}

// A plucked string as the sum of its tones, each a point that turns on a shrinking circle.
class String {
 public:
  String(const Layer& layer, float hertz) : decay_(layer.decay) {
    count_ = std::min(kStringTones, int(0.45f * Synth::kRate / hertz));
    for (int k = 1; k <= count_; ++k) {
      float loudness = std::sin(kPi * float(k) * std::clamp(layer.width, 0.02f, 0.5f)) / float(k);
      float angle = kPi * float(k * k) / float(count_);  // spread, or they would all peak together
      points_[size_t(k - 1)] = loudness * Vec2(std::sin(angle), std::cos(angle));
    }
  }
  void Play(std::array<float, kBlock>& wave, float hertz) {
    wave.fill(0);
    for (int k = 1; k <= count_; ++k) {
      float angle = 2 * kPi * hertz * float(k) / Synth::kRate;
      float shrink = Fall(float(k - 1) * 0.3f / Synth::kRate, decay_);
      float c = std::cos(angle) * shrink, s = std::sin(angle) * shrink;
      Vec2 p = points_[size_t(k - 1)];
      for (float& x : wave) {
        x += p.x;
        p = {p.x * c + p.y * s, p.y * c - p.x * s};
      }
      points_[size_t(k - 1)] = p;
    }
  }

 private:
  std::array<Vec2, kStringTones> points_;
  int count_;
  float decay_;
};

}  // namespace

const std::vector<float>& Synth::Cycle(Wave wave, float width, int harmonics) {
  if (wave == Wave::Sine) harmonics = 1;
  if (wave != Wave::Square) width = 0.5f;
  std::vector<float>& cycle = cycles_[{wave, width, harmonics}];
  if (!cycle.empty()) return cycle;
  cycle.resize(kCycle + 1);
  std::array<float, kCycle> sine;
  for (int i = 0; i < kCycle; ++i) sine[size_t(i)] = std::sin(2 * kPi * float(i) / kCycle);
  for (int k = 1; k <= harmonics; ++k) {
    float loudness = 1;
    int shift = 0;
    if (wave == Wave::Saw) loudness = 2 / (kPi * float(k));
    if (wave == Wave::Triangle) loudness = k % 2 == 0 ? 0 : (k % 4 == 1 ? 8 : -8) / (kPi * kPi * float(k * k));
    if (wave == Wave::Square) {
      loudness = 4 / (kPi * float(k)) * std::sin(kPi * float(k) * width);
      shift = kCycle / 4;
    }
    if (loudness == 0) continue;
    for (int i = 0; i <= kCycle; ++i) cycle[size_t(i)] += loudness * sine[size_t((i * k + shift) % kCycle)];
  }
  return cycle;
}

void Synth::Add(std::vector<float>& out, const Layer& layer, float hertz, float held, float start, float volume) {
  float highest = 0;
  for (Vec2 point : layer.bend) highest = std::max(highest, point.y);
  int harmonics = int(0.45f * kRate / (hertz * std::exp2((highest + layer.vibrato) / 12)));
  harmonics = std::clamp(harmonics, 1, kHarmonics);
  if (harmonics > 8) harmonics -= harmonics % 8;  // so that neighbours share a cycle
  const std::vector<float>& cycle =
      Cycle(layer.wave == Wave::Noise || layer.wave == Wave::String ? Wave::Sine : layer.wave, layer.width, harmonics);
  const std::vector<float>& sine = Cycle(Wave::Sine, 0, 1);
  std::optional<String> string;
  if (layer.wave == Wave::String) string.emplace(layer, hertz);

  Filter low, high;
  Points lowpass = Logarithms(layer.lowpass), highpass = Logarithms(layer.highpass);
  uint32_t noise = 0x9E3779B9u;
  double turns = 0, fmTurns = 0;
  std::array<float, kBlock> wave;
  size_t at = size_t(std::max(0.0f, start) * kRate);
  float level = 0, t = 0;
  for (int blocks = int(EndOf(layer, held) * kRate / kBlock); blocks >= 0; --blocks, t += float(kBlock) / kRate) {
    float next = blocks == 0 ? 0 : Level(layer, t + float(kBlock) / kRate, held);

    float bend = ValueAt(layer.bend, t) + layer.vibrato * std::sin(2 * kPi * layer.vibratoRate * t);
    float pitch = bend == 0 ? hertz : hertz * std::exp2(bend / 12);
    double step = double(pitch) / kRate;
    if (string) {
      string->Play(wave, pitch);
    } else if (layer.wave == Wave::Noise) {
      for (float& x : wave) {
        noise ^= noise << 13;
        noise ^= noise >> 17;
        noise ^= noise << 5;
        x = float(int32_t(noise)) * (1 / 2147483648.0f);
      }
    } else if (layer.fm > 0) {
      float depth = layer.fm * Fall(t, layer.fmDecay) / (2 * kPi);
      for (float& x : wave) {
        x = Read(cycle, turns + double(depth * Read(sine, fmTurns)));
        turns += step;
        fmTurns += step * layer.fmRatio;
      }
    } else {
      for (float& x : wave) {
        x = Read(cycle, turns);
        turns += step;
      }
    }
    if (!lowpass.empty()) {
      low.Set(std::exp2(ValueAt(lowpass, t)), layer.resonance);
      low.Low(wave);
    }
    if (!highpass.empty()) {
      high.Set(std::exp2(ValueAt(highpass, t)), layer.resonance);
      high.High(wave);
    }
    if (out.size() < at + kBlock) out.resize(at + kBlock);
    for (int i = 0; i < kBlock; ++i) {
      out[at++] += wave[size_t(i)] * volume * (level + (next - level) * float(i) / kBlock);
    }
    level = next;
  }
}

std::vector<float> Synth::Play(const std::vector<Layer>& layers, float hertz, size_t held) {
  std::vector<float> out;
  for (const Layer& layer : layers) {
    float pitch = (layer.hertz > 0 ? layer.hertz : hertz) * layer.ratio;
    float start = layer.delay, gap = layer.every, volume = layer.volume;
    for (int i = 0; i < layer.times; ++i) {
      Add(out, layer, pitch * std::exp2(layer.rise * float(i) / 12), HeldFor(layer, held), start, volume);
      start += gap;
      gap *= layer.nearer;
      volume *= layer.fade;
    }
  }
  return out;
}

size_t Synth::Length(const std::vector<Layer>& layers, size_t held) {
  float longest = 0;
  for (const Layer& layer : layers) {
    float start = layer.delay, gap = layer.every;
    for (int i = 1; i < layer.times; ++i, gap *= layer.nearer) start += gap;
    longest = std::max(longest, start + EndOf(layer, HeldFor(layer, held)));
  }
  return size_t(longest * kRate) + kBlock;
}

}  // namespace engine

#pragma once
// The small synthesiser. An instrument is a few layers that sound together; each is an oscillator with an envelope and,
// when wanted, a changing pitch, filters and repeats.
//
//   { "class": "Instrument", "layers": [
//     { "wave": "Sine", "decay": 0.4 },
//     { "wave": "Noise", "volume": 0.3, "lowpass": [[0, 900]], "decay": 0.03 } ] }
#include <map>
#include <vector>

#include "engine/content/enum_names.h"
#include "engine/content/resources.h"
#include "engine/geometry/math.h"

namespace engine {

ENUM(Wave, Sine, Triangle, Saw, Square, Noise, String)  // String: plucked, its high tones die first

using Points = std::vector<Vec2>;  // [seconds, value], joined by lines; empty when unused

struct Layer {
  Wave wave = Wave::Sine;
  float volume = 1;

  float ratio = 1;           // times the pitch of the note
  float hertz = 0;           // a pitch of its own, whatever the note; for drums and noises
  Points bend;               // semitones
  float vibrato = 0;         // semitones
  float vibratoRate = 5.5f;  // times a second
  float width = 0.5f;        // how much of a Square is up; how far along a String is plucked
  float fm = 0;              // how much a second sine bends the first, for bells and basses
  float fmRatio = 1;         // its frequency, relative to the first
  float fmDecay = 0;         // it fades like `decay`

  // Seconds: silence, rise, full, fall by 60 dB towards `sustain`, and the same fall when the note ends.
  float delay = 0, attack = 0.002f, hold = 0, decay = 0.3f, sustain = 0, release = 0.1f;

  Points lowpass, highpass;  // hertz
  float resonance = 0;       // 0 to 1

  // A zip, a rattle, a ball that comes to rest: the same again, so many times, each time nearer, higher and softer.
  int times = 1;
  float every = 0.1f;  // seconds between repeats
  float nearer = 1;    // factor of that time, for each repeat
  float rise = 0;      // semitones, for each repeat
  float fade = 1;      // factor of the volume, for each repeat

  void Describe(Fields&);
};

class Instrument : public Asset {
 public:
  void Describe(Fields&) override;
  std::vector<Layer> layers;
  float strum = 0;  // seconds from one string of a chord to the next
};

class Synth {
 public:
  static constexpr int kRate = 48000;
  static constexpr size_t kUntilSilent = size_t(1) << 40;

  // One note, held for so many frames and then let ring.
  std::vector<float> Play(const std::vector<Layer>& layers, float hertz, size_t held);
  static size_t Length(const std::vector<Layer>& layers, size_t held);  // frames until it can't be heard any more

 private:
  void Add(std::vector<float>& out, const Layer& layer, float hertz, float held, float start, float volume);
  const std::vector<float>& Cycle(Wave wave, float width, int harmonics);

  std::map<std::tuple<Wave, float, int>, std::vector<float>>
      cycles_;  // one turn of each wave, without tones too high to sample
};

}  // namespace engine

/*
 * Turns a recipe into samples in two steps. Score first reads the texts into bars, the bars into
 * notes and the notes into tones with a start and a length in frames, and works out how long the
 * whole will be; wrong notes are thrown here. Play() later renders the tones, adds them up and
 * applies echo, room and mastering. In between the score doesn't change, so that step can run on
 * another thread.
 */
#include "engine/sound/recipe.h"

#include <cmath>
#include <sstream>

#include "engine/sound/effects.h"

namespace engine {

void Part::Describe(Fields& f) {
  f("instrument", instrument)("volume", volume)("pan", pan)("transpose", transpose)("bars", bars)("chords", chords);
}

void Recipe::Describe(Fields& f) {
  f("layers", layers)("volume", volume)("parts", parts)("tempo", tempo)("beats", beats)("swing", swing)("loops", loops);
  f("echo", echo)("echoTime", echoTime)("room", room)("roomTime", roomTime);
}

namespace {

struct Note {
  double start = 0, length = 0;  // in bars
  std::vector<float> hertz;
  float volume = 1;
};

// "F#5" to 739.99; 0 when it is no note.
float PitchOf(std::string_view text) {
  constexpr int kSteps[] = {9, 11, 0, 2, 4, 5, 7};  // A to G above C
  if (text.size() < 2 || text[0] < 'A' || text[0] > 'G') return 0;
  int step = kSteps[text[0] - 'A'];
  size_t at = 1;
  if (text[at] == '#') {
    ++step;
    ++at;
  } else if (text[at] == 'b') {
    --step;
    ++at;
  }
  // Only one digit may follow, and it must be the last sign. The length is tested first, so "C#"
  // fails before text[at] is read past its end.
  if (at + 1 != text.size() || text[at] < '0' || text[at] > '9') return 0;
  // Counts semitones from A4, which is 440: F#5 is 12 + 6 - 9 = 9 above it.
  return 440 * std::exp2(float((text[at] - '4') * 12 + step - 9) / 12);
}

using Bars = std::vector<std::vector<std::string>>;

// Each text begins a new bar, even an empty one, which makes a silent bar. "|" divides only when
// it stands alone between spaces; in "C5|" it stays part of the sign, which is then no note.
Bars SplitBars(const std::vector<std::string>& texts) {
  Bars bars;
  for (const std::string& text : texts) {
    bars.emplace_back();
    std::istringstream signs(text);
    for (std::string sign; signs >> sign;) {
      if (sign == "|")
        bars.emplace_back();
      else
        bars.back().push_back(sign);
    }
  }
  return bars;
}

// `bars` and `chords` must not be empty, since both are indexed modulo their size; ReadPart() sees
// to that.
std::vector<Note> ReadNotes(const Bars& bars, const Bars& chords, size_t count) {
  std::vector<Note> notes;
  bool held = false;
  for (size_t bar = 0; bar < count; ++bar) {
    auto& signs = bars[bar % bars.size()];
    double step = 1 / double(std::max<size_t>(1, signs.size()));
    if (signs.empty()) held = false;
    for (size_t i = 0; i < signs.size(); ++i) {
      std::string_view sign = signs[i];
      if (sign == "-") {
        // `held` outlasts the bar line, so a "-" at the start of a bar lengthens the note from the
        // bar before. After a "." or an empty bar it is just silence. In "A5 - - ." the note lasts
        // three quarters of a bar.
        if (held) notes.back().length += step;
        continue;
      }
      held = sign != ".";
      if (!held) continue;
      Note note{double(bar) + double(i) * step, step, {}, 1};
      if (sign.ends_with('!')) {
        note.volume = 1.4f;
        sign.remove_suffix(1);
      } else if (sign.ends_with('?')) {
        note.volume = 0.5f;
        sign.remove_suffix(1);
      }
      if (sign == "x") {
        auto& chord = chords[bar % chords.size()];
        // The chords share the bar evenly: with eight signs and two chords, signs 0 to 3 take the
        // first and 4 to 7 the second.
        sign = chord.empty() ? "C4" : std::string_view(chord[i * chord.size() / signs.size()]);
      }
      // The <= lets "C4+" yield an empty last piece, which is refused as no note instead of being
      // passed over.
      for (size_t from = 0; from <= sign.size();) {
        size_t to = std::min(sign.find('+', from), sign.size());
        note.hertz.push_back(PitchOf(sign.substr(from, to - from)));
        if (note.hertz.back() == 0)
          throw RecipeError("bar " + std::to_string(bar + 1) + ": “" + signs[i] + "” is no note");
        from = to + 1;
      }
      notes.push_back(std::move(note));
    }
  }
  return notes;
}

struct Line {  // what one instrument plays
  struct Tone {
    size_t start, held;  // frames
    float hertz, volume;
  };
  std::vector<Layer> layers;
  float volume = 1, pan = 0;
  std::vector<Tone> tones;
};

// A recipe with its notes read: it needs no asset any more, so any thread can play it.
class Score {
 public:
  explicit Score(const Recipe& recipe) : recipe_(recipe) {
    std::vector<Bars> bars;
    size_t count = 0;
    for (const Part& part : recipe.parts) {
      bars.push_back(SplitBars(part.bars));
      count = std::max(count, bars.back().size());
      wide_ |= part.pan != 0 || recipe.room > 0;
    }
    // Its length comes from the bars alone, so without them it would have none.
    if (recipe.loops && count == 0) throw RecipeError("a loop needs bars");
    for (size_t i = 0; i < bars.size(); ++i) {
      try {
        lines_.push_back(ReadPart(recipe.parts[i], bars[i], count));
      } catch (const RecipeError& error) {
        throw RecipeError("parts[" + std::to_string(i) + "]: " + error.what());
      }
    }
    // The lines have copies of the instruments' layers by now; dropping the parts lets go of the
    // instruments before another thread plays this.
    recipe_.parts.clear();
    if (!recipe.layers.empty()) lines_.push_back({recipe.layers, 1, 0, {{0, Synth::kUntilSilent, 440, 1}}});
    if (recipe.loops) {
      // A loop is exactly as long as its bars. What rings longer is wrapped to the beginning, so
      // no tails are added.
      frames_ = FrameOf(double(count));
      return;
    }
    for (const Line& line : lines_) {
      for (auto& tone : line.tones) frames_ = std::max(frames_, tone.start + Synth::Length(line.layers, tone.held));
    }
    // Both tails are added because the room comes after the echo and still rings when the last
    // echo has gone.
    frames_ += size_t((EchoTail(recipe.echo, recipe.echoTime) + RoomTail(recipe.room, recipe.roomTime)) * Synth::kRate);
  }

  int Channels() const { return wide_ ? 2 : 1; }
  int64_t Frames() const { return int64_t(frames_); }

  Samples::Data Play() const {
    Mixdown mix{.channels = std::vector(size_t(Channels()), std::vector<float>(frames_)), .loops = recipe_.loops};
    Synth synth;
    for (const Line& line : lines_) {
      // The key leaves out volume, which Add() applies, so loud and soft strokes share one
      // rendering. Each line has its own map because its layers differ.
      std::map<std::pair<float, size_t>, std::vector<float>> sounds;  // the same note is made once
      for (auto& tone : line.tones) {
        std::vector<float>& sound = sounds[{tone.hertz, tone.held}];
        if (sound.empty()) sound = synth.Play(line.layers, tone.hertz, tone.held);
        Add(mix, sound, tone.start, tone.volume * line.volume, line.pan);
      }
    }
    if (recipe_.echo > 0) AddEcho(mix, recipe_.echo, recipe_.echoTime);
    if (recipe_.room > 0) AddRoom(mix, recipe_.room, recipe_.roomTime);
    return Master(mix, recipe_.volume);
  }

 private:
  // Swing bends the time within each beat; the beats stay where they are.
  size_t FrameOf(double bars) const {
    // Sums of steps such as 1/3 may end a hair below a whole beat; the small extra lifts them over
    // it, and the max takes back a rest that then falls below 0.
    double beat = bars * recipe_.beats, whole = std::floor(beat + 1e-6), rest = std::max(0.0, beat - whole);
    double middle = 0.5 * (1 + double(recipe_.swing));
    // With a swing of 0.33 the middle of the beat moves from 0.5 to 0.665, and what lies at 0.75
    // moves to 0.8325. Both halves are stretched evenly, so order is kept.
    rest = rest < 0.5 ? rest * 2 * middle : middle + (rest - 0.5) * 2 * (1 - middle);
    return size_t(std::llround((whole + rest) * 60 / double(recipe_.tempo) * Synth::kRate));
  }

  Line ReadPart(const Part& part, const Bars& bars, size_t count) const {
    if (!part.instrument) throw RecipeError("there is no such instrument");
    Line line{part.instrument->layers, part.volume, part.pan, {}};
    if (bars.empty()) return line;
    Bars chords = SplitBars(part.chords);
    // One empty bar gives ReadNotes() something to index, and "x" then plays C4.
    if (chords.empty()) chords.emplace_back();
    for (const Note& note : ReadNotes(bars, chords, count)) {
      // The length is the distance between two bent times, so a note ends on the very frame where
      // the next step starts, with swing and rounding included.
      size_t start = FrameOf(note.start), held = FrameOf(note.start + note.length) - start;
      for (size_t i = 0; i < note.hertz.size(); ++i) {
        size_t late = size_t(part.instrument->strum * float(i) * Synth::kRate);
        line.tones.push_back({start + late, held, note.hertz[i] * std::exp2(float(part.transpose) / 12), note.volume});
      }
    }
    return line;
  }

  static void Add(Mixdown& mix, const std::vector<float>& sound, size_t start, float volume, float pan) {
    for (size_t c = 0; c < mix.channels.size(); ++c) {
      std::vector<float>& channel = mix.channels[c];
      // A pan of 0.5 leaves the right at 1 and turns the left down to 0.5; in the centre both are
      // at 1.
      float gain = volume * (mix.channels.size() == 1 ? 1 : std::min(1.0f, 1 + (c == 0 ? -pan : pan)));
      size_t at = start;
      for (float x : sound) {
        if (at >= channel.size()) {
          if (!mix.loops) break;
          at %= channel.size();
        }
        channel[at++] += x * gain;
      }
    }
  }

  Recipe recipe_;
  std::vector<Line> lines_;
  bool wide_ = false;
  size_t frames_ = 0;
};

}  // namespace

std::shared_ptr<const Samples> Render(const Recipe& recipe) {
  // Reading happens here, so a RecipeError reaches the caller and not the thread that renders. The
  // function given to Samples shares the score and keeps it alive.
  auto score = std::make_shared<Score>(recipe);
  return std::make_shared<Samples>(Synth::kRate, score->Channels(), score->Frames(), [score] { return score->Play(); });
}

}  // namespace engine

/*
 * Renders small recipes and measures the samples: when notes sound, how high and how loud, whether
 * a loop closes and what a wrong note is answered with. Heard renders a recipe, waits for its
 * samples and offers peaks and pitches for spans of seconds. The last test applies similar
 * measures to the clips in the sounds and music folders.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/objects/world.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/recipe.h"

namespace engine {
namespace {

constexpr int kRate = Synth::kRate;

struct Heard {
  explicit Heard(const Recipe& recipe) : sound(Render(recipe)), data(sound->Wait()) {}
  // Reads the first channel only; the frames hold their channels side by side.
  float At(int64_t frame) const { return data[frame * sound->Channels()] / 32768.0f; }
  float Peak(double from, double to) const {
    float peak = 0;
    for (auto i = int64_t(from * kRate); i < std::min(int64_t(to * kRate), sound->Frames()); ++i)
      peak = std::max(peak, std::abs(At(i)));
    return peak;
  }
  // Each wave crosses zero upwards once: 352 crossings in 0.8 seconds are 440 hertz. In 0.4
  // seconds one crossing counts for 2.5 hertz, hence the tolerance of 4 below. The span must end
  // before the sound does.
  double Hertz(double from, double to) const {  // by counting
    int crossings = 0;
    for (auto i = int64_t(from * kRate); i < int64_t(to * kRate); ++i) crossings += At(i) < 0 && At(i + 1) >= 0;
    return crossings / (to - from);
  }
  // Must stay declared before data, which is initialised from it and points into its samples.
  std::shared_ptr<const Samples> sound;
  const int16_t* data;
};

Layer Tone(float decay, float release) {
  Layer layer;
  layer.decay = decay;
  layer.release = release;
  return layer;
}

// The recipe keeps only a pointer, so the instrument has to outlive it.
Recipe Tune(Instrument& instrument, std::vector<std::string> bars) {
  Recipe recipe;
  recipe.tempo = 120;  // a bar lasts two seconds
  recipe.parts.resize(1);
  recipe.parts[0].instrument = &instrument;
  recipe.parts[0].bars = std::move(bars);
  return recipe;
}

TEST(Recipe, PlaysItsNotesAtTheirTimesAndPitches) {
  Instrument flute;
  flute.layers = {Tone(0, 0.05f)};
  // Four steps a bar, half a second each. The dash holds A4 for a full second and the dots are
  // rests. The x takes its pitch from the chord of its bar, E6; the question mark halves the
  // volume and the exclamation mark raises it to 1.4.
  Recipe recipe = Tune(flute, {"A4 - . A5 | . x? . Bb3!"});
  recipe.parts[0].chords = {"C4 | E6"};
  Heard heard(recipe);
  // The spans keep a little away from the notes' edges, where they swell or fade.
  struct {
    double from, to, hertz;
    float volume;
  } parts[] = {{0.1, 0.9, 440, 1}, {1.1, 1.45, 0, 0},          {1.55, 1.95, 880, 1},
               {2.1, 2.45, 0, 0},  {2.55, 2.95, 1318.5, 0.5f}, {3.55, 3.95, 233.1, 1.4f}};
  float volume = heard.Peak(0.1, 0.9);
  for (auto& part : parts) {
    SCOPED_TRACE(part.from);
    EXPECT_NEAR(heard.Peak(part.from, part.to), part.volume * volume, 0.01);
    EXPECT_NEAR(heard.Hertz(part.from, part.to), part.hertz, 4);
  }
}

TEST(Recipe, ALoopEndsWhereItBegan) {
  Instrument bell;
  bell.layers = {Tone(2, 2)};
  // The note starts at 1.5 seconds of a 2-second bar, so most of its ringing has to wrap round to
  // the beginning.
  Recipe recipe = Tune(bell, {". . . A4"});
  recipe.loops = true;
  recipe.room = 0.2f;
  recipe.echo = 0.3f;
  Heard heard(recipe);
  EXPECT_EQ(heard.sound->Frames(), 2 * kRate);
  EXPECT_GT(heard.Peak(0, 0.1), 0.05f) << "the last note rings on over the beginning";
  float largest = 0;
  for (int i = 1; i < kRate; ++i) largest = std::max(largest, std::abs(heard.At(i) - heard.At(i - 1)));
  // The step from the last sample to the first may be little larger than the steps within the
  // sound, or the seam would click.
  EXPECT_LT(std::abs(heard.At(0) - heard.At(2 * kRate - 1)), largest * 1.5f);
}

TEST(Recipe, SaysWhatIsWrongWithANote) {
  Instrument any;
  any.layers.resize(1);
  // No parts are given to endless, so it has no bars to loop over.
  Recipe nobody = Tune(any, {"C4"}), endless;
  nobody.parts[0].instrument = nullptr;
  endless.loops = true;
  struct {
    Recipe recipe;
    const char* message;
  } cases[] = {
      {Tune(any, {"C4 E4 | G4 H4"}), "parts[0]: bar 2: “H4” is no note"},
      {Tune(any, {"C4+E 4"}), "parts[0]: bar 1: “C4+E” is no note"},
      {nobody, "parts[0]: there is no such instrument"},
      {endless, "a loop needs bars"},
  };
  for (auto& c : cases) {
    try {
      Render(c.recipe);
      // Reached only when Render accepted the faulty recipe.
      ADD_FAILURE() << c.message;
    } catch (const RecipeError& error) {
      EXPECT_STREQ(error.what(), c.message);
    }
  }
}

// Everything the game comes with: made without a fault, loud enough, never clipped, silent at its end.
TEST(Sounds, AreFitToBeHeard) {
  World world({.folders = {.persistent = testing::TempDir(), .cache = testing::TempDir()}});
  std::vector<AudioClip*> clips;
  for (const char* folder : {"sounds", "music"}) {
    for (const std::string& path : Resources::List(folder)) {
      auto* clip = Resources::Load<AudioClip>(path);
      if (!clip) continue;
      clip->Sound()->Prepare();
      clips.push_back(clip);
    }
  }
  EXPECT_EQ(ContentFaults(), 0);
  // Empty folders would otherwise pass unnoticed.
  EXPECT_GT(clips.size(), 20u);
  for (AudioClip* clip : clips) {
    SCOPED_TRACE(clip->Path());
    const Samples& sound = *clip->Sound();
    const int16_t* data = sound.Wait();
    int64_t count = sound.Frames() * sound.Channels();
    ASSERT_GT(count, 0);
    int peak = 0;
    double sum = 0;
    for (int64_t i = 0; i < count; ++i) {
      peak = std::max(peak, std::abs(int(data[i])));
      // The mean shows whether the wave is centred on zero.
      sum += data[i];
    }
    EXPECT_GT(peak, 0.2 * 32768);
    EXPECT_LT(peak, 0.92 * 32768);
    EXPECT_LT(std::abs(sum / double(count)), 100) << "it lies beside the middle";
    // A loop is exempt, as its end leads into its beginning. For the others 33 of 32768 is about a
    // thousandth of the range.
    EXPECT_TRUE(clip->recipe.loops || std::abs(data[count - 1]) < 33) << "it ends with a click";
  }
}

}  // namespace
}  // namespace engine

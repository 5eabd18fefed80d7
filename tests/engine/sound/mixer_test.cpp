/*
 * Tests the mixer, its sources, the samples and the output. Most tests use a Room, which publishes
 * the changes, mixes a frame onto the end of a growing buffer and refreshes the sources, in that
 * order. They then compare single samples of the buffer, or a source's time and playing state,
 * with what the schedule demands. Other tests drive the mixer through SoundOutput: into a file, to
 * nowhere, or to SDL's dummy device.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>
#include <future>
#include <thread>

#include "engine/sound/sound_mixer.h"
#include "engine/sound/sound_output.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

constexpr int kRate = SoundMixer::kRate;
constexpr double kFrame = 1 / 60.0;

// A constant sound jumps to its full value at its first sample, which makes its onset easy to
// find.
std::shared_ptr<const Samples> Constant(double seconds, int16_t value) {
  return std::make_shared<Samples>(kRate, 1, Samples::Data(size_t(seconds * kRate), value));
}

// The volume is a share of the 16-bit range and must not exceed 1, or the value no longer fits
// int16_t.
std::shared_ptr<const Samples> Sine(double seconds, double hertz, double volume = 0.5, int rate = kRate) {
  Samples::Data data;
  for (int i = 0; i < int(seconds * rate); ++i)
    data.push_back(int16_t(32767 * volume * std::sin(i * 6.283185307 * hertz / rate)));
  return std::make_shared<Samples>(rate, 1, std::move(data));
}

// The process id keeps test programs that run side by side apart. Tests of one process share the
// name, so they delete the file after use.
std::string TemporaryFile() { return testing::TempDir() + "/rufo_sound_" + std::to_string(getpid()) + ".wav"; }

// A mixer whose frames are listened to.
struct Room {
  SoundMixer mixer;
  std::vector<float> heard;  // left and right in turn
  void Frame(int frames = kRate / 60) {
    // Publish comes first so that a test's changes count in this very frame, and Refresh last so
    // that Time and IsPlaying tell what was just mixed.
    mixer.Publish();
    heard.resize(heard.size() + size_t(frames) * 2);
    mixer.Mix(&*heard.end() - frames * 2, frames);
    mixer.Refresh();
  }
  void Seconds(double seconds) {
    // Rounds to whole frames of a sixtieth: 0.98 seconds are 58.8 and become 59.
    for (int i = 0; i < int(seconds * 60 + 0.5); ++i) Frame();
  }
  float Left(int64_t frame) const { return heard[size_t(frame) * 2]; }
  // Looks at the left side only, and gives -1 when nothing is heard.
  int64_t FirstHeard(int64_t from = 0) const {
    for (int64_t i = from; i < int64_t(heard.size() / 2); ++i)
      if (Left(i) != 0) return i;
    return -1;
  }
  float LargestStep() const {
    float largest = 0;
    // Left and right alternate, so the previous sample of the same side lies two places back.
    for (size_t i = 2; i < heard.size(); ++i) largest = std::max(largest, std::abs(heard[i] - heard[i - 2]));
    return largest;
  }
};

// Ten seconds as a run would make them: a scheduled beat, music that fades in and out below it, stitched loops.
std::vector<int> PlayTenSeconds(SoundMixer& mixer, SoundOutput& output, std::vector<std::string>& steps) {
  SoundSource music(&mixer), beats[2] = {SoundSource(&mixer), SoundSource(&mixer)};
  music.SetSound(Sine(1, 100, 0.1));
  music.loop = true;
  std::vector<int> onsets;
  for (int frame = 0; frame < 600; ++frame) {
    // Seven frames into each second the beat for the coming second is scheduled, long before it is
    // due.
    if (frame % 60 == 7) {  // the next beat is scheduled while the last one may still sound
      SoundSource& beat = beats[frame / 60 % 2];
      // Frame 7 schedules sample kRate, frame 67 sample 2 * kRate - 13, and so on. The growing
      // shift makes the onsets fall at different places within a frame, and the tenth still lies
      // 117 samples before the end.
      int onset = (frame / 60 + 1) * kRate - 13 * (frame / 60);
      beat.SetSound(Constant(0.25, 16384));
      beat.PlayAt(double(onset) / kRate);
      if (onset < 10 * kRate) onsets.push_back(onset);
    }
    if (frame == 60) music.Play();
    // Fades in from frame 60 to 180 and out from 420 to 540, where the music stops.
    if (frame >= 60) music.volume = std::min(1.0f, float(frame - 60) / 120) * std::min(1.0f, float(540 - frame) / 120);
    if (frame == 540) music.Stop();
    output.Step(kFrame);
    // Notes the visible state after each step, so that two runs can be compared word for word.
    steps.push_back(std::to_string(mixer.Clock()) + " " + std::to_string(music.Time()) + " " +
                    std::to_string(mixer.Playing()));
  }
  return onsets;
}

TEST(SoundOutput, WritesTenSecondsWithEveryOnsetOnItsSample) {
  std::string path = TemporaryFile();
  std::vector<std::string> steps, silentSteps;
  std::vector<int> onsets;
  {
    SoundMixer mixer;
    // The output goes out of scope before the file is read below.
    SoundOutput output(mixer);
    ASSERT_TRUE(output.OpenFile(path));
    onsets = PlayTenSeconds(mixer, output, steps);
    EXPECT_DOUBLE_EQ(mixer.Clock(), 10);
  }
  {
    SoundMixer mixer;
    // No file and no device are opened here, yet each Step must move the clock on just the same.
    SoundOutput nowhere(mixer);
    PlayTenSeconds(mixer, nowhere, silentSteps);
  }
  EXPECT_EQ(steps, silentSteps);

  auto recorded = ReadSamples(path);
  DeleteFile(path);
  ASSERT_TRUE(recorded);
  ASSERT_EQ(recorded->Frames(), 10 * kRate);
  ASSERT_EQ(onsets.size(), 10u);
  std::vector<int> found;  // the music alone stays below an eighth of the range
  for (int i = 1; i < recorded->Frames(); ++i) {
    // A rise through 8192 from one sample to the next is an onset. A beat that is late by a single
    // sample makes the lists differ.
    if (recorded->Get()[size_t(i) * 2] > 8192 && recorded->Get()[size_t(i - 1) * 2] <= 8192) found.push_back(i);
  }
  EXPECT_EQ(found, onsets);
}

TEST(SoundSource, CountsAsPlayingFromItsScheduleToItsEnd) {
  Room room;
  SoundSource source(&room.mixer);
  source.Play();
  EXPECT_FALSE(source.IsPlaying()) << "without a sound there is nothing to play";

  source.SetSound(Sine(1, 400));
  source.PlayAt(0.5);
  // Chooses where in the sound it begins. The schedule stays as it is, and Time shows 0.25 until
  // the start.
  source.SetTime(0.25);
  EXPECT_TRUE(source.IsPlaying());
  room.Seconds(0.25);
  EXPECT_TRUE(source.IsPlaying());
  EXPECT_EQ(source.Time(), 0.25);
  EXPECT_EQ(room.FirstHeard(), -1);
  room.Seconds(0.5);
  // The clock is at 0.75, a quarter second after the start, so 0.25 + 0.25 of the sound is
  // reached.
  EXPECT_DOUBLE_EQ(source.Time(), 0.5);
  EXPECT_NEAR(double(room.FirstHeard()), 0.5 * kRate, 2);

  // The clock goes to 0.95 and then to 1.05, once on either side of the end.
  source.StopAt(1);
  room.Seconds(0.2);
  EXPECT_TRUE(source.IsPlaying());
  room.Seconds(0.1);
  EXPECT_FALSE(source.IsPlaying());
  EXPECT_EQ(source.Time(), 0);

  source.Play();  // the old end is forgotten
  // The sound lasts one second from its beginning, so it plays at 0.9 and is over at 1.1.
  room.Seconds(0.9);
  EXPECT_TRUE(source.IsPlaying());
  room.Seconds(0.2);
  EXPECT_FALSE(source.IsPlaying());
}

TEST(SoundSource, BeginsAsSoonAsItsSoundIsMade) {
  Room room;
  room.mixer.SetHeard(true);
  // The sound can't be made before this promise is kept, so the test decides when its samples
  // exist.
  std::promise<void> made;
  auto make = [ready = made.get_future().share()] {
    ready.wait();
    return Samples::Data(kRate, 8000);
  };
  const auto sound = std::make_shared<Samples>(kRate, 1, kRate, make);
  SoundSource source(&room.mixer);
  source.SetSound(sound);
  source.Play();
  room.Seconds(0.5);
  EXPECT_TRUE(source.IsPlaying());
  // While it waits for its samples the source counts as playing, but its time stands still.
  EXPECT_EQ(source.Time(), 0);
  made.set_value();
  // Without this wait the next frame could be mixed before the samples are ready, and the onset
  // would be left to chance.
  sound->Wait();
  room.Seconds(0.25);
  // The silence is exactly the half second before the sound was ready, and nothing of its
  // beginning is lost.
  EXPECT_EQ(room.FirstHeard(), kRate / 2);
  EXPECT_EQ(source.Time(), 0.25);
}

TEST(SoundSource, APauseKeepsItPlayingAndPutsOffWhatIsScheduled) {
  Room room;
  SoundSource playing(&room.mixer), next(&room.mixer);
  playing.SetSound(Constant(2, 8000));
  next.SetSound(Constant(1, 8000));
  playing.Play();
  // One ends at 1 where the other begins. The pause from 0.5 to 3.5 moves both times to 4.
  playing.StopAt(1);
  next.PlayAt(1);
  room.Seconds(0.5);
  playing.Pause();
  next.Pause();
  room.Seconds(3);
  EXPECT_TRUE(playing.IsPlaying());
  EXPECT_TRUE(next.IsPlaying());
  EXPECT_NEAR(playing.Time(), 0.5, 0.01);
  EXPECT_EQ(room.Left(3 * kRate), 0);

  playing.Play();  // as good as Resume
  next.Resume();
  // The clock reaches 3.9, just short of the moved time; the 0.2 seconds after that pass it.
  room.Seconds(0.4);
  EXPECT_TRUE(playing.IsPlaying());
  EXPECT_EQ(next.Time(), 0);
  room.Seconds(0.2);
  EXPECT_FALSE(playing.IsPlaying());
  EXPECT_GT(next.Time(), 0.05);
}

TEST(SoundSource, StartsOfOneFrameOrOneTimeMeetOnTheSample) {
  Room room;
  SoundSource left(&room.mixer), right(&room.mixer);
  // Each source has one side to itself, so any shift between the two shows as a difference between
  // left and right.
  left.pan = -1;
  right.pan = 1;
  for (auto* source : {&left, &right}) source->SetSound(Sine(0.1, 1000));
  // An odd length, so that the starts don't fall on a multiple of the usual frame.
  room.Frame(777);
  left.Play();
  right.Play();
  room.Seconds(0.3);
  // One sample past the half second, a time that no rounding to blocks could hit. The sine's own
  // first sample is 0, so the first one heard is another sample later.
  left.PlayAt(0.5 + 1.0 / kRate);
  right.PlayAt(0.5 + 1.0 / kRate);
  room.Seconds(0.3);
  for (size_t i = 0; i < room.heard.size(); i += 2) ASSERT_EQ(room.heard[i], room.heard[i + 1]) << i / 2;
  EXPECT_EQ(room.FirstHeard(kRate / 2), kRate / 2 + 2);  // a sine begins at 0
}

TEST(SoundSource, StitchedSoundsAreOneWave) {  // how long music is made of short sounds
  Room room;
  SoundSource first(&room.mixer), second(&room.mixer);
  first.SetSound(Sine(1, 100));
  second.SetSound(first.Sound());
  first.Play();
  room.Seconds(0.7);
  // The clock plus what is left of the sound: 0.7 + 1 - 0.7 = 1.
  double end = room.mixer.Clock() + first.Sound()->Seconds() - first.Time();
  first.StopAt(end);
  second.PlayAt(end);
  room.Seconds(1.2);
  // A hundred whole waves fit in one second, so the second copy must go on where the first ended,
  // like a single sine of two seconds.
  auto wave = Sine(2, 100);
  for (int i = 0; i < int(1.9 * kRate); ++i) ASSERT_NEAR(room.Left(i), wave->Get()[size_t(i)] / 32768.0f, 1e-4) << i;
}

TEST(SoundMixer, NeverClicks) {
  Room room;
  SoundSource source(&room.mixer);
  source.SetSound(Sine(5, 100, 0.9));
  source.Play();
  // Each change is made while the sound runs, and the mixer has to smooth it. StopAt comes last
  // because the source is expected to be silent afterwards.
  std::function<void()> changes[] = {
      [&] { source.volume = 0.1f; }, [&] { source.volume = 1; }, [&] { source.mute = true; },
      [&] { source.mute = false; },  [&] { source.pan = 1; },    [&] { source.SetTime(2.0013); },
      [&] { source.Pause(); },       [&] { source.Resume(); },   [&] { source.StopAt(room.mixer.Clock() + 0.0131); },
  };
  for (auto& change : changes) {
    room.Frame(1111);  // at any phase
    change();
    room.Frame(1111);
  }
  EXPECT_FALSE(source.IsPlaying());
  {
    SoundSource gone(&room.mixer);
    gone.SetSound(source.Sound());
    // The source is destroyed while it still sounds, and the next frame has to end it without a
    // jump.
    gone.Play();
    room.Frame(1111);
  }
  room.Frame(1111);
  EXPECT_EQ(room.heard.back(), 0);
  // The steepest step of the sine itself, amplitude * 2 pi * hertz / rate. The fades may add to
  // it, up to 1.7 times; a hard cut would go far beyond.
  float ownStep = 0.9f * 6.2832f * 100 / kRate;
  EXPECT_LT(room.LargestStep(), ownStep * 1.7f);
}

TEST(SoundMixer, SoundsTheSameInBlocksOfAnySize) {
  std::vector<float> heard[2];
  for (int way = 0; way < 2; ++way) {
    Room room;
    SoundSource looped(&room.mixer), low(&room.mixer);
    looped.SetSound(Sine(0.0501, 440, 0.3));
    looped.loop = true;
    // The odd length and pitch put the loop's seam between samples and at changing places within
    // the blocks.
    looped.pitch = 1.37f;
    low.SetSound(Sine(0.5, 100, 0.3));
    looped.PlayAt(0.0107);
    low.Play();
    low.StopAt(0.3003);
    // Published once for all blocks, so that only their size differs between the two ways.
    room.mixer.Publish();
    room.heard.resize(kRate);
    // Blocks of 37 frames, then of 480. The last one is cut to what is left of the half second.
    for (int at = 0, n = way ? 480 : 37; at < kRate / 2; at += n)
      room.mixer.Mix(&room.heard[size_t(at) * 2], std::min(n, kRate / 2 - at));
    heard[way] = room.heard;
  }
  for (size_t i = 0; i < heard[0].size(); ++i) ASSERT_NEAR(heard[0][i], heard[1][i], 1e-5) << i;
}

TEST(SoundMixer, PitchChangesLengthAndTone) {
  Room room;
  SoundSource source(&room.mixer);
  // Recorded at half the mixer's rate, two seconds at 250 hertz. Pitch 2 makes that one second at
  // 500.
  source.SetSound(Sine(2, 250, 0.5, kRate / 2));
  source.pitch = 2;
  source.Play();
  room.Seconds(0.98);
  EXPECT_TRUE(source.IsPlaying());
  // Two more frames after 59 pass the sixtieth, where the sound ends.
  room.Seconds(0.04);
  EXPECT_FALSE(source.IsPlaying());
  int crossings = 0;
  for (int i = 1; i < kRate; ++i) crossings += room.Left(i - 1) <= 0 && room.Left(i) > 0;
  EXPECT_NEAR(crossings, 500, 2);
}

TEST(SoundMixer, ManyLoudSoundsStayInRange) {
  Room room;
  std::vector<std::unique_ptr<SoundSource>> sources;
  // Four more than there are voices: the first ones keep theirs, and the later ones are refused.
  for (int i = 0; i < SoundMixer::kVoices + 4; ++i) {
    sources.push_back(std::make_unique<SoundSource>(&room.mixer));
    sources.back()->SetSound(Sine(1, 200 + i, 0.9));
    // One volume that is no number must not spoil the sum. A NaN in the output would fail the
    // comparison with 1 below.
    sources.back()->volume = i == 5 ? NAN : 1;
    sources.back()->Play();
  }
  EXPECT_TRUE(sources[SoundMixer::kVoices - 1]->IsPlaying());
  EXPECT_FALSE(sources[SoundMixer::kVoices]->IsPlaying());
  room.Seconds(1);
  for (float value : room.heard) ASSERT_LE(std::abs(value), 1.0f);
  // The mix must stay loud: turning everything far down would also keep it in range.
  EXPECT_GT(*std::max_element(room.heard.begin(), room.heard.end()), 0.85f);
}

TEST(Samples, ReadsRecordings) {
  auto ogg = ReadSamples("tests/engine/sound/tone.ogg");
  ASSERT_TRUE(ogg);
  EXPECT_EQ(ogg->Rate(), 22050);
  EXPECT_NEAR(ogg->Seconds(), 0.2, 0.001);
  int crossings = 0;
  for (int i = 1; i < ogg->Frames(); ++i) crossings += ogg->Get()[i - 1] < 0 && ogg->Get()[i] >= 0;
  // 440 waves a second for 0.2 seconds make 88 crossings.
  EXPECT_NEAR(crossings, 88, 1);

  // The length is given because the bytes contain zeros, where a plain C string would end.
  std::string bytes{
      "RIFF\x2c\0\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x40\x1f\0\0\x40\x1f\0\0\1\0\x8\0data\x4\0\0\0\x80\xff\0\x80", 48};
  std::string path = TemporaryFile();
  struct {
    std::string bytes;
    // 0 marks bytes that must be refused with an exception.
    int64_t frames;
  } wavs[] = {{bytes, 4}, {bytes.substr(0, 30), 0}, {"no sound at all", 0}};
  for (auto& wav : wavs) {
    ASSERT_TRUE(WriteFileSafely(path, wav.bytes));
    if (wav.frames == 0) {
      EXPECT_THROW(ReadSamples(path), std::runtime_error);
      continue;
    }
    auto read = ReadSamples(path);
    EXPECT_EQ(read->Frames(), wav.frames);
    // The second sample is the highest 8-bit value: (255 - 128) * 256 = 32512.
    EXPECT_GT(read->Get()[1], 32000);  // eight bits become sixteen
  }
  DeleteFileSafely(path);
  EXPECT_THROW(ReadSamples(path), std::runtime_error);
}

TEST(SoundOutput, TheClockRunsWithAndWithoutADevice) {
  SoundMixer mixer;
  SoundOutput output(mixer);
  // SDL finds no such driver, so opening fails and the steps alone move the clock.
  setenv("SDL_AUDIODRIVER", "none of that name", 1);
  EXPECT_FALSE(output.OpenDevice());
  for (int i = 0; i < 60; ++i) output.Step(kFrame);
  EXPECT_DOUBLE_EQ(mixer.Clock(), 1);

  setenv("SDL_AUDIODRIVER", "dummy", 1);
  ASSERT_TRUE(output.OpenDevice());
  SoundSource source(&mixer), restless(&mixer);
  source.SetSound(Constant(0.05, 1000));
  source.Play();
  // The limit of 2000 turns ends the test even if the device never plays the sound to its end.
  for (int i = 0; i < 2000 && source.IsPlaying(); ++i) {
    restless.SetSound(Sine(0.01, 300));  // the last one goes while the other thread still fades it out
    restless.PlayAt(mixer.Clock() + 0.003 * (i % 3));
    // If the step counted, a single turn would carry the clock past the 50 checked below.
    output.Step(100);  // the device sets the pace
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
  }
  EXPECT_FALSE(source.IsPlaying());
  EXPECT_GT(mixer.Clock(), 1.05);
  EXPECT_LT(mixer.Clock(), 50);
}

}  // namespace
}  // namespace engine

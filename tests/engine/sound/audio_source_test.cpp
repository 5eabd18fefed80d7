/*
 * Plays clips in a test world and checks whether a source counts as playing, how loudly it arrives
 * on each side and how mixer groups and snapshots change the gain. The assets are short JSON texts
 * handed to TestWorld, and world.Run moves the time on. Loudness is measured in a recorded file,
 * gains are read directly from the groups.
 */
#include <gtest/gtest.h>

#include "engine/sound/audio_clip.h"
#include "engine/sound/audio_mixer.h"
#include "engine/sound/audio_source.h"
#include "engine/sound/sound_mixer.h"
#include "engine/sound/sound_output.h"
#include "engine/test_world.h"

namespace engine {
namespace {

const TestFile kHum{"hum.json",
                    R"({ "class": "AudioClip", "layers": [{ "hertz": 200, "hold": 0.5, "decay": 0.001 }] })"};

TEST(AudioSource, PlaysWhileItsObjectIsActive) {
  TestWorld world{kHum, {"radio.json", R"({ "AudioSource": { "Clip": "@hum", "PlayOnStart": true, "Loop": true } })"}};
  SceneObject& radio = Instantiate(*Resources::Load<SceneObject>("radio"));
  AudioSource& source = *radio.Get<AudioSource>();
  EXPECT_TRUE(source.IsPlaying());
  // More than twice the hum's half second, so only the loop keeps it playing.
  world.Run(1.2);
  EXPECT_NEAR(SoundMixer::Shared().Clock(), 1.2, 1e-6);
  EXPECT_TRUE(source.IsPlaying());
  radio.SetActive(false);
  EXPECT_FALSE(source.IsPlaying());
  source.Play();
  EXPECT_FALSE(source.IsPlaying());
  radio.SetActive(true);
  // It has begun anew. Continued from 1.2 seconds it would stand near 0.2 in the clip and end
  // within the next 0.4, yet it is expected to last that long.
  EXPECT_TRUE(source.IsPlaying());

  source.loop = false;
  source.SetClip(source.Clip());  // the same again changes nothing
  world.Run(0.4);
  EXPECT_TRUE(source.IsPlaying());
  world.Run(0.2);
  EXPECT_FALSE(source.IsPlaying());
  world->SetAppPaused(true);
  double clock = SoundMixer::Shared().Clock();
  world.Run(0.2);
  EXPECT_EQ(SoundMixer::Shared().Clock(), clock);
  EXPECT_EQ(world.Errors(), "");
}

TEST(AudioSource, IsHeardFromWhereItIs) {
  TestWorld world{kHum};
  NewObject("ear").Add<AudioListener>();
  AudioSource& source = NewObject("mouth").Add<AudioSource>();
  source.SetClip(Resources::Load<AudioClip>("hum"));
  source.minDistance = 2;
  source.maxDistance = 10;
  // Linear falls from 1 at minDistance to 0 at maxDistance: at 6 it is 1 - (6 - 2) / (10 - 2) =
  // 0.5. Logarithmic is minDistance / distance, 2 / 8 = 0.25, and stays at 2 / 10 = 0.2 beyond
  // maxDistance.
  struct {
    Vec3 place;
    AudioRolloffMode mode;
    // A blend of 0 ignores the place. Half a blend lies midway: at 6 to the right the gain is (1 +
    // 0.5) / 2 = 0.75, and the far ear gets (1 + 0.2) / 2 = 0.6 of that, 0.45.
    float blend, left, right;
  } cases[] = {
      {{100, 0, 0}, AudioRolloffMode::Linear, 0, 1, 1},
      {{0, 0, 1}, AudioRolloffMode::Linear, 1, 1, 1},
      {{0, 0, 6}, AudioRolloffMode::Linear, 1, 0.5f, 0.5f},
      {{0, 0, 20}, AudioRolloffMode::Linear, 1, 0, 0},
      {{0, 0, 8}, AudioRolloffMode::Logarithmic, 1, 0.25f, 0.25f},
      {{0, 0, 90}, AudioRolloffMode::Logarithmic, 1, 0.2f, 0.2f},
      {{-2, 0, 0}, AudioRolloffMode::Linear, 1, 1, 0.2f},
      {{6, 0, 0}, AudioRolloffMode::Linear, 0.5f, 0.45f, 0.75f},
  };
  std::string file = world.Folder() + "/heard.wav";
  ASSERT_TRUE(SoundOutput::Shared().OpenFile(file));
  for (auto& c : cases) {
    source.Node().SetPosition(c.place);
    source.rolloffMode = c.mode;
    source.spatialBlend = c.blend;
    source.Play();
    world.Run(0.2);
    source.Stop();
    // With the run above this makes 0.3 seconds a case. The index into peaks relies on that sum,
    // so change them together.
    world.Run(0.1);
  }
  SoundOutput::Shared().Close();
  auto heard = ReadSamples(file);
  float peaks[std::size(cases)][2] = {};
  for (int64_t i = 0; i < heard->Frames(); ++i) {
    for (int side = 0; side < 2; ++side) {
      // Time divided by 0.3 is the case: a frame at 0.65 seconds gives 2. Multiplying first keeps
      // this exact in whole numbers.
      float& peak = peaks[i * 10 / 3 / heard->Rate()][side];
      peak = std::max(peak, std::abs(heard->Get()[i * 2 + side] / 32768.0f));
    }
  }
  for (size_t i = 0; i < std::size(cases); ++i) {
    SCOPED_TRACE(i);
    // The first case isn't placed in space, so its left peak is the full loudness for both sides.
    EXPECT_NEAR(peaks[i][0] / peaks[0][0], cases[i].left, 0.01);
    EXPECT_NEAR(peaks[i][1] / peaks[0][0], cases[i].right, 0.01);
  }
}

TEST(AudioMixer, AMoodNeverUnmutesAGroup) {
  TestWorld world{
      {"All.json", R"({ "class": "AudioMixerGroup" })"},
      {"Music.json", R"({ "class": "AudioMixerGroup", "parent": "@All" })"},
      {"mixer.json", R"({ "class": "AudioMixer", "groups": ["@All", "@Music"] })"},
      {"Calm.json", R"({ "class": "AudioMixerSnapshot", "mixer": "@mixer", "volumes": { "Music": -20 } })"},
      {"Normal.json", R"({ "class": "AudioMixerSnapshot", "mixer": "@mixer", "volumes": { "Musik": 0 } })"}};
  auto& mixer = *Resources::Load<AudioMixer>("mixer");
  auto& music = *mixer.Find("Music");
  EXPECT_FALSE(mixer.SetVolume("Musik", -6));
  EXPECT_EQ(mixer.Volume("Musik"), std::nullopt);
  EXPECT_TRUE(mixer.SetVolume("All", -20));
  EXPECT_EQ(mixer.Volume("All"), -20);
  // -20 decibels are a factor of 0.1, which Music inherits from its parent All.
  EXPECT_NEAR(music.Gain(), 0.1, 1e-6);

  Resources::Load<AudioMixerSnapshot>("Calm")->MoveTo(1);
  world.Run(0.5);
  // Halfway to -20 the snapshot is at -10 decibels, a factor of 0.316228: the fade is even in
  // decibels, not in gain.
  EXPECT_NEAR(music.Gain(), 0.1 * 0.316228, 1e-5);
  mixer.SetVolume("Music", AudioMixerGroup::kSilence);
  Resources::Load<AudioMixerSnapshot>("Normal")->MoveTo(0.5f);
  EXPECT_EQ(world.Errors(), "Normal: volumes.Musik: the mixer has no such group\n");
  world.Run(1);
  // Neither the fade under way nor the new snapshot may bring back a group that was silenced by
  // SetVolume.
  EXPECT_EQ(music.Gain(), 0);
  mixer.SetVolume("Music", 0);
  EXPECT_NEAR(music.Gain(), 0.1, 1e-6);
}

TEST(AudioClip, SaysInWhichFileANoteIsWrong) {
  TestWorld world{
      {"song.json", R"({ "class": "AudioClip", "parts": [{ "instrument": { "layers": [{}] }, "bars": ["H4"] }] })"}};
  auto* clip = Resources::Load<AudioClip>("song");
  EXPECT_EQ(world.Errors(), "song: parts[0]: bar 1: “H4” is no note\n");
  // The faulty clip is still handed out, but it is empty.
  EXPECT_EQ(clip->Length(), 0);
}

}  // namespace
}  // namespace engine

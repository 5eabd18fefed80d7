#include "audio/main_audio_player.h"

#include <gtest/gtest.h>

#include "audio/sound_utils.h"
#include "engine/objects/scene_object.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/audio_source.h"
#include "engine/test_world.h"

namespace game {
namespace {

struct Player {
  engine::TestWorld world{
      {"song.json", R"({ "class": "AudioClip", "layers": [{ "hertz": 200, "hold": 4, "decay": 0.001 }] })"},
      {"other.json", R"({ "class": "AudioClip", "layers": [{ "hertz": 200, "hold": 4, "decay": 0.001 }] })"},
      {"pop.json", R"({ "class": "AudioClip", "layers": [{ "hertz": 900, "hold": 1, "decay": 0.001 }] })"}};
  MainAudioPlayer& player = engine::NewObject("player").Add<MainAudioPlayer>();
  MainAudioPlayer::Clip song = player.LoadAudioClip("song"), other = player.LoadAudioClip("other"),
                        pop = player.LoadAudioClip("pop");
  std::vector<engine::AudioSource*> Heard() {
    auto sources = player.Node().GetAllBelow<engine::AudioSource>();
    return {sources.begin(), std::remove_if(sources.begin(), sources.end(), [](auto* s) { return !s->IsPlaying(); })};
  }
};

TEST(MainAudioPlayer, ReusesAnEarlyEffectWhenAllPlay) {
  Player test;
  for (int i = 1; i <= 9; ++i) test.player.PlayOneShotSoundSFX(test.pop, float(i), true);
  std::vector<float> pitches;
  for (auto* source : test.Heard()) pitches.push_back(source->pitch);
  std::sort(pitches.begin(), pitches.end());
  EXPECT_EQ(pitches, (std::vector<float>{1, 3, 4, 5, 6, 7, 8, 9}));  // the oldest plays on
  test.player.StopSfxAndBackgroundSoundsOnSceneChange();
  EXPECT_FALSE(test.player.IsPlaying());
  test.player.PlayOneShotSoundSFX("pop", false);
  test.player.PlayOneShotSoundSFX(test.song, 1, 0.5);
  test.world.Run(0.4);
  EXPECT_FALSE(test.player.IsPlayingSfxClip(test.song));
  test.world.Run(0.2);
  EXPECT_TRUE(test.player.IsPlayingSfxClip(test.song));
  test.player.StopSfxAndBackgroundSoundsOnSceneChange();
  EXPECT_EQ(test.Heard().size(), 1u);
  EXPECT_EQ(test.world.Errors(), "");
}

TEST(MainAudioPlayer, GoesOnWithItsSong) {
  Player test;
  auto time = [&] { return test.Heard().empty() ? -1 : test.Heard()[0]->Time(); };
  test.player.PlayBackgroundMusic(test.song, true);
  test.world.Run(1);
  test.player.PlayBackgroundMusic(test.song, true, true);
  test.world.Run(0.5);
  EXPECT_NEAR(time(), 1.5, 0.05);
  test.player.PauseBackgroudMusic();
  test.world.Run(0.5);
  EXPECT_EQ(time(), -1);
  test.player.PlayBackgroundMusic(test.song, true, true);
  test.world.Run(0.5);
  EXPECT_NEAR(time(), 2, 0.05);
  test.player.PauseBackgroudMusic();
  test.player.PlayBackgroundMusic(test.other, true, true);  // another one begins at its beginning
  test.world.Run(0.5);
  EXPECT_NEAR(time(), 0.5, 0.05);
  test.player.PlayBackgroundMusic(test.song, true, false, true, 2);
  test.world.Run(0.5);
  EXPECT_NEAR(time(), 2.5, 0.05);
}

TEST(MainAudioPlayer, LeavesAnAnimationsSoundWhileTheNextComes) {
  Player test;
  engine::AudioSource* first = test.player.AnimationSoundPlay(test.song, true, 0);
  test.world.Run(0.2);
  test.player.AnimationSoundPause();
  test.world.Run(0.2);
  test.player.AnimationSoundResume();
  test.world.Run(0.2);
  EXPECT_NEAR(first->Time(), 0.4, 0.05);
  test.player.AnimationSoundStop(0.5f);
  engine::AudioSource* second = test.player.AnimationSoundPlay("other", true, 0.5f);
  test.world.Run(0.25);
  EXPECT_NEAR(first->volume, 0.5f, 0.05f);
  EXPECT_NEAR(second->volume, 0.5f, 0.05f);
  test.world.Run(0.3);
  EXPECT_FALSE(first->IsPlaying());
  EXPECT_TRUE(test.player.AnimationSoundIsPlayingClip(test.other));
  test.player.StopAllSounds();
  EXPECT_TRUE(test.Heard().empty());
}

TEST(SoundUtils, CountsInSemitones) {
  EXPECT_FLOAT_EQ(SoundUtils::GetPitchForTone(60, 72), 2);
  EXPECT_FLOAT_EQ(SoundUtils::GetPitchForTone(60, 48), 0.5f);
  std::vector<int> up, upAndDown;
  for (int i = 0; i < 10; ++i) up.push_back(SoundUtils::GetMajorScaleToneInc(i));
  EXPECT_EQ(up, (std::vector<int>{0, 2, 4, 5, 7, 9, 11, 12, 12, 14}));
  for (int i = 0; i < 16; ++i)
    upAndDown.push_back(SoundUtils::GetScaleToneIncPingPong(i, SoundUtils::MajorScaleTonesInc));
  EXPECT_EQ(upAndDown, (std::vector<int>{0, 2, 4, 5, 7, 9, 11, 12, 11, 9, 7, 5, 4, 2, 0, 2}));
}

}  // namespace
}  // namespace game

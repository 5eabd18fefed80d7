#include "audio/audio_mixer_extension.h"

#include <gtest/gtest.h>

#include "engine/sound/audio_mixer.h"
#include "engine/test_world.h"

namespace game {
namespace {

TEST(AudioMixerExtension, CountsMutesAndBlends) {
  engine::TestWorld world{{"Music.json", R"({ "class": "AudioMixerGroup" })"},
                          {"mixer.json", R"({ "class": "AudioMixer", "groups": ["@Music"] })"}};
  engine::AudioMixer& mixer = *engine::Resources::Load<engine::AudioMixer>("mixer");
  auto volume = [&] { return *mixer.Volume("Music"); };
  auto mute = [&](bool on, bool instant) { AudioMixerExtension::Mute(mixer, "Music", on, instant); };
  mute(true, true);
  mute(true, true);
  mute(false, true);
  EXPECT_TRUE(AudioMixerExtension::IsMuted(mixer, "Music"));
  EXPECT_EQ(volume(), -80);
  mute(false, false);
  EXPECT_FALSE(AudioMixerExtension::IsMuted(mixer, "Music"));
  AudioMixerExtension::OnUpdate(0.375f);
  EXPECT_FLOAT_EQ(volume(), -40);
  EXPECT_TRUE(AudioMixerExtension::SetFloat(mixer, "Music", -20, 0));  // ends the blend
  AudioMixerExtension::OnUpdate(1);
  EXPECT_EQ(volume(), -20);
  mute(false, true);  // one too many leaves it at full
  EXPECT_EQ(volume(), 0);
  mute(true, true);
  EXPECT_EQ(volume(), -80);
  EXPECT_FALSE(AudioMixerExtension::SetFloat(mixer, "Drums", 0, 1));
}

}  // namespace
}  // namespace game

#include <gtest/gtest.h>

#include <set>

#include "audio/audio_event_data.h"
#include "audio/audio_event_play_mode.h"
#include "engine/test_world.h"

namespace game {
namespace {

struct Order {
  explicit Order(size_t clips, EPlayMode mode = EPlayMode::Sequential) {
    data.AudioDefinitions.resize(clips);
    data.PlayMode = mode;
  }
  int Next(int requested = 0) {  // -1: none
    const AudioEventDataClip* clip = mode.Choose(data, requested);
    return clip ? int(clip - data.AudioDefinitions.data()) : -1;
  }
  std::vector<int> Next(size_t count, int requested) {
    std::vector<int> all;
    while (all.size() < count) all.push_back(Next(requested));
    return all;
  }
  engine::TestWorld world;
  AudioEventData data;
  AudioEventPlayMode mode;
};
using List = std::vector<int>;

TEST(PlayMode, TakesClipsInOrderOrAsAsked) {
  Order order(3);
  EXPECT_EQ(order.Next(4, 0), (List{0, 1, 2, 0}));
  order.data.PlayMode = EPlayMode::UserDefined;
  EXPECT_EQ(order.Next(7), 2);
  EXPECT_EQ(order.Next(-1), 0);
  order.data.AudioDefinitions.clear();
  for (int mode = 0; mode <= int(EPlayMode::RandomNoRepeatGlobal); ++mode) {
    order.data.PlayMode = EPlayMode(mode);
    EXPECT_EQ(order.Next(), -1) << mode;
  }
}

TEST(PlayMode, WeighsItsClips) {
  Order order(3, EPlayMode::Probability);
  order.data.AudioDefinitions[1].Probability = 0;
  std::array<int, 3> heard{};
  for (int clip : order.Next(1000, 0)) ++heard[size_t(clip)];
  EXPECT_NEAR(heard[0], 500, 80);
  EXPECT_EQ(heard[1], 0);
  for (auto& clip : order.data.AudioDefinitions) clip.Probability = 0;
  EXPECT_EQ(order.Next(), 0);
}

TEST(PlayMode, ShufflesWithoutRepeats) {
  Order order(4, EPlayMode::RandomNoRepeat);
  const List heard = order.Next(200, 0);
  EXPECT_EQ(std::set<int>(heard.begin(), heard.begin() + 4).size(), 4u);
  for (size_t i = 3; i + 3 < heard.size(); i += 3)  // the one that was left, then the others in a new order
    EXPECT_EQ(std::set<int>(heard.begin() + long(i), heard.begin() + long(i) + 4).size(), 4u) << i;
  order.data.AudioDefinitions.resize(1);
  order.mode.Reset();
  EXPECT_EQ(order.Next(3, 0), (List{0, 0, 0}));
}

TEST(PlayMode, FollowsItsProgram) {
  Order order(3, EPlayMode::Custom);
  order.data.CustomPlayModeList = {{EPlayMode::Sequential, 2}, {EPlayMode::UserDefined, 0}};
  EXPECT_EQ(order.Next(6, 0), (List{0, 1, 0, 0, 1, 0}));
  order.mode.Reset();
  order.data.CustomPlayModeList = {{EPlayMode::Custom, 1}, {EPlayMode::Sequential, -1}, {EPlayMode::UserDefined, 2}};
  EXPECT_EQ(order.Next(5, 0), (List{-1, 0, 1, 2, 0}));
}

TEST(AudioEventData, DrawsWithinItsRanges) {
  engine::TestWorld world;
  const AudioMinMax range{0.8f, 1.2f};
  float low = 2, high = 0;
  for (int i = 0; i < 300; ++i) {
    low = std::min(low, range.Value());
    high = std::max(high, range.Value());
  }
  EXPECT_NEAR(low, 0.8f, 0.05f);
  EXPECT_GE(low, 0.8f);
  EXPECT_NEAR(high, 1.2f, 0.05f);
  EXPECT_LE(high, 1.2f);
  AudioEventDataClip clip;
  EXPECT_EQ(clip.GetRandomStartPoint(), 0);
  clip.StartPoints = {3};
  EXPECT_EQ(clip.GetRandomStartPoint(), 3);
  clip.BeatsPerMinute = 120;
  EXPECT_EQ(clip.GetBeatsPerMinuteTimer(), 2);
}

}  // namespace
}  // namespace game

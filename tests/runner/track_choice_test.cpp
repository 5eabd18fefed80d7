// How a run's track is drawn: the order of level blocks, the chances of what comes in between.
#include <gtest/gtest.h>

#include "engine/geometry/random.h"
#include "engine/test_world.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/core/streaming/run_configuration.h"
#include "runner/core/streaming/stage_data.h"

namespace game {
namespace {

using Mode = SelectionGroupMode;
using Types = LevelBlockTypes;

// Builds small lists of blocks with one-letter names and draws from them, so that an order of
// blocks can be compared as a string. The first tests cover the selection modes of a single list,
// the next one a stage that strings several lists together. The last two leave the lists aside and
// check when portals and checkpoints are due. Chances are forced to certain or impossible where an
// exact result is expected; otherwise many draws are compared with a tolerance.
struct Choice : testing::Test {
  Choice() { engine::SetConsoleLog(false); }
  LevelBlocks Blocks(Mode mode, const std::string& names, std::vector<int> weights = {}) {
    LevelBlocks blocks(mode, int(names.size()));
    for (size_t i = 0; i < names.size(); ++i) {
      auto& block = engine::NewAsset<LevelBlockData>();
      block.SetName(names.substr(i, 1));
      // Weights go with the names by position, so a list that isn't empty needs at least one for
      // each letter.
      blocks.SelectionItems.push_back({block, weights.empty() ? 10 : weights[i]});
    }
    return blocks;
  }
  static std::string Draw(LevelBlocks& blocks, int count) {
    std::string drawn;
    for (int i = 0; i < count; ++i) {
      const LevelBlockItem* item = blocks.GetItem();
      drawn += item ? item->ItemValue->Name() : "-";
    }
    return drawn;
  }
  engine::TestWorld world;
};

TEST_F(Choice, ListsAreDrawnInTheirOwnWay) {
  auto drawn = [&](Mode mode, std::vector<int> weights = {}) {
    LevelBlocks blocks = Blocks(mode, "abc", weights);
    blocks.Reset();
    return Draw(blocks, 300);
  };
  EXPECT_EQ(drawn(Mode::Sequential).substr(0, 5), "abcab");
  EXPECT_EQ(drawn(Mode::Repeat).substr(0, 3), "aaa");
  EXPECT_EQ(drawn(Mode::Probability, {0, 10, 0}), std::string(300, 'b'));
  std::string weighted = drawn(Mode::Probability, {10, 30, 60});
  // A weight of 60 out of 100 makes 180 of 300 draws; the margin of 40 leaves room for chance.
  EXPECT_NEAR(double(std::count(weighted.begin(), weighted.end(), 'c')), 180, 40);
  EXPECT_EQ(drawn(Mode::DovrelsShuffle, {0, 5, 5}).find('a'), std::string::npos);
  // A block of weight 0 can't be drawn and so isn't counted as a variation.
  EXPECT_EQ(Blocks(Mode::Probability, "abc", {0, 5, 5}).GetVariationCount(), 2);
  EXPECT_ANY_THROW(Blocks(Mode::Random, "abc").GetVariationCount());
  LevelBlocks none(Mode::DovrelsShuffle, 3);
  EXPECT_EQ(Draw(none, 1), "-");
}

TEST_F(Choice, ShuffledRoundsHoldEveryBlockAndDontMeetWithTheSame) {
  for (Mode mode : {Mode::LevelNoRepeat, Mode::DovrelsShuffle}) {
    LevelBlocks blocks = Blocks(mode, "abcd");
    std::string before, orders;
    for (int round = 0; round < 100; ++round) {
      // LevelNoRepeat is reset before each round, while DovrelsShuffle has to begin its next round
      // by itself after four draws.
      if (mode == Mode::LevelNoRepeat) blocks.Reset();
      std::string drawn = Draw(blocks, 4), sorted = drawn;
      std::sort(sorted.begin(), sorted.end());
      ASSERT_EQ(sorted, "abcd");
      if (!before.empty()) {
        // The last block of one round and the first of the next would stand side by side on the
        // track.
        ASSERT_NE(before.back(), drawn.front());
      }
      if (orders.find(drawn) == std::string::npos) orders += drawn + " ";
      before = drawn;
    }
    // Each new order adds five characters, "abcd" and a blank, so more than 60 means at least 13
    // of the 24 possible orders.
    EXPECT_GT(orders.size(), 60u) << "few orders: " << orders;
  }
}

TEST_F(Choice, ASpecialSequenceHasAnIntroAndAnOutro) {
  auto& stage = engine::NewAsset<StageData>();
  stage.LevelBlockItems = Blocks(Mode::Sequential, "x");
  stage.SpecialLevelBlockIntroItems = Blocks(Mode::Sequential, "i");
  stage.SpecialLevelBlockNormalItems = Blocks(Mode::Sequential, "nm");
  stage.SpecialLevelBlockOutroItems = Blocks(Mode::Sequential, "o");
  // Draws until the stage is ready for another type; length only keeps a sequence that never ends
  // from hanging the test.
  auto sequence = [&](Types type, int length) {
    stage.SetCurrentLevelBlocksType(type);
    std::string drawn;
    while (!stage.CanSetNextLevelBlocksType() && length-- > 0) drawn += stage.GetLevelBlock(Types::None)->Name();
    return drawn;
  };
  stage.SpecialLevelBlockIntroItems.NumberOfLevels = 4;  // the first list says how long it is
  // Of the four blocks the intro takes the first and the outro the last, which leaves two for n
  // and m.
  EXPECT_EQ(sequence(Types::Special, 9), "inmo");
  EXPECT_TRUE(stage.WasLastLevelBlockSpawned());
  stage.SpecialLevelBlockIntroItems = {};
  // With no intro the normal list comes first; it was made for two blocks, so one n and the outro
  // fill it.
  EXPECT_EQ(sequence(Types::Special, 9), "no");
  EXPECT_EQ(sequence(Types::Portal, 9), "x") << "an empty list leaves its turn to the ordinary blocks";
}

TEST_F(Choice, ChancesGrowWithEveryMissAndStartAnewWithAHit) {
  RunConfiguration chances;
  chances.portalConfiguration = {{5, 10, 0}, {14, 16}};
  chances.Init();
  auto& portals = chances.portalConfiguration;
  EXPECT_FALSE(portals.EvaluateCondition(12));
  EXPECT_EQ(portals.CurrentChance, 0) << "not a stage with portals: not a miss either";
  // A chance of 0 can't hit, so this is a sure miss, and it raises the chance to 10.
  EXPECT_FALSE(portals.EvaluateCondition(14));
  EXPECT_EQ(portals.CurrentChance, 10);
  // More than 100 makes the hit certain; afterwards the chance is back at 5, not at 0 as at the
  // start of a run.
  chances.SetChance(Types::Portal, 101);
  EXPECT_EQ(chances.EvaluateConditions(14, true, true), Types::Portal);
  EXPECT_EQ(portals.CurrentChance, 5);
  chances.SetChance(Types::Portal, 101);
  // With special blocks ruled out and a portal barred right after a portal, only Basic is left.
  chances.SetChance(Types::Special, 0);
  EXPECT_EQ(chances.EvaluateConditions(14, true, true), Types::Basic) << "never two portals in a row";
  // The barred turn has not used up the chance of 101, so the portal comes now.
  EXPECT_EQ(chances.EvaluateConditions(14, true, true), Types::Portal);
  chances.EndRun();
  EXPECT_EQ(portals.CurrentChance, 0);
  EXPECT_FALSE(chances.GetConfigurationFromType(Types::Checkpoint)) << "they come at their places, not by chance";
}

TEST_F(Choice, CheckpointsComeAtTheirPlacesAndThenRegularly) {
  RunConfiguration chances;
  chances.checkpointConfiguration = {{10, 25}, 20};
  struct {
    int block, lastCheckpoint;
    // Blocks 10 and 25 are listed places, even if the last checkpoint is just one block back.
    // Elsewhere the distance decides: 33 - 13 = 20 is enough, 32 - 13 = 19 is not.
    bool comes;
  } cases[] = {{10, 0, true}, {25, 24, true}, {33, 13, true}, {32, 13, false}, {11, 10, false}};
  for (auto& c : cases) EXPECT_EQ(chances.CanSpawnCheckpoint(c.block, c.lastCheckpoint), c.comes) << c.block;
}

}  // namespace
}  // namespace game

// Every block can be passed. The blocks are searched for a way with the hero's moves, and real runs show that the
// search's idea of those moves is true.
#include <gtest/gtest.h>

#include "app/bot/block_listing.h"
#include "app/bot/bot.h"
#include "runner/core/streaming/track_rows.h"
#include "runner/core/streaming/universe_data.h"
#include "runner/laid_run.h"
#include "runner/track/pickups/pick_ups_controller.h"

namespace game {
namespace {

using engine::Resources;

constexpr float kChargeReachesBack = 40;  // from a block's start into the one before it, at most
constexpr float kEasySeconds = 20;

const UniverseData& Universe() { return *Resources::Load<UniverseData>("track/universe"); }

// What is wrong with the block, if anything. He may come in on any lane, having just made a move, and must leave on
// his feet: then whatever block follows finds him as this one did, and so every seam can be passed, too.
std::string Faults(const Course& course, float length, float secondsBetweenMoves) {
  const WayRules rules{.firstMove = secondsBetweenMoves, .between = secondsBetweenMoves, .endsOnFoot = true};
  std::string faults;
  auto search = [&](const std::string& from, Stance start, WayRules withRules) {
    const Way way = WayFinder::Find(course, start, length, withRules);
    if (!way.arrives) faults += " from " + from + " up to " + std::to_string(int(way.reaches)) + ";";
  };
  for (int lane = 0; lane < 3; ++lane) search("lane " + std::to_string(lane), {.lane = lane}, rules);
  for (const Course::Ride& ride : course.rides) {  // gold lures him onto it, so it mustn't be a trap
    if (ride.lane == Course::kEveryLane) continue;
    const Stance start{
        .z = ride.from, .height = course.GroundAt(ride.lane, ride.from), .lane = ride.lane, .ride = &ride};
    search("the ride at " + std::to_string(int(ride.from)), start, rules);
  }
  return faults;
}

TEST(FairTrack, EveryBlockAndEverySeamCanBePassed) {
  TestGame game;
  const std::vector<BlockListing> listings = BlockListing::All(Universe());
  EXPECT_GT(listings.size(), 300u);
  for (const BlockListing& listing : listings) {
    const float length = float(listing.block->Length);
    Course course = listing.Read();
    for (const Course::Stretch& stretch : course.stretches) {
      EXPECT_GE(stretch.from, stretch.locked ? 0 : -kChargeReachesBack) << listing.Name();
      EXPECT_LE(stretch.to, length) << listing.Name();
    }
    std::string faults = Faults(course, length, 0.35f);
    course.stretches.push_back({.from = length - kChargeReachesBack, .to = length, .gain = Course::kChargeGain});
    if (faults.empty()) faults = Faults(course, length, 0.35f);
    EXPECT_TRUE(faults.empty()) << listing.Name() << faults;
  }
}

TEST(FairTrack, TheSearchFindsNoWayWhereThereIsNone) {
  TestGame game;
  struct {
    std::vector<const char*> rows;
    int speed;
    bool passable;
  } cases[] = {
      {{"30 jump jump jump", "44 duck duck duck"}, 14, true},
      {{"30 jump jump jump", "34 duck duck duck"}, 24, false},  // he is still in the air
      {{"30 . crate crate", "50 crate crate ."}, 24, true},
      {{"30 . crate crate", "40 crate crate ."}, 24, false},  // two lanes in under half a second
      {{"8 . crate crate"}, 24, false},                       // right behind the seam
      {{"30 water*2 water*2 water*2"}, 14, false},            // longer than a jump
      {{"30 water*2 water*2 water*2"}, 24, true},
      {{"20 . speed_ramp ."}, 24, true},
      {{"70 . speed_ramp ."}, 24, false},  // it throws him into the next block
  };
  for (auto& c : cases) {
    LevelBlockData& block = engine::NewAsset<LevelBlockData>();
    TrackRows rows(block.Placeables);
    for (const char* row : c.rows) rows.ReadLanes(row);
    EXPECT_EQ(Faults(BlockListing{&block, c.speed, Worlds::World1}.Read(), 120, 0.35f).empty(), c.passable)
        << c.rows.back();
  }
}

TEST(FairTrack, TheFirstTwentySecondsAskForOneMoveAtATime) {
  TestGame game;
  std::set<const LevelBlockData*> seen;
  for (auto& world : Universe().AllWorlds) {
    const StageData& stage = *world->Stages.front();
    int shortestWay = 0;
    for (const LevelBlocks* list : {&stage.RunStartLevelBlockItems, &stage.LevelBlockItems,
                                    &stage.SpecialLevelBlockNormalItems, &stage.SpecialLevelBlockOutroItems}) {
      int shortest = INT_MAX;
      for (const LevelBlockItem& item : list->SelectionItems) {
        const BlockListing listing{item.ItemValue.Get(), stage.PlayerSpeed, world->World};
        shortest = std::min(shortest, listing.block->Length);
        if (!seen.insert(listing.block).second) continue;
        const std::string faults = Faults(listing.Read(), float(listing.block->Length), 1);
        EXPECT_TRUE(faults.empty()) << listing.Name() << faults;
      }
      if (list == &stage.RunStartLevelBlockItems || list == &stage.LevelBlockItems)
        shortestWay += shortest * list->NumberOfLevels;
    }
    EXPECT_GE(float(shortestWay), kEasySeconds * float(stage.PlayerSpeed)) << world->Name();
  }
}

// A player who isn't made to move looks for another game.
TEST(FairTrack, EveryBlockAsksForAMoveWithinSevenSeconds) {
  TestGame game;
  using enum LevelBlockTypes;
  for (const BlockListing& listing : BlockListing::All(Universe())) {
    const LevelBlockTypes type = listing.block->Type;
    const bool isOrdinary = type == Basic || type == Special || type == BossNormal;
    const bool isPlayed = listing.world <= Worlds::World5 && listing.block->Path() != "track/blocks/finish";
    if (!isOrdinary || !isPlayed) continue;
    EXPECT_GE(listing.ForcedMoves(), 60 / 7.0f) << listing.Name();
  }
}

// The rows of a block that force a move on a hero who comes in on some lane and moves only when he must.
struct RowsMet {
  struct Row {
    float z = 0;
    float held = 0;  // units along which set pieces have held him by then
  };
  std::vector<Row> rows;
  Stance end;
};

RowsMet MeetRows(const BlockListing& listing, int lane) {
  constexpr float kSameRow = 8;  // two lanes further takes him two moves
  const Way way = WayFinder::Find(listing.Read(), {.lane = lane}, float(listing.block->Length), {});
  RowsMet met{{}, way.end};
  for (const Way::Move& move : way.moves)
    if (met.rows.empty() || move.z > met.rows.back().z + kSameRow) met.rows.push_back({move.z, move.held});
  return met;
}

// He mustn't get used to running straight on. Any block may follow any other of its stage. Where a set piece holds him
// there is enough to see.
TEST(FairTrack, ThreeRowsIn96UnitsForceAMoveUpToSpeed20) {
  TestGame game;
  constexpr int kFastest = 20;
  constexpr float kRoad = 96 + 6;  // he moves up to 6 before a row
  for (auto& world : Universe().AllWorlds) {
    for (auto& stage : world->Stages) {
      if (stage->PlayerSpeed > kFastest) continue;
      std::vector<std::pair<BlockListing, std::array<RowsMet, 3>>> blocks;
      for (const LevelBlockItem& item : stage->LevelBlockItems.SelectionItems) {
        const BlockListing listing{item.ItemValue.Get(), stage->PlayerSpeed, world->World};
        blocks.push_back({listing, {MeetRows(listing, 0), MeetRows(listing, 1), MeetRows(listing, 2)}});
      }
      std::set<int> lanes;  // on which he comes from another block
      for (auto& [block, ways] : blocks)
        for (const RowsMet& way : ways) lanes.insert(way.end.lane);
      for (auto& [first, ways] : blocks) {
        for (auto& [second, waysOn] : blocks) {
          if (&ways == &waysOn) continue;
          for (int lane : lanes) {
            const RowsMet& way = ways[size_t(lane)];
            const RowsMet& wayOn = waysOn[size_t(way.end.lane)];
            std::vector<RowsMet::Row> rows = way.rows;
            for (const RowsMet::Row& row : wayOn.rows) rows.push_back({way.end.z + row.z, way.end.held + row.held});
            rows.resize(rows.size() + 3, {way.end.z + wayOn.end.z, way.end.held + wayOn.end.held});
            for (size_t i = 0; i + 3 < rows.size(); ++i) {
              const bool isHeld = rows[i + 3].held > rows[i].held;
              EXPECT_TRUE(isHeld || rows[i + 3].z - rows[i].z <= kRoad)
                  << first.Name() << " and " << second.block->Path() << ", from " << rows[i].z << " to "
                  << rows[i + 3].z;
            }
          }
        }
      }
    }
  }
}

// Two seconds at most without gold and without anything to do, also where two blocks meet, whatever list they are from.
TEST(FairTrack, TheRoadIsNeverEmptyForTwoSeconds) {
  TestGame game;
  constexpr float kSeconds = 2;
  for (auto& world : Universe().AllWorlds) {
    for (auto& stage : world->Stages) {
      std::pair<float, std::string> longestEnd, longestStart;
      auto read = [&](const LevelBlocks& list, bool hasRoadBefore, bool hasRoadBehind) {
        for (const LevelBlockItem& item : list.SelectionItems) {
          const BlockListing listing{item.ItemValue.Get(), stage->PlayerSpeed, world->World};
          const Course course = listing.Read();
          std::vector<std::pair<float, float>> things;  // from, to
          for (auto& obstacle : course.obstacles) things.emplace_back(obstacle.from, obstacle.to);
          for (auto& ride : course.rides) things.emplace_back(ride.from, ride.until);
          for (auto& stretch : course.stretches) things.emplace_back(stretch.from, stretch.to);
          for (auto& prize : course.prizes) things.emplace_back(prize.z, prize.z);
          for (float parry : course.parries) things.emplace_back(parry, parry);
          std::sort(things.begin(), things.end());
          float end = things.front().second;
          if (hasRoadBefore) longestStart = std::max(longestStart, {things.front().first, listing.Name()});
          for (auto& [from, to] : things) {
            EXPECT_LE(from - end, kSeconds * float(listing.speed)) << listing.Name() << ", from " << end << " on";
            end = std::max(end, to);
          }
          if (hasRoadBehind) longestEnd = std::max(longestEnd, {float(listing.block->Length) - end, listing.Name()});
        }
      };
      read(stage->RunStartLevelBlockItems, false, true);
      read(stage->PortalOutroLevelBlockItems, false, true);
      read(stage->PortalLevelBlockItems, true, false);
      read(stage->PortalSideWorldLevelIntroItems, true, false);
      if (stage == Universe().AllWorlds.front()->Stages.front())  // the first run's lessons lead there
        read(Universe().TutorialStage->LevelBlockItems, false, true);
      for (const LevelBlocks* list :
           {&stage->LevelBlockItems, &stage->CheckpointLevelBlockItems, &stage->SpecialLevelBlockNormalItems,
            &stage->SpecialLevelBlockOutroItems, &stage->BossLevelBlockStartItems, &stage->BossLevelBlockNormalItems})
        read(*list, true, true);
      EXPECT_LE(longestEnd.first + longestStart.first, kSeconds * float(stage->PlayerSpeed))
          << longestEnd.second << " and " << longestStart.second;
    }
  }
}

// Whoever looks at the gold doesn't see what stands behind it.
TEST(FairTrack, HurdlesHaveNoGoldBeforeThem) {
  TestGame game;
  constexpr float kFree = 7.9f, kHighestHurdle = 1.2f, kArcBegins = 0.6f;
  for (const BlockListing& listing : BlockListing::All(Universe())) {
    const Course course = listing.Read();
    for (const Course::Obstacle& hurdle : course.obstacles) {
      const bool isHurdle =
          !hurdle.slidUnder && hurdle.top - hurdle.bottom < kHighestHurdle && hurdle.to - hurdle.from < 1;
      for (const Course::Prize& prize : course.prizes) {
        const bool isBefore = prize.lane == hurdle.lane && prize.z < hurdle.from && prize.z > hurdle.from - kFree;
        EXPECT_FALSE(isHurdle && isBefore && !prize.precious && prize.height < hurdle.bottom + kArcBegins)
            << listing.Name() << ", gold at " << prize.z;
      }
    }
  }
}

bool ClosesItsLane(const Course::Obstacle& one) {
  constexpr float kHighestHurdle = 1.2f;
  return !one.slidUnder && one.top - one.bottom >= kHighestHurdle;
}

// Whoever has no gold left on his lane runs to the next that he sees, and to a treat at once. Behind a crate that is a
// trap, unless it begins 20 behind, or gold on an open lane holds him until it is too late to get in front of the
// crate. A treat right before the crate leaves him no time to get away. Returns where such a lure lies, or 0.
float LureBehind(const Course::Obstacle& crate, const Course& course, float speed) {
  constexpr float kGoldBehind = 20, kTreatBehind = 12, kTreatBefore = 8, kOneRow = 4, kHighestJump = 2.2f,
                  kSecondsAsideAndBack = 0.5f;
  std::set<int> open{0, 1, 2};
  for (const Course::Obstacle& one : course.obstacles)
    if (ClosesItsLane(one) && one.from < crate.to + kOneRow && one.to > crate.from - kOneRow) open.erase(one.lane);
  float heldUpTo = 0;
  bool seesOtherTreat = false;
  for (const Course::Prize& prize : course.prizes) {
    if (prize.height > kHighestJump) continue;
    if (open.contains(prize.lane)) {
      if (prize.z < crate.to) heldUpTo = prize.z;
      seesOtherTreat |= prize.precious && prize.z > crate.from - kTreatBehind;
    }
    if (prize.lane != crate.lane) continue;
    if (prize.precious && prize.z < crate.from && prize.z > crate.from - kTreatBefore) return prize.z;
    const float behind = prize.z - crate.to;
    if (behind < 0) continue;
    const bool isHeld = crate.from - heldUpTo < kSecondsAsideAndBack * speed;
    if (behind < kGoldBehind && !isHeld) return prize.z;
    if (behind < kTreatBehind && prize.precious && !seesOtherTreat) return prize.z;
  }
  return 0;
}

TEST(FairTrack, NothingLuresHimInFrontOfACrate) {
  TestGame game;
  for (const BlockListing& listing : BlockListing::All(Universe())) {
    const Course course = listing.Read();
    for (const Course::Obstacle& crate : course.obstacles) {
      auto ploughs = [&](auto& stretch) {
        return stretch.unhurt && stretch.from < crate.from && stretch.to > crate.to;
      };
      if (!ClosesItsLane(crate) || std::any_of(course.stretches.begin(), course.stretches.end(), ploughs)) continue;
      EXPECT_EQ(LureBehind(crate, course, float(listing.speed)), 0)
          << listing.Name() << ", behind the crate at " << crate.from;
    }
  }
}

// Its last wave clears his lane alone to the end of the block in which it ends, also where he can't see yet.
TEST(FairTrack, ASuperpowerLeavesNoEmptyRoad) {
  constexpr int kSpeed = 14;
  constexpr float kPower = 36, kSeconds = 2;
  LaidRun test;
  test.Lay(*Resources::Load<LevelBlockData>("track/blocks/common/power"),
           *Resources::Load<LevelBlockData>("track/blocks/common/two_kites"), kSpeed);
  test.hero->GodMode = true;
  while (test.Covered() < kPower) test.Frames();
  test.run->pickUpsController->PickupBoost(BoostType::Power);
  ASSERT_TRUE(test.run->InSuperpower);
  while (test.run->InSuperpower) test.Frames();
  float free = 0;
  for (int frame = 0; frame < 60 * 12; ++frame) {
    test.Frames();
    const float z = test.hero->WorldSpacePosition.z;
    float ahead = INFINITY;
    for (auto* things : {&test.run->NearObstacles, &test.run->LowFarAwayObjects})
      for (auto& thing : *things)
        if (const float place = thing->Node().Position().z;
            place > z && thing->Class().IsA(engine::ClassOf<CollidableObject>()))
          ahead = std::min(ahead, place - z);
    free = std::max(free, ahead);
  }
  EXPECT_LE(free, kSeconds * kSpeed);
}

TEST(FairTrack, EachWorldHasTenBlocksOfItsOwn) {
  TestGame game;
  std::map<const LevelBlockData*, std::set<std::string>> worldsOf;
  for (auto& world : Universe().AllWorlds)
    for (auto& stage : world->Stages)
      for (const LevelBlockItem& item : stage->LevelBlockItems.SelectionItems)
        worldsOf[item.ItemValue.Get()].insert(world->Name());
  for (auto& world : Universe().AllWorlds) {
    auto isOwn = [&](auto& entry) { return entry.second == std::set{world->Name()}; };
    EXPECT_GE(std::count_if(worldsOf.begin(), worldsOf.end(), isOwn), 10) << world->Name();
  }
}

// The ordinary blocks of one folder, each at its highest speed.
class RealRuns : public testing::TestWithParam<std::string> {};

TEST_P(RealRuns, TheWaysThatWereFoundBringHimThroughUntouched) {
  LaidRun test;
  std::map<std::string, BlockListing> fastest;
  for (const BlockListing& listing : BlockListing::All(Universe())) {
    const LevelBlockData& block = *listing.block;
    const bool leadsAway = std::any_of(block.Placeables.begin(), block.Placeables.end(),
                                       [](auto& placement) { return placement->Name() == "jetbike"; });
    if (block.Path().starts_with("track/blocks/" + GetParam()) && block.Type == LevelBlockTypes::Basic && !leadsAway)
      fastest.insert_or_assign(block.Path(), listing);
  }
  ASSERT_GE(fastest.size(), 10u);
  for (auto& [path, listing] : fastest) {
    test.run->pickUpsController->Reset();  // a shield would hide a hit
    test.Lay(path.substr(std::strlen("track/blocks/")), listing.speed);
    Bot bot;
    for (int frame = 0; frame < 60 * 30 && test.IsOnBlock(); ++frame) {
      bot.Play(*test.run);
      test.Frames();
      ASSERT_FALSE(test.hero->GameOver || test.hero->IsInWobble() || test.Data().BeHurtCnt > 0)
          << listing.Name() << ", " << test.Covered() << " along lane " << test.hero->CurrentLane;
    }
    ASSERT_FALSE(test.IsOnBlock()) << listing.Name();
    EXPECT_FALSE(test.hero->AnimateSuperJump || test.hero->IsSwinging() || test.hero->InSnowball() ||
                 test.hero->WorldSpacePosition.y > 2.1f)
        << listing.Name() << " carries him into the next block";
  }
}

INSTANTIATE_TEST_SUITE_P(FairTrack, RealRuns,
                         testing::Values("common", "denim_street", "harbour", "night", "peaks", "gardens"),
                         [](auto& info) { return info.param; });

}  // namespace
}  // namespace game

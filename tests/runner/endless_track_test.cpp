// Ten minutes of track at full speed.
#include <gtest/gtest.h>

#include "allocations.h"
#include "audio/audio_event_manager.h"
#include "data/config/mission_tables.h"
#include "foundation/logging/bl_log.h"
#include "runner/core/runner_events.h"
#include "runner/core/streaming/road_behaviour.h"
#include "runner/marker_run.h"
#include "runner/track/obstacles/collidable_object.h"

namespace game {
namespace {

constexpr float kSpeed = 24;

// What a run meets, a line for each level block.
class Journal : public engine::Object {
 public:
  explicit Journal(MarkerRun& test) : test_(test) {
    RunnerEvents::Instance().OnLevelBlockSpawned.Add(this, &Journal::Write);
  }
  const std::string& Text() const { return text_; }

 private:
  void Write(const LevelBlockData& block, engine::Vec3) {
    text_ += std::to_string(test_.run->runnerStateData->CurrentSpeed) + " " + engine::NameOf(block.Type) + " " +
             block.Name() + "\n";
  }
  MarkerRun& test_;
  std::string text_;
};

// How far the road goes on from there without a hole.
float RoadEnd(float from) {
  std::vector<std::pair<float, float>> pieces;
  for (engine::SceneObject* root : engine::RootObjects()) {
    for (RoadBehaviour* piece : root->GetAllBelow<RoadBehaviour>(false)) {
      float start = piece->Node().Position().z;
      pieces.push_back({start, start + RoadBehaviour::LaneLength * piece->Node().LocalScale().z});
    }
  }
  std::sort(pieces.begin(), pieces.end());
  for (auto& [start, stop] : pieces)
    if (start <= from + 0.01f) from = std::max(from, stop);
  return from;
}

// A player for whom everything is open.
struct OpenRun : MarkerRun {
  explicit OpenRun(uint64_t seed) : MarkerRun(seed) {
    MainMissionUnlockMgr::m_ins = nullptr;
    Record().enterEndlessCount = 100;
  }
  void Run(float seconds) {
    for (int i = 0; i < int(seconds * 60); ++i) {
      Fly(kSpeed);
      run->characterPathKinematics->ClearDynamicTriggers();  // a marker climbs no roofs
    }
  }
};

std::string TrackOf(uint64_t seed) {
  OpenRun test(seed);
  Journal journal(test);
  test.Begin();
  test.Run(60);
  return journal.Text();
}

TEST(EndlessTrack, TheSameSeedGivesTheSameTrack) {
  std::string first = TrackOf(5);
  EXPECT_EQ(TrackOf(5), first);
  EXPECT_NE(TrackOf(6), first);
}

TEST(EndlessTrack, StreamsByForTenMinutes) {
  OpenRun test(1);
  Journal journal(test);
  test.Begin();
  int shifts = 0;
  float last = test.HeroZ();
  std::map<std::string, int> offLane;
  for (int i = 0; i < 10 * 60 * 60; ++i) {
    test.Fly(kSpeed);
    float z = test.HeroZ();
    if (z < last) ++shifts;
    last = z;
    if (i % 60 != 0 && z >= 100) continue;  // and in each frame after a shift
    ASSERT_GE(RoadEnd(std::max(z - 4, 0.0f)), z + 92) << "in frame " << i << "\n" << journal.Text();
    test.ForEachObject([&](PlaceableObject& object) {
      float lane = object.Node().Position().x / RoadBehaviour::LaneWidth;
      bool onRoad = object.Class().IsA(engine::ClassOf<CollidableObject>());
      bool betweenLanes = object.Name() == "RunnerRaccoon" || object.Name() == "Coin";  // which it loses
      bool right = onRoad ? std::abs(lane) < 1.01f && (betweenLanes || std::abs(lane - std::round(lane)) < 0.01f)
                          : lane == 0 || std::abs(lane) > 2;
      if (!right) ++offLane[object.Name()];
    });
  }
  std::printf("%s", journal.Text().c_str());
  EXPECT_GE(shifts, 3);
  EXPECT_EQ(offLane, (std::map<std::string, int>{}));
  EXPECT_EQ(test.Errors().find("Pool too small"), std::string::npos);
}

TEST(EndlessTrack, TakesNoMemoryOnceItIsWarm) {
  OpenRun test(1);
  test.Begin();
  AudioEventManager::Init(32);      // as the game does when it starts
  BlLog::SetLevel(LogLevel::NONE);  // a portal is worth a line in the log
  test.Run(60);
  auto& block = test.run->ActiveLevelBlockBehaviour;
  for (int i = 0; i < 300 && block->LevelBlock->Type != LevelBlockTypes::PortalSideWorld; ++i) test.Run(1);
  test.Run(600);  // the sequences of hoops, kites and the like are made ready when the first one is seen
  int64_t before = AllocationsSoFar();
  test.Run(300);
  EXPECT_EQ(AllocationsSoFar() - before, 0);
}

}  // namespace
}  // namespace game

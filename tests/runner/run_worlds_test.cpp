// Where portals lead and how fast the run goes on there, without a run.
#include <gtest/gtest.h>

#include <set>

#include "engine/test_world.h"
#include "runner/core/run_worlds.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/streaming/stage_data.h"
#include "runner/core/streaming/universe_data.h"

namespace game {
namespace {

using Portal = PortalConfigType;

struct Ways : testing::Test {
  Ways() {
    engine::SetConsoleLog(false);
    universe.MainWorld = first;
    universe.AllWorlds = {first, second};
    data.CurrentWorld = first;
    data.SavePreSP(18);
    auto& stage = engine::NewAsset<BossStageData>();
    stage.PlayerSpeed = 20;
    yard.BossStages = {stage};
  }
  static WorldData& World(Worlds kind) {
    WorldData& world = engine::NewAsset<WorldData>();
    world.World = kind;
    for (int speed : {14, 16, 18, 20, 22}) {
      auto& stage = engine::NewAsset<StageData>();
      stage.PlayerSpeed = speed;
      world.Stages.push_back(stage);
    }
    return world;
  }
  // He touches the portal at that speed, and comes out of it.
  RunWorlds::Arrival Go(WorldData& world, Portal portal, int speed) {
    EXPECT_TRUE(worlds.EnterPortal(data, &world, portal));
    return worlds.Arrive(universe, data, speed);
  }

  engine::TestWorld engine;
  WorldData &first = World(Worlds::World1), &second = World(Worlds::World2), &side = World(Worlds::SideWorld1),
            &yard = World(Worlds::BossWorld1);
  UniverseData& universe = engine::NewAsset<UniverseData>();
  RunnerStateData data;
  RunWorlds worlds;
};

TEST_F(Ways, EachPortalHasItsWorldAndSpeed) {
  const struct {
    const char* what;
    WorldData& to;
    Portal portal;
    int speed;
    bool runStart = false, isBossFight = false;
  } cases[] = {{"as fast as he left the last common world", second, Portal::Default, 18},
               {"faster", second, Portal::IncreaseDefault, 20},
               {"as fast as he is", side, Portal::SideWorld, 22, true},
               {"the boss has his own speed", yard, Portal::Boss, 20, false, true}};
  for (auto& c : cases) {
    SCOPED_TRACE(c.what);
    data.SavePreSP(18);
    const RunWorlds::Arrival arrival = Go(c.to, c.portal, 22);
    EXPECT_EQ(&arrival.world, &c.to);
    EXPECT_EQ(arrival.speed, c.speed);
    EXPECT_EQ(arrival.runStart, c.runStart);
    EXPECT_EQ(arrival.isBossFight, c.isBossFight);
  }
}

TEST_F(Ways, LeadBackOnceAndNeverPastABoss) {
  data.CurrentWorld = side;
  data.PreviousWorld = first;
  EXPECT_EQ(&Go(second, Portal::Default, 22).world, &first);
  EXPECT_EQ(&Go(yard, Portal::BossCrazy, 22).world, &yard);
  EXPECT_FALSE(data.PreviousWorld);
  EXPECT_FALSE(worlds.EnterPortal(data, nullptr, Portal::Default));
}

TEST_F(Ways, GoOnBehindABossAndWithoutOne) {
  data.IsBossFightActive = true;
  const RunWorlds::Arrival behind = Go(second, Portal::Default, 22);
  EXPECT_TRUE(behind.endsBossFight);
  EXPECT_FALSE(data.IsBossFightActive);
  EXPECT_EQ(&behind.world, &first);

  yard.BossStages.clear();
  data.IsBossFightActive = true;
  EXPECT_FALSE(Go(yard, Portal::Boss, 22).isBossFight);
  EXPECT_FALSE(data.IsBossFightActive);
  EXPECT_NE(engine.Errors(), "");
}

TEST_F(Ways, TurnWhiteOnce) {
  worlds.Begin(RunWorlds::Way::HeadStart, &first);
  int frames = 1, whites = 0;
  while (!worlds.Step(0.1f)) ++frames;
  for (int i = 0; i < 20; ++i) whites += worlds.Step(0.1f);
  EXPECT_EQ(frames, 9);
  EXPECT_EQ(whites, 0);
}

TEST_F(Ways, AreDrawnAmongTheOtherWorlds) {
  EXPECT_EQ(DrawNextWorld({first}, &first), &first);
  WorldData& empty = engine::NewAsset<WorldData>();
  std::set<WorldData*> drawn;
  for (int i = 0; i < 100; ++i) drawn.insert(DrawNextWorld({first, nullptr, empty, second, side}, &first));
  EXPECT_EQ(drawn, (std::set<WorldData*>{&second, &side}));
}

}  // namespace
}  // namespace game

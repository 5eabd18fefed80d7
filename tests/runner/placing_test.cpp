// What stands on the track, how it gets there, and what clears it away.
#include <gtest/gtest.h>

#include "engine/text/format.h"
#include "runner/core/collision/runner_physics_controller.h"
#include "runner/core/streaming/placeable_data.h"
#include "runner/core/streaming/road_behaviour.h"
#include "runner/core/streaming/track_rows.h"
#include "runner/marker_run.h"
#include "runner/track/obstacles/obstacle_group.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "runner/track/prop.h"
#include "runner/track/random_object.h"

namespace game {
namespace {

using engine::Vec3;

template <class T>
T& Prefab(const std::string& name) {
  return *engine::Resources::Load<engine::SceneObject>("track/prefabs/" + name)->Get<T>();
}
PlaceableData& Kind(const std::string& name) { return *engine::Resources::Load<PlaceableData>("track/things/" + name); }

// A run over one level block again and again.
struct Placing : MarkerRun {
  explicit Placing(std::initializer_list<const char*> rows = {}) {
    block.Length = 300;
    TrackRows reader(block.Placeables);
    for (const char* row : rows) reader.ReadLanes(row);
  }
  void BeginOnBlock() {
    auto& stage = engine::NewAsset<StageData>();
    stage.LevelBlockItems.SelectionItems = {{block}};
    Begin(&stage);
    Fly(0);
  }
  void FlyTo(float z) {
    while (HeroZ() < z) Fly(30);
  }
  std::map<std::string, int> Objects() {
    std::map<std::string, int> counts;
    ForEachObject([&](PlaceableObject& object) { ++counts[object.Name()]; });
    return counts;
  }
  LevelBlockData& block = engine::NewAsset<LevelBlockData>();
};

using Counts = std::map<std::string, int>;

TEST(Placing, RowsSayWhatStandsWhere) {
  Placing test({"12  jump  coin*2+1  .", "20  .  .  coin^3", "30  nonsense . .", "40 jump jump"});
  std::string text;
  for (auto& placement : test.block.Placeables) {
    Vec3 p = placement->Position;
    text += engine::Format("{0} {1} {2} {3}\n", placement->placeableData->Name(), p.x, std::round(p.y * 10) / 10, p.z);
  }
  EXPECT_EQ(text,
            "jump -1.25 0 12\ncoin 0 1 12\ncoin 0 1 13.5\n"
            "coin 1.25 1.2 18.5\ncoin 1.25 1.6 20\ncoin 1.25 1.2 21.5\n"
            "jump -1.25 0 40\njump 0 0 40\n");
  std::string errors = test.Errors();
  EXPECT_NE(errors.find("\"nonsense\""), std::string::npos) << errors;
  EXPECT_NE(errors.find("expected 3 things"), std::string::npos) << errors;
}

TEST(Placing, ThingsComeAheadOfTheHeroAndGoBehindHim) {
  Placing test({"10 jump . .", "40 . duck .", "150 . . crate"});
  test.BeginOnBlock();
  EXPECT_EQ(test.Objects(), (Counts{{"Jump", 1}, {"Duck", 1}}));
  test.FlyTo(30);
  EXPECT_EQ(test.Objects(), (Counts{{"Duck", 1}}));
  test.FlyTo(60);
  EXPECT_EQ(test.Objects(), (Counts{{"Crate", 1}}));
}

TEST(Placing, AStretchCanBeKeptFree) {
  const struct {
    LevelBlockBehaviour::Interval pickups, all;
    Counts placed;
  } cases[] = {{{}, {}, {{"Coin", 2}, {"Duck", 2}, {"Jump", 1}}},
               {{{100, 130}}, {}, {{"Coin", 1}, {"Duck", 2}, {"Jump", 1}}},
               {{}, {{100, 130}}, {{"Coin", 1}, {"Duck", 1}, {"Jump", 1}}}};
  for (auto& c : cases) {
    Placing test({"120 coin duck .", "140 coin duck ."});
    auto& prop = engine::NewAsset<PropData>();
    prop.placeableData = Kind("jump");
    prop.Position.z = 125;
    test.block.Placeables.push_back(prop);
    test.BeginOnBlock();
    test.run->ActiveLevelBlockBehaviour->SpawnPlaceables(200, c.pickups, c.all);
    EXPECT_EQ(test.Objects(), c.placed);
  }
}

TEST(Placing, TheChanceOfAPickupIsRolledOnce) {
  Placing test({"150 coin*40 coin*40 coin*40"});
  for (auto& coin : test.block.Placeables) static_cast<PickupData&>(*coin).ChanceToSpawn = 50;
  std::sort(test.block.Placeables.begin(), test.block.Placeables.end(),
            [](auto& a, auto& b) { return a->Position.z < b->Position.z; });
  test.BeginOnBlock();
  test.FlyTo(125);
  EXPECT_NEAR(test.Objects()["Coin"], 60, 20);
}

TEST(Placing, RandomThingsComeByTheirWeights) {
  Placing test;
  auto& random = engine::NewAsset<RandomObjectData>();
  for (auto& [name, weight] : {std::pair("jump", 1.0f), {"duck", 3.0f}}) {
    auto& placement = engine::NewAsset<PlaceableProxyData>();
    placement.placeableData = Kind(name);
    random.ChancePlaceables.push_back({placement, weight});
  }
  for (int i = 0; i < 200; ++i) {
    auto& placement = *engine::Resources::Copy(random);
    placement.Position.z = float(i) * 0.4f;
    test.block.Placeables.push_back(placement);
  }
  test.BeginOnBlock();
  Counts objects = test.Objects();
  EXPECT_EQ(objects["Jump"] + objects["Duck"], 200);
  EXPECT_NEAR(objects["Duck"], 150, 25);
}

TEST(Placing, TheRoadChangesAtAPark) {
  struct {
    float size, changesAt;
    std::vector<float> parks;
    const char* road;
  } cases[] = {{30, 6, {20}, "20+7 27+11.75 38.75+11.75 "},
               // The road of the first reaches beyond the change of the second.
               {20, 3, {20, 40}, "20+4 24+11.75 35.75+11.75 47.5+11.75 59.25+11.75 "}};
  for (auto& c : cases) {
    Placing test;
    Prop& prop = Prefab<Prop>("houses");
    prop.RoadType = RoadTypes::Park;
    prop.ObstacleSize.z = c.size;
    prop.ToggleRoadTypeAt = c.changesAt;
    for (float z : c.parks) {
      auto& placement = engine::NewAsset<PropData>();
      placement.placeableData = Kind("houses");
      placement.Position.z = z;
      test.block.Placeables.push_back(placement);
    }
    test.BeginOnBlock();
    std::string road;
    for (RoadBehaviour* piece : test.run->ActiveLevelBlockBehaviour->Node().GetAllBelow<RoadBehaviour>(false)) {
      road += engine::Format("{0}+{1} ", piece->Node().Position().z,
                             piece->Node().LocalScale().z * RoadBehaviour::LaneLength);
    }
    EXPECT_EQ(road, c.road);
  }
}

TEST(Placing, PowersClearWhatTheyMay) {
  MarkerRun test;
  struct {
    const char* name;
    std::initializer_list<ClearType> cleared, stays;
  } cases[] = {
      {"jump", {ClearType::Shield, ClearType::SaveMe, ClearType::FireBall, ClearType::SnowballHit}, {ClearType::Hit}},
      {"coin", {ClearType::Shield}, {ClearType::Hit, ClearType::RaccoonSmash, ClearType::RaccoonPushback}},
      {"portal", {}, {ClearType::Shield, ClearType::SaveMe, ClearType::JetbikeBlast, ClearType::RaccoonSmash}},
  };
  for (auto& c : cases) {
    auto& object = Prefab<CollidableObject>(c.name);
    for (ClearType type : c.cleared) EXPECT_TRUE(object.CanClear(type)) << c.name << " " << engine::NameOf(type);
    for (ClearType type : c.stays) EXPECT_FALSE(object.CanClear(type)) << c.name << " " << engine::NameOf(type);
  }
}

TEST(Placing, CoinsFlyToTheMagnetAndCountDouble) {
  struct {
    bool magnet, doubled;
    int gold;
  } cases[] = {{false, false, 0}, {true, false, 20}, {true, true, 40}};
  for (auto& c : cases) {
    Placing test({"40 coin*10 . coin*10"});
    test.BeginOnBlock();
    test.run->pickUpsController->MagnetInProgress = c.magnet;
    test.run->pickUpsController->DoubleCoinsOn = c.doubled;
    test.FlyTo(80);
    EXPECT_EQ(test.run->runnerStateData->GoldBarsCollected, c.gold);
  }
}

// --- things that move by themselves ---

class RushingGroup : public ObstacleGroup {
 public:
  void OnPhysicsUpdate(Vec3, float, float) override { Node().SetPosition(Node().Position() - Vec3(0, 0, 2)); }
};
CLASS(RushingGroup);

TEST(FastGroups, AreHeldAtTheHeroForHisCollision) {
  struct {
    float start;
    bool hitFromTheSide;
    float during, after;
  } cases[] = {{9.95f, false, 10, 7.95f}, {9.95f, true, 10, 10}, {9.8f, false, 7.8f, 7.8f}, {20, false, 18, 18}};
  for (auto& c : cases) {
    MarkerRun test;
    test.Begin();
    auto& group = engine::NewObject("Group").Add<RushingGroup>();
    auto& solid = engine::NewObject("Solid", &group.Node()).Add<CollidableObject>();
    group.CollidableObjects = {solid};
    group.Node().SetPosition({0, 0, c.start});
    RunnerPhysicsController& physics = *test.run->runnerPhysicsController;
    physics.TrackPhysicsUpdate(group);
    physics.OnPhysicsPreUpdatePlaceables(10, {0, 0, 10}, 1 / 60.0f);
    EXPECT_FLOAT_EQ(solid.Node().Position().z, c.during) << c.start;
    if (c.hitFromTheSide) physics.RemovePostUpdatePlacable(solid);
    physics.OnPhysicsPostUpdatePlaceables();
    EXPECT_FLOAT_EQ(solid.Node().Position().z, c.after) << c.start;
  }
}

TEST(Pools, GrowHandOutAgainAndTakeBackOnce) {
  MarkerRun test;
  test.Begin();
  PrefabPoolManager& pools = *test.run->prefabPoolManager;
  auto& prefab = engine::NewObject("Thing").Add<PoolPrefabBase>();
  prefab.PoolCount = 2;
  PoolPrefabBase &first = pools.Spawn(prefab), &second = pools.Spawn(prefab);
  EXPECT_EQ(test.Errors(), "");
  EXPECT_TRUE(first.Node().Active() && second.Node().Active());
  pools.Spawn(prefab);
  EXPECT_NE(test.Errors().find("Pool too small: Thing"), std::string::npos);
  pools.Despawn(first);
  pools.Despawn(first);
  EXPECT_FALSE(first.Node().Active());
  EXPECT_EQ(&pools.Spawn(prefab), &first);
  EXPECT_NE(&pools.Spawn(prefab), &first) << "it was given back once";
  pools.Despawn(first);
  pools.ReSetPool(first);
  EXPECT_NE(&pools.Spawn(prefab), &first) << "it was taken out for good";
}

}  // namespace
}  // namespace game

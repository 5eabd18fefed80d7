// The waves that run ahead of the hero and clear the road.
#include <gtest/gtest.h>

#include "runner/core/game_time.h"
#include "runner/core/streaming/universe_data.h"
#include "runner/effects/performance_manager.h"
#include "runner/effects/projectile_controller.h"
#include "runner/laid_run.h"

namespace game {
namespace {

using engine::Vec3;

struct Waves : HeroRun {
  Waves() : projectiles(*run->projectileController) { hero->GodMode = true; }
  // Those under way.
  std::vector<BlastProjectile*> Flying() {
    auto all = projectiles.Node().GetAllBelow<BlastProjectile>();
    std::erase_if(all, [](auto* wave) { return !wave->Node().ActiveSelf(); });
    return all;
  }
  float Ahead() { return Flying().at(0)->Node().Position().z - hero->WorldSpacePosition.z; }
  void Fire(ClearType type, float distance = 40, float tillEnd = 1000) {
    projectiles.FireProjectile(type, hero->WorldSpacePosition, hero->WorldSpacePosition.z + tillEnd, distance);
  }
  ProjectileController& projectiles;
};

TEST(Waves, BreakWhatTheyReachBeforeTheHeroIsThere) {
  Waves test;
  auto& near = test.Put(0, 8, {1, 1, 1});
  auto& far = test.Put(2, 20, {1, 1, 1});
  near.CollidableType = far.CollidableType = CollidableTypes::NonClimb;
  test.run->ClearObstaclesWithShield();
  for (auto* obstacle : {&near, &far}) {
    EXPECT_FALSE(obstacle->Cleared);
    const float place = obstacle->Node().Position().z;
    float wave = 0;
    for (int i = 0; i < 90 && !obstacle->Cleared; ++i) {
      test.Frames();
      wave = test.Flying().at(0)->Node().Position().z;
    }
    EXPECT_TRUE(obstacle->Cleared);
    EXPECT_NEAR(wave, place, 1.5f);
    EXPECT_LT(test.hero->WorldSpacePosition.z, place - 1);
  }
  test.Frames(120);
  EXPECT_TRUE(test.Flying().empty());
  EXPECT_EQ(test.Errors(), "");
}

TEST(Waves, TakeAWayUpAsAWholeAlsoAtLowQualityWhereItsEndIsPlacedLate) {
  LaidRun test;
  Main::Instance().performanceManager->SetDeviceQuality(Quality::Low);
  auto& before = engine::NewAsset<LevelBlockData>();
  before.Length = 48;
  before.PlayerSpeed = 24;
  test.Lay(before, *engine::Resources::Load<LevelBlockData>("track/blocks/common/ruler"), 24);
  while (test.hero->WorldSpacePosition.z < 31) test.Frames();
  test.run->ClearObstaclesOnSaveMe();  // it ends on the ramp, which begins at 71, before decks up to 104
  while (test.hero->WorldSpacePosition.z < 66) test.Frames();
  for (auto* list : {&test.run->NearObstacles, &test.run->LowFarAwayObjects})
    for (auto& object : *list) EXPECT_NE(object->Name(), "Deck");
  EXPECT_EQ(test.Errors(), "");
}

TEST(Waves, EndWithTheLevelBlockWhenTheyWouldGoLittleFurther) {
  const struct {
    ClearType type;
    float distance, tillEnd, lasts;  // as long as the hero runs so far
  } cases[] = {{ClearType::Shield, 12, 50, 12},
               {ClearType::Shield, 12, 10, 10},
               {ClearType::Shield, 18, 10, 18},
               {ClearType::Shockwave, 12, 10, 12}};
  Waves test;
  const auto& authored = *engine::Resources::Load<ProjectilesConfiguration>("characters/waves");
  ProjectilesConfiguration steady;  // no faster than he
  for (auto slot : {&ProjectilesConfiguration::ShockwaveBlast, &ProjectilesConfiguration::SuperjumpShockwaveBlast,
                    &ProjectilesConfiguration::Superjump, &ProjectilesConfiguration::SaveMeBlast,
                    &ProjectilesConfiguration::ShieldBlast, &ProjectilesConfiguration::SuperpowerBlast}) {
    steady.*slot = authored.*slot;
    (steady.*slot).Speed = 0;
  }
  test.projectiles.Init(*test.run, steady);
  for (auto& c : cases) {
    SCOPED_TRACE(c.distance);
    const float from = test.hero->WorldSpacePosition.z;
    test.Fire(c.type, c.distance, c.tillEnd);
    float last = 0;
    while (!test.Flying().empty()) {
      last = test.Flying()[0]->Node().Position().z;
      test.Frames();
    }
    EXPECT_NEAR(last, from + c.distance, 0.01f);
    EXPECT_NEAR(test.hero->WorldSpacePosition.z, from + c.lasts, 1);
  }
}

TEST(Waves, OfOneKindFlyTogether) {
  Waves test;
  const size_t before = test.projectiles.Node().Children().size();
  for (int i = 0; i < 3; ++i) {
    test.Fire(ClearType::Shield);
    test.Frames(10);
  }
  EXPECT_EQ(test.Flying().size(), 3u);
  test.Frames(200);
  EXPECT_EQ(test.projectiles.Node().Children().size(), before);
}

TEST(Waves, TellTheirOwnCallerWhenTheyAreThere) {
  Waves test;
  std::string done;
  auto fire = [&](const char* name) {
    test.projectiles.FireProjectile(ClearType::Shield, test.hero->WorldSpacePosition, 1000, 20, {}, -1,
                                    {test.run.Get(), [&, name] { done += name; }});
  };
  fire("a");
  test.Frames(10);
  test.Fire(ClearType::Shield, 20);  // nobody waits for this one
  test.Frames(10);
  fire("b");
  EXPECT_EQ(done, "");
  test.Frames(120);
  EXPECT_EQ(done, "ab");
  test.Fire(ClearType::Shield, 20);
  test.Frames(120);
  fire("c");
  test.projectiles.StopAndClearProjectiles();
  test.Frames(120);
  EXPECT_EQ(done, "ab");
}

TEST(Waves, KeepTheirPlaceInTheRun) {
  Waves test;
  test.Fire(ClearType::SaveMe);
  test.Frames(20);
  const float ahead = test.Ahead();
  EXPECT_GT(ahead, 1);
  test.run->OffsetTo000();
  EXPECT_NEAR(test.Ahead(), ahead, 0.01f);
  test.run->Pause();
  test.Frames(100);
  EXPECT_NEAR(test.Ahead(), ahead, 0.5f);
  test.run->Resume(1);
  test.run->TriggerPortal(test.run->universeData->AllWorlds[1].Get(), PortalConfigType::Default, true);
  test.Frames();
  EXPECT_TRUE(test.Flying().empty()) << "the road it was on is gone";
  test.Frames(200);
  test.Fire(ClearType::SaveMe);
  test.Frames(5);
  EXPECT_EQ(test.Flying().size(), 1u);
  EXPECT_EQ(test.Errors(), "");
}

}  // namespace
}  // namespace game

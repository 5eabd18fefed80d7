// Raccoons on the track: what they do when the hero comes, and what he gets for beating them.
#include <gtest/gtest.h>

#include "animation/animation_state_machine.h"
#include "engine/drawing/material.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/drawing/particle_system.h"
#include "runner/character/add_ons/add_on_controller.h"
#include "runner/core/runner_events.h"
#include "runner/core/runner_state_data.h"
#include "runner/raccoon_run.h"
#include "runner/track/pickups/coin.h"
#include "runner/track/raccoons/big_raccoon_obstacle.h"
#include "runner/track/raccoons/raccoon_character_controller.h"
#include "runner/track/raccoons/runner_raccoon_obstacle.h"

namespace game {
namespace {

TEST(Raccoons, OneIsBeatenByRunningIntoIt) {
  RaccoonRun test;
  RaccoonObstacle& raccoon = test.Put("raccoon", 20);
  int told = 0;
  RunnerEvents::Instance().OnRaccoonHit.Add({&raccoon, [&](ClearType type) { told += type == ClearType::Hit; }});
  const int health = test.Health();
  EXPECT_LT(test.Until([&] { return raccoon.Cleared; }), 2);
  EXPECT_EQ(told, 1);
  EXPECT_EQ(test.Data().RaccoonsHit, 1);
  EXPECT_EQ(test.Data().RaccoonTypesHitCount[RaccoonType::Basic], 1);
  EXPECT_EQ(test.Data().RaccoonTypesImprCount[RaccoonType::Basic], 1);
  EXPECT_LT(test.Until([&] { return !raccoon.Node().Active(); }), 1.2f) << "back in its pool";
  EXPECT_EQ(test.Health(), health);
  EXPECT_FALSE(test.hero->GameOver);
}

TEST(Raccoons, EachFlightBeginsAfterTheSameMomentAndKeepsAheadOfTheHero) {
  RaccoonRun test;
  for (int speed : {24, 24, 24, 12, 0}) {
    SCOPED_TRACE(speed);
    RaccoonObstacle& obstacle = test.Put("raccoon", 80, 1.25f);
    RaccoonCharacterController& figure = *obstacle.raccoon;
    auto flown = [&] { return figure.RootJoint->Position().z - figure.Node().Position().z; };
    auto state = [&] { return figure.raccoonAnimationController->animationStateMachine->Layers[0].CurrentState->Name; };
    EXPECT_NEAR(flown(), 0, 0.001f) << "back from its last flight";
    figure.PlayDefeat(false, speed);
    EXPECT_NEAR(test.Until([&] { return state() == "Fly"; }), speed == 24 ? 0.1f : 0.2f, 0.02f);
    const float seconds = test.Until([&] { return !obstacle.Node().Active(); });
    EXPECT_LT(seconds, 1.2f);
    EXPECT_GT(flown(), float(speed) * seconds);
  }
}

TEST(Raccoons, WhoIsBeatenNeverFliesBetweenTheHeroAndTheCamera) {
  RaccoonRun test;
  RaccoonObstacle& raccoon = test.Put("raccoon", 20);
  test.Until([&] { return raccoon.Cleared; });
  const float hero = test.hero->WorldSpacePosition.z;
  engine::SceneObject& place = raccoon.Node();
  place.SetPosition({0, 0, hero - 3});  // as if he had dashed through it
  raccoon.OnUpdate(0, *test.hero);
  EXPECT_GT(raccoon.raccoon->RootJoint->Position().z, hero + 1);
  EXPECT_EQ(place.Position().z, hero - 3) << "only the figure moves";
  test.Until([&] { return !place.Active(); });
  test.Put("raccoon", 40);
  EXPECT_NEAR(raccoon.raccoon->RootJoint->Position().z, place.Position().z, 0.5f) << "back in its place";
}

TEST(Raccoons, ToughOnesArePushedBackUntilTheLastBlow) {
  RaccoonRun test;
  RaccoonObstacle& raccoon = test.Put("raccoon", 20);
  raccoon.Hp = 3;
  for (int left : {2, 1}) {
    test.Until([&] { return raccoon.Hp == left; });
    const float z = raccoon.Node().Position().z;
    raccoon.HandleClear(ClearType::Shield, engine::Vec3(0));
    EXPECT_EQ(raccoon.Hp, left) << "one blow at a time";
    test.Frames(20);
    EXPECT_NEAR(raccoon.Node().Position().z - z, 14, 0.01f);
    EXPECT_EQ(test.Data().RaccoonsHit, 0);
  }
  test.Until([&] { return raccoon.Cleared; });
  EXPECT_EQ(test.Data().RaccoonsHit, 1);
}

TEST(Raccoons, WhatComesFromThePoolIsNew) {
  RaccoonRun test;
  RaccoonObstacle& raccoon = test.Put("raccoon", 20);
  raccoon.Hp = 3;
  test.Until([&] { return raccoon.Hp == 2; });
  test.run->RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(raccoon);  // while it slides
  test.Frames();
  ASSERT_FALSE(raccoon.Node().Active());
  RaccoonObstacle& again = test.Put("raccoon", 40);
  ASSERT_EQ(&again, &raccoon);
  EXPECT_EQ(again.Hp, 1);
  const float z = again.Node().Position().z;
  test.Frames(10);
  EXPECT_EQ(again.Node().Position().z, z);
}

TEST(Raccoons, PowersBeatThemButNotSpecialOnes) {
  RaccoonRun test;
  RaccoonObstacle &plain = test.Put("raccoon", 30), &special = test.Put("raccoon", 40);
  plain.Hp = 5;
  plain.HandleClear(ClearType::RaccoonPushback, engine::Vec3(0));
  EXPECT_TRUE(plain.Cleared) << "another raccoon beats it, whatever it has left";
  special.raccoonType = RaccoonType::Special;
  special.Atk = 1;
  Main::Instance().runnerAttributeMgr->m_hp = 3;
  test.hero->CurrentCrashMode = CrashMode::FallWater;  // of his last fall
  for (ClearType wave : {ClearType::Shield, ClearType::SaveMe, ClearType::SnowballHit})
    special.HandleClear(wave, engine::Vec3(0));
  EXPECT_EQ(test.Health(), 3) << "these protect him";
  special.HandleClear(ClearType::Shockwave, engine::Vec3(0));
  EXPECT_FALSE(special.Cleared);
  EXPECT_EQ(test.Health(), 2);
  EXPECT_EQ(test.hero->CurrentCrashMode, CrashMode::Normal);
  special.OnHandSwordHit(ClearType::Hit);
  EXPECT_TRUE(special.Cleared);
}

TEST(Raccoons, ThoseThatOskarStrikesSparkUntilTheyComeAgain) {
  RaccoonRun test;
  RaccoonCharacterController& figure = *test.Put("raccoon", 40).raccoon;
  for (int time = 0; time < 2; ++time) {
    figure.SpawnSuperpowerHitEffect(CharacterType::Oskar);
    test.Frames(10);
    engine::SceneObject& sparks = *figure.AnimatedJoint->FindBelow("Electrified");
    EXPECT_GT(sparks.Get<engine::ParticleSystem>()->ParticleCount(), 0u);
    figure.Reset();
    EXPECT_FALSE(sparks.Active());
  }
}

TEST(Raccoons, AnAddOnIsMadeOnceAndMovesToItsJoint) {
  RaccoonRun test;
  RaccoonCharacterController& figure = *test.Put("raccoon", 40).raccoon;
  engine::SceneObject& hat = engine::NewObject("AddOn");
  auto& addOn = hat.Add<AddOnController>();
  addOn.ShouldAttach = true;
  addOn.MeshRenderers = {&engine::NewObject("Hat", &engine::NewObject("Head", &hat)).Add<engine::MeshRenderer>()};
  addOn.MeshRenderers[0]->SetSharedMaterial(engine::Resources::Load<engine::Material>("materials/character"));

  figure.EquipAddOnAndAddToList(&hat);
  engine::SceneObject& worn = *figure.AnimatedJoint->FindBelow("Head")->FindBelow("Hat");
  figure.Reset();
  EXPECT_FALSE(worn.Get<engine::MeshRenderer>()->Enabled());
  figure.EquipAddOnAndAddToList(&hat);
  EXPECT_TRUE(worn.Get<engine::MeshRenderer>()->Enabled());
  EXPECT_EQ(figure.Node().GetAllBelow<AddOnController>().size(), 1u);
  EXPECT_EQ(test.Errors(), "");
}

TEST(Raccoons, FastStagesBringTheSecondLevel) {
  const struct {
    int speed, share;  // percent
    const char* thing = "raccoon";
  } cases[] = {{14, 0}, {15, 0}, {18, 40}, {24, 100}, {30, 100}};
  RaccoonRun test;
  for (auto& c : cases) {
    test.SetStageSpeed(c.speed);
    int second = 0;
    for (int i = 0; i < 200; ++i) {
      RaccoonObstacle& raccoon = test.Put(c.thing, 60);
      const int before = test.Data().RaccoonsHit;
      raccoon.HandleClear(ClearType::Shield, engine::Vec3(0));
      second += test.Data().RaccoonsHit - before == 2;  // that is its worth
      test.run->RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(raccoon);
      test.run->ProcessPlaceablesToDelete();
    }
    EXPECT_NEAR(second, c.share * 2, c.share % 100 ? 25 : 0) << c.speed;
  }
}

TEST(BigRaccoons, BowlDownTheLaneAndSmashWhatIsAroundThem) {
  RaccoonRun test;
  auto& big = test.Put<BigRaccoonObstacle>("big_raccoon", 20);
  big.Hp = 1;
  RaccoonObstacle &onItsWay = test.Put("raccoon", 35), &beside = test.Put("raccoon", 35, 1.25f),
                  &whereItLands = test.Put("raccoon", 48, 1.25f);
  const float z = big.Node().Position().z;
  test.Until([&] { return big.Cleared; });
  test.Frames(26);
  EXPECT_NEAR(big.Node().Position().z - z, 27, 0.01f);
  EXPECT_TRUE(onItsWay.Cleared);
  EXPECT_FALSE(beside.Cleared);
  EXPECT_FALSE(whereItLands.Cleared);
  test.Frames(20);
  EXPECT_TRUE(whereItLands.Cleared);
}

TEST(RunnerRaccoons, FleeChangeLanesAndLoseGold) {
  for (int runs : {1, 2}) {
    RaccoonRun test;
    test.SetStageSpeed(runs == 1 ? 14 : 24);  // of the second level they run twice
    auto& thief = test.Put<RunnerRaccoonObstacle>("runner_raccoon", 50);
    using State = RunnerRaccoonObstacle::State;
    test.Until([&] { return thief.RunnerRaccoonState == State::Running; });
    int changes = 0;
    float x = thief.Node().Position().x;
    test.Until([&] {
      const bool changed = std::abs(thief.Node().Position().x - x) > 1.2f;
      if (changed) {
        x = thief.Node().Position().x;
        ++changes;
      }
      return thief.RunnerRaccoonState == State::Idling;
    });
    EXPECT_EQ(changes, runs);
    EXPECT_GT(test.Ahead(thief), 2);
    int coins = 0;
    for (auto* list : {&test.run->NearObstacles, &test.run->LowFarAwayObjects})
      for (auto& object : *list) coins += dynamic_cast<Coin*>(object.Get()) != nullptr;
    EXPECT_GT(coins + test.Data().GoldBarsCollected, 3);
  }
}

}  // namespace
}  // namespace game

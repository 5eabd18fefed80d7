// What stands on a boss's blocks.
#include <gtest/gtest.h>

#include "animation/animation_state_machine.h"
#include "boss/boss_run.h"
#include "runner/boss/boss_drops.h"
#include "runner/boss/boss_obstacle.h"
#include "runner/core/runner_input_controller.h"
#include "runner/track/obstacles/collidable_projectile.h"
#include "runner/track/pickups/pick_ups_controller.h"

namespace game {
namespace {

struct Attacked : BossRun {
  Attacked() { Run(6); }  // the ship has settled
  template <class T>
  T& Put(const std::string& thing, float ahead) {
    return dynamic_cast<T&>(Place("boss/" + thing, ahead));
  }
  static float ShipSpeed() { return Player::Find("BossAnimator")->Get<AnimationStateMachine>()->Speed; }
};

TEST(BossAttacks, ARollerStartsFurtherAndMeetsTheHeroAtItsPlace) {
  Attacked game;
  game.Move(MoveActions::Left, 20);
  game.run->PlayerSpeedOnSpawningLevelBlock = 20;
  const float place = game.hero->WorldSpacePosition.z + 60;
  auto& roller = game.Put<BossObstacleMovingAndBossAnim>("roller", 60);
  EXPECT_NEAR(game.Ahead(roller), 75, 0.01f);
  EXPECT_FALSE(roller.IsShown());
  game.RunUntil(
      6, [&] { return game.hero->WorldSpacePosition.z >= place; }, &roller);
  EXPECT_TRUE(roller.IsShown());
  EXPECT_NEAR(roller.Node().Position().z, place, 0.2f);
}

TEST(BossAttacks, WhatHeThrowsShootsOrDragsHurts) {
  for (auto* thing : {"crate", "roller", "pins", "shot", "spit", "needle"}) {
    SCOPED_TRACE(thing);
    Attacked game;
    const PlaceableObject& attack = game.Place(std::string("boss/") + thing, 40);
    EXPECT_TRUE(game.RunUntil(
        6, [&] { return game.Data().BeHurtCnt > 0 || game.hero->GameOver; }, &attack));
  }
}

TEST(BossAttacks, AShieldTakesHisNeedle) {
  Attacked game;
  game.run->pickUpsController->StartShield(60);
  const PlaceableObject& needle = game.Place("boss/needle", 40);
  EXPECT_TRUE(game.RunUntil(
      6, [&] { return !game.run->pickUpsController->ShieldInProgress; }, &needle));
  game.Run(1, &needle);
  EXPECT_FALSE(game.hero->GameOver);
}

TEST(BossAttacks, PinsShowTheirMarkAndThenRise) {
  using State = BossObstacle::State;
  Attacked game;
  game.Move(MoveActions::Left, 20);
  auto& pins = game.Put<BossObstacle>("pins", 30);
  for (auto [ahead, state] :
       {std::pair{21.0f, State::Hidden}, {19.0f, State::TargetVisible}, {4.0f, State::ObstacleActive}}) {
    game.RunUntil(
        3, [&, ahead = ahead] { return game.Ahead(pins) <= ahead; }, &pins);
    EXPECT_EQ(pins.CurrentState, state) << ahead;
  }
  game.fight.DamageBoss(60, "");
  game.Frames(2);
  auto& again = game.Put<BossObstacle>("pins", 3);
  game.Frames(2);
  EXPECT_FALSE(again.Node().FindBelow("ObstacleGO")->ActiveSelf()) << "from the pool, and the boss is beaten";
}

TEST(BossAttacks, AShotOverTenUnitsAtTwentyArrivesAfterHalfASecond) {
  Attacked game;
  const engine::Vec3 from(1.25f, 0, game.hero->WorldSpacePosition.z + 40);
  FireAtHero(*game.run, *engine::Resources::Load<PlaceableData>("track/things/boss/burr"), from, 10, 20, 1);
  const engine::SceneObject& shot = game.run->LowFarAwayObjects.back()->Node();
  game.Frames(15);
  EXPECT_NEAR(shot.Position().z, from.z - 5, 0.01f);
  game.Frames(15);
  EXPECT_NEAR(shot.Position().z, from.z - 10, 0.01f);
}

TEST(SwipeObstacle, TheRightSwipeHurtsTheBossAndAnythingElseTheHero) {
  Attacked game;
  float health = 60;
  // The same pooled obstacle serves all of them.
  for (std::string swipe : {"up", "", "left"}) {
    SCOPED_TRACE(swipe);
    auto& roller = game.Put<BossObstacleQTE>("swipe_up", 30);
    ASSERT_TRUE(game.RunUntil(
        4, [&] { return game.Sees("QTEATTACKCtrl"); }, &roller));
    EXPECT_FLOAT_EQ(game.ShipSpeed(), 0.1f);
    game.Run(1.3f, &roller);
    if (!swipe.empty()) game.player.Swipe(swipe);
    EXPECT_EQ(game.hero->GameOver, swipe == "left");
    game.Run(0.6f, &roller);
    EXPECT_FALSE(game.Sees("QTEATTACKCtrl"));
    EXPECT_EQ(game.ShipSpeed(), 1);
    EXPECT_EQ(game.hero->GameOver, swipe != "up");
    if (swipe == "up") {
      health -= 10;
    } else {
      ASSERT_TRUE(game.RunUntil(
          4, [] { return Player::State() == "SaveMe"; }, &roller));
      game.States().FireAction(GameAction::SaveMe, ObtainmentType::Free);
    }
    game.Run(3, &roller);
    EXPECT_FALSE(game.hero->GameOver);
    EXPECT_TRUE(game.run->runnerInputController->CanReciveSwipe);
    EXPECT_EQ(game.fight.GetBossHp(), health);
  }
}

TEST(SwipeObstacle, WaitsThroughAPauseAndGoesWithTheBoss) {
  Attacked game;
  auto& roller = game.Put<BossObstacleQTE>("swipe_left", 30);
  ASSERT_TRUE(game.RunUntil(
      4, [&] { return roller.Waits(); }, &roller));
  game.run->Pause();
  game.Frames(120);
  game.run->Resume(1);
  EXPECT_TRUE(roller.Waits());
  game.fight.DamageBoss(60, "KunaiProjectile");
  game.Frames(2);
  EXPECT_FALSE(game.Sees("QTEATTACKCtrl"));
  EXPECT_EQ(game.ShipSpeed(), 1);
  EXPECT_TRUE(game.RunUntilWon());
  EXPECT_FALSE(game.hero->GameOver);
}

}  // namespace
}  // namespace game

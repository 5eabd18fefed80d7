// The hero's weapons against real bosses.
#include <gtest/gtest.h>

#include "boss/boss_run.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/track/pickups/pick_ups_controller.h"

namespace game {
namespace {

void ExpectHeRunsOn(BossRun& game) {
  const float z = game.hero->WorldSpacePosition.z;
  game.Run(1);
  game.player.Swipe("left");
  EXPECT_GT(game.hero->WorldSpacePosition.z, z + 10);
  EXPECT_EQ(game.hero->CurrentLane, 0);
}

TEST(BossFight, EachWeaponTakesItsShare) {
  for (auto [weapon, damage] :
       {std::pair{"kunai", 3.0f}, {"kunai_special", 5.0f}, {"fire_ball", 8.0f}, {"sword", 12.0f}}) {
    SCOPED_TRACE(weapon);
    BossRun game;
    game.Run(3);
    game.Run(5, &game.Place(weapon, 5));
    EXPECT_EQ(game.fight.GetBossHp(), 60 - damage);
    EXPECT_TRUE(game.hero->CanMove && game.fight.CanMove);
  }
}

// Sword and fireball hold the hero themselves, and let him go while the final sequence already runs.
TEST(BossFight, AnyWeaponMayStrikeTheLastBlow) {
  for (bool windows : {true, false}) {
    for (auto* weapon : {"kunai", "fire_ball", "sword"}) {
      SCOPED_TRACE(testing::Message() << weapon << (windows ? "" : ", no windows"));
      BossRun game;
      if (!windows) game.boss.Qtedatas.clear();
      game.fight.DamageBoss(59, "");
      game.Run(3);
      ASSERT_TRUE(game.RunUntil(
          4, [&] { return game.fight.IsBossDead(); }, &game.Place(weapon, 5)));
      EXPECT_EQ(game.RunUntil(1.5f, [&] { return game.Sees("BossFightQTESlice"); }), windows);
      EXPECT_TRUE(game.hero->BossQTETime);
      EXPECT_TRUE(Main::Instance().cameraFollowPlayer->IsCameraInAnimation());
      ASSERT_TRUE(game.RunUntilWon());
      ExpectHeRunsOn(game);
      EXPECT_EQ(game.Data().killBossCnt, 1);
    }
  }
}

TEST(BossFight, HisGuardDoesNotStrikeFromAfarWhenTheRoadIsCleared) {
  for (bool bySword : {true, false}) {
    SCOPED_TRACE(bySword);
    BossRun game;
    game.Run(1);
    game.Place("special_raccoon", 12);
    if (bySword)
      game.Place("sword", 3);
    else
      game.fight.DamageBoss(60, "");
    game.Frames(30);
    EXPECT_EQ(game.Data().BeHurtCnt, 0);
    EXPECT_FALSE(game.hero->GameOver);
  }
}

TEST(BossFight, APinInFlightMayBeatHimWhileTheHeroWieldsAnotherWeapon) {
  for (auto* weapon : {"fire_ball", "sword"}) {
    for (int frames : {0, 30}) {
      SCOPED_TRACE(testing::Message() << weapon << " " << frames);
      BossRun game;
      game.Run(3);
      ASSERT_TRUE(game.RunUntil(
          1, [&] { return Main::Instance().cameraFollowPlayer->IsCameraInAnimation() || !game.hero->CanMove; },
          &game.Place(weapon, 5)));
      game.Frames(frames);
      game.fight.DamageBoss(60, "KunaiProjectile");
      ASSERT_TRUE(game.RunUntilWon());
      ExpectHeRunsOn(game);
      EXPECT_FALSE(game.hero->inSpecialAttack);
    }
  }
}

// In the frame of the last blow, a jump's clip would take the place of the one that ends the fight.
TEST(BossFight, NoSwipeDisturbsTheSwordWhenAnotherWeaponEndsMeanwhile) {
  for (BoostType weapon : {BoostType::Kunai, BoostType::FireBall}) {
    SCOPED_TRACE(engine::NameOf(weapon));
    BossRun game;
    game.Run(3);
    for (BoostType taken : {weapon, BoostType::Sword}) {
      game.run->pickUpsController->PickupBoost(taken);
      game.Run(0.1f);
    }
    game.Run(0.3f);
    game.player.Swipe("up");
    EXPECT_TRUE(game.hero->inSpecialAttack);
    EXPECT_FALSE(game.hero->AnimateJump);
  }
}

TEST(BossFight, AWeaponThatIsTakenTooLateDoesNothing) {
  for (bool windows : {true, false}) {
    for (auto* weapon : {"kunai", "fire_ball", "sword"}) {
      SCOPED_TRACE(testing::Message() << weapon << (windows ? "" : ", no windows"));
      BossRun game;
      if (!windows) game.boss.Qtedatas.clear();
      game.Run(4);
      game.fight.DamageBoss(60, "KunaiProjectile");
      game.Frames();
      ASSERT_TRUE(game.RunUntil(
          15, [&] { return !game.fight.isBossShow() && !game.hero->BossQTETime; }, &game.Place(weapon, 2)));
      const float z = game.hero->WorldSpacePosition.z;
      game.Run(1);
      EXPECT_GT(game.hero->WorldSpacePosition.z, z + 10);
    }
  }
}

TEST(BossFight, WhoCollectsTheWeaponsBeatsEachBoss) {
  for (auto [name, most] : {std::pair{"Scorch", 45}, {"Snip", 60}, {"King", 70}}) {
    SCOPED_TRACE(name);
    BossRun game(name);
    int frames = 0;
    for (; game.fight.isBossShow() && frames < 60 * 90; ++frames) {
      if (Player::State() == "SaveMe") game.States().FireAction(GameAction::SaveMe, ObtainmentType::Free);
      LetBotPlay();
      game.Frames();
      ASSERT_NE(Player::State(), "GameOver");
    }
    EXPECT_EQ(game.Data().killBossCnt, 1);
    EXPECT_GE(frames / 60, 30);
    EXPECT_LE(frames / 60, most);
    EXPECT_EQ(game.Errors(), "");
  }
}

}  // namespace
}  // namespace game

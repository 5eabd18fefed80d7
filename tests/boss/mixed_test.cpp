// A boss comes or falls while something else is under way: afterwards the hero runs as ever.
#include <gtest/gtest.h>

#include "boss/boss_run.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_input_controller.h"

namespace game {
namespace {

ENUM(Doing, Jump, Snowball, Storm, Superpower, Crash, Pause)

struct MixedRun : BossRun {
  void Begin(Doing doing) {
    switch (doing) {
      case Doing::Jump:
        return hero->QueueMoveAction(MoveActions::Up, true);
      case Doing::Snowball:
        return hero->StartSnowball(4);
      case Doing::Storm:
        return run->ClearWithPower(2);
      case Doing::Superpower:
        return run->StartSuperpower();
      case Doing::Crash:
        hero->MakeCharacterCrash(false);
        RunUntil(5, [] { return Player::State() == "SaveMe"; });
        States().FireAction(GameAction::SaveMe, ObtainmentType::Free);
        return;
      case Doing::Pause:
        player.Press(engine::Key::Escape);
        States().FireAction(GameAction::Yes);
    }
  }
  void ExpectHimToRunAsEver() {
    const float z = hero->WorldSpacePosition.z;
    Run(1);
    EXPECT_GT(hero->WorldSpacePosition.z, z + 8);
    EXPECT_TRUE(run->runnerInputController->IsInputEnabled());
    EXPECT_FALSE(Main::Instance().cameraFollowPlayer->IsCameraInAnimation());
    const int lane = hero->CurrentLane;
    player.Swipe(lane == 0 ? "right" : "left");
    Run(0.3f);
    EXPECT_NE(hero->CurrentLane, lane);
    EXPECT_EQ(Errors(), "");
  }
};

TEST(BossFight, BeginsWhateverTheHeroIsDoing) {
  for (Doing doing : {Doing::Jump, Doing::Snowball, Doing::Storm, Doing::Superpower, Doing::Crash}) {
    for (float seconds : {0.0f, 0.5f}) {
      SCOPED_TRACE(testing::Message() << engine::NameOf(doing) << " for " << seconds);
      MixedRun game;
      game.fight.EndRun();
      game.Run(2);
      game.Begin(doing);
      game.Run(seconds);
      game.run->worldStreamingController->GetCurrentStage()->bossData = game.boss;
      Player::MeetBoss();
      game.Run(8);
      EXPECT_NEAR(game.Ahead(game.Ship()), 10, 2);
      game.ExpectHimToRunAsEver();
    }
  }
}

TEST(BossFight, EndsWhateverTheHeroIsDoing) {
  for (bool windows : {true, false}) {
    for (Doing doing : {Doing::Jump, Doing::Storm, Doing::Crash, Doing::Pause}) {
      SCOPED_TRACE(testing::Message() << engine::NameOf(doing) << (windows ? "" : ", no windows"));
      MixedRun game;
      if (!windows) game.boss.Qtedatas.clear();
      game.Run(3);
      game.Begin(doing);
      game.Run(0.2f);
      game.fight.DamageBoss(60, "KunaiProjectile");
      ASSERT_TRUE(game.RunUntilWon());
      game.ExpectHimToRunAsEver();
    }
  }
}

}  // namespace
}  // namespace game

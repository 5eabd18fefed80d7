// Newer tables may name a chest that is no item, and leave a mission without a reward or its talk.
#include <gtest/gtest.h>

#include "data/config/run_tables.h"
#include "progression/progression_game.h"
#include "progression/rewards/reward_chances.h"

namespace game {
namespace {

TEST(Rewards, AChestThatIsNoItemHasItsChancesToo) {
  ProgressionGame game;
  LevelDifficultDataMgr::List()[0].Mountreward = {1001};
  EXPECT_NE(RewardChances().find(">针线盒</color>\n"), std::string::npos);
}

TEST(Rewards, AChestDoesNotWaitForATalkThatIsMissing) {
  ProgressionGame game;
  MainMission& mission = *MainMissionMgr::Find(1);
  mission.item = 940001;
  mission.num = 1;
  mission.NxtDialog = 999;
  ProgressionGame::Missions().DebugSaveRunnerProgress();
  game.States().ChangeState(GameStates::MainMissionState);
  game.Frames(10);
  game.States().FireAction(GameAction::GetMissionReward);
  for (int press = 0; press < 6 && Player::State() != "Home"; ++press) {
    game.Frames(240);
    game.States().OnBackPress();
  }
  EXPECT_TRUE(game.WaitFor("Home"));
  EXPECT_EQ(game.Errors(), "");
}

TEST(Rewards, AMissionWithoutOneIsClaimedLikeAnyOther) {
  ProgressionGame game;
  MainMission& mission = *MainMissionMgr::Find(1);
  mission.item = mission.num = 0;
  mission.ThxDialog = mission.NxtDialog = 999;
  ProgressionGame::Missions().DebugSaveRunnerProgress();
  game.States().ChangeState(GameStates::MainMissionState);
  game.Frames(10);
  game.States().FireAction(GameAction::GetMissionReward);
  game.Frames(30);
  game.States().FireAction(GameAction::NextReward);
  game.Frames(30);
  EXPECT_EQ(ProgressionGame::Missions().IsHaveReward(), 0);
  game.States().FireAction(GameAction::Close);
  EXPECT_TRUE(game.WaitFor("Home"));
  EXPECT_EQ(game.Errors(), "");
}

}  // namespace
}  // namespace game

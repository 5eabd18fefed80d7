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

TEST(Rewards, ChancesLeaveOutWhatHeOwns) {
  ProgressionGame game;
  const std::string line = "勾玉 85% · 装扮 15%\n勾玉 100%\n";
  EXPECT_NE(RewardChances().find(line), std::string::npos);
  for (int skin : {800031, 800022, 800032}) Main::Instance().rzItemMgr->AddItems(skin, 1, GameItemChangedReason::None);
  EXPECT_EQ(RewardChances().find(line), std::string::npos);
  EXPECT_NE(RewardChances().find("高级宝箱</color>\n金纽扣 100%\n勾玉 100%\n\n"), std::string::npos);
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

#include "data/config/run_tables.h"
#include "data/config/tables.h"
#include "engine/text/json.h"
#include "progression/levels/game_level_manager.h"
#include "progression/levels/level_widgets.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state_data.h"
#include "shell/states/ui_controller.h"
#include "shops/popup_game.h"

namespace game {
namespace {

class Levels : public PopupGame {
 protected:
  GameLevelManager& levels = *Main::Instance().gameLevelManager;

  void Win(int id) {
    levels.SetCurrLevelInfo(*levels.GetLevelInfo(id));
    levels.IsVectory = true;
    levels.AddDefaultStar();
  }
  void WinFirstWorld() {
    for (int id = 1; id <= 5; ++id) {
      Win(id);
      for (int goal : {1, 2}) levels.AddStars(*levels.GetLevelInfo(id), goal);
    }
  }
};

TEST_F(Levels, AStarNeedsAVictoryAndItsGoal) {
  const struct {
    int level;
    LevelMissonType type;
    int value;
    float bossTime;
    bool won;
    int stars;
  } cases[] = {{2, LevelMissonType::KillMonster, 3, 0, true, 1},
               {2, LevelMissonType::KillMonster, 99, 0, false, 1},
               {2, LevelMissonType::KillMonster, 99, 0, true, 2},
               {5, LevelMissonType::LimitTimeKillBoss, 0, 90, true, 1},
               {5, LevelMissonType::LimitTimeKillBoss, 0, 9, true, 2}};
  for (const auto& c : cases) {
    Win(c.level);
    levels.IsVectory = c.won;
    levels.BeatBossTime = c.bossTime;
    levels.DetectionMission(c.type, c.value);
    EXPECT_EQ(levels.GetCurrLevelStars(), c.stars) << c.level << " " << c.value << " " << c.bossTime;
  }
  GameLevelMissionData unhurt;
  unhurt.taskType = LevelMissonType::LimitBeBurt;
  unhurt.taskTarget = 3;
  EXPECT_TRUE(levels.IsGoalMet(unhurt, 2));
  EXPECT_FALSE(levels.IsGoalMet(unhurt, 3));
}

TEST_F(Levels, AWorldOpensWithTheLastLevelBeforeIt) {
  EXPECT_TRUE(levels.GetLevelInfo(6)->IsLocked);
  WinFirstWorld();
  EXPECT_FALSE(levels.GetLevelInfo(6)->IsLocked);
  EXPECT_TRUE(levels.GetLevelInfo(7)->IsLocked);
  EXPECT_EQ(levels.GetFoldWorld(), 1);
}

TEST_F(Levels, ALevelThatAnUpdateHasMovedOpensTheNextOneThere) {
  levels.GetLevelInfo(1)->WorldId = 3;
  levels.Init();
  Win(1);
  EXPECT_FALSE(levels.GetLevelInfo(2)->IsLocked);
}

TEST_F(Levels, WhatNewerTablesHaveWithdrawnLocksNothing) {
  auto& first = GameWorldDataMgr::Find(1)->worldLevel;
  first.erase(first.begin());
  levels.Init();
  EXPECT_FALSE(levels.GetLevelInfo(2)->IsLocked);
  EXPECT_EQ(levels.GetCurGameLevelData()->Id, 2);

  WinFirstWorld();
  std::erase(GameWorldDataMgr::m_ins->List_Datas, GameWorldDataMgr::Find(2));
  GameWorldDataMgr::m_ins->Dic_Datas.erase(2);
  levels.Init();
  EXPECT_FALSE(levels.GetWorldInfo(3)->IsLocked);
}

TEST_F(Levels, AGiftBoxIsClaimedOnceAndOnlyWithItsItems) {
  player.Open("GameLevel", {});
  player.Tap("GameLevel/Level_0_1/btn_Go");
  player.Tap("GameLevel/GiftBox");
  EXPECT_EQ(Player::State(), "GameLevel");
  EXPECT_EQ(States().LastAction, GameAction::OnLimitWorldReward);

  WinFirstWorld();
  const int gold = Count(2);
  player.Tap("GameLevel/Box1");
  ASSERT_TRUE(WaitForState("AlertCommonReward"));
  player.Open("GameLevel", {});
  levels.OpenBox(1, 0, false);
  EXPECT_EQ(Count(2), gold + 300);
  EXPECT_EQ(levels.GetWorldReciveIndex(1), 1);

  levels.OpenBox(1, 2, false);  // one of three to choose
  Frames();
  player.Fire("Cancel", {});
  EXPECT_FALSE(levels.IsBoxClaimed(1, 2));
  levels.OpenBox(1, 2, false);
  Wait(0.5);
  player.Tap("AlertSelectReward/m_ListRoot/m_Item");
  player.Fire("Confirm", {});
  EXPECT_TRUE(levels.IsBoxClaimed(1, 2));
}

TEST_F(Levels, AGoalShowsNoMoreThanEnoughAndALimitWhatIsUsedOfIt) {
  Win(5);
  Main::Instance().runnerManager->runnerStateData->GoldBarsCollected = 999;
  levels.BeatBossTime = 6.2f;
  const auto target = [&](size_t goal) {
    return std::to_string(GameLevelMissionDataMgr::Find(levels.currData->GoalType[goal])->taskTarget);
  };
  player.Open("GameLevelEnd", {});
  EXPECT_EQ(Player::TextOf("GameLevelEnd/lb_desc[2]"), "收集金纽扣 " + target(1) + "/" + target(1));
  EXPECT_EQ(Player::TextOf("GameLevelEnd/lb_desc[3]"), "限时打败头目（7/" + target(2) + "秒）");
}

TEST_F(Levels, AGoalCountsTheRaccoonsThatItsStarCounts) {
  constexpr int kHitRaccoons = 12;
  RunnerStateData& run = *Main::Instance().runnerManager->runnerStateData;
  run.RaccoonsHit = 5;
  run.KillEliteCnt = 2;
  EXPECT_EQ(levels.CheckMissionProgress(kHitRaccoons), 5);
}

// Such a table may have been downloaded; it stays until the next one comes.
TEST_F(Levels, AGoalWhoseTextAsksForTooMuchEndsNothing) {
  engine::Json document = ShippedTables();
  engine::Json& goals = *document.Find("DefaultGridConfiguration")->Find("GameLevelMissionData");
  for (engine::Json& goal : goals.Find("GameLevelMissionData")->GetItems()) goal.Set("taskDesc", "收集 {1}");
  ASSERT_TRUE(InstallTables(document, "test"));
  Win(2);
  player.Open("GameLevelEnd", {});
  EXPECT_EQ(Player::TextOf("GameLevelEnd/lb_desc[2]"), "收集 {1}");
  EXPECT_NE(Errors(), "");
}

TEST_F(Levels, ARewardKnowsWhichCurrenciesItHolds) {
  Win(2);
  player.Open("GameLevelEnd", {});
  auto& rewards = *States().CurrentState->uiController->Node().FindBelow("content")->Get<CommonRewardsUI>();
  const struct {
    ItemPairs items;
    bool gold, magatama;
  } cases[] = {{{{2, 50}}, true, false}, {{{3, 5}, {1, 1}}, false, true}, {{{3, 5}}, false, false}, {{}, false, false}};
  for (const auto& c : cases) {
    rewards.InitRewards(c.items, true);
    EXPECT_EQ(rewards.IsIncludeGold(), c.gold);
    EXPECT_EQ(rewards.IsIncludeJad(), c.magatama);
  }
}

TEST_F(Levels, TheWayOnFromARewardComesAfterTwoSecondsHoweverSlowTheMachineIs) {
  Win(2);
  player.Open("GameLevelEnd", {});
  player.Fire("LevelEndNext", {});
  for (int i = 0; i < 9; ++i) Running().Frame(0.2);
  EXPECT_FALSE(Player::Find("GameLevelEnd/btn_continue3"));
  for (int i = 0; i < 2; ++i) Running().Frame(0.2);
  EXPECT_TRUE(Player::Find("GameLevelEnd/btn_continue3"));
}

TEST_F(Levels, ADefeatShowsTheWayRoundedUpAndOffersNoVideo) {
  levels.SetCurrLevelInfo(*levels.GetLevelInfo(1));
  levels.CrashProgress = 0.403f;
  player.Open("GameLevelEnd", {});
  EXPECT_EQ(Player::TextOf("GameLevelEnd/lb_gl_Progress"), "41%");
  EXPECT_FALSE(Player::Find("GameLevelEnd/VideoDouble"));
}

}  // namespace
}  // namespace game

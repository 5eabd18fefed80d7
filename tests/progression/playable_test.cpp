// The bot really runs for every mission and task: a goal that no level block offers would stop a player for good.
#include <gtest/gtest.h>

#include "progression/progression_game.h"

namespace game {
namespace {

using Game = ProgressionGame;

// He buys every save-me. The seconds until it was done or the run ended.
template <class Done>
int Play(Game& game, int seconds, Done done, bool crashes = false) {
  Main::Instance().rzItemMgr->RefreshItemCount(3, 100);
  int frame = 0;
  for (; frame < seconds * 60 && !done() && game.States().StateOf<RunnerState>().sceneController; ++frame) {
    bool maySave = true;
    LetBotAnswer(maySave);
    if (!crashes) LetBotPlay();
    game.Frames();
  }
  return frame / 60;
}

struct MissionByBot : testing::TestWithParam<int> {};

TEST_P(MissionByBot, IsFinishedWithinSomeRuns) {
  constexpr int kMostRuns = 8, kLongestRun = 240;
  Game game;
  const int id = GetParam();
  const std::string& target = MainMissionMgr::Find(id)->target[0];
  if (target == "UpgradeAttractions" || target == "SpecialEvent") GTEST_SKIP() << "it isn't played in endless runs";
  game.FinishMissions(id - 1);
  Game::Record().enterEndlessCount = 10;
  const auto done = [] { return Game::Missions().IsHaveReward() > 0; };
  int seconds = 0;
  for (int run = 0; run < kMostRuns && !done(); ++run) {
    game.LeaveHub();
    seconds += Play(game, kLongestRun, done, target == "SaveMe");
    game.EndRunAndGoHome();
  }
  EXPECT_TRUE(done()) << target << ": " << Game::Missions().GetMissionInfo(id)->curNum;
  EXPECT_EQ(game.Errors(), "");
  std::printf("mission %d, %s: %d s\n", id, target.c_str(), seconds);
}
INSTANTIATE_TEST_SUITE_P(Story, MissionByBot, testing::Range(1, 51), testing::PrintToStringParamName());

struct TaskByBot : testing::TestWithParam<int> {};

TEST_P(TaskByBot, IsWonToItsLastStar) {
  constexpr int kMostRuns = 4;
  Game game;
  const auto stars = [] { return Game::Events().m_CurStage; };
  for (int run = 0; run < kMostRuns && stars() < 3; ++run) {
    game.StartTask(GetParam());
    const int first = Play(game, 120, [&] { return stars() > 0; });
    const int last = first + Play(game, 240, [&] { return stars() == 3; });
    constexpr auto never = [] { return false; };
    Play(game, 120, never, true);  // an endless task goes on until he crashes
    std::printf("task %d: first star %d s, %d stars %d s\n", GetParam(), first, stars(), last);
    ASSERT_EQ(Player::State(), "SpecialEventRunnerEndUIState");
  }
  EXPECT_EQ(stars(), 3);
  EXPECT_EQ(game.Errors(), "");
}
INSTANTIATE_TEST_SUITE_P(Event, TaskByBot, testing::Range(1001, 1013), testing::PrintToStringParamName());

}  // namespace
}  // namespace game

#include <gtest/gtest.h>

#include <set>

#include "engine/content/resources.h"
#include "engine/interface/image.h"
#include "engine/interface/slider.h"
#include "engine/interface/sprite.h"
#include "engine/objects/time.h"
#include "foundation/events/common_events.h"
#include "popups/ziz_shop_lottery_state.h"
#include "progression/events/runner_special_event_controller.h"
#include "progression/events/special_events_ui_controller.h"
#include "progression/progression_game.h"
#include "publisher/runner_report_record_manager.h"
#include "runner/character/character_manager.h"
#include "runner/core/runner_manager.h"
#include "runner/put_thing.h"
#include "shell/fc_event_bus.h"

namespace game {
namespace {

using Game = ProgressionGame;

constexpr const char* kOffer = "SpecialEventRunnerSavemeUIState";
constexpr const char* kEnd = "SpecialEventRunnerEndUIState";

void Crash(Game& game) {
  Main::Instance().runnerManager->runnerStateData->CrashEnded = true;
  ASSERT_TRUE(game.WaitFor(kOffer));
}

void StartStandingTask(Game& game, int taskId) {
  game.StartTask(taskId);
  Player::Run().characterPathKinematics->BossQTETime = true;
  game.Frames(120);
}

TEST(EventEnd, TwoStarsFillTheBarAndOpenTwoRewards) {
  Game game;
  SpecialEventMissionMgr::Find(1001)->StarTarget = {10, 20, 30};
  Characters().SelectCharacter("Bodo", false);
  StartStandingTask(game, 1001);
  game.Report(GoalType::CollectCoins, 40 - Game::Goals().TryToGetActiveGoalAmmount(GoalType::CollectCoins));
  EXPECT_EQ(Player::TextOf("EventPanel/AmountText"), "还差20枚");
  const int gold = Game::Has(2), gems = Game::Has(3), tokens = Game::Has(1);
  game.States().StateOf<RunnerState>().TryToEndGame(false);
  ASSERT_EQ(Player::State(), kEnd);
  EXPECT_EQ(Player::Find("SpecialEventEnd/Intro")->Get<engine::Image>()->GetSprite(),
            engine::Resources::Load<engine::Sprite>("Atlases/Icon/ItemIcon/SkinBodo"));
  const auto bar = [] { return Player::Find("TaskFillSlider")->Get<engine::Slider>()->Value(); };
  game.Frames(60);
  EXPECT_NEAR(bar(), 0.39, 0.01);
  game.States().FireAction(GameAction::SpecialEvent_Reward, 0);
  EXPECT_EQ(Game::Has(2), gold) << "the stars haven't dropped yet";
  game.Frames(61);
  EXPECT_NEAR(bar(), 0.78, 0.005);
  game.Frames(45);
  EXPECT_FALSE(Player::Find("SpecialEventEnd/Star3"));
  for (int star : {2, 1, 1, 0, 2, 0}) {
    game.States().FireAction(GameAction::SpecialEvent_Reward, star);
    game.Frames();
  }
  EXPECT_EQ(Game::Has(2), gold + 300);
  EXPECT_EQ(Game::Has(3), gems + 10);
  EXPECT_EQ(Game::Has(1), tokens);
  EXPECT_EQ(game.Errors(), "");
}

TEST(EventEnd, StarsThatAreNotOpenedArePaidAtTheNextStart) {
  Game game;
  StartStandingTask(game, 1001);
  game.Report(GoalType::CollectCoins, 250);
  const int gold = Game::Has(2), gems = Game::Has(3), tokens = Game::Has(1);
  game.States().StateOf<RunnerState>().TryToEndGame(false);
  ASSERT_TRUE(game.WaitFor(kEnd));
  game.Frames(190);
  game.States().FireAction(GameAction::SpecialEvent_Reward, 0);
  for (int start = 0; start < 2; ++start) {
    game.Kill();
    game.EnterHub();
    EXPECT_EQ(Game::Has(2), gold + 300);
    EXPECT_EQ(Game::Has(3), gems + 10);
    EXPECT_EQ(Game::Has(1), tokens + 5);
    EXPECT_EQ(game.States().StateOf<ZIZShopLotteryState>().HasChests(), start == 0) << "one shows what was paid";
  }
  EXPECT_EQ(game.Errors(), "");
}

TEST(EventEnd, HasRoomForThreeStarsAndTheNextStartPaysAFourth) {
  Game game;
  SpecialEventMissionMgr::Find(1001)->StarTarget = {10, 10, 10, 10};
  StartStandingTask(game, 1001);
  game.Report(GoalType::CollectCoins, 100);
  game.States().StateOf<RunnerState>().TryToEndGame(false);
  ASSERT_TRUE(game.WaitFor(kEnd));
  game.Frames(300);
  for (int press = 0; press < 4; ++press) {
    EXPECT_EQ(Player::State(), kEnd);
    game.States().FireAction(GameAction::OpenBox);
    game.Frames();
  }
  EXPECT_EQ(Player::State(), "SpecialEventState");
  EXPECT_EQ(Game::Events().rewardData.SERewardBuffer.StarsToOpen, 1);
  Game::Events().m_CurStage = 2;
  Game::Events().FinishRun();
  EXPECT_EQ(Game::Events().rewardData.SERewardBuffer.StarsToOpen, 3) << "another run doesn't take it away";
  game.Restart();
  game.EnterHub();
  EXPECT_EQ(Game::Events().rewardData.SERewardBuffer.StarsToOpen, 0);
  EXPECT_EQ(game.Errors(), "");
}

TEST(EventRevive, EndsAfterFiveSecondsOrTenTaps) {
  const struct {
    int taps, frames;
    const char* state;
  } cases[] = {{0, 290, kOffer}, {0, 305, kEnd}, {9, 0, kOffer}, {10, 0, kEnd}};
  for (const auto& c : cases) {
    SCOPED_TRACE(std::to_string(c.taps) + " taps, frames " + std::to_string(c.frames));
    Game game;
    StartStandingTask(game, 1001);
    Crash(game);
    for (int i = 0; i < c.taps; ++i) {
      game.States().FireAction(GameAction::StartCountDown);
      game.Frames();
    }
    game.Frames(c.frames);
    EXPECT_EQ(Player::State(), c.state);
  }
}

TEST(EventRevive, CostsMoreEachTimeAndIsRefusedWithoutGems) {
  Game game;
  Main::Instance().rzItemMgr->RefreshItemCount(3, 2);
  StartStandingTask(game, 1001);
  Crash(game);
  game.player.Tap("SavemeTokenBtn");
  EXPECT_EQ(Player::State(), "Runner");
  game.Frames(200);
  Crash(game);
  EXPECT_EQ(Player::TextOf("SavemeTokenBtn/Face/Price"), "2");
  game.player.Tap("SavemeTokenBtn");
  EXPECT_EQ(Player::State(), kOffer);
  EXPECT_EQ(Game::Has(3), 1);
}

TEST(EventRevive, IsNotSoldToWhoWinsTheLastStarAsHeFalls) {
  for (int frames : {0, 30}) {  // the run notices a moment later that all is won
    SCOPED_TRACE(frames);
    Game game;
    StartStandingTask(game, 1001);
    Player::Run().characterPathKinematics->GameOver = true;
    Game::Goals().TryToUpdateGoal(GoalType::CollectCoins, 250);
    game.Frames(frames);
    Main::Instance().runnerManager->runnerStateData->CrashEnded = true;
    game.Frames();
    EXPECT_EQ(Player::State(), kEnd);
    EXPECT_EQ(Game::Events().m_CurStage, 3);
  }
}

TEST(EventRun, ReportsOnlyTheTimeThatWasPlayed) {
  Game game;
  Game::Record().isFirstSpecalEvent = 1;  // the first one can't be paused
  StartStandingTask(game, 1001);
  game.States().FireAction(GameAction::Pause);
  ASSERT_TRUE(game.WaitFor("SpecialEventPasueUIState"));
  game.Running().MoveClock(60);
  game.States().FireAction(GameAction::BackButton);
  ASSERT_TRUE(game.WaitFor("Runner"));
  Crash(game);
  game.Running().MoveClock(60);
  Main::Instance().runnerManager->SettleRun(false);
  EXPECT_LT(RunnerReportRecordManager::Instance().CostTime, 60);
}

TEST(EventRun, AFinishThatStillWaitsDoesNotEndTheNextRun) {
  Game game;
  SpecialEventMissionMgr::Find(1002)->Type = "PickupSuperPowers";
  StartStandingTask(game, 1002);
  game.Report(GoalType::PickupSuperPowers, 100);
  game.Frames(30);
  ASSERT_TRUE(Player::Find("EventPanel/TaskFinish"));
  EXPECT_FALSE(Player::Run().characterPathKinematics->GodMode);
  game.States().StateOf<RunnerState>().TryToEndGame(false);
  StartStandingTask(game, 1001);
  Player::Run().runnerSpecialEventController->OnSuperPowerEnd();
  EXPECT_FALSE(Player::Run().characterPathKinematics->GodMode);
}

TEST(EventRun, HeCelebratesAfterTheRideThatWonTheLastStar) {
  Game game;
  SpecialEventMissionMgr::Find(1002)->Type = "PickupSnowball";
  StartStandingTask(game, 1002);
  Player::Run().characterPathKinematics->StartSnowball(4);
  game.Report(GoalType::PickupSnowball, 100);
  int frames = 0;  // of the celebration, in which nothing can hurt him
  for (int i = 0; i < 900 && Player::State() == "Runner"; ++i) {
    frames += Player::Run().characterPathKinematics->GodMode ? 1 : 0;
    game.Frames();
  }
  EXPECT_GT(frames, 90);
}

TEST(EventRun, AFeverInAnEndlessTaskDoesNotLeadBackToTheSpeedOfItsFirstStage) {
  Game game;
  SpecialEventMissionMgr::Find(1001)->StarTarget = {10'000};
  SpecialEventMissionMgr::Find(1001)->StateName = "speed_14";
  game.StartTask(1001);
  RunnerController& run = Player::Run();
  CharacterPathKinematics& hero = *run.characterPathKinematics;
  const auto play = [&](const auto& isOver) {
    for (int i = 0; i < 120 * 60 && !isOver(); ++i) {
      hero.GodMode = true;
      LetBotPlay();
      game.Frames();
    }
    return isOver();
  };
  ASSERT_TRUE(play([&] { return run.CurrentSpeed() > 14; }));
  run.TriggerFever();
  ASSERT_TRUE(play([&] { return hero.InFever; }));
  ASSERT_TRUE(play([&] { return !hero.InFever; }));
  game.Frames(200);
  EXPECT_GT(run.CurrentSpeed(), 14);
}

struct LastStar : testing::TestWithParam<const char*> {};

TEST_P(LastStar, EndsTheRunWhateverHeIsDoing) {
  Game game;
  for (int frames : {0, 90, 150, 300}) {
    game.StartTask(1001);
    game.Frames(120);
    Player::Run().ClearAllNearAndFarObstacles({});
    PutThing(Player::Run(), GetParam(), 3);
    for (int i = 0; i < frames && Player::State() == "Runner"; ++i) game.Frames();
    game.Report(GoalType::CollectCoins, 1000);
    ASSERT_TRUE(game.WaitFor(kEnd, 15)) << "won " << frames << " frames after he met it";
    EXPECT_EQ(Game::Events().m_CurStage, 3) << frames;
  }
  EXPECT_EQ(game.Errors(), "");
}
INSTANTIATE_TEST_SUITE_P(EventRun, LastStar,
                         testing::Values("jetbike", "kite", "super_jump", "speed_ramp", "snowpile", "crate"),
                         [](auto& info) { return std::string(info.param); });

TEST(EventBoard, DrawsEveryOtherTaskOnceARound) {
  Game game;
  SpecialEventsGoalsData& board = Game::Events().goalsData;
  board.SEGoalsBuffer.GoalsDatas.clear();
  board.SEGoalsBuffer.SpecialEventRandomTypeBuffer.clear();
  for (int round = 0; round < 2; ++round) {
    std::set<int> drawn;
    for (int i = 0; i < 11; ++i) drawn.insert(board.GetSpecialEventMissionByMode(false)->Id);
    EXPECT_EQ(drawn.size(), 11u);
    EXPECT_FALSE(drawn.contains(1001));
  }
  EXPECT_TRUE(SpecialEventMissionMgr::Find(1001));
}

TEST(EventBoard, TheFewLimitedTasksHaveRoundsOfTheirOwn) {
  Game game;
  SpecialEventsGoalsData& board = Game::Events().goalsData;
  board.SEGoalsBuffer.SpecialEventRandomTypeBuffer.clear();
  for (int id : {1011, 1012}) SpecialEventMissionMgr::Find(id)->IsActivity = true;
  std::set<int> ordinary, limited;
  for (int i = 0; i < 9; ++i) {
    ordinary.insert(board.GetSpecialEventMissionByMode(false)->Id);
    limited.insert(board.GetSpecialEventMissionByMode(true)->Id);
  }
  EXPECT_EQ(ordinary.size(), 9u);
  EXPECT_EQ(limited, (std::set{1011, 1012}));
}

TEST(EventBoard, AnotherTaskIsAnotherOneAlsoWhenARoundEnds) {
  Game game;
  SpecialEventsGoalsData& board = Game::Events().goalsData;
  for (int i = 0; i < 200; ++i) {
    const int bar = i % 3 + 1, before = board.GetGoalStateByTaskbarId(bar)->TaskId;
    Game::Events().Reroll(bar, before);
    std::set<int> tasks{before};
    for (const GoalState& other : board.GetGoalStateList()) tasks.insert(other.TaskId);
    ASSERT_EQ(tasks.size(), 4u) << i;
  }
}

TEST(EventBoard, OfFourTasksEachStillComes) {
  Game game;
  std::erase_if(SpecialEventMissionMgr::m_ins->List_Datas,
                [](void* row) { return static_cast<SpecialEventMission*>(row)->Id > 1005; });
  std::set<int> drawn;
  for (int i = 0; i < 100; ++i) drawn.insert(Game::Events().goalsData.GetSpecialEventMissionByMode(false)->Id);
  EXPECT_EQ(drawn, (std::set{1002, 1003, 1004, 1005}));
}

TEST(EventBoard, GivesNoTaskThatWasRemoved) {
  Game game;
  SpecialEventsGoalsData& board = Game::Events().goalsData;
  board.SEGoalsBuffer.IsFirstRandom = true;
  board.RemoveFirstSpecialEventMissionById(1001);
  board.RemoveFirstSpecialEventMissionById(1001);  // it is gone already
  for (int i = 0; i < 50; ++i) EXPECT_NE(board.GetSpecialEventMissionByMode(false)->Id, 1001);
}

TEST(EventBoard, BarsExpireAsTheirRowsSayAndPricesResetEachDay) {
  Game game;  // it is noon on January 5
  SpecialEventsGoalsData& board = Game::Events().goalsData;
  SpecialEventMian& row = *SpecialEventMianMgr::Find(2);
  const auto bar = [&] { return *board.GetGoalStateByTaskbarId(2); };
  row.RefreshMode = "point";
  for (auto [minutes, expiry] : {std::pair{13 * 60, "01/05/2026 13:00:00"}, {5 * 60, "01/06/2026 05:00:00"}}) {
    row.RefreshTime = minutes;
    Game::Events().Reroll(2, bar().TaskId);
    EXPECT_EQ(bar().RefreshTime, expiry);
  }
  EXPECT_EQ(bar().BtnRefreshCount, 2);

  row.IsAutoRefresh = false;
  const int task = bar().TaskId;
  game.Running().MoveClock(17 * 3600);
  game.Frames();
  board.RefreshTaskbarList();
  EXPECT_EQ(bar().TaskId, task);
  EXPECT_EQ(bar().RefreshTime, "01/07/2026 05:00:00");
  EXPECT_EQ(bar().BtnRefreshCount, 0);
}

TEST(EventBoard, PricesThatAreSetBeforeFiveAreResetOnTheNextDay) {
  Game game;  // it is noon on January 5
  SpecialEventsGoalsData& board = Game::Events().goalsData;
  game.Running().MoveClock(15 * 3600);
  UserPrefs::Remove(SpecialEventsGoalsData::RefreshBtnDateTimeTag);
  board.Init();
  game.Frames();
  Game::Events().Reroll(1, board.GetGoalStateByTaskbarId(1)->TaskId);
  for (int count : {1, 0}) {
    game.Running().MoveClock(count == 1 ? 3 * 3600 : 86400);
    game.Frames();
    EXPECT_EQ(board.GetGoalStateByTaskbarId(1)->BtnRefreshCount, count);
  }
}

TEST(EventObjective, ShowsThePictureOfItsRewardBesideTheAmount) {
  Game game;
  engine::SceneObject& node =
      engine::Instantiate(*engine::Resources::Load<engine::SceneObject>("widgets/event_objective"), &Main::MainUI());
  node.Get<SpecialEventsUiController>()->Init(
      "", 5, 5, 50, engine::Resources::Load<engine::Sprite>("sprites/icons/coin"), GoalType::CollectCoins, 0);
  const auto pictures = node.Find("ObjectiveCompleted/RewardAmount")->GetAllBelow<engine::Image>();
  ASSERT_EQ(pictures.size(), 1u);
  EXPECT_TRUE(pictures[0]->GetSprite());
}

TEST(EventBoard, AClockThatIsSetBackDoesNotLengthenACoolDown) {
  Game game;
  SpecialEventsManager& events = Game::Events();
  events.CurrencyGoalState = *events.goalsData.GetGoalStateByTaskbarId(1);
  events.m_CurStage = 1;
  events.FinishRun();
  game.Running().MoveClock(-86400);
  events.goalsData.RefreshTaskbarList();
  const engine::TimeSpan left = events.GetMinRefreshTimeGoalState()->GetRefreshTime() - engine::DateTime::Now();
  EXPECT_NEAR(left.TotalSeconds(), 10 * 60, 1);
}

TEST(EventBoard, NobodyIsCalledToABarThatNewerTablesHaveDropped) {
  Game game;
  SpecialEventsManager& events = Game::Events();
  events.goalsData.GetGoalStateByTaskbarId(2)->IsFinish = true;
  EXPECT_TRUE(events.GetMinRefreshTimeGoalState());
  SpecialEventMianMgr::m_ins->Dic_Datas.erase(2);
  EXPECT_FALSE(events.GetMinRefreshTimeGoalState());
}

TEST(EventBoard, NobodyPaysForAnotherTaskAfterABarsLastDay) {
  Game game;
  SpecialEventsManager& events = Game::Events();
  game.States().ChangeState(GameStates::SpecialEventState);
  game.Frames();
  GoalState& bar = *events.goalsData.GetGoalStateByTaskbarId(1);
  bar.BtnRefreshCount = 2;
  const int gems = Game::Has(3), task = bar.TaskId;
  SpecialEventMianMgr::Find(1)->EndTime = "01/01/2026 00:00:00";
  game.States().FireAction(GameAction::SpecialEvent_Refresh, 1);
  EXPECT_EQ(Game::Has(3), gems);
  events.Reroll(1, task);  // for a video that he began to watch in time
  ASSERT_TRUE(events.goalsData.GetGoalStateByTaskbarId(1));
  EXPECT_EQ(events.goalsData.GetGoalStateByTaskbarId(1)->TaskId, task);
  events.goalsData.GetGoalStateByTaskbarId(1)->IsFinish = true;
  EXPECT_FALSE(events.GetMinRefreshTimeGoalState()) << "the hub counts down to nothing";
}

TEST(EventBoard, AClockThatWasAheadBlocksNothingOnceItIsRight) {
  Game game;  // it is noon on January 5
  SpecialEventsGoalsData& board = Game::Events().goalsData;
  game.Running().MoveClock(30 * 86400);
  game.Frames();
  board.RefreshTaskbarList();
  Game::Events().Reroll(2, board.GetGoalStateByTaskbarId(2)->TaskId);
  game.Running().MoveClock(-30 * 86400);
  game.Frames();
  board.RefreshTaskbarList();
  const engine::TimeSpan left = board.GetGoalStateByTaskbarId(2)->GetRefreshTime() - engine::DateTime::Now();
  EXPECT_NEAR(left.TotalSeconds(), 8 * 3600, 2);
  EXPECT_EQ(board.GetGoalStateByTaskbarId(2)->BtnRefreshCount, 1);
  game.Running().MoveClock(18 * 3600);
  game.Frames();
  EXPECT_EQ(board.GetGoalStateByTaskbarId(2)->BtnRefreshCount, 0);
}

TEST(EventBoard, AWonLimitedEventIsOverButTheNextOneOnItsBarIsNot) {
  Game game;
  SpecialEventsGoalsData& board = Game::Events().goalsData;
  SpecialEventMissionMgr::Find(1012)->IsActivity = SpecialEventMianMgr::Find(1)->IsActivity = true;
  for (const int won : {1012, 9999}) {  // the second isn't in the tables any more
    GoalState bar;
    bar.TaskId = won;
    bar.TaskbarId = 1;
    bar.IsFinish = bar.IsActivity = true;
    board.SEGoalsBuffer.GoalsDatas = {bar};
    board.RefreshTaskbarList();
    EXPECT_EQ(board.GetGoalStateByTaskbarId(1)->IsFinish, won == 1012);
  }
}

TEST(EventRewards, MayBeAnythingThatHeCanOwn) {
  Game game;
  SpecialEventsRewardData& rewards = Game::Events().rewardData;
  constexpr int kShield = 920004;
  SpecialEventRewardMgr::List()[0].RewardId = kShield;
  SpecialEventRewardMgr::List()[0].RewardNum = 2;
  rewards.SERewardBuffer.IsFristReward = false;
  rewards.SERewardBuffer.RewardProbList = {1, 0, 0, 0};
  rewards.GetSpecialEventRewardItemId();
  EXPECT_EQ(Main::Instance().rzItemMgr->GetItemInfo(kShield).Count, 2);
}

TEST(EventRewards, ALastRowOfWeightOneIsDrawnAndASkinOnlyOnceAndThenNotPromised) {
  Game game;
  SpecialEventsRewardData& rewards = Game::Events().rewardData;
  EXPECT_EQ(rewards.GetMaybeRewardList(), (std::vector<int>{800041, 1, 3}));
  rewards.SERewardBuffer.IsFristReward = false;
  std::map<int, int> drawn;
  for (int i = 0; i < 30; ++i) {
    rewards.SERewardBuffer.RewardProbList = {1, 0, 0, 1};
    ++drawn[rewards.GetSpecialEventRewardItemId().ItemId];
  }
  EXPECT_EQ(drawn, (std::map<int, int>{{2, 29}, {800041, 1}}));
  EXPECT_EQ(rewards.GetMaybeRewardList(), (std::vector<int>{1, 3, 2}));
}

TEST(EventRewards, ADownloadChangesTheWeightsButNotWhatTheyHaveGrownBy) {
  Game game;
  SpecialEventsRewardData& rewards = Game::Events().rewardData;
  rewards.SERewardBuffer.IsFristReward = false;
  SpecialEventRewardMgr::Find(4)->IsInit = false;  // its draw would begin the weights anew
  SpecialEventReward& tokens = *SpecialEventRewardMgr::Find(3);
  for (int star = 0; star < 3; ++star) rewards.GetSpecialEventRewardItemId();
  const int grown = rewards.SERewardBuffer.RewardProbList.at(2);
  EXPECT_GT(grown, tokens.InitProb);
  tokens.InitProb += 50;
  Main::Instance().eventBus->FireEvent(CommonEvents::RZ_FILE_CONFIG_DOWN_FINISH);
  EXPECT_EQ(rewards.SERewardBuffer.RewardProbList.at(2), grown + 50);
}

}  // namespace
}  // namespace game

#include <gtest/gtest.h>

#include "characters/grades/vi_vivor_mgr.h"
#include "characters/skins/vi_vivor_skin_mgr.h"
#include "data/config/run_tables.h"
#include "data/config/tables.h"
#include "foundation/events/common_events.h"
#include "foundation/prefs/user_prefs.h"
#include "home/builder/builder_manager.h"
#include "progression/missions/main_mission_unlock_runner_mgr.h"
#include "progression/missions/rz_token_collect_mgr.h"
#include "progression/missions/token_pickups.h"
#include "progression/progression_game.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/core/runner_manager.h"
#include "runner/core/rz_game_manager.h"
#include "runner/core/streaming/world_data.h"
#include "runner/put_thing.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/fc_event_bus.h"

namespace game {
namespace {

using Game = ProgressionGame;

// As the run, the builder or the event would finish it.
void FinishCurrentMission(Game& game) {
  MainMissionManager& missions = Game::Missions();
  const MainMission& mission = *MainMissionMgr::Find(missions.CurMissionId());
  if (mission.target[0] == "UpgradeAttractions")
    return missions.SetRunnerOutsideProgress(GoalType::UpgradeAttractions, mission.config[0]);
  if (mission.target[0] == "SpecialEvent") {
    missions.UpdateSpecialEventStar(mission.config[0] - 1);
    EXPECT_EQ(missions.CurMissionId(), mission.Id) << "one star too few";
    return missions.UpdateSpecialEventStar(mission.config[0]);
  }
  game.StartStandingRun();
  RunnerController& run = Player::Run();
  const auto hero = Main::Instance().characterManager->SelectedCharacter;
  PickUpsController& boosts = *run.pickUpsController;
  auto meetCondition = [&](bool on) {
    if (mission.condition == "Magnet") boosts.MagnetInProgress = on;
    if (mission.condition == "Shield") boosts.ShieldInProgress = on;
    if (mission.condition == "DoubleCoin") boosts.DoubleCoinsOn = on;
    if (mission.condition != "Aerobat") return;
    on ? run.characterPathKinematics->StartKiting(0, 0) : run.characterPathKinematics->EndSetPieces();
  };
  const GoalType goal = missions.mainMissionGoalsState.GoalTypes.at(0);
  const std::string token = goal == GoalType::Token ? mission.target[1] : "";
  if (!mission.condition.empty()) {
    game.Report(goal, mission.config[0]);
    EXPECT_EQ(Game::RunCount(), 0) << "without its condition";
  }
  meetCondition(true);
  Game::Goals().TryToUpdateGoal(goal, mission.config[0], token);
  meetCondition(false);
  game.Frames();
  EXPECT_EQ(Main::Instance().characterManager->SelectedCharacter, hero) << "the running hero stays";
  game.EndRunAndGoHome();
}

TEST(MainMissions, CountTheWholeWayThatHeRuns) {
  Game game;
  game.StartStandingRun();
  game.Frames(60);  // until he has set off
  for (int frame = 0; frame < 600; ++frame) {
    Player::Run().characterPathKinematics->CurrentSpeed = 14;
    Game::Goals().OnUpdate();
  }
  const GoalType goal[] = {GoalType::RunDistance};
  const int way = Game::Goals().TryToGetMainMissionGoalAmmount(goal, "");
  EXPECT_NEAR(way, 140, 3);
  Player::Run().characterPathKinematics->GameOver = true;
  for (int frame = 0; frame < 60; ++frame) Game::Goals().OnUpdate();
  EXPECT_EQ(Game::Goals().TryToGetMainMissionGoalAmmount(goal, ""), way) << "he has fallen";
}

TEST(MainMissions, TheWholeStoryIsFinishedAndClaimedAndEachChapterPaysOnce) {
  Game game;
  std::map<int, int> expected;
  for (int item : {1, 2, 3}) expected[item] = Game::Has(item);
  for (const MissionChapter& chapter : MissionChapterMgr::List()) {
    for (int id : chapter.missionGroup) {
      SCOPED_TRACE(id);
      ASSERT_EQ(Game::Missions().CurMissionId(), id);
      FinishCurrentMission(game);
      ASSERT_EQ(Game::Missions().IsHaveReward(), 1);
      const MainMission& mission = *Game::Missions().ClaimReward();
      const ItemPairs* gift = MainMissionManager::GiftOf(mission);
      for (const ItemPair& reward : gift ? *gift : ItemPairs{{mission.item, mission.num}})
        expected[reward[0]] += reward[1];
      EXPECT_FALSE(Game::Missions().ClaimReward());
    }
    const ItemPair& reward = chapter.rewardNum[0];
    expected[reward[0]] += reward[1];
    if (reward[0] > 3) {
      EXPECT_EQ(Main::Instance().viVivorMgr->Skin->GetCurWearingSkin(), reward[0]);
    }
  }
  for (auto [item, count] : expected) EXPECT_EQ(Game::Has(item), count) << item;
  game.LeaveHub();
  EXPECT_FALSE(Player::Find("MissionPanel"));
  EXPECT_EQ(game.Errors(), "");
}

TEST(MainMissions, TheLastOneStaysFinishedThroughAnotherRun) {
  Game game;
  const int last = int(MainMissionMgr::List().size());
  game.FinishMissions(last - 1);
  FinishCurrentMission(game);
  game.StartStandingRun();
  game.Frames(130);
  EXPECT_TRUE(Player::Find("MissionPanel/MissionFinish"));
  game.EndRunAndGoHome();
  EXPECT_EQ(Game::Missions().GetMissionInfo(last)->curNum, MainMissionMgr::Find(last)->config[0]);
  EXPECT_EQ(Game::Missions().IsHaveReward(), 1);
}

TEST(MainMissions, ClaimsCatchUpOverChapters) {
  Game game;
  MainMissionManager& missions = Game::Missions();
  EXPECT_FALSE(MainMissionUnlockRunnerMgr::CheckIsCanTrigger(Worlds::World1, UnlockRunnerType::Boss));
  EXPECT_TRUE(MainMissionUnlockRunnerMgr::CheckIsCanTrigger(Worlds::World2, UnlockRunnerType::Boss));
  for (int i = 0; i < 9; ++i) missions.DebugSaveRunnerProgress();
  EXPECT_TRUE(MainMissionUnlockRunnerMgr::CheckIsCanTrigger(Worlds::World1, UnlockRunnerType::Boss));
  for (int id = 1; id <= 9; ++id) {
    EXPECT_EQ(missions.IsHaveReward(), 10 - id);
    EXPECT_EQ(missions.mainMissionGoalsState.TokenId, "Patch") << id;
    EXPECT_EQ(missions.GetMissionInfo(id)->missionType, ChapterMissionType::Finish);
    EXPECT_EQ(missions.ClaimReward()->Id, id);
    missions.RefreshCurChapterMission();
    EXPECT_EQ(missions.GetMissionInfo(id)->missionType, ChapterMissionType::Reward);
    EXPECT_EQ(missions.GetMissionInfo(10)->missionType, ChapterMissionType::Doing);
  }
  EXPECT_EQ(game.Errors(), "");
}

TEST(MainMissions, ABuilderMissionTakesTheScoreThatThereIs) {
  Game game;
  for (int repair = 0; repair < 3; ++repair) Main::Instance().builderManager->BuilderLogic->UpgradeLevel(0, repair);
  game.FinishMissions(2);
  Game::Missions().DebugSaveRunnerProgress();
  EXPECT_EQ(Game::Missions().CurMissionId(), 5);
  EXPECT_EQ(Game::Missions().GetMissionInfo(5)->curNum, 0);
}

TEST(MainMissions, AChapterThatEndsOutsideOfARunPaysItsReward) {
  for (const char* target : {"UpgradeAttractions", "SpecialEvent"}) {
    SCOPED_TRACE(target);
    Game game;
    MainMissionMgr::Find(8)->target = {target};  // as newer tables may have it
    game.FinishMissions(7);
    const int gems = Game::Has(3);
    FinishCurrentMission(game);
    EXPECT_EQ(Game::Missions().CurMissionId(), 9);
    EXPECT_EQ(Game::Has(3), gems + MissionChapterMgr::List()[0].rewardNum[0][1]);
  }
}

TEST(MainMissions, NothingCountsEarlyInTheGuideOrInAnEventRun) {
  Game game;
  game.StartStandingRun();
  for (auto [step, count] : {std::pair<int, int>{GuideStep::FirstRaccoon, 0}, {GuideStep::WayToBoxes, 5}}) {
    Game::Record().finishGuideStep = step;
    game.Report(GoalType::CollectCoins, 5);
    EXPECT_EQ(Game::RunCount(), count);
  }
  Game::Record().finishGuideStep = GuideStep::Farewell;
  game.EndRunAndGoHome();
  game.StartTask(1001);
  game.Report(GoalType::CollectCoins, 29);
  EXPECT_EQ(Game::RunCount(), 0);
  EXPECT_EQ(Game::Missions().GetMissionInfo(1)->curNum, 5);
}

TEST(MainMissions, ALongFrameCountsItsDistanceOnce) {
  Game game;
  game.FinishMissions(7);
  game.LeaveHub();
  game.Frames(100);
  const float speed = Player::Run().characterPathKinematics->CurrentSpeed;
  const int before = Game::RunCount();
  game.Running().Frame(0.3);
  game.Frames(42);
  EXPECT_NEAR(Game::RunCount() - before, speed, speed * 0.25f);
}

TEST(MainMissions, TokensLieOnTheTrackOnceTheyAreAskedForAndArePaidAtTheEnd) {
  Game game;
  game.FinishMissions(8);
  const int gold = Game::Has(2);
  game.LeaveHub();
  game.Report(GoalType::JumpObstacles, 8);
  Player::Run().characterPathKinematics->GodMode = true;
  for (int i = 0; i < 150 * 60 && Game::RunCount() < 1 && Player::State() == "Runner"; ++i) {
    LetBotPlay();
    game.Frames();
  }
  ASSERT_EQ(Game::RunCount(), 1);
  const int coins = Main::Instance().runnerManager->GetEndlessOutputGold();
  game.EndRunAndGoHome();
  EXPECT_EQ(Game::Has(2), gold + coins + 10);
  EXPECT_EQ(Main::Instance().runnerManager->LastReceipt().tokenGold, 10);
  EXPECT_EQ(Game::Missions().GetMissionInfo(10)->curNum, 1);
}

TEST(MissionTokens, TheTreasureOfAWorldAsideIsPaidWithoutAMission) {
  Game game;
  const int gems = Game::Has(3);
  game.LeaveHub();
  PutThing(Player::Run(), "world_token", 12);
  game.Frames(90);
  EXPECT_EQ(Main::Instance().RZTokenCollectManager->GetTokenCollect("Gem"), 1);
  game.EndRunAndGoHome();
  EXPECT_EQ(Game::Has(3), gems + 2);
}

TEST(MissionTokens, SlotsFollowTheQueue) {
  Game game;
  RZTokenCollectMgr& tokens = *Main::Instance().RZTokenCollectManager;
  tokens.SetMainFeatureQueue("MDM");
  tokens.SetMainMissionTokenMesh("Patch");
  tokens.SetDailyMissionTokenMesh("Spool");
  tokens.MainMissionEnable = true;
  for (bool shown : {true, false, true, true}) EXPECT_EQ(tokens.GetCurrentMissionTokenMesh() != nullptr, shown);
}

TEST(MissionTokens, ADownloadBringsNewOnes) {
  Game game;
  TokenConfigurationMgr::Find(2)->TokenId = "Ribbon";
  Main::Instance().eventBus->FireEvent(CommonEvents::RZ_FILE_CONFIG_DOWN_FINISH);
  EXPECT_TRUE(Main::Instance().RZTokenCollectManager->ReturnTokenInfoWithID("Ribbon"));
}

using Rows = std::vector<engine::Json>;

// As a download that comes while the game runs.
void ChangeStory(const std::function<void(Rows& chapters, Rows& missions)>& change) {
  engine::Json document = ShippedTables();
  const auto rows = [&](const char* table) -> Rows& {
    return document.Find("DefaultGridConfiguration")->Find(table)->Find(table)->GetItems();
  };
  change(rows("MissionChapter"), rows("MainMission"));
  ASSERT_TRUE(InstallTables(document, "test"));
  Main::Instance().eventBus->FireEvent(CommonEvents::RZ_FILE_CONFIG_DOWN_FINISH);
}

TEST(StoredProgress, TheStoryGoesOnWhereItWasWhenItsTablesChange) {
  Game game;
  MainMissionManager& missions = Game::Missions();
  game.FinishMissions(6);
  for (int i = 0; i < 8; ++i) missions.DebugSaveRunnerProgress();  // 7 to 14 wait for their rewards
  missions.mainMissionGoalsState.GetMainMissionById(15)->curNum = 12;
  missions.SaveToPrefs();
  ChangeStory([](Rows& chapters, Rows& rows) {  // the second chapter's first mission moves, the current one grows
    Rows& second = chapters[1].Find("missionGroup")->GetItems();
    chapters[0].Find("missionGroup")->Add(second[0]);
    second.erase(second.begin());
    rows[14].Set("config", engine::Json::Items{50});
  });
  EXPECT_EQ(missions.CurMissionId(), 15);
  EXPECT_EQ(missions.GetMissionInfo(15)->curNum, 12);
  EXPECT_EQ(missions.GetMissionInfo(15)->totalNum, 50);
  for (int id = 7; id < 15; ++id) EXPECT_EQ(missions.ClaimReward()->Id, id);
  EXPECT_EQ(missions.ClaimReward(), nullptr);
  missions.Init();
  EXPECT_EQ(missions.CurMissionId(), 15);
  EXPECT_EQ(game.Errors(), "");
}

TEST(MainMissions, OneThatAsksForAWorldsBossLeadsToThatWorld) {
  Game game;
  ChangeStory([](Rows&, Rows& rows) { rows[0].Set("target", engine::Json::Items{"DefeatBossWorld1"}); });
  Main::Instance().RZGameMgr->ChooseRun(RunnerType::Endless);
  EXPECT_EQ(Main::Instance().runnerManager->PrepareDataForRun(false).StartWorld->World, Worlds::World1);
}

TEST(StoredProgress, ADroppedMissionMovesThePlayerOnOnlyWhenItWasHis) {
  Game game;
  MainMissionManager& missions = Game::Missions();
  game.FinishMissions(10);
  for (int i = 0; i < 2; ++i) missions.DebugSaveRunnerProgress();  // 11 and 12 wait for their rewards
  for (const auto& [dropped, expected] : {std::pair(9, 13), std::pair(13, 14)}) {
    ChangeStory([id = dropped](Rows& chapters, Rows&) {
      std::erase(chapters[1].Find("missionGroup")->GetItems(), engine::Json(id));
    });
    EXPECT_EQ(missions.CurMissionId(), expected);
  }
  for (int id : {11, 12}) EXPECT_EQ(missions.ClaimReward()->Id, id);
  EXPECT_EQ(missions.ClaimReward(), nullptr);
  EXPECT_EQ(game.Errors(), "");
}

TEST(StoredProgress, ARewardThatWaitsInAnEarlierChapterIsFoundWhenMissionsBeforeItAreDropped) {
  for (bool isOldStore : {false, true}) {
    SCOPED_TRACE(isOldStore);
    Game game;
    MainMissionManager& missions = Game::Missions();
    game.FinishMissions(4);
    while (missions.CurMissionId() < 15) missions.DebugSaveRunnerProgress();
    EXPECT_EQ(missions.ClaimReward()->Id, 5);
    if (isOldStore) UserPrefs::Remove("MainMission.NextReward");
    ChangeStory([&](Rows& chapters, Rows&) {
      if (!isOldStore)
        chapters[0].Find("missionGroup")->GetItems().erase(chapters[0].Find("missionGroup")->GetItems().begin());
    });
    EXPECT_EQ(missions.CurMissionId(), 15);
    for (int id = 6; id < 15; ++id) EXPECT_EQ(missions.ClaimReward()->Id, id);
    EXPECT_EQ(missions.ClaimReward(), nullptr);
    EXPECT_EQ(game.Errors(), "");
  }
}

TEST(StoredProgress, WhatAnOlderVersionClaimedMeanwhileIsNotPaidAgain) {
  Game game;
  MainMissionManager& missions = Game::Missions();
  while (missions.CurMissionId() < 12) missions.DebugSaveRunnerProgress();
  const std::string stale = UserPrefs::GetString("MainMission.NextReward");
  for (int i = 0; i < 3; ++i) missions.ClaimReward();
  UserPrefs::SetString("MainMission.NextReward", stale);
  missions.Init();
  EXPECT_EQ(missions.ClaimReward()->Id, 4);
}

TEST(StoredProgress, RepairsThatANewTableAsksForCountWhenTheyAreMade) {
  Game game;
  for (int repair = 0; repair < 3; ++repair) Main::Instance().builderManager->BuilderLogic->UpgradeLevel(0, repair);
  game.FinishMissions(6);
  ChangeStory([](Rows&, Rows& rows) {
    rows[6].Set("target", engine::Json::Items{"UpgradeAttractions"});
    rows[6].Set("config", engine::Json::Items{3});
  });
  EXPECT_EQ(Game::Missions().CurMissionId(), 8);
  EXPECT_EQ(Game::Missions().IsHaveReward(), 1);
  EXPECT_EQ(game.Errors(), "");
}

TEST(StoredProgress, AFinishedStoryGoesOnInANewChapter) {
  Game game;
  MainMissionManager& missions = Game::Missions();
  const int last = int(MainMissionMgr::List().size());
  game.FinishMissions(last - 1);
  missions.DebugSaveRunnerProgress();
  ChangeStory([last](Rows& chapters, Rows& rows) {
    engine::Json chapter = chapters.back();
    chapter.Set("Id", int(chapters.size()) + 1);
    chapter.Set("missionGroup", engine::Json::Items{last + 1});
    chapters.push_back(std::move(chapter));
    engine::Json mission = rows.front();
    mission.Set("Id", last + 1);
    rows.push_back(std::move(mission));
  });
  EXPECT_EQ(missions.CurMissionId(), last + 1);
  EXPECT_EQ(missions.ClaimReward()->Id, last);
  EXPECT_EQ(missions.ClaimReward(), nullptr);
  missions.DebugSaveRunnerProgress();
  EXPECT_EQ(missions.ClaimReward()->Id, last + 1);
  EXPECT_EQ(game.Errors(), "");
}

TEST(StoredProgress, AChapterThatNowEndsEarlierPaysAtOnce) {
  Game game;
  game.FinishMissions(12);
  const auto skin = [] { return Main::Instance().viVivorMgr->Skin->GetSkinInfoTypeBySkinId(800002); };
  ASSERT_EQ(skin(), SkinInfoType::CantUnlock);
  ChangeStory([](Rows& chapters, Rows&) {  // the second chapter ends with its third mission, the eleventh of the story
    Rows& second = chapters[1].Find("missionGroup")->GetItems();
    Rows& third = chapters[2].Find("missionGroup")->GetItems();
    third.insert(third.begin(), second.begin() + 3, second.end());
    second.resize(3);
  });
  EXPECT_EQ(Game::Missions().CurMissionId(), 13);
  EXPECT_EQ(skin(), SkinInfoType::Unlocked);
  EXPECT_EQ(game.Errors(), "");
}

TEST(StoredProgress, ADamagedRecordGivesALineAndANewOne) {
  Game game;
  game.FinishMissions(3);
  const std::string sound = UserPrefs::GetString(MainMissionManager::MainMissionData);
  const auto with = [&](const std::string& member, const std::string& instead) {
    return std::string(sound).replace(sound.find(member), member.size(), instead);
  };
  for (const std::string& text : {std::string("{\"ChapterId\""), std::string("[]"), std::string("{}"),
                                  with("\"CurMissionRewardIndex\":3", "\"CurMissionRewardIndex\":7")}) {
    SCOPED_TRACE(text);
    UserPrefs::SetString(MainMissionManager::MainMissionData, text);
    Game::Missions().Init();
    EXPECT_NE(game.Errors().find("MainMissionData"), std::string::npos);
    EXPECT_EQ(Game::Missions().CurMissionId(), 1);
    Game::Missions().Init();
    EXPECT_EQ(game.Errors(), "");
  }
  for (const char* text : {"no record", R"({"GoalsDatas":[{"TaskbarId":1,"RefreshTime":"soon"}]})"}) {
    UserPrefs::SetString(SpecialEventsGoalsData::PrefsActiveGoals, text);
    Game::Events().Init();
    EXPECT_NE(game.Errors().find("ActiveGoals"), std::string::npos);
    EXPECT_EQ(Game::Events().goalsData.GetGoalStateList().at(0).TaskId, 1001);
  }
}

}  // namespace
}  // namespace game

// The screens that lie over a run: the offer after a crash, the pause, the result.
#include <gtest/gtest.h>

#include "data/items/rz_item_mgr.h"
#include "data/loading_time_log.h"
#include "engine/drawing/particle_system.h"
#include "progression/levels/game_level_manager.h"
#include "publisher/runner_report_record_manager.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/core/rz_game_manager.h"
#include "runner/effects/particle_system_component.h"
#include "runner/hero_run.h"
#include "runner/hud/save_me_state.h"
#include "sequencing/plover_sequence.h"
#include "shell/states/game_states.h"
#include "shops/arena/ziz_main_manager.h"

namespace game {
namespace {

struct CrashedRun : HeroRun {
  CrashedRun() {
    Data().CrashEnded = true;
    Frames(3);
  }
  int Gems() { return Main::Instance().rzItemMgr->GetCurrency(ItemType::Gems); }
  std::string After(GameAction action, const engine::Value& data = {}) {
    States().FireAction(action, data);
    Frames(2);
    return Player::State();
  }
};

TEST(SaveMe, TheOfferEndsByItselfExceptWhileTheGuideExplainsIt) {
  struct {
    int guideStep, taps, frames;
    const char* state;
  } cases[] = {{8, 0, 220, "SaveMe"}, {8, 0, 250, "GameOver"}, {8, 2, 30, "SaveMe"},  {8, 2, 60, "GameOver"},
               {8, 3, 2, "GameOver"}, {7, 0, 600, "SaveMe"},   {7, 3, 2, "GameOver"}, {6, 0, 250, "GameOver"}};
  for (auto& c : cases) {
    SCOPED_TRACE(testing::Message() << c.guideStep << ": " << c.taps << " taps, " << c.frames << " frames");
    CrashedRun game;
    NetMgr::Instance().m_body->finishGuideStep = c.guideStep;
    for (int i = 0; i < c.taps; ++i) game.After(GameAction::CancelSaveMe);
    game.Frames(c.frames);
    EXPECT_EQ(Player::State(), c.state);
  }
}

TEST(SaveMe, TakesThePriceOrNothing) {
  CrashedRun game;
  EXPECT_EQ(Player::TextOf("SaveMe/ButtonTokens/Face/Price"), "1");
  const int gems = game.Gems();
  Main::Instance().rzItemMgr->SubItems(int(ItemType::Gems), gems, GameItemChangedReason::GM);
  EXPECT_EQ(game.After(GameAction::SaveMe, ObtainmentType::Purchase), "SaveMe");
  EXPECT_EQ(game.Gems(), 0);
  Main::Instance().rzItemMgr->AddItems(int(ItemType::Gems), 4, GameItemChangedReason::GM);
  EXPECT_EQ(game.After(GameAction::SaveMe, ObtainmentType::Purchase), "Runner");
  EXPECT_EQ(game.Gems(), 3);
}

TEST(SaveMe, StarsCircleOverHimMeanwhile) {
  CrashedRun game;
  game.Frames(30);
  const auto& stars = game.run->characterController->effect_saveme->Node();
  EXPECT_GT(stars.FindBelow("Stars")->Get<engine::ParticleSystem>()->ParticleCount(), 0u);
}

TEST(SaveMe, GivesBackTheStarsOfHisProtectionAndHisFist) {
  CrashedRun game;
  Main::Instance().rzItemMgr->AddItems(int(ItemType::Gems), 4, GameItemChangedReason::GM);
  const FCCharacterController& figure = *game.run->characterController;
  EXPECT_FALSE(figure.Vertigo->Node().Active() || figure.CheckpointHit->Node().Active());
  game.After(GameAction::SaveMe, ObtainmentType::Purchase);
  EXPECT_TRUE(figure.Vertigo->Node().Active() && figure.CheckpointHit->Node().Active());
}

TEST(SaveMe, TakesNothingForARunThatIsOver) {
  CrashedRun game;
  Main::Instance().rzItemMgr->AddItems(int(ItemType::Gems), 4, GameItemChangedReason::GM);
  const int gems = game.Gems();
  game.States().StateOf<RunnerState>().TryToEndGame(false);
  game.States().StateOf<SaveMeState>().OnAction(GameAction::SaveMe,
                                                ObtainmentType::Purchase);  // a tap in the same frame
  game.Frames(2);
  EXPECT_EQ(game.Gems(), gems);
  EXPECT_EQ(Player::State(), "GameOver");
  EXPECT_EQ(game.Errors(), "");
}

TEST(RunReport, LeavesOutTheTimeThatOtherScreensTook) {
  CrashedRun game;
  const RunnerReportRecordManager& report = RunnerReportRecordManager::Instance();
  game.Running().MoveClock(3);
  game.After(GameAction::SaveMe, ObtainmentType::Purchase);
  EXPECT_EQ(report.OutReliveTime - report.InReliveTime, 3);
  game.Frames(30);  // no pause in the first two seconds
  EXPECT_EQ(game.After(GameAction::Pause), "ZIZPause");
  game.Running().MoveClock(60);
  game.After(GameAction::Yes);
  game.States().ChangeState(GameStates::MainMissionPauseState);
  game.Frames(2);
  EXPECT_EQ(SdkUiVisitManager::Instance().GetCurrentUi(), SdkUiVisitType::Endless_Pause);
  game.Running().MoveClock(70);
  game.After(GameAction::Yes);
  ASSERT_EQ(report.InPauseTimeList.size(), 2u);
  ASSERT_EQ(report.OutPauseTimeList.size(), 2u);
  EXPECT_EQ(report.OutPauseTimeList[0] - report.InPauseTimeList[0], 60);
  EXPECT_EQ(report.OutPauseTimeList[1] - report.InPauseTimeList[1], 70);
}

TEST(RunReport, EndsWithTheCrashWhenHeDeclinesTheOffer) {
  CrashedRun game;
  const int played = RunnerReportRecordManager::Instance().CostTime;
  game.Running().MoveClock(30);
  Main::Instance().runnerManager->SettleRun(false);
  EXPECT_EQ(RunnerReportRecordManager::Instance().CostTime, played);
}

TEST(RunReport, ALevelThatIsPlayedAgainHasALoadingTimeOfItsOwn) {
  HeroRun game;
  GameLevelManager& levels = *Main::Instance().gameLevelManager;
  levels.SetCurrLevelInfo(*levels.GetLevelInfo(1));
  Main::Instance().RZGameMgr->CurrentRunnerType = RunnerType::Level;
  game.States().StateOf<RunnerState>().TryToEndGame(false);
  game.Running().MoveClock(60);
  game.States().FireAction(GameAction::Restar);
  EXPECT_EQ(Player::State(), "Runner");
  EXPECT_EQ(LoadingTimeLog::Instance().GetCostTime(LoadingTimeType::EnterRunner), 0);
}

TEST(GameOver, ShowsEachScoreAndKeepsTheBest) {
  CrashedRun game;
  for (int score : {500, 501, 400}) {
    SCOPED_TRACE(score);
    game.Data().Score = score;
    game.States().StateOf<RunnerState>().TryToEndGame(false);
    game.Frames(140);
    EXPECT_EQ(Player::TextOf("GameOver/m_ScoreText"), std::to_string(score));
    game.After(GameAction::Restart);
    game.PassThroughHub();
    ASSERT_EQ(Player::State(), "Runner");
  }
  game.Restart();
  game.EnterHub();
  EXPECT_EQ(Main::Instance().zizMainManager->HistoryScore(), 501);
}

}  // namespace
}  // namespace game

#pragma once
// The whole game of a player who has passed the guide and has the story before him.
#include "app/scripting/simulation.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/net_mgr.h"
#include "progression/events/special_events_manager.h"
#include "progression/missions/runner_task_data_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_state.h"
#include "shell/states/game_states.h"
#include "shell/test_game.h"

namespace game {

struct ProgressionGame : TestGame {
  ProgressionGame() {
    Player::FinishGuide();
    EnterHub();
  }

  static MainMissionManager& Missions() { return *Main::Instance().mainMissionManager; }
  static SpecialEventsManager& Events() { return *Main::Instance().specialEventsManager; }
  static RunnerTaskDataManager& Goals() { return *Main::Instance().runnerTaskDataManager; }
  static LoginBody& Record() { return *NetMgr::Instance().m_body; }
  static int Has(int item) { return Main::Instance().rzItemMgr->GetItemInfo(item).Count; }
  static int RunCount() { return Missions().GetFillAmount(Missions().CurMissionId()); }

  void Report(GoalType goal, int amount, const std::string& token = {}) {
    Goals().TryToUpdateGoal(goal, amount, token);
    Frames();
  }
  bool WaitFor(const std::string& state, int seconds = 5) {
    for (int i = 0; i < seconds * 60 && Player::State() != state; ++i) Frames();
    Frames();
    return Player::State() == state;
  }
  // The hero stands still, so that nothing on the road adds to what a test counts.
  void StartStandingRun() {
    LeaveHub();
    Player::Run().characterPathKinematics->BossQTETime = true;
  }
  void EndRunAndGoHome() {
    if (States().StateOf<RunnerState>().sceneController) States().StateOf<RunnerState>().TryToEndGame(false);
    for (int i = 0; i < 3000 && Player::State() != "GameOver"; ++i) {
      bool maySave = false;
      LetBotAnswer(maySave);
      Frames();
    }
    Frames();
    States().FireAction(GameAction::Close);
    WaitFor("Home");
  }
  // The first bar gets that task, and its run begins.
  void StartTask(int taskId) {
    States().ChangeState(GameStates::SpecialEventState);
    Frames();
    GoalState& bar = *Events().goalsData.GetGoalStateByTaskbarId(1);
    bar.TaskId = taskId;
    bar.IsFinish = false;
    States().FireAction(GameAction::SpecialEvent_Go, 1);
    WaitFor("Runner");
  }
};

}  // namespace game

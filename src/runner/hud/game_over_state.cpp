#include "runner/hud/game_over_state.h"

#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/objects/world.h"
#include "engine/text/format.h"
#include "foundation/text/localization_manager.h"
#include "home/hub/home_state_data.h"
#include "publisher/log_records.h"
#include "publisher/sdk_center_manager.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "runner/core/runner_manager.h"
#include "runner/core/rz_game_manager.h"
#include "runner/effects/environment_shader_controller.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(GameOverUIController).MustBind();

namespace {
constexpr int kClickGameOver = 10064;
}

void GameOverState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  engine::Unbuilt("the result's boxes and video");
  Main::Instance().environmentShaderController->ApplyDefaultEnvironmentConfig(false);
}

void GameOverState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  Main::Instance().ShowUIType(ShowUIType::gameover);
  SdkCenterManager::Instance().ReportAliCloudEvent2(AliCloudEvent2::user_event, AliCloudLogClick(kClickGameOver));
  if (auto* run = data.As<RunnerStateData>())  // nothing when a screen above this one has closed
    static_cast<GameOverUIController&>(*uiController).Init(*run);
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::Endless_Over);
}

void GameOverState::OnExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnExit(nextState, data);
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None);
}

void GameOverState::OnAction(GameAction action, const Value& data) {
  const bool again = action == GameAction::Restart;
  if (!again && action != GameAction::Home && action != GameAction::Close && action != GameAction::BackButton)
    return BaseGameState::OnAction(action, data);
  if (again) Main::Instance().RZGameMgr->CurrentRunnerType = RunnerType::Endless;
  ChangeState(GameStates::Home, Value::Of(HomeStateData(HomeStateScenario::GoDirectlyToZIZMain, again)));
}

// --- the screen ---

void GameOverUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("m_ScoreText", m_ScoreText)("GetGoldText", GetGoldText)("lb_enemy", lb_enemy)("Distance", Distance);
  f("ButtonHome", ButtonHome)("ButtonRestart", ButtonRestart);
  f("ScorePlayTime", ScorePlayTime)("ScoreDelayPlayTime", ScoreDelayPlayTime);
}

void GameOverUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  ButtonHome->RegisterClick(*gameStateManager, GameAction::Close);
  ButtonRestart->RegisterClick(*gameStateManager, GameAction::Restart);
}

void GameOverUIController::Init(const RunnerStateData& runnerData) {
  GetGoldText->SetText(engine::Format("{0:N0}", runnerData.GoldBarsCollectedAndCredited()));
  lb_enemy->SetText(engine::Format("{0:N0}", runnerData.RaccoonsHitCollectedAndCredited()));
  Distance->SetText(L10n::GetText("gameover.metres", int(runnerData.totalDistance)));
  ScoreValue = runnerData.Score;
  CurScorePlayTime = 0;
  IsPlayScoreAnimation = true;
}

void GameOverUIController::OnUpdate() {
  OffsetedUIController::OnUpdate();
  if (!IsPlayScoreAnimation) return;
  CurScorePlayTime += engine::Time::Delta();
  const float counted = engine::Clamp01((CurScorePlayTime - ScoreDelayPlayTime) / ScorePlayTime);
  m_ScoreText->SetText(engine::Format("{0:N0}", int64_t(double(ScoreValue) * double(counted))));
  IsPlayScoreAnimation = counted < 1;
}

}  // namespace game

#include "progression/levels/game_level_end_state.h"

#include <cmath>

#include "data/items/rz_item_mgr.h"
#include "data/loading_time_log.h"
#include "data/save/game_data_manager.h"
#include "engine/interface/slider.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "foundation/events/common_events.h"
#include "home/hub/home_state_data.h"
#include "progression/levels/game_level_manager.h"
#include "progression/levels/level_widgets.h"
#include "publisher/log_records.h"
#include "publisher/reward_video.h"
#include "publisher/sdk_center_manager.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/enums.h"
#include "runner/core/runner_entry_data.h"
#include "runner/core/rz_game_manager.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/effects/screen_fades.h"
#include "runner/hud/game_over_controller.h"
#include "shell/actions/game_action_button.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

CLASS(GameLevelEndUICtroller).MustBind();

namespace {
constexpr float kSecondsBeforeLeaving = 2;  // meanwhile the video is the only way on

std::string Percent(float part) { return engine::Format("{0}%", int(std::ceil(part * 100))); }
}  // namespace

GameOverController& GameLevelEndState::Scene() const { return static_cast<GameOverController&>(*sceneController); }

void GameLevelEndState::OnEnter(BaseGameState* previousState, const Value& data) {
  Main& root = Main::Instance();
  root.RZGameMgr->EndRun();
  BaseGameState::OnEnter(previousState, data);
  root.environmentShaderController->ApplyDefaultEnvironmentConfig(false);
  root.cameraFollowPlayer->setCameraState(false);
  root.ShowUIType(ShowUIType::gameover);
  Scene().Init(false, false, Levels().IsVectory ? GameOverController::Mood::Won : GameOverController::Mood::Lost);
  if (Levels().IsVectory && Levels().CurrLevelInfo()) {
    Screen().ShowVictory(Levels());
    SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::level_end_open);
    SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::GameLevel_Success);
  } else {
    Screen().ShowDefeat(Levels());
    SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::level_failed_open);
    SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::GameLevel_Fail);
  }
}

void GameLevelEndState::OnExit(BaseGameState*, const Value&) {
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None);
}

void GameLevelEndState::OnUnload() { Scene().OnExit(); }  // or the hero would end with the scene

void GameLevelEndState::OnUpdate() {
  BaseGameState::OnUpdate();
  Main::Instance().cameraFollowPlayer->FadeInFadeOutOfWhiteController->OnUpdate();
}

void GameLevelEndState::OnAction(GameAction action, const Value&) {
  const bool won = Levels().IsVectory;
  switch (action) {
    case GameAction::BackButton:
      if (const auto leaving = Screen().ActionOfLeaving()) OnAction(*leaving, {});
      return;
    case GameAction::LevelEndNext:
      SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::level_end_reward_open);
      return Screen().ShowReward();
    case GameAction::VideoDouble:
      if (!won) return;
      SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::level_end_double_btn);
      return PlayDoublingVideo();
    case GameAction::LeaveLevel:
      if (!won) SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::level_failed_back);
      return Leave();
    case GameAction::Restar:
      if (!won) SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::level_failed_replay);
      return RestarGameLevel();
    default:
      return;
  }
}

// The reward is his also when he has left this result by then, perhaps for the next level's.
void GameLevelEndState::PlayDoublingVideo() {
  RewardVideo::Play(ADPositon::levelGameEnd, Items(),
                    [this, reward = Levels().WonReward(), asking = engine::Ref<GameLevelEndUICtroller>(&Screen())] {
                      if (asking) return OnRewardDoubled();
                      Items().AddItems(reward, GameItemChangedReason::GameLevel);
                      GameDataManager::SaveAll();
                    });
}

void GameLevelEndState::OnRewardDoubled() {
  // The run gives it, to whoever is the first to tell of a video, and once.
  Main::Instance().eventBus->FireEvent(CommonEvents::AD_SHOW_COMPLETE, std::to_string(int(ADPositon::levelGameEnd)));
  Screen().ShowDoubled();
  if (gameStateManager->CurrentState == this) Leave();
}

void GameLevelEndState::Leave() {
  ChangeState(GameStates::Home, Value::Of(HomeStateData(HomeStateScenario::GoDirectlyToGameLevel, false)));
}

// The run reports its own loading and start.
void GameLevelEndState::RestarGameLevel() {
  if (!Levels().currData) return;
  Main::Instance().RZGameMgr->ChooseRun(RunnerType::Level);
  LoadingTimeLog::Instance().Begin(LoadingTimeType::EnterRunner);
  ChangeState(GameStates::Runner, Value::Of(RunnerEntryData{.Restart = true}));
  SdkCenterManager::Instance().ReportAliCloudEvent(AliCloudEvent::gamelevel_start, AliCloudLogGameLevelPlayerInfo());
}

void GameLevelEndUICtroller::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("btn_restart", btn_restart)("btn_restart2", btn_restart2)("btn_continue", btn_continue);
  f("btn_continue2", btn_continue2)("btn_continue3", btn_continue3)("VideoDouble", VideoDouble);
  f("missionItems", missionItems)("rewards", rewards)("levelStars", levelStars)("vectory", vectory)("defeat", defeat);
  f("States1", States1)("States2", States2)("Title1", Title1)("Title2", Title2)("sld_progress", sld_progress);
  f("sld_bossHp_progress", sld_bossHp_progress)("lb_gl_Progress", lb_gl_Progress)("sld_bossHp_text", sld_bossHp_text);
}

void GameLevelEndUICtroller::OnAwake() {
  btn_restart->RegisterClick(*gameStateManager, GameAction::Restar);
  btn_restart2->RegisterClick(*gameStateManager, GameAction::Restar);
  btn_continue->RegisterClick(*gameStateManager, GameAction::LeaveLevel);
  btn_continue2->RegisterClick(*gameStateManager, GameAction::LevelEndNext);
  btn_continue3->RegisterClick(*gameStateManager, GameAction::LeaveLevel);
  VideoDouble->RegisterClick(*gameStateManager, GameAction::VideoDouble);
}

void GameLevelEndUICtroller::ShowWayOn() { btn_continue3->Node().SetActive(true); }

void GameLevelEndUICtroller::ShowVictory(const GameLevelManager& levels) {
  const bool isFirst = levels.CurrLevelInfo()->IsFirst;
  vectory->SetActive(true);
  defeat->SetActive(false);
  States1->SetActive(true);
  States2->SetActive(false);
  Title1->SetActive(isFirst);
  Title2->SetActive(!isFirst);
  GameLevelMissionItem::InitAll(missionItems, GameLevelMissionItem::MissionEnterType::End);
  levelStars->InitStarsFx(levels.GetCurrLevelStars());
  rewards->InitRewards(levels.WonReward(), false);
}

void GameLevelEndUICtroller::ShowDefeat(const GameLevelManager& levels) {
  vectory->SetActive(false);
  defeat->SetActive(true);
  sld_bossHp_progress->Node().SetActive(levels.IsBossFight);
  sld_bossHp_progress->SetValue(levels.BossEndProgress);
  sld_bossHp_text->SetText(Percent(levels.BossEndProgress));
  sld_progress->Node().SetActive(!levels.IsBossFight);
  sld_progress->SetValue(levels.CrashProgress);
  lb_gl_Progress->SetText(Percent(sld_progress->Value()));
}

void GameLevelEndUICtroller::ShowReward() {
  States1->SetActive(false);
  States2->SetActive(true);
  btn_continue3->Node().SetActive(false);
  Invoke(&GameLevelEndUICtroller::ShowWayOn, kSecondsBeforeLeaving);
}

std::optional<GameAction> GameLevelEndUICtroller::ActionOfLeaving() const {
  if (defeat->ActiveSelf()) return GameAction::LeaveLevel;
  if (States1->ActiveSelf()) return GameAction::LevelEndNext;
  return btn_continue3->Node().ActiveSelf() ? std::optional(GameAction::LeaveLevel) : std::nullopt;
}

void GameLevelEndUICtroller::ShowDoubled() {
  VideoDouble->Node().SetActive(false);
  rewards->UpdateDoubleRewards();
}

}  // namespace game

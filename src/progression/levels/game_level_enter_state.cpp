#include "progression/levels/game_level_enter_state.h"

#include "data/save/login_body.h"
#include "engine/interface/text.h"
#include "engine/platform/log.h"
#include "foundation/text/localization_manager.h"
#include "home/hub/home_state_data.h"
#include "progression/levels/game_level_manager.h"
#include "progression/levels/level_widgets.h"
#include "publisher/log_records.h"
#include "publisher/sdk_center_manager.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "runner/core/enums.h"
#include "runner/core/rz_game_manager.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

CLASS(GameLevelEnterUIController).MustBind();

void GameLevelEnterState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  const GameLevelManager& levels = *Main::Instance().gameLevelManager;
  const GameLevelInfo* level = levels.CurrLevelInfo();
  if (!level) {
    engine::LogError("The briefing was opened before a level was chosen");
    return GoBack();
  }
  Screen().Init(*levels.currData, levels.IsFirstEnter(*level));
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::GameLevel_Confirm);
}

void GameLevelEnterState::OnExit(BaseGameState*, const Value&) {
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None);
}

void GameLevelEnterState::OnAction(GameAction action, const Value&) {
  if (action == GameAction::Yes) {
    SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::level_targetbtn);
    Main::Instance().RZGameMgr->ChooseRun(RunnerType::Level);
    ChangeState(GameStates::Home, Value::Of(HomeStateData(HomeStateScenario::GoDirectlyToRunner, false)));
    SdkCenterManager::Instance().ReportAliCloudEvent(AliCloudEvent::gamelevel_start, AliCloudLogGameLevelPlayerInfo());
  } else if (action == GameAction::No || action == GameAction::BackButton) {
    SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::level_targetbackbtn);
    ChangeState(GameStates::GameLevel);
  }
}

void GameLevelEnterUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("lb_name", lb_name)("reward_title", reward_title)("btn_enter", btn_enter)("btn_goBack", btn_goBack);
  f("missionItems", missionItems)("rewards", rewards);
}

void GameLevelEnterUIController::OnAwake() {
  Main::Instance().ShowUIType(ShowUIType::enterlevel);
  btn_enter->RegisterClick(*gameStateManager, GameAction::Yes);
  btn_goBack->RegisterClick(*gameStateManager, GameAction::No);
}

void GameLevelEnterUIController::Init(const GameLevelData& level, bool isFirst) {
  lb_name->SetText(level.levelName);
  GameLevelMissionItem::InitAll(missionItems, GameLevelMissionItem::MissionEnterType::Enter);
  reward_title->SetText(L10n::GetText(isFirst ? "level.first_reward" : "level.reward"));
  rewards->InitRewards(isFirst ? level.firstReward : level.levelLreward);
}

}  // namespace game

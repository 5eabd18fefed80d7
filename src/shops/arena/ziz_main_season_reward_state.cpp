#include "shops/arena/ziz_main_season_reward_state.h"

#include "data/config/shop_tables.h"
#include "data/save/net_login_mgr.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "publisher/sdk_center_manager.h"
#include "shell/actions/game_action_button.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shops/arena/ziz_main_manager.h"
#include "shops/arena/ziz_widgets.h"

namespace game {

CLASS(ZIZMainSeasonRewardUIController).MustBind();

void ZIZMainSeasonRewardState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  Screen().Init(Main::Instance().zizMainManager->LastSelfRankIndex());
}

void ZIZMainSeasonRewardState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  Main::Instance().eventBus->AddListener(Protocol::ArenaGetRankReward, {this, &ZIZMainSeasonRewardState::OnAnswered});
}

void ZIZMainSeasonRewardState::OnExit(BaseGameState*, const Value&) {
  Main::Instance().eventBus->RemoveListener(Protocol::ArenaGetRankReward,
                                            {this, &ZIZMainSeasonRewardState::OnAnswered});
}

void ZIZMainSeasonRewardState::OnAction(GameAction action, const Value&) {
  if (action == GameAction::Close) return GoBack();
  if (action != GameAction::Receive && action != GameAction::BackButton) return;
  SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::rank_reward_get);
  Main::Instance().zizMainManager->TryReceiveLastSeasonRankReward();
  GoBack();
}

void ZIZMainSeasonRewardUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_ITRank", m_ITRank)("m_ButtonReceive", m_ButtonReceive)("m_ItemRoot", m_ItemRoot)("m_ItemPrefab", m_ItemPrefab);
}

void ZIZMainSeasonRewardUIController::Init(int rank) {
  const GameRank& band = rank > 0 ? ZIZMainManager::GetRankConfig(rank) : ZIZMainManager::GetMinRankConfig();
  FillRewardCells(*m_ItemRoot, *m_ItemPrefab, ZIZMainManager::GetRankRewards(band));
  m_ITRank->SetText(std::to_string(rank <= 0 || ZIZMainManager::IsShownAsBand(rank) ? band.Id : rank));
  m_ButtonReceive->RegisterClick(*gameStateManager, GameAction::Receive);
}

}  // namespace game

#include "shops/arena/ziz_main_rank_state.h"

#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "foundation/events/common_events.h"
#include "foundation/text/localization_manager.h"
#include "publisher/sdk_center_manager.h"
#include "shell/actions/game_action_button.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"
#include "shops/arena/ziz_main_manager.h"
#include "shops/arena/ziz_main_rank_item.h"

namespace game {

CLASS(ZIZMainRankUIController).MustBind();

void ZIZMainRankState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  const bool isLast = data.As<bool>() && *data.As<bool>();
  if (!isLast) Screen().SwitchView(ZIZMainRankTab::Rank);
  Screen().ShowViewToLastSeasonRank(isLast);
}

void ZIZMainRankState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  Main::Instance().eventBus->AddListener(CommonEvents::RZ_RANK_DATA_UPDATE, {this, &ZIZMainRankState::OnNewSeason});
  if (Arena().CanOfferLastSeasonReward()) ChangeState(GameStates::ZIZMainSeasonReward);
}

void ZIZMainRankState::OnExit(BaseGameState*, const Value&) {
  Main::Instance().eventBus->RemoveListener(CommonEvents::RZ_RANK_DATA_UPDATE, {this, &ZIZMainRankState::OnNewSeason});
}

void ZIZMainRankState::OnNewSeason(const Value&) { Screen().SwitchView(ZIZMainRankTab::Rank); }

void ZIZMainRankState::OnAction(GameAction action, const Value&) {
  if (action == GameAction::Close || action == GameAction::Confirm || action == GameAction::BackButton) return GoBack();
  if (action == GameAction::Rank) return Screen().SwitchView(ZIZMainRankTab::Rank);
  if (action != GameAction::Reward) return;
  SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::rank_check_open);
  Screen().SwitchView(ZIZMainRankTab::Rewards);
}

void ZIZMainRankUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_ButtonRank", m_ButtonRank)("m_ButtonReward", m_ButtonReward)("m_ButtonClose", m_ButtonClose);
  f("m_ButtonConfirm", m_ButtonConfirm)("m_ImageRank", m_ImageRank)("m_ImageSelectedRank", m_ImageSelectedRank);
  f("m_ImageReward", m_ImageReward)("m_ImageSelectedReward", m_ImageSelectedReward)("m_RankTitle", m_RankTitle);
  f("m_RewardTitle", m_RewardTitle)("m_LastRankTitle", m_LastRankTitle)("m_BottomComponent", m_BottomComponent);
  f("SeasonTime", SeasonTime)("m_rankmsgText", m_rankmsgText)("m_RankView", m_RankView);
  f("m_RewardsView", m_RewardsView)("m_rankText", m_rankText)("m_timeText", m_timeText)("m_titleText", m_titleText);
}

void ZIZMainRankUIController::OnAwake() {
  m_ButtonRank->RegisterClick(*gameStateManager, GameAction::Rank);
  m_ButtonReward->RegisterClick(*gameStateManager, GameAction::Reward);
  m_ButtonClose->RegisterClick(*gameStateManager, GameAction::Close);
  m_ButtonConfirm->RegisterClick(*gameStateManager, GameAction::Confirm);
  Arena().ForgetNewRank();
}

void ZIZMainRankUIController::OnEnable() { StartRoutine(CountSeasonDown()); }

engine::Routine ZIZMainRankUIController::CountSeasonDown() {
  while (true) {
    if (Arena().RenewEndedSeason()) RefreshRankValue(0);
    m_timeText->SetText(Arena().GetSeasonTimeStr());
    co_await engine::Seconds{1};
  }
}

void ZIZMainRankUIController::SwitchView(ZIZMainRankTab tab) {
  if (tab == currentTab) return;
  ShowTab(tab);
  if (tab == ZIZMainRankTab::Rank) {
    m_RankView->Init(Arena().GetRankList());  // until the reply comes
    Arena().RequestRankInfo();
  } else {
    m_RankView->OnLeave();
    m_RewardsView->Init();
  }
  RefreshRankValue(Arena().GetSelfRankIndex());
}

void ZIZMainRankUIController::ShowTab(ZIZMainRankTab tab) {
  currentTab = tab;
  const bool isRank = tab == ZIZMainRankTab::Rank;
  for (const auto& node : {m_RankTitle, m_ImageSelectedRank, m_ImageReward}) node->SetActive(isRank);
  for (const auto& node : {m_RewardTitle, m_ImageSelectedReward, m_ImageRank}) node->SetActive(!isRank);
  m_RankView->Node().SetActive(isRank);
  m_RewardsView->Node().SetActive(!isRank);
  m_LastRankTitle->SetActive(false);
}

void ZIZMainRankUIController::ShowViewToLastSeasonRank(bool isLast) {
  m_BottomComponent->SetActive(!isLast);
  SeasonTime->SetActive(!isLast);
  m_ButtonConfirm->Node().SetActive(isLast);
  m_titleText->SetText(L10n::GetText(isLast ? "arena.last_rank" : "arena.my_rank"));
  if (!isLast) return;
  ShowTab(ZIZMainRankTab::Rank);
  m_RankTitle->SetActive(false);
  m_LastRankTitle->SetActive(true);
  m_RankView->Init(Arena().GetLastSeasonRankList());
  RefreshRankValue(Arena().LastSelfRankIndex() != 0 ? Arena().LastSelfRankIndex() : Arena().GetSelfRankIndex());
}

void ZIZMainRankUIController::RefreshRankValue(int rank) {
  m_rankmsgText->SetActive(rank <= 0);
  m_rankText->Node().SetActive(rank > 0);
  m_rankText->SetText(ZIZMainManager::RankText(rank));
}

}  // namespace game

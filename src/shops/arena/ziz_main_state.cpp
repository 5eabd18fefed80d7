#include "shops/arena/ziz_main_state.h"

#include <algorithm>

#include "data/config/text_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/login_body.h"
#include "data/save/net_login_mgr.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/text/format.h"
#include "foundation/events/common_events.h"
#include "foundation/events/event_bus.h"
#include "foundation/text/localization_manager.h"
#include "publisher/sdk_center_manager.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "runner/character/character_manager.h"
#include "runner/character/rt_character_mgr.h"
#include "shell/actions/game_action_button.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"
#include "shops/arena/ziz_main_manager.h"
#include "shops/arena/ziz_widgets.h"

namespace game {

CLASS(ZIZMainUIController).MustBind();
CLASS(ZIZMainStartUIController).MustBind();

void ZIZMainState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  Arena().RequestArenaInfo();
}

void ZIZMainState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  Main::Instance().eventBus->AddListener(Protocol::ArenaEnter, {this, &ZIZMainState::OnSeasonInfo});
  Screen().RefreshInfo();  // a reply may have come while another screen lay above
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::Endless_Main);
  if (Arena().CanOfferLastSeasonReward())
    ChangeState(GameStates::ZIZMainSeasonReward);
  else if (Arena().MustSignUp())
    ChangeState(GameStates::ZIZMainApply, true);
}

void ZIZMainState::OnSeasonInfo(const Value&) { Screen().RefreshInfo(); }

void ZIZMainState::OnExit(BaseGameState*, const Value&) {
  Main::Instance().eventBus->RemoveListener(Protocol::ArenaEnter, {this, &ZIZMainState::OnSeasonInfo});
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None);
}

void ZIZMainState::OnUpdate() {
  BaseGameState::OnUpdate();
  Main::Instance().characterManager->OnUpdate(engine::Time::Delta());
}

void ZIZMainState::OnAction(GameAction action, const Value&) {
  switch (action) {
    case GameAction::BackButton:
      if (Screen().m_GetTicketPanel->Node().ActiveSelf()) return Screen().m_GetTicketPanel->Node().SetActive(false);
      [[fallthrough]];
    case GameAction::Close:
      return void(ChangeState(GameStates::Home));
    case GameAction::ZIZShop:
      return void(ChangeState(GameStates::ZIZShop));
    case GameAction::ShowTips:
      return void(ChangeState(GameStates::ZIZMainApply, false));
    case GameAction::Go:
      SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::endless_startbtn);
      return Screen().m_GetTicketPanel->InitPanel();
    case GameAction::Rank:
      SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::comseason_rankbtn);
      return void(ChangeState(GameStates::ZIZMainRank));
    default:
      return;
  }
}

void ZIZMainUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_GetTicketPanel", m_GetTicketPanel)("m_ButtonStart", m_ButtonStart)("m_ButtonShowRank", m_ButtonShowRank);
  f("m_ButtonDesTips", m_ButtonDesTips)("m_ITSelfRank", m_ITSelfRank)("m_ITCurrentScore", m_ITCurrentScore);
  f("m_TextHistoryScore", m_TextHistoryScore)("m_TextSeasonTime", m_TextSeasonTime)("m_TextTicket", m_TextTicket);
  f("m_TextCurrentTicket", m_TextCurrentTicket)("m_TextIndex", m_TextIndex)("m_GONotRank", m_GONotRank);
  f("m_GORankAdd", m_GORankAdd)("m_BottomTab", m_BottomTab);
}

// The bus forgets these listeners with the screen.
void ZIZMainUIController::OnAwake() {
  m_BottomTab->SetCurrentTab(ZIZTab::Main);
  m_ButtonStart->RegisterClick(*gameStateManager, GameAction::Go);
  m_ButtonShowRank->RegisterClick(*gameStateManager, GameAction::Rank);
  m_ButtonDesTips->RegisterClick(*gameStateManager, GameAction::ShowTips);
  EventBus& bus = *Main::Instance().eventBus;
  bus.AddListener(CommonEvents::RZ_ITEM_DATA_CHANGE, {this, &ZIZMainUIController::RefreshTickets});
  bus.AddListener(CommonEvents::RZ_CURRENCY_BALANCE_CHANGE, {this, &ZIZMainUIController::RefreshTickets});
  bus.AddListener(CommonEvents::RZ_SAME_DATE, {this, &ZIZMainUIController::RefreshInfo});
  RefreshTickets();
}

void ZIZMainUIController::OnEnable() {
  Main::Instance().ShowUIType(ShowUIType::jjc);
  StartRoutine(CountSeasonDown());
}

void ZIZMainUIController::OnDisable() {
  Main::Instance().rtCharacterMgr->ResetEnableInteraction();
  Main::Instance().ShowUIType(ShowUIType::main);
}

engine::Routine ZIZMainUIController::CountSeasonDown() {
  while (true) {
    if (Arena().RenewEndedSeason()) Record().isSignUpArena = false;
    m_TextSeasonTime->SetText(L10n::Fill(ClientStringMgr::Get().remain, Arena().GetSeasonTimeStr()));
    co_await engine::Seconds{1};
  }
}

void ZIZMainUIController::RefreshInfo(const engine::Value&) {
  const int rank = Arena().GetSelfRankIndex();
  m_GONotRank->SetActive(rank <= 0);
  m_GORankAdd->SetActive(ZIZMainManager::IsShownAsBand(rank));
  m_ITSelfRank->Node().SetActive(rank > 0);
  m_ITSelfRank->SetText(ZIZMainManager::RankText(std::max(rank, 0)));
  m_TextIndex->SetText(engine::Format("S{0}", Arena().CurrentSeasonIndex()));
  m_ITCurrentScore->SetText(std::to_string(Arena().CurrentSeasonScore()));
  m_TextHistoryScore->SetText(std::to_string(Arena().HistoryScore()));
  m_TextTicket->SetText(engine::Format("x{0}", DefaultConfigMgr::Get().EndlessTicketCost));
}

void ZIZMainUIController::RefreshTickets(const engine::Value&) {
  m_TextCurrentTicket->SetText(std::to_string(Main::Instance().rzItemMgr->GetCurrency(ItemType::Ticket)));
}

void ZIZMainStartUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("btn_start", btn_start);
}

void ZIZMainStartUIController::OnAwake() { btn_start->RegisterClick(*gameStateManager, GameAction::Go); }

}  // namespace game

#include "progression/levels/game_level_state.h"

#include <algorithm>

#include "characters/items/top_currency.h"
#include "data/config/run_tables.h"
#include "data/config/text_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/login_body.h"
#include "engine/objects/scene_object.h"
#include "foundation/events/common_events.h"
#include "progression/levels/game_level_manager.h"
#include "progression/levels/level_widgets.h"
#include "publisher/sdk_center_manager.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "shell/actions/game_action_button.h"
#include "shell/fc_event_bus.h"
#include "shell/lists/cells.h"
#include "shell/main.h"
#include "shell/overlays/coin_fly_controller.h"
#include "shell/overlays/create_show_msg_manager.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

CLASS(GameLevelUIController).MustBind();

GameLevelState::GameLevelState(FCGameStateManager& manager, GameStates id) : PopupState(manager, id) {
  Main::Instance().eventBus->AddListener(
      CommonEvents::RZ_VOROD_UPGRADE,
      {this, [](const Value&) { Main::Instance().gameLevelManager->CheckLevelLockState(); }});
}

void GameLevelState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  Screen().InitScrollItems();
  Screen().OnRefreshBoxGift();  // a gift's popup may have closed
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::GameLevel_Select);
}

void GameLevelState::OnExit(BaseGameState*, const Value&) {
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None);
}

void GameLevelState::OnAction(GameAction action, const Value& data) {
  GameLevelManager& levels = *Main::Instance().gameLevelManager;
  switch (action) {
    case GameAction::BackButton:
      if (Screen().CloseBoxInfo()) return;
      [[fallthrough]];
    case GameAction::Close:
      SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::level_backbtn);
      levels.currData = nullptr;
      ChangeState(GameStates::Home);
      return;
    case GameAction::Go:
      if (const auto* level = data.As<GameLevelInfo>()) {
        SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::level_selectbtn);
        levels.SetCurrLevelInfo(*level);
        ChangeState(GameStates::GameLevelEnter);
      }
      return;
    case GameAction::OnReciveWorldReward:
      if (const int* world = data.As<int>()) levels.OpenBox(*world, levels.GetWorldReciveIndex(*world), false);
      if (uiController) Screen().OnRefreshBoxGift();
      return;
    case GameAction::OnLimitWorldReward:
      return CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, ClientStringMgr::Get().gameLevel_limitStars, 0);
    default:
      BaseGameState::OnAction(action, data);
  }
}

void GameLevelUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("CloseButton", CloseButton)("MenuItemParent", MenuItemParent)("MenuItemPrefeb", MenuItemPrefeb);
  f("topCurrency", topCurrency)("coinFly", coinFly)("Gifts", Gifts);
}

void GameLevelUIController::OnAwake() {
  Main::Instance().ShowUIType(ShowUIType::level);
  CloseButton->RegisterClick(*gameStateManager, GameAction::Close);
  topCurrency->SetViewToItem(int(ItemType::Gems));
  shownGold_ = Items().GetCurrency(ItemType::Gold);
  shownMagatama_ = Items().GetCurrency(ItemType::Token);
}

// What a popup gives flies to the balances when it has closed, and they count it when it arrives. What is spent shows
// at once.
void GameLevelUIController::OnLateUpdate() {
  constexpr float kHaste = 1.2f;
  const int gold = Items().GetCurrency(ItemType::Gold), magatama = Items().GetCurrency(ItemType::Token);
  const bool isFlying = coinFly->flyStart, hasArrived = wasFlying_ && !isFlying;
  shownGold_ = hasArrived ? gold : std::min(shownGold_, gold);
  shownMagatama_ = hasArrived ? magatama : std::min(shownMagatama_, magatama);
  topCurrency->ShowCurrency(shownGold_, shownMagatama_);
  const bool isOnTop = gameStateManager->CurrentState->uiController == this;
  const bool moreGold = gold > shownGold_, moreMagatama = magatama > shownMagatama_;
  if (isOnTop && !isFlying && (moreGold || moreMagatama))
    coinFly->SetFly(!moreMagatama ? CoinType::coin : !moreGold ? CoinType::jade : CoinType::both, kHaste);
  wasFlying_ = coinFly->flyStart;
}

void GameLevelUIController::OnDisable() { Main::Instance().ShowUIType(ShowUIType::main); }

void GameLevelUIController::InitScrollItems() {
  if (!MenuItemList.empty()) return;
  for (const GameWorldData& world : GameWorldDataMgr::List()) {
    auto& page = AddCell<ParentMenu>(*MenuItemParent, *MenuItemPrefeb);
    page.Init(world, int(MenuItemList.size()), Gifts);
    page.LeftButton->OnClick.Add(this, &GameLevelUIController::LeftPage);
    page.RightButton->OnClick.Add(this, &GameLevelUIController::RightPage);
    MenuItemList.emplace_back(page);
  }
  ShowPage(FirstPage());
}

// Between levels that of the last one. From the hub one with a gift, else that of the level to play next.
int GameLevelUIController::FirstPage() const {
  const GameLevelManager& levels = *Main::Instance().gameLevelManager;
  const GameLevelInfo* level = levels.currData ? levels.CurrLevelInfo() : levels.GetCurGameLevelData();
  int first = Main::Instance().nCurPage, page = 0;
  for (const GameWorldData& world : GameWorldDataMgr::List()) {
    if (!levels.currData && levels.GetWorldReceiveBox(world.Id)) return page;
    if (level && world.Id == level->WorldId) first = page;
    ++page;
  }
  return first;
}

bool GameLevelUIController::CloseBoxInfo() {
  const bool isShown = Gifts.BoxInfo->Node().ActiveSelf();
  Gifts.BoxInfo->Node().SetActive(false);
  return isShown;
}

void GameLevelUIController::ShowPage(int page) {
  const int count = int(MenuItemList.size());
  if (page < 0 || page >= count) return;
  for (int i = 0; i < count; ++i) MenuItemList[size_t(i)]->ShowPage(i == page, i > 0, i + 1 < count);
  nCurPage = page;
}

}  // namespace game

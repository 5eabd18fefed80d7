/*
 * Runs the popup that either offers the sign-up for a season or only explains the arena. OnLoad
 * picks the variant, the buttons come back to OnAction as game actions, and Apply goes out through
 * ZIZMainManager. The answer returns over the event bus to OnSignUp, which listens from OnEnter to
 * OnExit and closes the popup.
 */
#include "shops/arena/ziz_main_apply_state.h"

#include "data/config/shop_tables.h"
#include "data/config/text_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/net_login_mgr.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/objects/scene_object.h"
#include "shell/actions/game_action_button.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/overlays/create_show_msg_manager.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"
#include "shops/arena/ziz_main_manager.h"
#include "shops/arena/ziz_widgets.h"

namespace game {

CLASS(ZIZMainApplyUIController).MustBind();

void ZIZMainApplyState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  // Data that holds no bool counts as true, so only an explicit false shows the rules.
  Screen().Init(!data.As<bool>() || *data.As<bool>());
}

void ZIZMainApplyState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  Main::Instance().eventBus->AddListener(Protocol::ArenaSignUp, {this, &ZIZMainApplyState::OnSignUp});
}

void ZIZMainApplyState::OnExit(BaseGameState*, const Value&) {
  Main::Instance().eventBus->RemoveListener(Protocol::ArenaSignUp, {this, &ZIZMainApplyState::OnSignUp});
}

void ZIZMainApplyState::OnSignUp(const Value& status) {
  // The same test by which RequestArenaSignUp marks the player as signed up, just before it fires
  // this event.
  if (*status.As<int>() != ZIZMainManager::kRefused)
    gameStateManager->CloseAndChangeState(&gameStateManager->StateOf(GameStates::ZIZMain));
}

void ZIZMainApplyState::OnAction(GameAction action, const Value&) {
  if (action == GameAction::BackButton) {
    ChangeState(GameStates::Home);
  } else if (action == GameAction::Close) {
    ChangeState(GameStates::ZIZMain);
  } else if (action == GameAction::Apply && !Main::Instance().zizMainManager->TrySignUp()) {
    // TrySignUp sent nothing because too little of the season is left; the popup stays open.
    CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, ClientStringMgr::Get().ziz_apply_time_limit, 0);
  }
}

void ZIZMainApplyUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_ButtonApply", m_ButtonApply)("m_ButtonClose", m_ButtonClose)("m_ButtonClose2", m_ButtonClose2);
  f("m_GOGameTitle", m_GOGameTitle)("m_GOApplyTitle", m_GOApplyTitle)("m_GOGameDes", m_GOGameDes);
  f("m_GOApplyDes", m_GOApplyDes)("m_FirstExtraReward", m_FirstExtraReward)("Items", Items);
  f("m_ItemPrefab", m_ItemPrefab);
}

void ZIZMainApplyUIController::OnAwake() {
  const GameRank& best = ZIZMainManager::GetRankConfig(1);
  // The best band needs at least one extra reward, or at() throws. GetRankRewards puts the same
  // item first, so it also leads the cells.
  m_FirstExtraReward->SetSprite(RZItemMgr::GetItemIconLargeById(best.ExtraReward.at(0)));
  FillRewardCells(*Items, *m_ItemPrefab, ZIZMainManager::GetRankRewards(best));
  m_ButtonApply->RegisterClick(*gameStateManager, GameAction::Apply);
  m_ButtonClose->RegisterClick(*gameStateManager, GameAction::Close);
  m_ButtonClose2->RegisterClick(*gameStateManager, GameAction::BackButton);
}

// Sets both variants' parts each time, so nothing depends on what was shown before.
void ZIZMainApplyUIController::Init(bool isApply) {
  constexpr int kLastSeconds = 600;  // of a season, in which he may leave without signing up
  m_ButtonApply->Node().SetActive(isApply);
  m_GOApplyTitle->SetActive(isApply);
  m_GOApplyDes->SetActive(isApply);
  m_ButtonClose->Node().SetActive(!isApply);
  m_GOGameTitle->SetActive(!isApply);
  m_GOGameDes->SetActive(!isApply);
  // With 600 seconds left the button shows, with 601 it doesn't. This is decided once per Init and
  // doesn't change while the popup is open.
  m_ButtonClose2->Node().SetActive(isApply && Main::Instance().zizMainManager->SeasonRemainTime() <= kLastSeconds);
}

}  // namespace game

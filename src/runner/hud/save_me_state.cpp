#include "runner/hud/save_me_state.h"

#include "data/config/run_tables.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/text.h"
#include "runner/core/runner_entry_data.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state.h"
#include "shell/fc_game_state_manager.h"
#include "shell/game_action_button.h"
#include "shell/main.h"
#include "shell/ui/create_show_msg_manager.h"

namespace game {

CLASS(SaveMeUIController).MustBind();

static const ItemPair& PriceOfThisTime() {
  return GameReliveDataMgr::Find(Main::Instance().runnerManager->runnerStateData->NumberOfRunsInRunSession)->reliveCost;
}

void SaveMeState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::CancelSaveMe || action == GameAction::BackButton)
    return gameStateManager->runnerState->TryToEndGame(false);
  if (action != GameAction::SaveMe) return BaseGameState::OnAction(action, data);
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  if (!items.SubItems(PriceOfThisTime(), GameItemChangedReason::SaveMe))
    return void(CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, "宝石不足", 0));
  RunnerEntryData entry;
  entry.AfterCrash = true;
  ChangeState(gameStateManager->runnerState.Get(), Value::Of(entry));
}

void SaveMeUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("Price", Price)("ButtonSaveMe", ButtonSaveMe)("ButtonGiveUp", ButtonGiveUp);
}

void SaveMeUIController::OnAwake() {
  UIController::OnAwake();
  Price->SetText(std::to_string(PriceOfThisTime()[1]));
  ButtonSaveMe->RegisterClick(*gameStateManager, GameAction::SaveMe);
  ButtonGiveUp->RegisterClick(*gameStateManager, GameAction::CancelSaveMe);
}

}  // namespace game

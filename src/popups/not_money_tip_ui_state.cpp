#include "popups/not_money_tip_ui_state.h"

#include "characters/skins/skin_scene_state.h"
#include "engine/drawing/material.h"
#include "engine/interface/image.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_data_type.h"

namespace game {

CLASS(NotMoneyTipUIController).MustBind();
STATE_DATA(NotMoneyTipUIState, ItemType);

void NotMoneyTipUIState::OnLoad(BaseGameState* previousState, const Value& data) {
  PopupState::OnLoad(previousState, data);
  isSkin = previousState && previousState->GameState == GameStates::SkinState;
  Screen().Init(data.Or(ItemType::Level), Main::Instance().viVivorGuideMgr->AreBoxesOpen());
}

void NotMoneyTipUIState::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::Close:
    case GameAction::BackButton:
      return GoBack();
    case GameAction::Shop:
      return LeaveFor(GameStates::RZShopState, ShowUIType::main);
    case GameAction::Box:
      return LeaveFor(GameStates::BountyBoxes, ShowUIType::box);
    case GameAction::SpecialEvent:
      return LeaveFor(GameStates::SpecialEventState, ShowUIType::specialevent);
    default:
      BaseGameState::OnAction(action, data);
  }
}

void NotMoneyTipUIState::LeaveFor(GameStates state, ShowUIType layout) {
  if (std::exchange(isSkin, false)) gameStateManager->StateOf<SkinSceneState>().ReSetSelectSkin();
  ChangeState(GameStates::Home);
  Main::Instance().ShowUIType(layout);
  ChangeState(state);
}

void NotMoneyTipUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("CloseBtn", CloseBtn)("GotoBoxesBtn", GotoBoxesBtn)("GotoShopBtn", GotoShopBtn)("MoneyTxt", MoneyTxt);
  f("CharacterTxt", CharacterTxt)("MagatamaTxt", MagatamaTxt)("boxesLockTxt", boxesLockTxt)("GrayMat", GrayMat);
}

void NotMoneyTipUIController::OnAwake() {
  CloseBtn->RegisterClick(*gameStateManager, GameAction::Close);
  GotoBoxesBtn->RegisterClick(*gameStateManager, GameAction::Box);
  GotoShopBtn->RegisterClick(*gameStateManager, GameAction::Shop);
}

void NotMoneyTipUIController::Init(ItemType missing, bool boxesAreOpen) {
  MoneyTxt->SetActive(missing == ItemType::Gold);
  CharacterTxt->SetActive(missing == ItemType::Token);
  MagatamaTxt->SetActive(missing == ItemType::Gems);
  GotoShopBtn->Node().SetActive(missing != ItemType::Gold);  // no shop sells gold
  GotoBoxesBtn->SetInteractable(boxesAreOpen);
  engine::Ref(GotoBoxesBtn->Get<engine::Image>())->SetMaterial(boxesAreOpen ? nullptr : GrayMat);
  boxesLockTxt->SetActive(!boxesAreOpen);
}

}  // namespace game

#include "shops/offers/weapon_trail_ui_state.h"

#include "characters/model_to_ui_mgr.h"
#include "data/config/item_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/login_body.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/objects/scene_object.h"
#include "publisher/reward_video.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shops/offers/weapon_trail_ui_mgr.h"

namespace game {

CLASS(WeaponTrailUIController).MustBind();

void WeaponTrailUIState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  if (const auto& models = Main::Instance().modelToUIMgr) models->SetCameraState(true);
}

void WeaponTrailUIState::OnUnload() {
  if (const auto& models = Main::Instance().modelToUIMgr) models->SetCameraState(false);
}

void WeaponTrailUIState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::Close || action == GameAction::BackButton) return GoBack();
  if (action != GameAction::Trail) return BaseGameState::OnAction(action, data);
  // The trial is his also when he has closed the offer by then.
  WeaponTrailUIMgr& trials = *Main::Instance().weaponTrailUIMgr;
  RewardVideo::Play(ADPositon::equipmentTrial, trials, [this, &trials] {
    trials.BeginTrail();
    if (gameStateManager->CurrentState == this) GoBack();
  });
}

void WeaponTrailUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_Botton", m_Botton)("m_CloseBtn", m_CloseBtn)("m_Head", m_Head)("m_star1", m_star1)("m_star2", m_star2);
  f("m_star3", m_star3);
}

void WeaponTrailUIController::OnAwake() {
  m_Botton->RegisterClick(*gameStateManager, GameAction::Trail);
  m_CloseBtn->RegisterClick(*gameStateManager, GameAction::Close);
  const TrailInfo& trial = Main::Instance().weaponTrailUIMgr->Info();
  m_star1->SetActive(trial.trailCount >= 1);
  m_star2->SetActive(trial.trailCount >= 2);
  m_star3->SetActive(trial.trailCount >= 3);
  if (GameItemsDataMgr::Find(trial.trailId)) m_Head->SetSprite(RZItemMgr::GetItemIconById(trial.trailId));
}

}  // namespace game

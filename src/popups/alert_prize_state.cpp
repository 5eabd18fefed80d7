#include "popups/alert_prize_state.h"

#include "characters/items/raw_image_3d_model_to_ui.h"
#include "characters/model_to_ui_mgr.h"
#include "characters/weapons/vi_vivor_weapon_mgr.h"
#include "data/assets/rz_resouces_path.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/text.h"
#include "runner/character/rt_character_mgr.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(AlertPrizePanelController).MustBind();

void AlertPrizeState::OnLoad(BaseGameState* previousState, const Value& data) {
  PopupState::OnLoad(previousState, data);
  Main& root = Main::Instance();
  root.rtCharacterMgr->SetCameraState(true);
  if (const int* itemId = data.As<int>()) Screen().Init(*itemId);
  root.modelToUIMgr->SetIsAutoRotation(true);
}

void AlertPrizeState::OnAction(GameAction action, const Value&) {
  if (action == GameAction::Cancel || action == GameAction::BackButton) GoBack();
}

void AlertPrizeState::OnUnload() {
  Main& root = Main::Instance();
  root.modelToUIMgr->SetIsAutoRotation(false);
  root.rtCharacterMgr->SetCameraState(false);
}

void AlertPrizePanelController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_NameText", m_NameText)("m_BackBtn", m_BackBtn)("m_RawImage3DModelToUI", m_RawImage3DModelToUI);
}

void AlertPrizePanelController::OnAwake() { m_BackBtn->RegisterClick(*gameStateManager, GameAction::Cancel); }

void AlertPrizePanelController::Init(int itemId) {
  const GameItemsData& item = RZItemMgr::GetItemData(itemId);
  m_NameText->SetText(item.name);
  if (item.type == ItemType::Mount || item.type == ItemType::Clothes) return;
  const std::string path = RZResoucesPath::GetItemModelAssetPath(item.type, item.model);
  if (item.type == ItemType::Weapon) {
    m_RawImage3DModelToUI->Set3DModelToUI(path, ViVivorWeaponMgr::GetWeaponPosition(itemId, true),
                                          ViVivorWeaponMgr::GetWeaponRotation(itemId, true));
  } else {
    m_RawImage3DModelToUI->Set3DModelToUI(path);
  }
}

}  // namespace game

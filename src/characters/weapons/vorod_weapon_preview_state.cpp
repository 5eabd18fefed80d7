/*
 * Shows a single weapon in a popup with its name, attack and model. OnLoad takes the weapon's id
 * from the state's data and hands it to the controller's Init, which fills the screen once.
 * OnEnter and OnExit tell the publisher's SDK which screen is visited, and the close and back
 * actions both leave the popup.
 */
#include "characters/weapons/vorod_weapon_preview_state.h"

#include "characters/grades/vi_vivor_mgr.h"
#include "characters/items/raw_image_3d_model_to_ui.h"
#include "characters/weapons/vorod_weapon_item.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/text.h"
#include "engine/text/format.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "shell/actions/game_action.h"
#include "shell/main.h"
#include "shell/states/ui_controller.h"

namespace game {

class VorodWeaponPreviewUIController : public UIController {
 public:
  void Describe(engine::Fields& f) override {
    UIController::Describe(f);
    f("m_NameText", m_NameText)("m_AttackText", m_AttackText)("m_RawImageModel", m_RawImageModel);
  }

  void Init(int weaponId) {
    const weapon_config* row = ViVivorWeaponMgr::GetWeaponConfig(weaponId);
    // An id without a row leaves the texts and the model as they are.
    if (!row) return;
    m_NameText->SetText(RZItemMgr::GetItemData(weaponId).name);
    const int attack = Main::Instance().viVivorMgr->Weapon->GetWeaponAtk(weaponId);
    // Plain text such as 3/8, without the grey part that WeaponAttackText adds.
    m_AttackText->SetText(engine::Format("{0}/{1}", attack, row->atkMax));
    ShowWeaponModel(*m_RawImageModel, weaponId);
  }

 private:
  engine::Ref<engine::Text> m_NameText, m_AttackText;
  engine::Ref<RawImage3DModelToUI> m_RawImageModel;
};
CLASS(VorodWeaponPreviewUIController).MustBind();

void VorodWeaponPreviewState::OnLoad(BaseGameState* previousState, const Value& data) {
  PopupState::OnLoad(previousState, data);
  // Data that hold no id become -1, which goes through the same row check in Init as other ids.
  Screen().Init(data.Or(-1));
}

void VorodWeaponPreviewState::OnEnter(BaseGameState* previousState, const Value& data) {
  PopupState::OnEnter(previousState, data);
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::Vorod_WeaponPre);
}

void VorodWeaponPreviewState::OnAction(GameAction action, const Value&) {
  if (action == GameAction::Close || action == GameAction::BackButton) GoBack();
}

void VorodWeaponPreviewState::OnExit(BaseGameState*, const Value&) {
  // Ends the visit that OnEnter reported.
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None);
}

}  // namespace game

/*
 * Switches the tabs of the ninja screen. OnAwake does the setup that doesn't depend on a tab,
 * OnEnter brings the hero into view and forces a rebuild, and both a first showing and a later
 * switch end in Init, which keeps m_CurrentTab. The gear and weapon tabs have views that are
 * turned on and off here, while the fashion tab has just its toggle and animation. VorodEquipItem
 * and VorodMainView only dress their own pictures and know nothing of the tabs.
 */
#include "characters/grades/vorod_ui_controller.h"

#include "characters/common_bg_controller.h"
#include "characters/weapons/vorod_weapon_view.h"
#include "engine/clips/state_player.h"
#include "engine/drawing/material.h"
#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "foundation/events/common_events.h"
#include "home/hub/bottom_panel.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "runner/effects/builder_shader_controller.h"
#include "runner/effects/environment_shader_controller.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(VorodEquipItem).MustBind();
CLASS(VorodMainView).MustBind();
CLASS(VorodUIController).MustBind();

void VorodEquipItem::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_CurrentEquipType", m_CurrentEquipType)("m_ImageType", m_ImageType)("m_EquipTypeSprites", m_EquipTypeSprites);
}

// Takes the first entry of the slot's kind. Without one, the image keeps the sprite it has.
void VorodEquipItem::StartUp() {
  const auto found = std::ranges::find(m_EquipTypeSprites, m_CurrentEquipType, &TypeSprite::Type);
  if (found != m_EquipTypeSprites.end()) m_ImageType->SetSprite(found->Sprite);
}

void VorodMainView::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_AdvancedBtn", m_AdvancedBtn)("Suo", Suo)("FxItems", FxItems);
}

void VorodMainView::PlayUpgradeFx() {
  for (auto& effect : FxItems) {
    effect->SetActive(false);  // so that it begins anew
    effect->SetActive(true);
  }
}

// One pointer decides both looks: with a material the button wears it and the lock shows, with
// null both go away.
void VorodMainView::ShowAdvancedBtn(engine::Material* locked) {
  m_AdvancedBtn->SetMaterial(locked);
  Suo->SetActive(locked != nullptr);
}

void VorodUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_NinjiaMainView", m_NinjiaMainView)("m_VorodWeaponView", m_VorodWeaponView)("m_ButtonPanel", m_ButtonPanel);
  f("m_Animator", m_Animator)("BottomPanel", bottomPanel).Optional("m_CommonBgController", m_CommonBgController);
  f("m_TabVorod", m_TabVorod)("m_TabWeapon", m_TabWeapon)("m_TabFashion", m_TabFashion);
}

void VorodUIController::OnAwake() {
  Main& root = Main::Instance();
  root.eventBus->FireEvent(RedPointEvents::REDPOINT_Vorod);
  bottomPanel->OnSelectedPage(BottomPanel::kNinja);
  root.environmentShaderController->BuilderShaderController->UpdateVorodCharacter();
}

// A screen that lay above may have put the hero elsewhere.
void VorodUIController::OnEnter(VorodTab tab) {
  Main::Instance().ShowUIType(ShowUIType::ninja);
  if (m_CommonBgController) m_CommonBgController->SetCharacterToRT();
  Init(tab, true);
}

void VorodUIController::Init(VorodTab tab, bool forced) {
  // The new tab is stored while the old one is compared, so an unforced call for the same tab that
  // comes in during the steps below returns at once. As the field begins as Fashion, an unforced
  // Init(Fashion) on a new controller does nothing; OnEnter gets past this by forcing.
  const bool isOpen = std::exchange(m_CurrentTab, tab) == tab;
  if (isOpen && !forced) return;
  // Both views are set at each switch, so the one being left is hidden, and on the fashion tab
  // both are off.
  m_NinjiaMainView->Node().SetActive(tab == VorodTab::Rerur);
  m_VorodWeaponView->Node().SetActive(tab == VorodTab::Weapon);
  if (tab == VorodTab::Rerur) {
    m_TabVorod->SetIsOn(true);
    m_Animator->Play("Effect_ui_VorodUI");
    SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::Vorod_Main);
  } else if (tab == VorodTab::Weapon) {
    m_TabWeapon->SetIsOn(true);
    m_Animator->Play("Effect_ui_VorodUI_wuqi");
    // isOpen is true here only when the weapon tab was already current and is being rebuilt by
    // force.
    m_VorodWeaponView->InitUI(*gameStateManager, isOpen);
  } else {
    // VorodTab::None would also end up here.
    m_TabFashion->SetIsOn(true);
    m_Animator->Play("Effect_ui_VorodUI_shizhuang");
  }
}

void VorodUIController::ShowButtonPanel(bool show) { m_ButtonPanel->SetActive(show); }
VorodWeaponView& VorodUIController::WeaponView() const { return *m_VorodWeaponView; }

}  // namespace game

#include "characters/bag/bag_state.h"

#include "characters/bag/bag_composite_view.h"
#include "characters/bag/bag_contents.h"
#include "characters/items/item_node.h"
#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/objects/scene_object.h"
#include "foundation/events/common_events.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "shell/actions/game_action.h"
#include "shell/fc_event_bus.h"
#include "shell/lists/scroll_view.h"
#include "shell/main.h"

namespace game {

CLASS(BagUIController).MustBind();

void BagUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_CompositeTabButton", m_CompositeTabButton)("m_ToggleGroup", m_ToggleGroup);
  f("m_EquipsTabToggle", m_EquipsTabToggle)("m_MaterialTabToggle", m_MaterialTabToggle)("m_TitleImage", m_TitleImage);
  f("m_EquipTiltleSprite", m_EquipTiltleSprite)("m_MaterialTiltleSprite", m_MaterialTiltleSprite);
  f("m_CompositeTiltleSprite", m_CompositeTiltleSprite)("m_EquipScrollView", m_EquipScrollView);
  f("m_MaterialScrollView", m_MaterialScrollView)("m_ItemPrefab", m_ItemPrefab)("m_CompositeView", m_CompositeView);
  f("m_NoItemInBag", m_NoItemInBag);
}

void BagUIController::SwtichTab(BagTab tab) {
  if (tab == m_CurrentTab) return;
  m_CurrentTab = tab;
  m_EquipScrollView->Node().SetActive(tab == BagTab::Equip);
  m_MaterialScrollView->Node().SetActive(tab == BagTab::Material);
  m_CompositeView->Node().SetActive(tab == BagTab::Composite);
  m_ToggleGroup->SetActive(tab != BagTab::Composite);
  m_CompositeTabButton->SetActive(false);
  if (tab == BagTab::Equip) {
    m_EquipsTabToggle->SetIsOn(true);
    m_TitleImage->SetSprite(m_EquipTiltleSprite);
  } else if (tab == BagTab::Material) {
    m_MaterialTabToggle->SetIsOn(true);
    m_TitleImage->SetSprite(m_MaterialTiltleSprite);
  } else {
    m_NoItemInBag->SetActive(false);
    m_TitleImage->SetSprite(m_CompositeTiltleSprite);
  }
  OnBagItemRefresh();
}

void BagUIController::OnBagItemRefresh() {
  if (m_CurrentTab == BagTab::Composite) return m_CompositeView->RefreshEquipScrollView();
  const bool isGear = m_CurrentTab == BagTab::Equip;
  ScrollView& list = isGear ? *m_EquipScrollView : *m_MaterialScrollView;
  const std::vector<ItemData> contents = isGear ? GetEquipDatas() : GetMaterialDatas();
  list.Clear();
  for (const ItemData& item : contents) {
    engine::SceneObject& cell = engine::Instantiate(*m_ItemPrefab);
    list.AddItem(cell);
    engine::Ref(cell.Get<ItemNode>())->Init(item.Id, item.Count, true, item.IsEquiped);
  }
  m_NoItemInBag->SetActive(contents.empty());
}

void BagState::OnEnter(BaseGameState* previousState, const Value& data) {
  PopupState::OnEnter(previousState, data);
  Screen().SwtichTab(BagTab::Equip);
  Main::Instance().eventBus->AddListener(CommonEvents::RZ_BAG_ITEM_UPDATE, {this, &BagState::OnBagItemRefresh});
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::Bag);
}

void BagState::OnExit(BaseGameState*, const Value&) {
  Main::Instance().eventBus->RemoveListener(CommonEvents::RZ_BAG_ITEM_UPDATE, {this, &BagState::OnBagItemRefresh});
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None);
}

void BagState::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Return:
      return Screen().GetCurrnetTab() == BagTab::Composite ? Screen().SwtichTab(BagTab::Equip) : GoBack();
    case GameAction::EquipTab:
      return Screen().SwtichTab(BagTab::Equip);
    case GameAction::MaterialTab:
      return Screen().SwtichTab(BagTab::Material);
    case GameAction::CompositeTab:
      return Screen().SwtichTab(BagTab::Composite);
    default:
      BaseGameState::OnAction(action, data);
  }
}

}  // namespace game

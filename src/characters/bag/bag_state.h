#pragma once
#include "shell/states/popup_state.h"
#include "shell/states/ui_controller.h"

namespace engine {
class Image;
class Sprite;
class Toggle;
}  // namespace engine

namespace game {

class BagCompositeView;
class ScrollView;

ENUM(BagTab, None, Equip, Material, Composite)

// The bag's screen. Its buttons and tabs carry their actions in the template.
class BagUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void SwtichTab(BagTab tab);
  void OnBagItemRefresh();
  BagTab GetCurrnetTab() const { return m_CurrentTab; }

 private:
  engine::Ref<engine::SceneObject> m_CompositeTabButton, m_ToggleGroup, m_ItemPrefab, m_NoItemInBag;
  engine::Ref<engine::Toggle> m_EquipsTabToggle, m_MaterialTabToggle;
  engine::Ref<engine::Image> m_TitleImage;
  engine::Ref<engine::Sprite> m_EquipTiltleSprite, m_MaterialTiltleSprite, m_CompositeTiltleSprite;
  engine::Ref<ScrollView> m_EquipScrollView, m_MaterialScrollView;
  engine::Ref<BagCompositeView> m_CompositeView;
  BagTab m_CurrentTab = BagTab::None;
};

// The bag: gear, materials, composing. Nothing in this edition leads here, and no button to the composing.
class BagState : public PopupState<BagUIController> {
 public:
  using PopupState::PopupState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;

 private:
  void OnBagItemRefresh(const Value&) { Screen().OnBagItemRefresh(); }
};

}  // namespace game

#pragma once
#include "engine/interface/event_system.h"
#include "engine/objects/component.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace game {

class ItemNode;
class ScrollView;

// An attribute before and after composing.
class BagPropertyChangeItem : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(const std::string& name, int before, int after);

 private:
  engine::Ref<engine::Text> m_PropertyNameText, m_OrginPropertyValueText, m_ResultPropertyValueText;
};

// Shows what has just been composed, until it is tapped.
class CompositeSuccesstTips : public engine::Component, public engine::IPointerClick {
 public:
  void Describe(engine::Fields&) override;
  void Open(int materialId, int resultId);
  void OnPointerClick(engine::PointerEvent&) override;

 private:
  engine::Ref<ItemNode> m_ItemShowNode;
  engine::Ref<engine::Text> m_ItemName;
  engine::Ref<engine::SceneObject> m_PropertyChangeList, m_PropertyChangeItemPrefab;
};

// The bag's tab on which three like pieces of gear become one of the next quality.
class BagCompositeView : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void RefreshEquipScrollView();  // nothing is selected afterwards

 private:
  void TryComposite(ItemNode& tapped);  // selects its kind, or lets go of it
  void ClearSlots();
  void FillSlots(const ItemNode& tapped);
  void Compose();

  engine::Ref<engine::Button> m_HelpButton, m_CompositeButton, m_ShowComUITipsClose;
  engine::Ref<engine::SceneObject> m_ShowComUITips;  // the help
  engine::Ref<engine::Image> m_LightCircleImage;
  std::array<engine::Ref<ItemNode>, 3> slots_;
  engine::Ref<ItemNode> m_targetItem;
  engine::Ref<ScrollView> m_EquipScrollView;
  engine::Ref<engine::SceneObject> m_EquipScrollViewItemPrefab;
  engine::Ref<CompositeSuccesstTips> m_CompositeSuccessView;

  std::vector<engine::Ref<ItemNode>> cells_, m_CurrentSelectedItems;
  int m_ItemNumCanUseToComposite = 0;
  bool m_TargetItemNeedEquip = false;  // the tapped cell was the worn piece
};

}  // namespace game

#pragma once
#include "data/config/table.h"
#include "engine/objects/component.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

class FCGameStateManager;
class GameActionButton;
class RawImage3DModelToUI;

std::string WeaponAttackText(int weaponId);  // "3/8": at its level, and greyed at the highest
void ShowWeaponModel(RawImage3DModelToUI& view, int weaponId);

// A weapon in the list of the weapon tab.
class VorodWeaponItem : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void InitUI(FCGameStateManager& states, int weaponId);
  void UpdateInfo(int selectedId);

 private:
  engine::Ref<GameActionButton> m_Button;
  engine::Ref<engine::Image> m_BgImage, m_IconImage;
  engine::Ref<engine::Text> m_AtkLabel;
  engine::Ref<engine::SceneObject> m_Selected, m_Wearing, m_Lock, m_New, m_Free;
  int ConfigId = -1;
};

// A price with its icon. It has another colour for as long as the player can't pay it.
class VorodWeaponCostItem : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void SetUI(const ItemPair& price);  // an empty one hides it

 private:
  void Refresh(const engine::Value& = {});

  engine::Ref<engine::Text> m_CostLabel, m_NotCostLabel;
  engine::Ref<engine::Image> m_CostImage;
  ItemPair price_;
};

}  // namespace game

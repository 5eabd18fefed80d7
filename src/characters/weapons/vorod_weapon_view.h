#pragma once
#include "engine/objects/component.h"
#include "shell/enums.h"

namespace engine {
class Slider;
class Text;
}  // namespace engine

namespace game {

class FCGameStateManager;
class RawImage3DModelToUI;
class ScrollView;
class VorodWeaponCostItem;
class VorodWeaponItem;
struct GameItemsData;
enum class GameAction : int;

// The weapon tab of the ninja screen: every weapon, the selected one as a model, and the one thing that can be done
// with it. Selecting an owned weapon wears it.
class VorodWeaponView : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  // Whenever the tab opens, with the worn weapon; and when a popup over it has closed, with the one that was selected.
  void InitUI(FCGameStateManager& states, bool keepsSelection);
  void OnAction(GameAction action, const engine::Value& data);
  int GetSelectedWeaponConfigId() const { return SelectedWeaponConfigId; }  // -1 before it has opened

 private:
  void InitWeaponList(FCGameStateManager& states);
  void SwitchSelectedWeapon(int id);
  void UpdateWeapon();
  void SetButtonState();
  void ShowWayToGet(const GameItemsData& weapon);
  void ShowButton(engine::SceneObject* shown);
  void UnlockWeaponByBuy();
  void StrengthenWeapon();

  // The buttons carry their actions in the template.
  engine::Ref<engine::SceneObject> m_MaxButton, m_BuyButton, m_VideoGetButton, m_SpecialReasonButton;
  engine::Ref<engine::SceneObject> m_StrengthenPanel, m_CostBgImage;
  engine::Ref<RawImage3DModelToUI> m_RawImageModel;
  engine::Ref<engine::Text> m_WeaponNameLabel, m_AtkLabel, m_VideoFreeNumLabel, m_FreeReasonLabel, m_ReasonLabel;
  engine::Ref<engine::Slider> m_VideoCountBar;
  engine::Ref<VorodWeaponCostItem> m_BuyCostNumCost, m_StrengthenCostCurrency, m_StrengthenCostMaterial;
  engine::Ref<engine::SceneObject> m_ItemPrefab, StrengthenEffectObject2;
  engine::Ref<ScrollView> m_WeaponListRoot;

  int SelectedWeaponConfigId = -1;
  std::vector<engine::Ref<VorodWeaponItem>> mWeaponList;
  engine::Ref<engine::SceneObject> m_CurrentEffectObject;
};

}  // namespace game

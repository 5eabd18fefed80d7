#pragma once
#include "data/enums.h"
#include "shell/states/ui_controller.h"

namespace engine {
class Image;
class Material;
class Sprite;
class StatePlayer;
class Toggle;
}  // namespace engine

namespace game {

class BottomPanel;
class CommonBgController;
class VorodWeaponView;

ENUM(VorodTab, None, Rerur, Weapon, Fashion)

// A slot for one kind of gear. Nothing can be put into it in this edition: it shows the kind's picture.
class VorodEquipItem : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;

 private:
  struct TypeSprite {
    ItemType Type = ItemType::Forehead;
    engine::Ref<engine::Sprite> Sprite;
    DESCRIBE(Type, Sprite)
  };
  ItemType m_CurrentEquipType = ItemType::Forehead;
  engine::Ref<engine::Image> m_ImageType;
  std::vector<TypeSprite> m_EquipTypeSprites;
};

// The first tab of the ninja screen: four slots, and the way to the grades. Its numbers are those of the template.
class VorodMainView : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void PlayUpgradeFx();
  void ShowAdvancedBtn(engine::Material* locked);  // null: it is open

 private:
  engine::Ref<engine::Image> m_AdvancedBtn;
  engine::Ref<engine::SceneObject> Suo;  // its lock
  std::vector<engine::Ref<engine::SceneObject>> FxItems;
};

// The ninja screen. Its buttons and tabs carry their actions in the template. The fashion tab shows only the hero.
class VorodUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnEnter(VorodTab tab);
  void Init(VorodTab tab, bool forced);  // forced: builds it anew when it is the current one
  void ShowButtonPanel(bool show);
  void PlayUpgradeFx() { m_NinjiaMainView->PlayUpgradeFx(); }

  VorodTab CurrentTab() const { return m_CurrentTab; }
  VorodWeaponView& WeaponView() const;

 private:
  engine::Ref<VorodMainView> m_NinjiaMainView;
  engine::Ref<VorodWeaponView> m_VorodWeaponView;
  engine::Ref<engine::SceneObject> m_ButtonPanel;
  engine::Ref<engine::StatePlayer> m_Animator;
  engine::Ref<BottomPanel> bottomPanel;
  engine::Ref<CommonBgController> m_CommonBgController;
  engine::Ref<engine::Toggle> m_TabVorod, m_TabWeapon, m_TabFashion;
  VorodTab m_CurrentTab = VorodTab::Fashion;
};

}  // namespace game

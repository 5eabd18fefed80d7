#pragma once
#include "engine/interface/event_system.h"
#include "shell/states/ui_controller.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

class BottomPanel;
class CommonBgController;
class GameActionButton;
class ScrollView;
struct GameItemsData;

// An entry of the list of mounts (@widgets/gear/mount).
class MountItem : public engine::Component, public engine::IPointerClick {
 public:
  void Describe(engine::Fields&) override;
  void UpdateItem(int mountId);
  void SetClickAction(engine::Delegate<void(MountItem&)> action) { m_onClickAction = std::move(action); }
  void OnPointerClick(engine::PointerEvent&) override;

  int id = 0;

 private:
  engine::Ref<engine::Image> m_BgIcon, m_ImgIcon;
  engine::Delegate<void(MountItem&)> m_onClickAction;
};

// One mount with its price, its fragments and the way to get it.
class MountPreview : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void InitView(FCGameStateManager& states, const GameItemsData& mount);  // and opens
  void Close();
  void RefreshMountState();  // the hero stands on a mount only while this is open

 private:
  void InitBtnState();
  void RefreshDebris(const engine::Value& changedItemId);
  void ShowPrice();

  engine::Ref<engine::Image> m_ItemIconImg, m_PriceIconImg;
  engine::Ref<engine::Text> m_NameText, m_ProgressText, m_DesText, m_PriceText;
  engine::Ref<GameActionButton> m_DebrisBtn, m_BuyBtn, m_JumpBtn;
  const GameItemsData* mount_ = nullptr;
};

// What a mount's skill does.
class MountSkillView : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void InitView(int skillItemId);  // and opens; closes for an unknown one

 private:
  engine::Ref<engine::Image> m_SkillIconImg;
  engine::Ref<engine::Text> m_SkillNameText, m_SkilldescText;
};

// The mount screen. Its list is empty in this edition, so nothing opens the two panels.
class MountUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void InitView();

  engine::Ref<MountPreview> mountPreview;
  engine::Ref<MountSkillView> mountSkillView;

 private:
  engine::Ref<ScrollView> m_ScrollRect;
  engine::Ref<CommonBgController> m_commonBgController;
  engine::Ref<BottomPanel> bottomPanel;
};

}  // namespace game

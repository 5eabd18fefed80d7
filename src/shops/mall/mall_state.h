#pragma once
#include "shell/states/popup_state.h"
#include "shell/states/ui_controller.h"

namespace engine {
class Image;
class ScrollRect;
class Sprite;
}  // namespace engine

namespace game {

class BottomPanel;

// The mall's page of authored modules, which slides in from above.
class MallUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnUpdate() override;

 private:
  void Slide();
  void MarkPage();

  engine::Ref<BottomPanel> bottomPanel;
  engine::Ref<engine::SceneObject> MagatamaModule;  // only one store allows it
  engine::Ref<engine::ScrollRect> scroll;           // switched off while the page slides in
  std::vector<engine::Ref<engine::Image>> SpotList;
  engine::Ref<engine::Sprite> SpotSprite1;  // of the page that is seen
  engine::Ref<engine::Sprite> SpotSprite2;  // of the others
};

// The mall of virtual goods, behind a tab of the tab bar. In this edition it drops what its cells ask for.
class MallState : public PopupState<MallUIController> {
 public:
  using PopupState::PopupState;
  void OnAction(GameAction action, const Value& data) override;
};

}  // namespace game

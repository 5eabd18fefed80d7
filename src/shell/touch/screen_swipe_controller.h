#pragma once
#include "engine/interface/event_system.h"
#include "shell/actions/game_action.h"
#include "shell/enums.h"

namespace engine {
class UiRect;
}

namespace game {

class FCGameStateManager;

// An area that turns pages: a quick drag to the right fires Left, one to the left Right, and a tap PressAction. Its
// screen calls Init, and OnUpdate in each frame. Unused in this edition.
class ScreenSwipeController : public engine::Component,
                              public engine::IPointerPress,
                              public engine::IPointerClick,
                              public engine::IPointerDrag {
 public:
  void Describe(engine::Fields&) override;
  void Init(FCGameStateManager& manager);
  void OnUpdate();

  void OnPointerDown(engine::PointerEvent& event) override { StartingPoint = event.position; }
  void OnBeginDrag(engine::PointerEvent&) override;
  void OnEndDrag(engine::PointerEvent& event) override;
  void OnPointerClick(engine::PointerEvent& event) override;
  virtual void DidPressButton(engine::PointerEvent& event);
  static bool IsRectPressed(engine::Vec2 press, const engine::UiRect& rect, const engine::Camera* camera);

  GameAction PressAction = GameAction::None;
  bool IsSwipeInteractable = true;
  bool AreButtonsInteractable = true;
  bool IsSwipeLeftEnabled = true;
  bool IsSwipeRightEnabled = true;

 protected:
  engine::Ref<FCGameStateManager> gameStateManager;

 private:
  engine::Vec2 StartingPoint{0};
  float Timer = 0;  // seconds for which the drag still counts as a swipe
};

}  // namespace game

/*
 * Tells swipes from taps on an area and fires the matching action at the manager given to Init.
 * Drag and click are both measured from the point where the pointer went down. OnBeginDrag starts
 * a countdown that only OnUpdate runs down, so without those calls a slow drag would still count
 * as a swipe.
 */
#include "shell/touch/screen_swipe_controller.h"

#include "engine/interface/canvas.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/time.h"
#include "shell/actions/game_action_control.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(ScreenSwipeController);

namespace {
constexpr float kSwipeDistance = 60;  // pixels; anything shorter is a tap
constexpr float kLongestSwipe = 2;    // seconds
}  // namespace

void ScreenSwipeController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("PressAction", PressAction);
}

void ScreenSwipeController::Init(FCGameStateManager& manager) { gameStateManager = manager; }

void ScreenSwipeController::OnUpdate() {
  if (Timer > -1) Timer -= engine::Time::Delta();
}

void ScreenSwipeController::OnBeginDrag(engine::PointerEvent&) { Timer = kLongestSwipe; }

void ScreenSwipeController::OnEndDrag(engine::PointerEvent& event) {
  const engine::Vec2 way = event.position - StartingPoint;
  // A drag that is no wider than it is high is dropped: 80 across and 90 up fires nothing.
  if (!IsSwipeInteractable || Timer <= 0 || std::abs(way.x) <= std::abs(way.y)) return;
  // 61 pixels to the right fire Left. Exactly 60 are neither a swipe here nor a tap in
  // OnPointerClick.
  if (way.x > kSwipeDistance && IsSwipeLeftEnabled) FireAction(gameStateManager, GameAction::Left, {});
  if (way.x < -kSwipeDistance && IsSwipeRightEnabled) FireAction(gameStateManager, GameAction::Right, {});
}

void ScreenSwipeController::OnPointerClick(engine::PointerEvent& event) {
  if (AreButtonsInteractable && std::abs(event.position.x - StartingPoint.x) < kSwipeDistance) DidPressButton(event);
}

void ScreenSwipeController::DidPressButton(engine::PointerEvent&) {
  if (PressAction != GameAction::None) FireAction(gameStateManager, PressAction, {});
}

bool ScreenSwipeController::IsRectPressed(engine::Vec2 press, const engine::UiRect& rect,
                                          const engine::Camera* camera) {
  const auto corners = rect.WorldCorners();
  const engine::Vec2 low = engine::WorldToScreen(corners[0], camera);
  // Corners 0 and 2 serve as the low and high ends, which holds while the rectangle isn't turned
  // or mirrored on the screen.
  const engine::Vec2 high = engine::WorldToScreen(corners[2], camera);
  return press.x > low.x && press.x < high.x && press.y > low.y && press.y < high.y;
}

}  // namespace game

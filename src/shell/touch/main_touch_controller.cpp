/*
 * Turns the platform's touches, or the mouse when there are none, into one list per frame and
 * hands it to the single registered TouchController. OnUpdate drives it all: pending cancels
 * first, then collecting, delivering and the controller's own OnUpdate. IgnoreTouches remembers
 * for each finger whether it is shut out, which lasts from one frame to the next.
 */
#include "shell/touch/main_touch_controller.h"

#include "engine/interface/button.h"
#include "engine/interface/event_system.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "foundation/io/build_config.h"
#include "foundation/logging/assert.h"

namespace game {

using namespace engine;

CLASS(TouchController);
CLASS(MainTouchController);

std::string TouchWrapper::ToText() const {
  return Format("[TouchWrapper: DeltaTime={0}, FingerId={1}, Phase={2}, Position=({3}, {4}, {5})]", DeltaTime, FingerId,
                NameOf(Phase), Position.x, Position.y, Position.z);
}

void MainTouchController::Register(TouchController& controller) {
  Assert::State(!touchController_, "TOuch controller already registered  - only have support for 1! {0}",
                controller.ToText());
  touchController_ = controller;
}

void MainTouchController::Unregister(TouchController& controller) {
  const bool isRegistered = touchController_ == &controller;
  Assert::State(isRegistered || !BuildConfig::IsProdOrDevel, "Touch controller is not registered!");
  if (isRegistered) touchController_ = nullptr;  // a late one doesn't silence its successor
}

// Buttons with the tag ReleaseTouches leave their fingers to the game.
bool MainTouchController::WasJustADamnedButton(int finger) const {
  const EventSystem* events = EventSystem::Current();
  const SceneObject* selected = events && events->IsOverInterface(finger) ? events->Selected() : nullptr;
  return selected && selected->tag != "ReleaseTouches" && selected->Get<Button>();
}

void MainTouchController::OnAppPause(bool paused) {
  if (paused) SendCancelEventOnNextUpdate = true;
}

void MainTouchController::OnUpdate() {
  if (BlockTouches) return;
  // Touches still holds the last list here, so those fingers hear Canceled before it is cleared.
  // While BlockTouches is set the flag stays pending.
  if (std::exchange(SendCancelEventOnNextUpdate, false)) {
    for (TouchWrapper& touch : Touches) touch.Phase = TouchPhase::Canceled;
    DeliverTouches();
  }
  Touches.clear();
  CollectTouches();
  if (Touches.empty()) CollectMouse();
  DeliverTouches();
  if (touchController_) touchController_->OnUpdate();
}

void MainTouchController::CollectTouches() {
  for (const Touch& touch : Input::Touches()) {
    Touches.push_back({Vec3(touch.position, 0), touch.deltaTime, touch.finger, touch.phase});
  }
}

// The first button with something to tell.
void MainTouchController::CollectMouse() {
  constexpr int kButtons = 3, kFirstFinger = 10;
  const Vec2 position = Input::MousePosition();
  for (int button = 0; button < kButtons; ++button) {
    TouchPhase phase;
    if (Input::MousePressed(button)) {
      MouseDown = true;
      phase = TouchPhase::Began;
    } else if (Input::MouseHeld(button)) {
      // A button held since before its press could be seen, for instance under BlockTouches,
      // starts no touch halfway.
      if (!MouseDown) continue;
      phase = position == PreviousInputPosition ? TouchPhase::Stationary : TouchPhase::Moved;
    } else if (Input::MouseReleased(button)) {
      MouseDown = false;
      phase = TouchPhase::Ended;
    } else {
      continue;
    }
    PreviousInputPosition = position;
    // Gives the fingers 10 to 12, which are the last three places of IgnoreTouches.
    Touches.push_back({Vec3(position, 0), 0, kFirstFinger + button, phase});
    return;
  }
}

void MainTouchController::DeliverTouches() {
  for (size_t i = 0; i < Touches.size(); ++i) {
    const TouchWrapper touch = Touches[i];
    if (touch.FingerId >= MaxNumOfInputEvents) continue;
    bool& ignored = IgnoreTouches[size_t(touch.FingerId)];
    // The order matters: a new press frees the finger, then an active block shuts it out again.
    // Finger 0 held through a scene load stays ignored while it moves and ends, and is heard again
    // at its next Began.
    if (touch.Phase == TouchPhase::Began) ignored = false;
    if (UIDialogActive || BlockFirstTouches) ignored = true;
    if (!ignored && touchController_) touchController_->HandleTouch(touch);
  }
  // The flags fall after the loop, so the whole list was judged by them.
  if (std::exchange(ClearUIDialogFlag, false)) UIDialogActive = false;
  BlockFirstTouches = false;
}

}  // namespace game

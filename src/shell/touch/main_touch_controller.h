#pragma once
// Touches for game logic that is no button: the run's swipes, the builder's map. One consumer gets them at a time.
#include <array>
#include <string>
#include <vector>

#include "engine/objects/component.h"
#include "engine/platform/input.h"

namespace game {

class MainTouchController;

struct TouchWrapper {
  engine::Vec3 Position{0};  // pixels of the picture
  float DeltaTime = 0;       // seconds since the touch last changed; 0 for the mouse
  int FingerId = 0;          // 10 and more are the mouse's buttons
  engine::TouchPhase Phase = engine::TouchPhase::Began;
  std::string ToText() const;
};

class TouchController : public engine::Component {
 public:
  virtual bool HandleTouch(const TouchWrapper&) { return false; }
  virtual void OnUpdate() {}  // after the touches of each frame

  engine::Ref<MainTouchController> mainTouchController;  // where it registers
};

class MainTouchController : public engine::Component {
 public:
  static constexpr int MaxNumOfInputEvents = 13;  // fingers 0 to 9 and three mouse buttons

  MainTouchController() { Touches.reserve(MaxNumOfInputEvents); }

  void Register(TouchController& controller);  // throws when there is another one
  void Unregister(TouchController& controller);
  void OnUpdate();
  void OnSceneLoaded() { BlockFirstTouches = true; }
  void OnAppPause(bool paused) override;
  bool WasJustADamnedButton(int finger) const;  // it is on the interface, and what was pressed last is a button

  bool BlockTouches = false;       // nothing happens at all
  bool UIDialogActive = false;     // fingers that go down now stay out until they touch anew
  bool ClearUIDialogFlag = false;  // ends that after this frame

 private:
  void CollectTouches();
  void CollectMouse();
  void DeliverTouches();

  engine::Ref<TouchController> touchController_;
  std::vector<TouchWrapper> Touches;  // of this frame
  std::array<bool, MaxNumOfInputEvents> IgnoreTouches{};
  engine::Vec2 PreviousInputPosition{0};
  bool MouseDown = false;
  bool BlockFirstTouches = false;            // a scene was loaded: whoever is down now belongs to the old one
  bool SendCancelEventOnNextUpdate = false;  // the app was away
};

}  // namespace game

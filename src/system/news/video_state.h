#pragma once
#include <limits>
#include "shell/states/closable_state.h"
#include "shell/states/ui_controller.h"

namespace game {

// What lies below a video that the device side plays.
class VideoState : public ClosableState {
 public:
  using ClosableState::ClosableState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;

 private:
  void OnNativeCanceled(const Value&);
};

class VideoUIController : public UIController {
 public:
  void OnAppPause(bool) override;
  void Init() { TimeSinceResume = std::numeric_limits<float>::max(); }
  void NativeCancelDialog() { IsCanceledByNative = true; }

  float TimeSinceResume = 0;  // seconds from the app's start to its last pause or resume
  bool IsCanceledByNative = false;
};

}  // namespace game

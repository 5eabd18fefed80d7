/*
 * Runs the screen that lies under a native video. Entering resets the controller's time mark and
 * starts listening for the device side's cancel event, leaving stops listening, and a cancel in
 * between sets a flag on the controller.
 */
#include "system/news/video_state.h"

#include "engine/objects/time.h"
#include "foundation/events/common_events.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"

namespace game {

CLASS(VideoUIController);

void VideoState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  static_cast<VideoUIController&>(*uiController).Init();
  Main::Instance().eventBus->AddListener(CommonEvents::NATIVE_DIALOG_CANCEL, {this, &VideoState::OnNativeCanceled});
}

void VideoState::OnExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnExit(nextState, data);
  Main::Instance().eventBus->RemoveListener(CommonEvents::NATIVE_DIALOG_CANCEL, {this, &VideoState::OnNativeCanceled});
}

void VideoState::OnNativeCanceled(const Value&) { static_cast<VideoUIController&>(*uiController).NativeCancelDialog(); }

// The argument is ignored, so pausing and resuming both overwrite the maximum that Init stored.
void VideoUIController::OnAppPause(bool) { TimeSinceResume = float(engine::Time::UnscaledSeconds()); }

}  // namespace game

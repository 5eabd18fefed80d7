#include "shell/states/offseted_ui_controller.h"

#include "shell/layout/screen_offset_adjuster.h"
#include "shell/layout/ui_manager.h"
#include "shell/main.h"

namespace game {

CLASS(OffsetedUIController);

void OffsetedUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("ScreenOffsetAdjuster", screenOffsetAdjuster);
}

void OffsetedUIController::OnAwake() {
  UIController::OnAwake();
  screenOffsetAdjuster->Init(*Main::Instance().uiManager);
}

void OffsetedUIController::OnLateUpdate() {
  UIController::OnLateUpdate();
  screenOffsetAdjuster->OnLateUpdate();
}

}  // namespace game

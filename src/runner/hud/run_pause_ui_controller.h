#pragma once
#include "shell/states/ui_controller.h"

namespace game {

// Base of the screens that pause a run. A run's reported duration leaves the time on them out.
class RunPauseUIController : public UIController {
 public:
  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace game

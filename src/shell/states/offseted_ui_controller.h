#pragma once
#include "shell/states/ui_controller.h"

namespace game {

class ScreenOffsetAdjuster;

// Base of most full screens: keeps clear of what the device covers at the upper and lower edge.
class OffsetedUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnLateUpdate() override;

  engine::Ref<ScreenOffsetAdjuster> screenOffsetAdjuster;
};

}  // namespace game

#pragma once
#include "engine/component.h"

namespace game {

// The gadget stage of a run.
class RunnerGadgetsController : public engine::Component {
 public:
  void SetGadgetStageLength(float chaseLength, float speedChaseLength) {
    ChaseDistance = chaseLength;
    SpeedChaseDistance = speedChaseLength;
  }
  bool Enabled = false;  // the hero rides the gadget
  float ChaseDistance = 0, SpeedChaseDistance = 0;
};

}  // namespace game

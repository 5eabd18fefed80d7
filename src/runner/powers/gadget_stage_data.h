#pragma once
#include "runner/core/streaming/stage_data.h"
#include "runner/track/enums.h"

namespace game {

// A stage that is run on a gadget, or in fever.
class GadgetStageData : public StageData {
 public:
  void Describe(engine::Fields&) override;
  game::GadgetType GadgetType = game::GadgetType::None;
  int EnterSpeed = 0;
  float GadgetStageLength = 0;       // the distance of the whole chase
  float GadgetStageChaseLength = 0;  // the distance of its fast part
};

}  // namespace game

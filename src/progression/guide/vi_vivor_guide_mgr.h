#pragma once
#include "data/enums.h"
#include "engine/object.h"

namespace game {

// Leads a new player step by step.
class ViVivorGuideMgr : public engine::Object {
 public:
  void Init();
  void CheckMissionFinish(GuideMissionType) {}  // the step that waits for it is done
  void OpenPanel() {}  // shows the step of the screen that just opened; before Init there is none

  bool mGuideIng = false;  // a step is on the screen and takes every tap
};

}  // namespace game

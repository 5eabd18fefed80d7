#pragma once
#include "runner/track/triggers/base_trigger.h"

namespace game {

// Water across the road of a side world: the hero who comes into it drowns.
class DrownTrigger : public BaseTrigger {
 protected:
  void TriggerAction() override;
};

}  // namespace game

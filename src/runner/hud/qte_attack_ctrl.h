#pragma once
#include "engine/objects/component.h"
#include "runner/boss/enums.h"

namespace game {

// The arrow in the run's display that says which way to swipe at a boss's obstacle. Unturned it points to the left.
class QTEATTACKCtrl : public engine::Component {
 public:
  void SetDirectionAndShow(SwipeDirection direction);
  void HideSelf();
};

}  // namespace game

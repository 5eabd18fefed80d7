#pragma once
#include "engine/component.h"

namespace game {

// Which worlds are on the device.
class WorldsManager : public engine::Component {
 public:
  void Init() {}
};

}  // namespace game

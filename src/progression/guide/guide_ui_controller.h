#pragma once
#include "engine/objects/component.h"
#include "engine/objects/world.h"

namespace game {

// Shows the steps of the guide.
class GuideUIController : public engine::Component {
 public:
  GuideUIController() { engine::Unbuilt("the guide's screen"); }
  void ClickClose() { engine::Unbuilt("the guide's screen"); }
};

}  // namespace game

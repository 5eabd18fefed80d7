#pragma once
#include "engine/objects/world.h"

namespace game {

class GadgetsManager;

// Points a new player at the free gadget on the gadget's screen.
class GadgetsTutorialController : public engine::Component {
 public:
  void Init(GadgetsManager&) {}
  void TryStartTutorial() { engine::Unbuilt("the tutorial of the gadget's screen"); }
  void OnFreeButtonClicked() {}
};

}  // namespace game

#pragma once
#include "engine/component.h"
#include "engine/world.h"

namespace game {

class RunnerController;

// The snowball that a hero rolls in.
class SnowballController : public engine::Component {
 public:
  void StartSnowball(float /*duration*/, RunnerController&) { engine::Unbuilt("the snowball"); }
  void OnUpdate(float /*deltaTime*/, float /*secondsLeft*/) {}
  void SnowballExplode() {}
  void EndSnowball() {}
};

}  // namespace game

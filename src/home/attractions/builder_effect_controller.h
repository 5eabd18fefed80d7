#pragma once
#include "engine/objects/world.h"

namespace game {

// On an effect that a character brings forth while he mends an attraction.
class BuilderEffectController : public engine::Component {
 public:
  virtual void OnSpawn() { engine::Unbuilt("the effects of a mender's clips"); }
};

}  // namespace game

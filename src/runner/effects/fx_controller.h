#pragma once
#include "engine/objects/component.h"

namespace game {

// Base of the effects that their owner sets up once, then starts and ends.
class FXController : public engine::Component {
 public:
  virtual void Init() {}
  virtual void StartEffect() {}
  virtual void EndEffect() {}
};

}  // namespace game

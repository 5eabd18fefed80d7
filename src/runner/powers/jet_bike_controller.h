#pragma once
#include "engine/objects/world.h"

namespace game {

// The flying bike that the hero rides in gadget stages.
class JetBikeController : public engine::Component {
 public:
  void ChangeRenderQueue(bool /*overTunnel*/) { engine::Unbuilt("gadgets"); }
};

}  // namespace game

#pragma once
#include "engine/component.h"
#include "engine/world.h"

namespace game {

// The kite that a hero glides on.
class KiteController : public engine::Component {
 public:
  void EnableKite(bool /*on*/) {}
  void EnableKite_Anim(bool /*on*/) { engine::Unbuilt("the kite"); }
  void KiteMoveLeft_Anim() {}
  void KiteMoveRight_Anim() {}
};

}  // namespace game

#pragma once
#include "engine/scene_object.h"
#include "engine/world.h"

namespace game {

// The kite that a hero glides on.
class KiteController : public engine::Component {
 public:
  void EnableKite(bool on) { Node().SetActive(on); }
  void EnableKite_Anim(bool on) {
    engine::Unbuilt("the kite's clips");
    EnableKite(on);
  }
  void KiteMoveLeft_Anim() {}
  void KiteMoveRight_Anim() {}
};

}  // namespace game

#pragma once
#include "runner/character/add_ons/add_on_controller.h"

namespace game {

class EagleAnimationController;

// The kite that a hero glides on, with the eagle that carries it. His kinematics show and steer it.
class KiteController : public AddOnController {
 public:
  void Describe(engine::Fields&) override;
  void EnableKite(bool on);
  void EnableKite_Anim(bool on);  // with the eagle; without one nothing happens
  void KiteMoveLeft_Anim();
  void KiteMoveRight_Anim();
  void KiteUpgrade_Anim();  // the home world shows its upgrade

 private:
  void Steer(bool left);
  engine::Ref<EagleAnimationController> EagleAnimController;  // may be absent
};

}  // namespace game

#pragma once
#include "engine/objects/component.h"

namespace game {

class ParticleSystemComponent;

// A glowing shot for authored content: it follows a node, or flies to a point in about half a second, bursts there and
// destroys itself. It goes by the engine's clock.
class SuperJumpBullect : public engine::Component {
 public:
  static SuperJumpBullect* Instance();  // the newest one; null once that is gone

  void Describe(engine::Fields&) override;
  void StartUp() override;
  void FrameTick() override;
  void setPos(engine::Vec3 start, engine::Vec3 target);
  void setFollowPos(engine::SceneObject& node);
  void Boom();
  void Dispose();

 private:
  engine::Ref<ParticleSystemComponent> bulletEffect, boomEffect;
  engine::Ref<engine::SceneObject> followed_;
  engine::Vec3 target_{0};
  engine::Vec3 velocity_{0};
  float maxDis = 0, curDis = 0;
  bool flying_ = false;
};

}  // namespace game

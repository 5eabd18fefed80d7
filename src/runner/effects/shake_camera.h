#pragma once
#include "engine/geometry/curve.h"
#include "engine/geometry/random.h"
#include "engine/objects/component.h"

namespace game {

ENUM(ShakeType, HitElite, KillElite, KillBoss, KunaiItem, SwordItem, FireBallItem)

// Jitters the picture of the camera on the same object, for hits that shall be felt. It goes on while the run stands.
class ShakeCamera : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnEnable() override { SetResting(shakeTime <= 0); }
  void FrameTick() override;
  void OnDisable() override;
  void Shake(ShakeType type);
  void Shake(float seconds);

 private:
  void End();

  engine::Curve m_Curve = engine::Curve::Constant(0.2f);  // over the engine's time; 0.2 is the whole way to both sides
  float shakeTime = 0;                                    // seconds left
  float frameTime = 0;                                    // since the last jitter
  engine::Random random_;                                 // its own: the run's numbers don't depend on the picture
};

}  // namespace game

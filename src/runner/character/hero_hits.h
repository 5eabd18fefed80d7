#pragma once
#include "engine/geometry/math.h"
#include "runner/character/lock.h"

namespace game {

class CharacterPathKinematics;

// What contacts and blows cost the hero: his balance, then his health, in the end his run. A hit protects him from the
// next one for a moment.
class HeroHits {
 public:
  explicit HeroHits(CharacterPathKinematics& hero) : hero_(hero) {}
  void Handle(engine::Vec3 lastSafePosition, bool clearsObstacles, int attack);
  bool WardsOff();  // a shield breaks only when nothing else protects him
  void Step(float deltaTime);

  bool Brush(bool right);  // something's side; true when he was wobbling already, and nothing protects him
  void StepWobble();
  void ResetWobble();
  bool IsInWobble() const { return wobbles_; }

  engine::Vec3 Normal{0};  // of the surface that he has hit in this step

 private:
  CharacterPathKinematics& hero_;
  bool wobbles_ = false;
  float sinceBrush_ = 0;      // seconds since the last side contact
  float protectionLeft_ = 0;  // seconds
  Lock protection_;
};

}  // namespace game

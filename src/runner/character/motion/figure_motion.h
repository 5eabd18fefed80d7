#pragma once
#include <optional>

#include "engine/geometry/math.h"

namespace game {

class CharacterPathKinematics;

// Brings the hero's figure to where his kinematics have put him, with his shadow, in the late step.
class FigureMotion {
 public:
  explicit FigureMotion(CharacterPathKinematics& hero) : hero_(hero) {}
  void Step(bool moves);
  void StepAfterCamera();
  void SnapToCamera(engine::Vec3 place);  // a clip pulls him to that point before the camera, until Reset
  void Reset() { snapsTo_.reset(); }

 private:
  void FollowRootMotion();
  void SetShadow();

  CharacterPathKinematics& hero_;
  float previousRootOffset_ = 0;  // how far his clip had moved him by the last frame
  std::optional<engine::Vec3> snapsTo_;
  float snapped_ = 0;  // 0 to 1
};

}  // namespace game

#pragma once
#include "engine/content/describe.h"

namespace game {

// How the run camera stands to the hero.
struct CameraConfig {
  float Fov = 0;                                    // degrees
  engine::Vec3 LookAtOffset{0}, PositionOffset{0};  // from the followed point
  engine::Vec2 CameraClamp{0};                      // the smallest and the largest x that it may have
  DESCRIBE(Fov, LookAtOffset, PositionOffset, CameraClamp)
};

struct CameraFollowPlayerConfig {
  CameraConfig NormalConfig;
  DESCRIBE(NormalConfig)
};

}  // namespace game

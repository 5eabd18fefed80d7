#pragma once
#include "engine/world.h"
#include "runner/effects/environment_config.h"

namespace game {

// The values that all shaders of the world share: light, fog, curvature.
class EnvironmentShaderController : public engine::Component {
 public:
  void Init() { engine::Unbuilt("the world's shading"); }
  void OnUpdate() {}
  void ApplyEnvironmentConfig(const EnvironmentConfig& config, bool /*applyCurvature*/) { environmentConfig = config; }
  void OffsetTo000(engine::Vec3 /*offset*/) {}

  EnvironmentConfig environmentConfig;  // in use
};

}  // namespace game

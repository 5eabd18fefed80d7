#pragma once
// The sun of the scene: it shines along its z axis. Shaders read "_SunDirection", towards the light.
#include "engine/objects/component.h"

namespace engine {

class Light : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;
  static void SetShaderValues();  // once a frame, for the light that was switched on last
};

}  // namespace engine

#pragma once
#include "engine/component.h"
#include "runner/core/camera_config.h"

namespace game {

class CameraShakeController;

// The camera of runs and of the way into them.
class CameraFollowPlayer : public engine::Component {
 public:
  void Init();
  void setCameraState(bool active);  // shows or hides what it sees
  void ApplyCameraFollowPlayerConfig(const CameraFollowPlayerConfig& config) {
    currentCameraFollowPlayerConfig = config;
  }

  // The camera follows the hero's animation, blending in and out; seconds.
  void SetAnimatedCameraMode(float /*startBlend*/, float /*end*/, bool /*followCurve*/, bool /*lerpToNormalOnEnd*/,
                             bool /*clamped*/) {}
  void SetAnimatedCameraStartBlend(float /*duration*/) {}

  CameraFollowPlayerConfig currentCameraFollowPlayerConfig;
  engine::Ref<CameraShakeController> cameraShakeController;
};

}  // namespace game

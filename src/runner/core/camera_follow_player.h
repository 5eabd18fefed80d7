#pragma once
#include <optional>

#include "engine/component.h"
#include "engine/curve.h"
#include "runner/core/camera_blending_controller.h"
#include "runner/core/camera_config.h"

namespace engine {
class Camera;
}

namespace game {

class CameraShakeController;
class CharacterPathKinematics;
class RunnerController;
class WorldData;

ENUM(CameraFollowMode, Disabled, Normal, Animated, BlendToNormal, Death)

// The camera of runs: behind and above the hero, at the place that his world asks for. It rises and falls smoothly with
// what he runs on, and stays where it is when he crashes. His kinematics move it after him.
class CameraFollowPlayer : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init();
  void setCameraState(bool active);  // shows or hides what it sees
  void ApplyCameraFollowPlayerConfig(const CameraFollowPlayerConfig& config) {
    currentCameraFollowPlayerConfig = config;
  }
  void StartRun(const WorldData& world, engine::Vec3 position);
  void EndRun();
  void OnLateUpdate(const CharacterPathKinematics& hero, float deltaTime);
  void PayToContinue(engine::Vec3 position);  // after a save-me
  void SetCameraMode(CameraFollowMode mode);
  // Eases to another angle (degrees), or back.
  void EnableFOVOverride(bool enable, float fieldOfView);

  // The camera follows the hero's animation, blending in and out; seconds.
  void SetAnimatedCameraMode(float /*startBlend*/, float /*end*/, bool /*followCurve*/, bool /*lerpToNormalOnEnd*/,
                             bool /*clamped*/) {}
  void SetAnimatedCameraStartBlend(float /*duration*/) {}

  CameraFollowPlayerConfig currentCameraFollowPlayerConfig;
  engine::Ref<CameraShakeController> cameraShakeController;
  engine::Ref<engine::Camera> camera;
  engine::Ref<RunnerController> runnerController;  // during a run
  CameraFollowMode CurrentFollowMode = CameraFollowMode::Normal;

 private:
  void RequestHeights(const CharacterPathKinematics& hero);
  void UpdatePosition(engine::Vec3 followed, float height, float deltaTime);

  engine::Curve BlendingAC = engine::Curve::EaseInOut(0, 0, 1, 1);
  float XdelayFactor = 1;  // how much of the way sideways it goes in a step
  float FOVBlendSpeed = 2;
  std::optional<CameraBlendingController> heights_;
  std::optional<float> OverridenFOV;
  engine::Vec3 place_{0};  // without the shaking
  float PreviousCharacterPosX = 0;
  engine::Vec3 PreviousWorldSpacePosition{0};
};

}  // namespace game

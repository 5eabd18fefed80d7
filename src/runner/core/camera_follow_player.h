#pragma once
#include <optional>

#include "engine/component.h"
#include "engine/curve.h"
#include "runner/character/tunnel_controller.h"
#include "runner/core/camera_blending_controller.h"
#include "runner/core/camera_config.h"
#include "runner/effects/shake_camera.h"

namespace engine {
class Camera;
}

namespace game {

class CameraShakeController;
class CharacterPathKinematics;
class DipToWhiteController;
class FadeInFadeOutController;
class RunnerController;
class WorldData;

ENUM(GameStateMode, Home, Runner)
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
  // Eases to another angle (degrees) after the delay, or back; along its curve, or as quickly as ever.
  void EnableFOVOverride(bool enable, float fieldOfView, bool useCurve = false, float delay = 0);

  // --- the camera of the hero's clips; seconds ---
  // Blends back to the normal view from `startBlend` to `end`.
  void SetAnimatedCameraMode(float /*startBlend*/, float /*end*/, bool /*followCurve*/, bool /*lerpToNormalOnEnd*/,
                             bool /*clamped*/) {}
  void SetAnimatedCameraMode(float startBlend, float end) { SetAnimatedCameraMode(startBlend, end, true, false, true); }
  void SetAnimatedCameraStartBlend(float /*duration*/) {}  // into it
  void SetNormalCameraAfterBlend(float /*duration*/) {}

  void ResetHeight(float /*height*/) {}
  float GetHeight() const { return 0; }
  void ApplySettingsForGameState(GameStateMode) {}
  void ShakeCamera(ShakeType) {}
  void SetAndTriggerAttackFX(int /*index*/) {}
  void HideEffectsChuchang() {}

  // --- tunnels ---
  void EnableTunnel(TunnelType) {}
  void EnableSuperspeedTunnel(bool /*enable*/, bool /*enhanced*/) {}
  void EnableWindEffect(bool /*on*/) {}

  engine::Ref<TunnelController> Tunnel;
  engine::Ref<DipToWhiteController> DipToWhiteHeadStartController, DipToWhiteHeadStartEndController;
  engine::Ref<FadeInFadeOutController> FadeInFadeOutOfWhiteController;
  engine::Ref<engine::SceneObject> WinterSceneEffect;
  std::optional<float> CameraOverridenY;  // its height, whatever the hero does
  bool UseCustomCulling = true;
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

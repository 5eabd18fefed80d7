#pragma once
#include <optional>

#include "engine/geometry/curve.h"
#include "engine/objects/component.h"
#include "runner/character/tunnel_controller.h"
#include "runner/core/camera/camera_blending_controller.h"
#include "runner/core/camera/camera_config.h"
#include "runner/core/camera/camera_state.h"
#include "runner/effects/shake_camera.h"

namespace engine {
class Camera;
class StatePlayer;
}  // namespace engine

namespace game {

class AttackEffectController;
class CameraOverdrawMonitor;
class CameraShakeController;
class CharacterPathKinematics;
class CharacterSkinGroup;
class DipToPloverSequenceController;
class DipToWhiteController;
class FadeInFadeOutController;
class FCCharacterController;
class RunnerController;
class WorldData;
enum class Quality : int;

ENUM(GameStateMode, Home, Runner)
ENUM(CameraFollowMode, Disabled, Normal, Animated, BlendToNormal, Death)

// The camera of runs: behind and above the hero, at the place that his world asks for. It rises and falls smoothly with
// what he runs on, follows the camera of his clips in special motions, and stays where it is when he crashes. His
// kinematics move it after him; on the way from the hub the hub does. It lives as long as the app.
class CameraFollowPlayer : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init();
  void setCameraState(bool active);                    // shows or hides what it sees
  void ApplySettingsForGameState(GameStateMode mode);  // how far it sees
  void ApplyCameraFollowPlayerConfig(const CameraFollowPlayerConfig& config) {
    currentCameraFollowPlayerConfig = config;
  }
  void StartRun(const WorldData& world, engine::Vec3 position);  // also after a save-me: it is there at once
  void HeadStart(const WorldData& world, engine::Vec3 position) { StartRun(world, position); }
  void EndRun();
  void OnLateUpdate(const CharacterPathKinematics& hero, float deltaTime);
  void OnLateUpdate(engine::Vec3 heroPosition, float deltaTime);  // outside of a run only the hero's clips lead it

  // --- the hero ---
  void SetCharacter(engine::SceneObject* root, engine::SceneObject* animationCamera,
                    engine::SceneObject* animationAttribute);
  void SetTunnel(engine::SceneObject& tunnel, int characterIndex, CharacterSkinGroup* skin,
                 FCCharacterController* character);

  // --- views; seconds ---
  void SetCameraMode(CameraFollowMode mode);
  bool IsCameraInAnimation() const { return CurrentFollowMode == CameraFollowMode::Animated; }
  // Follows the camera of his clips, and blends back to the normal view from `startBlend` to `end`.
  struct ClipView {
    bool lerpToNormalOnEnd = false;  // the normal view then stays
    bool clamped = false;            // it never leaves the track sideways
  };
  void SetAnimatedCameraMode(float startBlend, float end, const ClipView& view);
  void SetAnimatedCameraMode(float startBlend, float end) { SetAnimatedCameraMode(startBlend, end, {.clamped = true}); }
  void SetAnimatedCameraStartBlend(float duration) { IntroBlendTime = duration; }  // into it; call it after the above
  void SetNormalCameraAfterBlend(float duration);
  void StopAnimatedCamera(float duration);  // leaves the view of a clip at once, over that time
  // Eases to another angle (degrees) after the delay, or back; along its curve, or as quickly as ever.
  void EnableFOVOverride(bool enable, float fieldOfView, bool useCurve = false, float delay = 0);

  // --- its height over the track ---
  void ResetHeight(float height) { heights_->HardReset(height); }
  float GetHeight() const { return heights_->LastHeight(); }
  void PayToContinue(engine::Vec3 position);  // after a save-me

  // --- effects ---
  void EnableTunnel(TunnelType type);
  void EnableSuperspeedTunnel(bool enable, bool enhanced);
  struct SpeedTunnel {
    bool calculateFieldOfView = false;  // a frame that fits the normal view
    bool enhanced = false;
  };
  void EnableSuperspeedTunnel(bool enable, const SpeedTunnel& look);
  void EnhanceSuperspeedTunnel(bool enhanced);
  void EnableWindEffect(bool on);
  void ShakeCamera(ShakeType type);
  void SetAndTriggerAttackFX(int index);  // of the hit: 0 basic, 1 weak, 2 normal, 3 strong
  void EnableOverdraw(bool on);
  void HideEffectsChuchang();  // those of his entrance

  engine::Ref<TunnelController> Tunnel;
  engine::Ref<DipToWhiteController> DipToWhiteHeadStartEndController;
  engine::Ref<FadeInFadeOutController> FadeInFadeOutOfWhiteController;
  engine::Ref<DipToPloverSequenceController> DipToWhite;
  engine::Ref<engine::SceneObject> WinterSceneEffect;
  std::vector<engine::Ref<engine::Component>> PostProcessLayers;  // on while a fever's enemies fall
  std::optional<float> CameraOverridenY;                          // its height, whatever the hero does
  bool UseCustomCulling = true;                                   // off while it turns away from the track
  CameraFollowPlayerConfig currentCameraFollowPlayerConfig;
  engine::Ref<CameraShakeController> cameraShakeController;
  engine::Ref<engine::Camera> camera;
  engine::Ref<RunnerController> runnerController;  // during a run
  CameraFollowMode CurrentFollowMode = CameraFollowMode::Normal;
  float RunnerFarClipPlane = 0;

 private:
  void ChooseFarClip(Quality quality);
  void RequestHeights(const CharacterPathKinematics& hero);
  void UpdatePosition(engine::Vec3 followed, float height, float deltaTime);
  void UpdateFieldOfView(float deltaTime);
  float ClampPosition(float x) const;
  void FollowAnimation(float deltaTime);
  void BlendToNormal(float movedBy, float deltaTime);
  void BlendFrom(const CameraState& from, float normalShare);

  float HClipFar = 92, MClipFar = 80, LClipFar = 40;  // by quality
  game::GameStateMode gameStateMode = game::GameStateMode::Runner;

  engine::Curve BlendingAC = engine::Curve::EaseInOut(0, 0, 1, 1);
  std::optional<CameraBlendingController> heights_;
  float XdelayFactor = 1;  // how much of the way sideways it goes in 1/60 s

  CameraState CurrentCameraState, BlendFromCameraState;
  float PreviousCharacterPosX = 100;
  engine::Vec3 PreviousWorldSpacePosition{0};

  engine::Ref<engine::SceneObject> CharacterRoot, CharacterCamera;
  engine::Ref<engine::SceneObject> CharacterAnimationCameraAttribute;  // its height is the angle / 100
  engine::Vec3 DefaultAnimationCameraRotation{0, 180, 0};              // the clips' camera looks backwards
  float AnimatedCameraTime = 0;                                        // since the view was chosen
  float IntroBlendTime = 0, OutroBlendStartTime = 0, OutroBlendTime = 0;
  bool LerpToNormalOnEnd = false, IsAnimatedCameraClamped = false;

  bool OverrideFOV = false, UseFOVBlendCurve = false;
  float OverridenFOV = 45;
  float OverridenZPos = 0;  // how far the camera moves forward meanwhile
  float FOVBlendSpeed = 2, FOVBlendTime = 2, FOVBlendStartTime = 0, FOVBlendAnimatedTime = 0, StartFOV = 0;
  engine::Curve FOVBlend_AC = engine::Curve::EaseInOut(0, 0, 1, 1);

  engine::Ref<game::ShakeCamera> mShakeCamera;
  engine::Ref<AttackEffectController> AtkFXController;
  engine::Ref<CameraOverdrawMonitor> cameraOverdrawMonitor;
  engine::Ref<engine::StatePlayer> EffectsChuchang;
  engine::Ref<FCCharacterController> characterController;  // whose materials are drawn over tunnels
};

CameraFollowPlayer& Camera();

}  // namespace game

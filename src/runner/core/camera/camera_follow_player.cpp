#include "runner/core/camera/camera_follow_player.h"

#include "engine/clips/state_player.h"
#include "engine/drawing/camera.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/objects/world.h"
#include "engine/sound/audio_source.h"
#include "foundation/util/camera_utils.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/camera/attack_effect_controller.h"
#include "runner/core/collision/collision_controller.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/streaming/world_data.h"
#include "runner/effects/camera_overdraw_monitor.h"
#include "runner/effects/camera_shake_controller.h"
#include "runner/effects/performance_manager.h"
#include "runner/effects/screen_fades.h"
#include "runner/track/obstacles/collidable_object.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

CLASS(CameraFollowPlayer);

namespace {

constexpr float kFarClipInHub = 180;
constexpr float kStepUp = 0.4f;    // a rise that the camera follows when he runs onto it
constexpr float kAlwaysUp = 1.3f;  // a rise that it follows on any object

// How much of a blend is done; one without a length is over at once.
float Progress(float time, float length) { return length > 0 ? engine::Clamp01(time / length) : 1; }

}  // namespace

void CameraFollowPlayer::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("BlendingAC", BlendingAC)("XdelayFactor", XdelayFactor);
  f("HClipFar", HClipFar)("MClipFar", MClipFar)("LClipFar", LClipFar);
  f("OverridenZPos", OverridenZPos)("FOVBlendSpeed", FOVBlendSpeed)("FOVBlendTime", FOVBlendTime);
  f("FOVBlend_AC", FOVBlend_AC)("DefaultAnimationCameraRotation", DefaultAnimationCameraRotation);
  f("DipToWhiteHeadStartEndController", DipToWhiteHeadStartEndController);
  f("FadeInFadeOutOfWhiteController", FadeInFadeOutOfWhiteController)("DipToWhite", DipToWhite);
  f("WinterSceneEffect", WinterSceneEffect)("EffectsChuchang", EffectsChuchang);
  f.Optional("Tunnel", Tunnel)("PostProcessLayers", PostProcessLayers);
}

void CameraFollowPlayer::Init() {
  camera = Get<engine::Camera>();
  camera->opaqueSort = engine::OpaqueSort::FrontToBack;
  cameraShakeController = Get<CameraShakeController>();
  mShakeCamera = Get<game::ShakeCamera>();
  AtkFXController = Get<AttackEffectController>();
  cameraOverdrawMonitor = Get<CameraOverdrawMonitor>();
  heights_.emplace(BlendingAC);
  if (auto& performance = Main::Instance().performanceManager) {
    ChooseFarClip(performance->DeviceQuality);
    performance->OnDeviceQualityChanged.Add(this, &CameraFollowPlayer::ChooseFarClip);
  }
  if (DipToWhiteHeadStartEndController) DipToWhiteHeadStartEndController->OnAwake();
  if (FadeInFadeOutOfWhiteController) FadeInFadeOutOfWhiteController->OnAwake();
  if (DipToWhite) DipToWhite->OnAwake();
  if (cameraOverdrawMonitor) cameraOverdrawMonitor->OnAwake(*camera);
}

void CameraFollowPlayer::setCameraState(bool active) { Node().SetActive(active); }

// Another quality counts from the next run on.
void CameraFollowPlayer::ChooseFarClip(Quality quality) {
  RunnerFarClipPlane = quality == Quality::Low ? LClipFar : quality == Quality::Mid ? MClipFar : HClipFar;
}

void CameraFollowPlayer::ApplySettingsForGameState(game::GameStateMode mode) {
  if (mode == gameStateMode) return;
  gameStateMode = mode;
  camera->farClip = mode == GameStateMode::Home ? kFarClipInHub : RunnerFarClipPlane;
}

// --- a run ---

void CameraFollowPlayer::StartRun(const WorldData& world, Vec3 position) {
  PreviousCharacterPosX = position.x;
  PreviousWorldSpacePosition = position;
  ApplyCameraFollowPlayerConfig(world.CameraFollowPlayerConfig);
  heights_->HardReset(position.y);
  CurrentCameraState = BlendFromCameraState = CameraState();
  if (CurrentFollowMode == CameraFollowMode::Death || CurrentFollowMode == CameraFollowMode::Disabled)
    SetCameraMode(CameraFollowMode::Normal);
  UpdatePosition(position, position.y, 1);  // a second: the angle is reached at once
  CurrentCameraState.ApplyToCamera(*camera, position, true);
  OverrideFOV = false;
  if (DipToWhiteHeadStartEndController) DipToWhiteHeadStartEndController->ForceStopFade();
}

void CameraFollowPlayer::EndRun() {
  EnableTunnel(TunnelType::None);
  SetCameraMode(CameraFollowMode::Normal);
  if (DipToWhiteHeadStartEndController) DipToWhiteHeadStartEndController->ForceStopFade();
}

void CameraFollowPlayer::PayToContinue(Vec3 position) { heights_->AddBlendState(position.y, 0.3f); }

void CameraFollowPlayer::OnLateUpdate(const CharacterPathKinematics& hero, float deltaTime) {
  const Vec3 position = hero.WorldSpacePosition;
  if (hero.GameOver && CurrentFollowMode != CameraFollowMode::Death) {
    BlendFromCameraState = CurrentCameraState;
    CurrentFollowMode = CameraFollowMode::Death;
  }
  if (CurrentFollowMode != CameraFollowMode::Death && runnerController) {
    RequestHeights(hero);
    // On the way into a clip's view the lane counts, not where the clip has moved him.
    const Vec3 followed = AnimatedCameraTime < IntroBlendTime ? hero.CurrentLanePosition : position;
    UpdatePosition(followed, heights_->UpdateBlendStep(GameTime::DeltaTime()), engine::Time::Delta());
  }
  OnLateUpdate(position, deltaTime);
}

void CameraFollowPlayer::OnLateUpdate(Vec3 heroPosition, float deltaTime) {
  if (CurrentFollowMode == CameraFollowMode::Death) {
    CurrentCameraState.Position = BlendFromCameraState.Position;
    if (cameraShakeController) CurrentCameraState.Position += cameraShakeController->UpdateShakeController();
  } else if (CurrentFollowMode == CameraFollowMode::Animated) {
    FollowAnimation(deltaTime);
  } else if (CurrentFollowMode == CameraFollowMode::BlendToNormal) {
    BlendToNormal(heroPosition.z - PreviousWorldSpacePosition.z, deltaTime);
  }
  CurrentCameraState.ApplyToCamera(*camera, CharacterRoot ? CharacterRoot->Position() : heroPosition, UseCustomCulling);
  PreviousWorldSpacePosition = heroPosition;
}

// --- the normal view ---

// Jumps don't move it; what he lands on does.
void CameraFollowPlayer::RequestHeights(const CharacterPathKinematics& hero) {
  if (hero.TransitionUpTime() >= 0 || hero.TransitionDownTime() >= 0) return;
  const Vec3 position = hero.WorldSpacePosition;
  const float last = heights_->LastHeight();
  auto& ground = runnerController->collisionController->LastGroundCollidableObjectHit;
  if (hero.IsOnGround && position.y >= last + kStepUp && ground) {
    const bool lasts = ground->CollidableType == CollidableTypes::Rooftop ||
                       ground->CollidableType == CollidableTypes::Indestructible || hero.IsOnRamp;
    if (lasts || position.y >= last + kAlwaysUp)
      heights_->AddBlendState(ground->Node().Position().y + ground->ObstacleSize.y - 0.089f, 0.55f);
  }
  if (position.y < last - 0.1f && position.y < PreviousWorldSpacePosition.y) {
    Vec3 below = position + Vec3(0, 1, 1);
    if (!runnerController->collisionController->FindGroundPosition(below, false)) below.y = hero.RooftopHeight;
    if (heights_->BlendStatesCount() == 1 || last != below.y) heights_->AddBlendState(below.y, 0.5f);
  }
}

float CameraFollowPlayer::ClampPosition(float x) const {
  const engine::Vec2 clamp = currentCameraFollowPlayerConfig.NormalConfig.CameraClamp;
  return x < 0 ? std::max(clamp.x, x) : std::min(clamp.y, x);
}

void CameraFollowPlayer::UpdatePosition(Vec3 followed, float height, float deltaTime) {
  const CameraConfig& config = currentCameraFollowPlayerConfig.NormalConfig;
  const float share = 1 - std::pow(1 - XdelayFactor, 60 * deltaTime);
  PreviousCharacterPosX = engine::Lerp(PreviousCharacterPosX, ClampPosition(followed.x), share);
  const Vec3 point(PreviousCharacterPosX, CameraOverridenY.value_or(height), followed.z);
  Vec3& place = CurrentCameraState.Position;
  place = point + config.PositionOffset;
  if (OverrideFOV) place.z += OverridenZPos;
  if (cameraShakeController) place += cameraShakeController->UpdateShakeController();
  CurrentCameraState.Rotation = engine::LookRotation(point + config.LookAtOffset - place);
  UpdateFieldOfView(deltaTime);
}

void CameraFollowPlayer::EnableFOVOverride(bool enable, float fieldOfView, bool useCurve, float delay) {
  OverrideFOV = enable;
  OverridenFOV = fieldOfView;
  UseFOVBlendCurve = useCurve;
  FOVBlendStartTime = delay;
  FOVBlendAnimatedTime = 0;
  StartFOV = CurrentCameraState.FieldOfView;
}

void CameraFollowPlayer::UpdateFieldOfView(float deltaTime) {
  float& angle = CurrentCameraState.FieldOfView;
  if (!OverrideFOV || !UseFOVBlendCurve) {
    const float target = OverrideFOV ? OverridenFOV : currentCameraFollowPlayerConfig.NormalConfig.Fov;
    angle = engine::Lerp(angle, target, FOVBlendSpeed * deltaTime);
    return;
  }
  FOVBlendAnimatedTime += deltaTime;
  const float time = FOVBlendAnimatedTime - FOVBlendStartTime;
  angle = engine::Lerp(StartFOV, OverridenFOV, time > 0 ? FOVBlend_AC.Evaluate(Progress(time, FOVBlendTime)) : 0);
}

// --- the view of the hero's clips ---

void CameraFollowPlayer::SetCameraMode(CameraFollowMode mode) {
  const bool sees = mode != CameraFollowMode::Disabled;
  if (sees != (CurrentFollowMode != CameraFollowMode::Disabled)) {
    camera->SetEnabled(sees);
    if (auto* listener = Get<engine::AudioListener>()) listener->SetEnabled(sees);
  }
  AnimatedCameraTime = 0;
  CurrentFollowMode = mode;
}

void CameraFollowPlayer::SetAnimatedCameraMode(float startBlend, float end, const ClipView& view) {
  IntroBlendTime = 0;
  OutroBlendStartTime = startBlend;
  OutroBlendTime = end - startBlend;
  LerpToNormalOnEnd = view.lerpToNormalOnEnd;
  IsAnimatedCameraClamped = view.clamped;
  SetCameraMode(CameraFollowMode::Animated);
}

// From wherever it is: a clip's view may just be blending in or out.
void CameraFollowPlayer::SetNormalCameraAfterBlend(float duration) {
  if (CurrentFollowMode == CameraFollowMode::Normal) return;
  BlendFromCameraState = CurrentCameraState;
  OutroBlendTime = duration;
  SetCameraMode(CameraFollowMode::BlendToNormal);
}

void CameraFollowPlayer::StopAnimatedCamera(float duration) {
  if (CurrentFollowMode != CameraFollowMode::Animated) return;
  IntroBlendTime = OutroBlendStartTime = 0;
  OutroBlendTime = duration;
  SetCameraMode(CameraFollowMode::Animated);
}

void CameraFollowPlayer::FollowAnimation(float deltaTime) {
  const float time = AnimatedCameraTime;
  AnimatedCameraTime += deltaTime;
  float normalShare = 0;
  if (time < IntroBlendTime) {
    normalShare = 1 - time / IntroBlendTime;
  } else if (time >= OutroBlendStartTime) {
    normalShare = Progress(time - OutroBlendStartTime, OutroBlendTime);
    if (LerpToNormalOnEnd && normalShare == 1) CurrentFollowMode = CameraFollowMode::Normal;
  }
  if (!CharacterCamera) return;
  CameraState clip{CharacterCamera->Position(),
                   CharacterCamera->Rotation() * engine::EulerRotation(DefaultAnimationCameraRotation),
                   CurrentCameraState.FieldOfView};
  if (CharacterAnimationCameraAttribute)
    clip.FieldOfView = AsWideAsAuthored(*camera, CharacterAnimationCameraAttribute->LocalPosition().y * 100);
  BlendFrom(clip, normalShare);
}

void CameraFollowPlayer::BlendToNormal(float movedBy, float deltaTime) {
  AnimatedCameraTime += deltaTime;
  BlendFromCameraState.Position.z += movedBy;  // the hero runs on meanwhile
  const float done = Progress(AnimatedCameraTime, OutroBlendTime);
  BlendFrom(BlendFromCameraState, done);
  if (done == 1) CurrentFollowMode = CameraFollowMode::Normal;
}

void CameraFollowPlayer::BlendFrom(const CameraState& from, float normalShare) {
  CurrentCameraState = CameraState::Lerp(from, CurrentCameraState, normalShare);
  if (IsAnimatedCameraClamped) CurrentCameraState.Position.x = ClampPosition(CurrentCameraState.Position.x);
}

CameraFollowPlayer& Camera() { return *Main::Instance().cameraFollowPlayer; }

}  // namespace game

#include "runner/core/camera_follow_player.h"

#include "engine/drawing/camera.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/world.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/collision_controller.h"
#include "runner/core/runner_controller.h"
#include "runner/core/world_data.h"
#include "runner/effects/camera_shake_controller.h"
#include "runner/effects/performance_manager.h"
#include "runner/track/collidable_object.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

CLASS(CameraFollowPlayer);

namespace {
constexpr float kFarClip = 92, kFarClipLowQuality = 40;
constexpr float kStepUp = 0.4f, kAlwaysUp = 1.3f;  // over the last height: what he ran onto, and what any object is
}  // namespace

void CameraFollowPlayer::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("BlendingAC", BlendingAC)("XdelayFactor", XdelayFactor)("FOVBlendSpeed", FOVBlendSpeed);
}

void CameraFollowPlayer::Init() {
  camera = Node().Get<engine::Camera>();
  cameraShakeController = Node().Get<CameraShakeController>();
  heights_.emplace(BlendingAC);
}

void CameraFollowPlayer::setCameraState(bool active) { Node().SetActive(active); }

void CameraFollowPlayer::SetCameraMode(CameraFollowMode mode) {
  camera->SetEnabled(mode != CameraFollowMode::Disabled);
  CurrentFollowMode = mode;
}

void CameraFollowPlayer::StartRun(const WorldData& world, Vec3 position) {
  ApplyCameraFollowPlayerConfig(world.CameraFollowPlayerConfig);
  PreviousCharacterPosX = position.x;
  PreviousWorldSpacePosition = position;
  heights_->HardReset(position.y);
  camera->farClip = Main::Instance().performanceManager->UseLowQuality() ? kFarClipLowQuality : kFarClip;
  UpdatePosition(position, position.y, 1);  // a second: the angle is reached at once
  OverridenFOV.reset();
  SetCameraMode(CameraFollowMode::Normal);
}

void CameraFollowPlayer::EndRun() { SetCameraMode(CameraFollowMode::Normal); }
void CameraFollowPlayer::PayToContinue(Vec3 position) { heights_->AddBlendState(position.y, 0.3f); }

void CameraFollowPlayer::EnableFOVOverride(bool enable, float fieldOfView, bool, float) {
  if (enable)
    OverridenFOV = fieldOfView;
  else
    OverridenFOV.reset();
}

void CameraFollowPlayer::OnLateUpdate(const CharacterPathKinematics& hero, float deltaTime) {
  if (hero.GameOver) CurrentFollowMode = CameraFollowMode::Death;
  const Vec3 shake = cameraShakeController ? cameraShakeController->UpdateShakeController() : Vec3(0);
  if (CurrentFollowMode == CameraFollowMode::Death) return Node().SetPosition(place_ + shake);
  if (!runnerController) return;
  const Vec3 position = hero.WorldSpacePosition;
  RequestHeights(hero);
  UpdatePosition(position, heights_->UpdateBlendStep(deltaTime), engine::Time::Delta());
  Node().SetPosition(place_ + shake);
  PreviousWorldSpacePosition = position;
}

// Jumps don't move it; what he lands on does.
void CameraFollowPlayer::RequestHeights(const CharacterPathKinematics& hero) {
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

void CameraFollowPlayer::UpdatePosition(Vec3 followed, float height, float deltaTime) {
  const CameraConfig& config = currentCameraFollowPlayerConfig.NormalConfig;
  const float x =
      followed.x < 0 ? std::max(config.CameraClamp.x, followed.x) : std::min(config.CameraClamp.y, followed.x);
  PreviousCharacterPosX = engine::Lerp(PreviousCharacterPosX, x, XdelayFactor);
  const Vec3 point(PreviousCharacterPosX, height, followed.z);
  place_ = point + config.PositionOffset;
  Node().SetPosition(place_);
  Node().SetRotation(engine::LookRotation(point + config.LookAtOffset - place_));
  camera->fieldOfView = engine::Lerp(camera->fieldOfView, OverridenFOV.value_or(config.Fov), FOVBlendSpeed * deltaTime);
}

}  // namespace game

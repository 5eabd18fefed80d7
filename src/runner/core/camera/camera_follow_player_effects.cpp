// What the run camera carries: tunnels around the hero, shakes, the effects of his attacks.
#include "engine/clips/state_player.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/world.h"
#include "runner/character/fc_character_controller.h"
#include "runner/core/camera/attack_effect_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/effects/camera_overdraw_monitor.h"
#include "runner/powers/runner_gadgets_controller.h"

namespace game {

void CameraFollowPlayer::SetCharacter(engine::SceneObject* root, engine::SceneObject* animationCamera,
                                      engine::SceneObject* animationAttribute) {
  CharacterRoot = root;
  CharacterCamera = animationCamera;
  CharacterAnimationCameraAttribute = animationAttribute;
}

// --- tunnels ---

void CameraFollowPlayer::SetTunnel(engine::SceneObject& tunnel, int characterIndex, CharacterSkinGroup* skin,
                                   FCCharacterController* character) {
  if (Tunnel) engine::Destroy(&Tunnel->Node());
  Tunnel = engine::Instantiate(tunnel, &Node()).Get<TunnelController>();
  Tunnel->Init(characterIndex, skin);
  characterController = character;
}

void CameraFollowPlayer::EnableTunnel(TunnelType type) {
  const bool drawnOver = type != TunnelType::None;  // the hero and what he rides stay visible
  if (characterController) characterController->ChangeMaterialRenderQueue(drawnOver);
  if (runnerController && runnerController->runnerGadgetsController)
    runnerController->runnerGadgetsController->ChangeJetbikeRenderQueue(drawnOver);
  if (Tunnel) Tunnel->Enable(type);
}

void CameraFollowPlayer::EnableSuperspeedTunnel(bool enable, bool enhanced) {
  if (Tunnel) Tunnel->EnableSuperspeedTunnel(enable, OverrideFOV && !IsCameraInAnimation(), OverridenFOV, enhanced);
}

void CameraFollowPlayer::EnableSuperspeedTunnel(bool enable, const SpeedTunnel& look) {
  const float angle = currentCameraFollowPlayerConfig.NormalConfig.Fov;
  if (Tunnel) Tunnel->EnableSuperspeedTunnel(enable, look.calculateFieldOfView, angle, look.enhanced);
}

void CameraFollowPlayer::EnhanceSuperspeedTunnel(bool enhanced) {
  if (Tunnel) Tunnel->EnhanceSuperspeedTunnel(enhanced);
}
void CameraFollowPlayer::EnableWindEffect(bool on) {
  if (Tunnel) Tunnel->EnableWindEffect(on);
}

// --- for a moment ---

void CameraFollowPlayer::ShakeCamera(ShakeType type) {
  if (mShakeCamera) mShakeCamera->Shake(type);
}
void CameraFollowPlayer::SetAndTriggerAttackFX(int index) {
  if (AtkFXController) AtkFXController->SetConfigData(index);
}
void CameraFollowPlayer::EnableOverdraw(bool on) {
  if (cameraOverdrawMonitor) cameraOverdrawMonitor->SetEnabled(on);
}
void CameraFollowPlayer::HideEffectsChuchang() {
  if (EffectsChuchang) EffectsChuchang->Play("effects_chuchang_End");
}

}  // namespace game

/*
 * Runs the stage around a boss fight: a camera that can take over from the follow camera, a
 * two-coloured background, and the effects for jumps, the road and the opening cage. The camera
 * part works on the follow camera it got in Init, which therefore has to come first; while in
 * control it copies the pose of the attached character's animation camera at each update. Effects
 * are started by calls from outside, but what must sit on a moving node is placed in the late
 * update. Many parts are optional, and their effects are skipped when a scene lacks them.
 */
#include "runner/boss/boss_fight_scene.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/material.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/drawing/particle_system.h"
#include "engine/objects/scene_object.h"
#include "runner/character/fc_character_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/streaming/placeable_data.h"
#include "runner/effects/screen_fades.h"
#include "sequencing/plover_sequence.h"

namespace game {

CLASS(BossFightCameraController);
CLASS(BossFightBackground).MustBind();
CLASS(BossFightScene).MustBind();

// --- the camera ---

void BossFightCameraController::Init(CameraFollowPlayer& camera) {
  camera_ = camera;
  CameraControlledByMe = false;
}

// The follow camera is switched off while this one is in control, since both would otherwise move
// the same node.
void BossFightCameraController::SwitchCamera(bool takeIt) {
  camera_->SetEnabled(!takeIt);
  CameraControlledByMe = takeIt;
}

void BossFightCameraController::OnUpdate() {
  if (CameraControlledByMe) UpdatePosition();
}

// The camera of clips looks backwards, and the height of a node is its angle / 100.
void BossFightCameraController::UpdatePosition() {
  if (!AttachedCharacter) return;
  const engine::SceneObject& view = *AttachedCharacter->AnimationCameraTransform;
  camera_->Node().SetPosition(view.Position());
  camera_->Node().SetRotation(view.Rotation() * engine::EulerRotation({0, 180, 0}));
  // A node at local height 0.6 gives a field of view of 60.
  camera_->camera->fieldOfView = 100 * AttachedCharacter->AnimationCameraAttribute->LocalPosition().y;
}

// The pose is taken over at once, even while CameraControlledByMe is false, and doesn't wait for
// the next update.
void BossFightCameraController::AttachToCharacter(FCCharacterController& character) {
  AttachedCharacter = character;
  UpdatePosition();
  ClearCullingMatrix();
}

void BossFightCameraController::ClearCullingMatrix() { camera_->camera->ResetCullingMatrix(); }

void BossFightCameraController::FadeInOut(engine::Delegate<void()> whenWhite) {
  camera_->DipToWhite->FadeInOut(std::move(whenWhite));
}

// --- the background ---

void BossFightBackground::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Background", Background);
}

void BossFightBackground::Init(engine::Color top, engine::Color bottom) {
  Background->SharedMaterial()->SetColor("_Color1", top);
  Background->SharedMaterial()->SetColor("_Color0", bottom);
}

// --- the scene ---

void BossFightScene::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("CameraController", CameraController)("PlaceableData", placeableData)("PlaceableDataSpeed", PlaceableDataSpeed);
  f.Optional("CageOpenTransformationSequence", CageOpenTransformationSequence);
  f.Optional("TransformationBackgroundVFX", TransformationBackgroundVFX);
  f.Optional("RoadTransBackgroundSequence", RoadTransBackgroundSequence);
  f.Optional("RoadTransitionBackgroundVFX", RoadTransitionBackgroundVFX);
  f.Optional("CrystalGlow", CrystalGlow).Optional("PowerItem", PowerItem);
  f.Optional("JumpDirtVFXPrefab", JumpDirtVFXPrefab);
}

void BossFightScene::OnLateUpdate() {
  // PowerItem may move while the sequence plays, so the glow is matched to it again at each late
  // update.
  if (CageOpenTransformationSequence && CageOpenTransformationSequence->Playing()) UpdateCrystalPosition();
  // An anchor is set only after JumpDirtVFX exists, so the effect needs no check of its own.
  // Clearing the anchor below makes each request play once.
  if (!AnchorForJumpDirtVFX) return;
  JumpDirtVFX->Node().SetPosition(AnchorForJumpDirtVFX->Position());
  JumpDirtVFX->Node().SetRotation(AnchorForJumpDirtVFX->Rotation());
  JumpDirtVFX->Play();
  AnchorForJumpDirtVFX = nullptr;
}

// This only notes where the dirt goes; OnLateUpdate places and plays it. Of two calls before that,
// the later anchor wins. The effect is created at the first use and then reused.
void BossFightScene::PlayJumpDirt(engine::SceneObject& anchor) {
  if (!JumpDirtVFXPrefab) return;
  if (!JumpDirtVFX) JumpDirtVFX = engine::Instantiate(*JumpDirtVFXPrefab, &Node()).Get<engine::ParticleSystem>();
  AnchorForJumpDirtVFX = anchor;
}

void BossFightScene::EnableRoadTransitionBackgroundVFX(bool enable) {
  // The new value is stored even without a sequence. Asking for the present state again does
  // nothing, so a running sequence isn't thrown back to its start.
  if (std::exchange(RoadTransitionBackgroundVFXEnabled, enable) == enable || !RoadTransBackgroundSequence) return;
  if (RoadTransitionBackgroundVFX) RoadTransitionBackgroundVFX->SetActive(true);
  // Enabling holds the sequence at time 0 with a time scale of 0; disabling lets it run from there
  // at normal speed.
  RoadTransBackgroundSequence->SetTimeScale(enable ? 0 : 1);
  RoadTransBackgroundSequence->JumpToTime(0);
  RoadTransBackgroundSequence->Resume();
}

void BossFightScene::UpdateCrystalPosition() {
  if (!PowerItem || !CrystalGlow) return;
  CrystalGlow->SetPosition(PowerItem->Position());
  CrystalGlow->SetRotation(PowerItem->Rotation());
}

void BossFightScene::PlayCageOpenVFX(CharacterType freed) {
  const float lower = freed == CharacterType::Pimmi ? -0.085f : 0;  // she is the smallest
  // The position has to be set before PlayCageSequence starts the clip. For Pimmi it is (0,
  // -0.085, -0.05, 0), for the others (0, 0, -0.05, 0).
  if (CageOpenTransformationSequence)
    CageOpenTransformationSequence->SetVectorParameter("CrystalGlowPosition", {0, lower, -0.05f, 0});
  PlayCageSequence("CageOpen");
}

void BossFightScene::PlayTransformationVFX(engine::Color background) {
  if (TransformationBackgroundVFX) TransformationBackgroundVFX->OwnMaterial()->SetColor("_MultColor0", background);
  PlayCageSequence("Transformation");
}

// Both bookmarks start here. If the road effect was being held, it is released and plays out. The
// glow is placed before the start, because OnLateUpdate follows PowerItem only once the sequence
// is playing.
void BossFightScene::PlayCageSequence(const char* bookmark) {
  EnableRoadTransitionBackgroundVFX(false);
  UpdateCrystalPosition();
  if (CageOpenTransformationSequence) CageOpenTransformationSequence->Play(bookmark, false);
}

void BossFightScene::LinkCharactersToVFX(FCCharacterController& hero, FCCharacterController& caged) {
  if (!CageOpenTransformationSequence) return;
  // The list holds the nodes of the skinned renderers found below both figures at this moment.
  // Renderers added later are missing from it until this is called again.
  auto actors = std::make_shared<sequencing::PloverActorList>();
  for (FCCharacterController* figure : {&hero, &caged})
    for (auto* renderer : figure->Node().GetAllBelow<engine::SkinnedMeshRenderer>())
      actors->push_back(renderer->Node());
  CageOpenTransformationSequence->SetActorListParameter("CharacterRenderers", std::move(actors));
}

}  // namespace game

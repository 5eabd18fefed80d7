/*
 * Puts a model on the shared stage and has a raw image show what the stage's camera draws. Given a
 * model, each Set3DModelToUI overload ends in the one with position and rotation, which hands the
 * model over, sets up turning, starts the camera and binds its texture. Presses on the mask only
 * set InMask on the character manager, and the stage's turning component reads that flag every
 * frame.
 */
#include "characters/items/raw_image_3d_model_to_ui.h"

#include "characters/model_to_ui_mgr.h"
#include "data/assets/rz_resource_manager.h"
#include "engine/interface/image.h"
#include "runner/character/rt_character_mgr.h"
#include "shell/main.h"
#include "shell/touch/event_trigger_listener.h"

namespace game {

using engine::SceneObject;

CLASS(RawImage3DModelToUI).MustBind();

namespace {

SceneObject* CopyOf(std::string_view path) {
  auto* original = RZResourceManager::Instance().Load<SceneObject>(path);
  return original ? &engine::Instantiate(*original) : nullptr;
}

}  // namespace

void RawImage3DModelToUI::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_IsRotate", m_IsRotate)("m_RotateSpeed", m_RotateSpeed).Optional("m_Prefab", m_Prefab);
  f("m_Mask", m_Mask)("m_Raw", m_Raw);
}

void RawImage3DModelToUI::StartUp() {
  // This comes before the prefab, because Set3DModelToUI switches the image on again. A model set
  // before StartUp keeps the image on.
  m_Raw->SetEnabled(bool(model_));  // else it shows whatever stood on the stage last
  if (m_Prefab) Set3DModelToUI(engine::Instantiate(*m_Prefab));
  EventTriggerListener& touches = EventTriggerListener::Get(*m_Mask);
  touches.onDown = {this, &RawImage3DModelToUI::Pressed};
  touches.onUp = {this, &RawImage3DModelToUI::Released};
}

void RawImage3DModelToUI::OnDisable() { Main::Instance().rtCharacterMgr->InMask = false; }

void RawImage3DModelToUI::OnDestroy() {
  if (!model_) return;  // another view has the stage by now
  // The stage is looked up from the model itself, so a model that no longer hangs below a stage
  // leaves that stage's contents and camera alone.
  ModelToUIMgr* stage = model_->GetAbove<ModelToUIMgr>();
  if (!stage) return;
  stage->ClearSceneObject();
  stage->SetCameraState(false);
}

void RawImage3DModelToUI::Pressed(SceneObject&) { Main::Instance().rtCharacterMgr->InMask = true; }
void RawImage3DModelToUI::Released(SceneObject&) { Main::Instance().rtCharacterMgr->InMask = false; }

SceneObject* RawImage3DModelToUI::Set3DModelToUI(std::string_view path) {
  SceneObject* model = CopyOf(path);
  if (model) Set3DModelToUI(*model);
  return model;
}

SceneObject* RawImage3DModelToUI::Set3DModelToUI(std::string_view path, engine::Vec3 position, engine::Quat rotation) {
  SceneObject* model = CopyOf(path);
  if (model) Set3DModelToUI(*model, position, rotation);
  return model;
}

void RawImage3DModelToUI::Set3DModelToUI(SceneObject& model) {
  Set3DModelToUI(model, model.LocalPosition(), model.Rotation());
}

void RawImage3DModelToUI::Set3DModelToUI(SceneObject& model, engine::Vec3 position, engine::Quat rotation) {
  ModelToUIMgr& stage = *Main::Instance().modelToUIMgr;
  model_ = stage.Set3DModelToUI(model, position, engine::EulerAngles(rotation), m_IsRotate);
  // The stage has already taken m_IsRotate, but not the speed. That can only be passed now, since
  // the stage ignores a speed while it holds no model.
  SetModelMouseRotation(m_IsRotate);
  stage.SetCameraState(true);
  stage.InitRawImage(*m_Raw);
  m_Raw->SetEnabled(true);
}

void RawImage3DModelToUI::SetModelMouseRotation(bool on) {
  ModelToUIMgr& stage = *Main::Instance().modelToUIMgr;
  m_IsRotate = on;
  stage.SetModelMouseRotation(on);
  // Must follow the switch above, which adds the turning component if the root has none yet.
  if (on) stage.SetModelMouseRotationSpeed(m_RotateSpeed);
}

}  // namespace game

/*
 * Holds one model and one effect below a common root and points a camera's texture at the
 * interface. Turning acts on the root, not on the model: MouseRotationComponent sits there and
 * outlives a change of model, so the next model appears at the angle the root was left at. That
 * component gathers finger or mouse motion in FrameTick, while InMask is set, and writes the angle
 * in LateTick. Speed and filter settings take effect only once a model stands and turning has been
 * switched on.
 */
#include "characters/model_to_ui_mgr.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/texture.h"
#include "engine/interface/event_system.h"
#include "engine/interface/image.h"
#include "engine/platform/input.h"
#include "runner/character/rt_character_mgr.h"
#include "shell/main.h"

namespace game {

using engine::Input;
using engine::SceneObject;

CLASS(ModelToUIMgr);
CLASS(MouseRotationComponent);

void ModelToUIMgr::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_AutoRotationSpeed", m_AutoRotationSpeed)("m_Camera", m_Camera)("m_ModelRoot", m_ModelRoot);
}

void ModelToUIMgr::SetCameraState(bool active) {
  if (m_Camera) m_Camera->Node().SetActive(active);
}

void ModelToUIMgr::InitRawImage(engine::RawImage& rawImage) { rawImage.SetTexture(m_Camera->target); }

SceneObject& ModelToUIMgr::Set3DModelToUI(SceneObject& model, engine::Vec3 localPosition, engine::Vec3 localRotation,
                                          bool isRotation) {
  // Setting the model that already stands here only places it anew. Without this test it would be
  // destroyed just before it is used.
  if (m_CurrentSceneObject != &model) ClearSceneObject();
  model.SetParent(m_ModelRoot.Get());
  model.SetLocalPosition(localPosition);
  model.SetLocalEuler(localRotation);
  model.SetLayerBelow(m_ModelRoot->layer);
  m_CurrentSceneObject = model;
  SetModelMouseRotation(isRotation);
  return model;
}

// The reference is emptied as the model is handed to Destroy, so the stage counts as free at once.
// The effect stays, as it has its own clearing method.
void ModelToUIMgr::ClearSceneObject() { engine::Destroy(std::exchange(m_CurrentSceneObject, nullptr)); }

void ModelToUIMgr::SetModelMouseRotation(bool isRotation) {
  if (!m_ModelRoot) return;
  if (isRotation)
    m_ModelRoot->GetOrAdd<MouseRotationComponent>().SetEnabled(true);
  else if (auto* turning = m_ModelRoot->Get<MouseRotationComponent>())
    turning->SetEnabled(false);
}

void ModelToUIMgr::SetModelMouseRotationSpeed(int speed) {
  auto* turning = m_CurrentSceneObject ? m_ModelRoot->Get<MouseRotationComponent>() : nullptr;
  if (turning) turning->Speed = speed;
}

void ModelToUIMgr::SetModelRotationFilterUITouch(bool isFilter) {
  auto* turning = m_CurrentSceneObject ? m_ModelRoot->Get<MouseRotationComponent>() : nullptr;
  if (turning) turning->IsFilterUITouch = isFilter;
}

SceneObject& ModelToUIMgr::AddEffectItem(const SceneObject& original) {
  ClearEffectObject();
  m_CurrentEffectObject = engine::Instantiate(original, m_ModelRoot.Get());
  return *m_CurrentEffectObject;
}

void ModelToUIMgr::ClearEffectObject() { engine::Destroy(std::exchange(m_CurrentEffectObject, nullptr)); }

void ModelToUIMgr::SetIsAutoRotation(bool on) {
  m_IsAutoRotation = on;
  // Stopping brings the root back to no rotation instead of leaving it at the angle it had
  // reached.
  if (!on && m_ModelRoot) m_ModelRoot->SetLocalRotation(engine::kNoRotation);
}

void ModelToUIMgr::LateTick() {
  if (m_IsAutoRotation) m_ModelRoot->Turn(-engine::kUp, m_AutoRotationSpeed, true);
}

void MouseRotationComponent::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Speed", Speed)("IsFilterUITouch", IsFilterUITouch);
}

// Starts from the angle the node already has, so the first LateTick doesn't make it jump.
void MouseRotationComponent::StartUp() { m_Rotation = Node().Euler(); }

void MouseRotationComponent::FrameTick() {
  const auto& touches = Input::Touches();
  if (!Main::Instance().rtCharacterMgr->InMask) return;
  // Goes on with exactly one touch, or with mouse button 0 or 1 held. Two touches and no button
  // held turn nothing.
  if (touches.size() != 1 && !Input::MouseHeld(1) && !Input::MouseHeld(0)) return;
  const int finger = touches.empty() ? engine::PointerEvent::kMouse : touches[0].finger;
  auto* events = engine::EventSystem::Current();
  if (!IsFilterUITouch && events && events->IsOverInterface(finger)) return;
  // A touch that rests or has just begun adds no motion. The mouse, with no touch present, skips
  // this test.
  if (!touches.empty() && touches[0].phase != engine::TouchPhase::Moved) return;
  constexpr float kDegreesPerPixel = 0.1f;  // at speed 1
  // A motion of 30 to the right at Speed 2 takes 30 * 0.1 * 2 = 6 degrees off y.
  m_Rotation.y -= Input::MouseMotion().x * kDegreesPerPixel * float(Speed);
}

// Writes the whole angle every frame, even with no finger down, so while this is enabled other
// turns of the node don't last.
void MouseRotationComponent::LateTick() { Node().SetEuler(m_Rotation); }

}  // namespace game

#pragma once
#include "engine/geometry/math.h"
#include "engine/objects/component.h"

namespace engine {
class Camera;
class RawImage;
}  // namespace engine

namespace game {

// Shows a model, and an effect with it, within the interface: a camera of its own draws them into a texture. One stage
// for all screens, far from the world; a new model takes the place of the last one.
class ModelToUIMgr : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override { SetCameraState(false); }
  void LateTick() override;

  void SetCameraState(bool active);
  void InitRawImage(engine::RawImage& rawImage);
  // Takes the model over; isRotation: the player can turn it.
  engine::SceneObject& Set3DModelToUI(engine::SceneObject& model, engine::Vec3 localPosition,
                                      engine::Vec3 localRotation, bool isRotation);
  void ClearSceneObject();
  void SetModelMouseRotation(bool isRotation);
  void SetModelMouseRotationSpeed(int speed);
  void SetModelRotationFilterUITouch(bool isFilter);
  engine::SceneObject& AddEffectItem(const engine::SceneObject& original);
  void ClearEffectObject();
  bool IsAutoRotation() const { return m_IsAutoRotation; }
  void SetIsAutoRotation(bool on);
  engine::SceneObject& ModelRoot() const { return *m_ModelRoot; }

 private:
  float m_AutoRotationSpeed = 1;  // degrees a frame
  engine::Ref<engine::Camera> m_Camera;
  engine::Ref<engine::SceneObject> m_ModelRoot, m_CurrentSceneObject, m_CurrentEffectObject;
  bool m_IsAutoRotation = false;
};

// Turns its object with a finger that began on the hero or the model.
class MouseRotationComponent : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void FrameTick() override;
  void LateTick() override;

  int Speed = 2;
  bool IsFilterUITouch = true;  // also turns under a finger that is over the interface

 private:
  engine::Vec3 m_Rotation{0};
};

}  // namespace game

#pragma once
#include <string_view>

#include "engine/objects/component.h"

namespace engine {
class RawImage;
}

namespace game {

// Shows a model within a screen (@widgets/model_view). The model stands on the one stage that all screens share, whose
// camera runs for as long as this view has a model there.
class RawImage3DModelToUI : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void OnDisable() override;  // a finger may still be on the model
  void OnDestroy() override;

  // A copy of the template at that path. Null when there is none: then the model before it stays.
  engine::SceneObject* Set3DModelToUI(std::string_view path);
  engine::SceneObject* Set3DModelToUI(std::string_view path, engine::Vec3 position, engine::Quat rotation);
  // The stage takes the model over.
  void Set3DModelToUI(engine::SceneObject& model);
  void Set3DModelToUI(engine::SceneObject& model, engine::Vec3 position, engine::Quat rotation);
  void SetModelMouseRotation(bool on);

 private:
  void Pressed(engine::SceneObject&);
  void Released(engine::SceneObject&);

  bool m_IsRotate = false;  // a finger can turn the model
  int m_RotateSpeed = 2;
  engine::Ref<engine::SceneObject> m_Prefab;  // shown from the start
  engine::Ref<engine::SceneObject> m_Mask;    // where such a finger begins
  engine::Ref<engine::RawImage> m_Raw;
  engine::Ref<engine::SceneObject> model_;
};

}  // namespace game

#pragma once
// Changes what the camera on the same object has drawn, before the next camera draws.
#include "engine/objects/component.h"

namespace engine {

class Camera;
class Material;

class PostEffect : public Component {
 public:
  virtual void Apply() = 0;  // calls Draw once or several times, or not at all

 protected:
  // The picture goes through the material: it is its _MainTex, and the result takes its place.
  void Draw(Material& material);

 private:
  friend class Camera;
  Camera* camera_ = nullptr;  // while Apply runs
};

// The simplest one: content gives the material.
class MaterialEffect : public PostEffect {
 public:
  void Describe(Fields&) override;
  void Apply() override;
  Ref<Material> material;
};

}  // namespace engine

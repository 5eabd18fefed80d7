#pragma once
#include <vector>

#include "engine/geometry/math.h"
#include "engine/objects/object.h"

namespace engine {
class Material;
class Renderer;
}  // namespace engine

namespace game {

// A renderer of a model with the material that is its own, and the colours that it had before an override.
struct MaterialValues {
  engine::Ref<engine::Renderer> renderer;
  engine::Ref<engine::Material> Material;
  engine::Color LightColor = engine::kWhite, WrapColor = engine::kWhite;
};

// The renderers of a hero or an add-on, in the order of their adding, and the other light in which a gadget's stage
// shows them.
class RendererMaterialTable {
 public:
  void Add(engine::Renderer* renderer);                          // none, or one that it has, is skipped
  void SetColorValues(engine::Color light, engine::Color wrap);  // nothing while an override is in force
  void ResetColorValues();
  bool IsColorOverriden() const { return overridden_; }
  auto begin() const { return pairs_.begin(); }
  auto end() const { return pairs_.end(); }

 private:
  std::vector<MaterialValues> pairs_;
  bool overridden_ = false;
};

}  // namespace game

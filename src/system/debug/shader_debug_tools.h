#pragma once
// Components that an artist puts into a scene for a while.
#include "engine/objects/component.h"

namespace engine {
class Material;
}

namespace game {

// Tunes the values of the hologram's shader on several materials at once. Unused in this edition.
class HologramMaterialsController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void SetMaterials(std::vector<engine::Ref<engine::Material>> materials) { Materials = std::move(materials); }
  void UpdateMaterials();

  // By the names that the shader has for them, such as "_ScrollH" and "_GridColor".
  std::map<std::string, float> Floats;
  std::map<std::string, engine::Color> Colors;
  engine::Vec4 _OffsetSpeed{0};

 private:
  std::vector<engine::Ref<engine::Material>> Materials;
};

// Keeps the world flat. Unused in this edition.
class GlobalCurvatureZeroSetter : public engine::Component {
 public:
  void LateTick() override;  // after the run has bent it
};

}  // namespace game

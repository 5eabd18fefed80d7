#pragma once
#include <vector>

#include "engine/content/describe.h"

namespace engine {
class Material;
class Renderer;
class SceneObject;
}  // namespace engine

namespace game {

ENUM(RendererType, Base, Reflective, FX, Shadow, LongShadow)

struct QualityRendererPair {
  engine::Ref<engine::Renderer> Renderer;
  game::RendererType RendererType = game::RendererType::Base;
  engine::Ref<engine::Material> RendererMaterial;  // the renderer's own one when it is absent
  void Describe(engine::Fields&);
};

// The renderers of an object that a simpler picture leaves out: effects below high quality, shadows at low quality.
class RenderersQualityManager {
 public:
  void Describe(engine::Fields&);
  void ClassifyRenderers(engine::SceneObject& root);  // finds them by their names and those of their parents
  void AdjustForQuality();
  void EnableShadows(bool on);
  void SetShadowHeight(bool raised);

  std::vector<QualityRendererPair> QualityRendererPairs;
};

}  // namespace game

#pragma once
#include <vector>

#include "engine/describe.h"

namespace engine {
class Renderer;
}

namespace game {

ENUM(RendererType, Base, Reflective, FX, Shadow, LongShadow)

struct QualityRendererPair {
  engine::Ref<engine::Renderer> Renderer;
  game::RendererType RendererType = game::RendererType::Base;
  void Describe(engine::Fields&);
};

// The renderers of an object that a simpler picture leaves out: effects below high quality, shadows at low quality.
class RenderersQualityManager {
 public:
  void Describe(engine::Fields&);
  void AdjustForQuality();
  void EnableShadows(bool on);
  void SetShadowHeight(bool raised);

  std::vector<QualityRendererPair> QualityRendererPairs;
};

}  // namespace game

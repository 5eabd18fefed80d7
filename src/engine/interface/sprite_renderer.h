#pragma once
#include <memory>

#include "engine/drawing/renderer.h"

namespace engine {

class Sprite;

// A sprite in the scene: flat, centred on its node, and seen along z. 100 units of the interface are one of the scene.
// Its material gets the sprite's texture as "_MainTex".
class SpriteRenderer : public Renderer {
 public:
  SpriteRenderer();
  ~SpriteRenderer() override;
  void Describe(Fields&) override;
  void StartUp() override { Shape(); }

  Sprite* GetSprite() const;
  void SetSprite(Ref<Sprite> sprite);
  Bounds WorldBounds() const override;

 private:
  void Shape();
  void Collect(DrawQueue& queue, const Camera& camera, float distance) override;

  Ref<Sprite> sprite_;
  std::unique_ptr<Mesh> quad_;
};

}  // namespace engine

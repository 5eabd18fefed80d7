#include "engine/interface/sprite_renderer.h"

#include "engine/drawing/mesh.h"
#include "engine/drawing/texture.h"
#include "engine/interface/sprite.h"
#include "engine/objects/scene_object.h"

namespace engine {

CLASS(SpriteRenderer);

SpriteRenderer::SpriteRenderer() : quad_(std::make_unique<Mesh>()) {}
SpriteRenderer::~SpriteRenderer() = default;

void SpriteRenderer::Describe(Fields& f) {
  Renderer::Describe(f);
  f("Sprite", sprite_);
}

Sprite* SpriteRenderer::GetSprite() const { return sprite_.Get(); }

void SpriteRenderer::SetSprite(Ref<Sprite> sprite) {
  if (sprite_ == sprite) return;
  sprite_ = sprite;
  Shape();
}

void SpriteRenderer::Shape() {
  if (!sprite_) return;
  constexpr float kInterfaceUnits = 100;  // so many units of the interface are one of the scene
  const Vec2 half = sprite_->Size() / kInterfaceUnits / 2.0f;
  const Rect uv = sprite_->Uv();
  const float right = uv.x + uv.width;
  const float top = uv.y + uv.height;
  quad_->vertices = {{-half.x, -half.y, 0}, {-half.x, half.y, 0}, {half.x, half.y, 0}, {half.x, -half.y, 0}};
  quad_->uv = {{uv.x, uv.y}, {uv.x, top}, {right, top}, {right, uv.y}};
  quad_->subMeshes = {{0, 1, 2, 0, 2, 3}};
  quad_->Changed();
  ValueBlock values = Values();
  values.SetTexture("_MainTex", sprite_->GetTexture());
  SetValues(values);
}

Bounds SpriteRenderer::WorldBounds() const { return TransformBounds(Node().LocalToWorld(), quad_->GetBounds()); }

void SpriteRenderer::Collect(DrawQueue& queue, const Camera&, float distance) {
  if (sprite_) AddMesh(queue, *quad_, distance, &Node().LocalToWorld());
}

}  // namespace engine

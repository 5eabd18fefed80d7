#include "shell/images/ui_graphics.h"

#include "engine/drawing/texture.h"
#include "engine/interface/image.h"
#include "engine/interface/mask.h"
#include "engine/interface/sprite.h"
#include "engine/objects/scene_object.h"
#include "sequencing/bound_members.h"

namespace game {

using engine::Rect;
using engine::Vec2;

CLASS(SkewedRectangle);
BIND_MEMBERS(SkewedRectangle)
    .Property<&SkewedRectangle::FillAmount, &SkewedRectangle::SetFillAmount>("FillAmount")
    .Call<&SkewedRectangle::SetFillAmount>("SetFillAmount");
CLASS(ProgressBarController);
CLASS(TiledUiSprite);
CLASS(ManualUpdateLayoutGroup);

void SkewedRectangle::Describe(engine::Fields& f) {
  Graphic::Describe(f);
  f("SkewAngle", SkewAngle)("FillAmount", FillAmount).Optional("Mask", mask);
}

void SkewedRectangle::SetFillAmount(float amount) {
  if (std::exchange(FillAmount, amount) != amount) MarkShape();
}

void SkewedRectangle::SetEnabled(bool enabled) {
  Graphic::SetEnabled(enabled);
  if (mask) mask->SetEnabled(enabled);
}

void SkewedRectangle::FillMesh(engine::UiMesh& mesh) {
  const Vec2 size = Area().Size();
  const float angle = SkewAngle * engine::kDegreesToRadians;
  const float lean = size.y / 2 * std::sin(angle), half = size.y / 2 * std::cos(angle);
  const float left = -size.x / 2, right = engine::Lerp(left, -left, FillAmount);
  for (Vec2 corner :
       {Vec2(left - lean, -half), Vec2(left + lean, half), Vec2(right + lean, half), Vec2(right - lean, -half)}) {
    mesh.AddVertex(corner, Vec2(0), engine::PackColor(GetColor()));
  }
  mesh.AddTriangle(0, 1, 2);
  mesh.AddTriangle(2, 3, 0);
}

void ProgressBarController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f.Optional("FillImage", FillImage).Optional("FillMask", FillMask);
  f("MinProgress", MinProgress)("MaxProgress", MaxProgress);
}

void ProgressBarController::SetProgress(float percent) {
  progress = CalculateProgress(percent);
  if (FillImage)
    FillImage->SetFillAmount(progress);
  else if (FillMask)
    FillMask->SetFillAmount(progress);
}

void TiledUiSprite::Describe(engine::Fields& f) {
  Graphic::Describe(f);
  f("Sprite", _Sprite)("TilesCount", TilesCount);
}

void TiledUiSprite::StartUp() {
  Graphic::StartUp();
  AutosetTilesCount();
}

void TiledUiSprite::OnRectChange() {
  AutosetTilesCount();
  MarkShape();
}

engine::Sprite* TiledUiSprite::Sprite() const { return _Sprite.Get(); }
engine::Texture* TiledUiSprite::MainTexture() const { return _Sprite ? _Sprite->GetTexture() : nullptr; }

void TiledUiSprite::SetSprite(engine::Ref<engine::Sprite> sprite) {
  if (_Sprite == sprite) return;
  _Sprite = sprite;
  OnRectChange();
}

void TiledUiSprite::SetNativeHeight() {
  if (_Sprite) Area().SetSize(engine::Axis::Vertical, _Sprite->Size().y);
}

TiledUiSprite::Widths TiledUiSprite::Measure() const {
  const float cap = _Sprite->Border().x / _Sprite->PixelsPerUnit();
  return {cap * Area().Size().y / _Sprite->Size().y, _Sprite->Size().x - cap};  // only the cap grows with the height
}

void TiledUiSprite::AutosetTilesCount() {
  if (!_Sprite) return;
  const Widths width = Measure();
  if (width.tile > 0) TilesCount = std::max(0, int(std::floor((Area().Size().x - 2 * width.edge) / width.tile)));
}

void TiledUiSprite::FillMesh(engine::UiMesh& mesh) {
  if (!_Sprite) return;
  const Widths width = Measure();
  const Rect room = Area().LocalRect(), uv = _Sprite->Uv();
  const float cap = uv.width * _Sprite->Border().x / _Sprite->TextureRect().width;
  const uint32_t color = engine::PackColor(GetColor());
  float x = room.x + (room.width - 2 * width.edge - width.tile * float(TilesCount)) / 2;
  auto add = [&](float w, const Rect& part) {
    mesh.AddQuad({x, room.y, w, room.height}, part, color);
    x += w;
  };
  add(width.edge, {uv.x, uv.y, cap, uv.height});
  for (int i = 0; i < TilesCount; ++i) add(width.tile, {uv.x + cap, uv.y, uv.width - cap, uv.height});
  add(width.edge, {uv.x + cap, uv.y, -cap, uv.height});
}

}  // namespace game

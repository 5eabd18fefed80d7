/*
 * Finds pictures and their materials in three parallel lists and puts them on images. An
 * AtlasImage looks for its atlas up the tree, asks it by name or by sprite, and sets whatever
 * comes back, nulls included. A mesh effect that needs no atlas writes normalized coordinates into
 * the vertices.
 */
#include "shell/images/canvas_atlas.h"

#include <algorithm>

#include "engine/drawing/material.h"
#include "engine/interface/sprite.h"
#include "engine/objects/scene_object.h"

namespace game {

CLASS(CanvasAtlas);
CLASS(AtlasImage);
CLASS(AddNormalizedUv2);

void CanvasAtlas::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("SpriteMaterials", SpriteMaterials)("Sprites", Sprites)("SpriteNames", SpriteNames);
}

CanvasAtlas::SpriteAndMaterial CanvasAtlas::At(size_t index) const {
  // A failed search by sprite arrives here as Sprites.size(), and this turns it into a pair of
  // nulls.
  if (index >= Sprites.size()) return {};
  return {Sprites[index].Get(), SpriteMaterials.at(index).Get()};
}

CanvasAtlas::SpriteAndMaterial CanvasAtlas::GetSpriteAndMaterial(std::string_view name, int occurrence) const {
  for (size_t i = 0; i < SpriteNames.size(); ++i) {
    // The number goes down only on a matching name: for occurrence 1 the first match lowers it to
    // 0 and the second is returned. A negative number finds nothing.
    if (SpriteNames[i] == name && occurrence-- == 0) return At(i);
  }
  return {};
}

CanvasAtlas::SpriteAndMaterial CanvasAtlas::GetSpriteAndMaterial(const engine::Sprite* sprite) const {
  auto same = [&](const engine::Ref<engine::Sprite>& one) { return one == sprite; };
  return At(size_t(std::find_if(Sprites.begin(), Sprites.end(), same) - Sprites.begin()));
}

void AtlasImage::Describe(engine::Fields& f) {
  Image::Describe(f);
  f("UpdateOnUiRectDimensionsChange", UpdateOnUiRectDimensionsChange);
}

void AtlasImage::OnRectChange() {
  if (UpdateOnUiRectDimensionsChange) Image::OnRectChange();
}

CanvasAtlas* AtlasImage::GetCanvasAtlas() {
  // While no atlas is found, each call searches again, so an image that is put below one later
  // still gets it.
  if (!canvasAtlas_) canvasAtlas_ = Node().GetAbove<CanvasAtlas>();
  return canvasAtlas_.Get();
}

std::string AtlasImage::SpriteName() const { return GetSprite() ? GetSprite()->Name() : ""; }

void AtlasImage::SetSpriteName(std::string_view name) {
  CanvasAtlas* atlas = name.empty() ? nullptr : GetCanvasAtlas();
  // The material stays as it is here; the methods below replace both.
  SetSprite(atlas ? atlas->GetSprite(name) : nullptr);
}

void AtlasImage::SetSpriteAndMaterialWithName(std::string_view name, int occurrence) {
  // An empty name skips the search and sets both picture and material to null, as does a name that
  // the atlas lacks.
  CanvasAtlas* atlas = name.empty() ? nullptr : GetCanvasAtlas();
  auto [sprite, material] = atlas ? atlas->GetSpriteAndMaterial(name, occurrence) : CanvasAtlas::SpriteAndMaterial();
  SetSpriteAndMaterial(sprite, material);
}

void AtlasImage::SetSpriteAndMaterialWithSprite(engine::Sprite* wanted) {
  CanvasAtlas* atlas = wanted ? GetCanvasAtlas() : nullptr;
  auto [sprite, material] = atlas ? atlas->GetSpriteAndMaterial(wanted) : CanvasAtlas::SpriteAndMaterial();
  SetSpriteAndMaterial(sprite, material);
}

void AtlasImage::SetSpriteAndMaterial(engine::Sprite* sprite, engine::Material* material) {
  SetMaterial(material);
  SetSprite(sprite);
}

void AddNormalizedUv2::ModifyMesh(engine::UiMesh& mesh, const engine::Graphic& graphic) {
  const engine::Rect room = graphic.Area().LocalRect();
  for (engine::BatchVertex& vertex : mesh.vertices) {
    // Both rectangle and vertices are in local space: with x at -50 and a width of 100, a vertex
    // at 0 gets 0.5.
    vertex.uv2 = {engine::InverseLerp(room.x, room.x + room.width, vertex.position.x),
                  engine::InverseLerp(room.y, room.y + room.height, vertex.position.y)};
  }
}

}  // namespace game

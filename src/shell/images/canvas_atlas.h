#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/interface/image.h"

namespace game {

// The pictures of a screen by name, each with the material that it is drawn with. High in the screen's tree; the images
// below look theirs up here. A name may stand for several. Unused in this edition.
class CanvasAtlas : public engine::Component {
 public:
  using SpriteAndMaterial = std::pair<engine::Sprite*, engine::Material*>;  // null when there is none
  void Describe(engine::Fields&) override;
  engine::Sprite* GetSprite(std::string_view name) const { return GetSpriteAndMaterial(name, 0).first; }
  SpriteAndMaterial GetSpriteAndMaterial(std::string_view name, int occurrence) const;  // 0 for the first
  SpriteAndMaterial GetSpriteAndMaterial(const engine::Sprite* sprite) const;

  // One entry at each place.
  std::vector<engine::Ref<engine::Material>> SpriteMaterials;
  std::vector<engine::Ref<engine::Sprite>> Sprites;
  std::vector<std::string> SpriteNames;

 private:
  SpriteAndMaterial At(size_t index) const;
};

// An image that takes its picture from the nearest atlas above it. It keeps the one that it found first. Unused in this
// edition.
class AtlasImage : public engine::Image {
 public:
  void Describe(engine::Fields&) override;
  void FirstFrame() override { GetCanvasAtlas(); }
  void OnParentChange() override { GetCanvasAtlas(); }
  void OnRectChange() override;

  std::string SpriteName() const;
  void SetSpriteName(std::string_view name);
  void SetSpriteAndMaterialWithName(std::string_view name, int occurrence = 0);
  void SetSpriteAndMaterialWithSprite(engine::Sprite* sprite);
  void SetSpriteAndMaterial(engine::Sprite* sprite, engine::Material* material);
  CanvasAtlas* GetCanvasAtlas();

  bool UpdateOnUiRectDimensionsChange = true;

 private:
  engine::Ref<CanvasAtlas> canvasAtlas_;
};

// Gives each corner its place within the rectangle, from 0 to 1, as second texture coordinate, for shaders that need
// it. Unused in this edition.
class AddNormalizedUv2 : public engine::Component, public engine::IMeshEffect {
 public:
  void ModifyMesh(engine::UiMesh& mesh, const engine::Graphic& graphic) override;
};

}  // namespace game

#pragma once
// Pictures of the interface: parts of a texture.
//
// "@sprites/icons/coin" is made of content/sprites/icons/coin.svg or coin.png. A PNG is a sprite by itself. SVGs are
// drawn when the game is built, many into one texture; the atlas of their folder, "@sprites/icons", tells where they
// are:
//
//   { "class": "SpriteAtlas", "Sprites": [
//       { "name": "coin", "Texture": "@atlases/1", "Rect": [2, 2, 48, 48] },
//       { "name": "gold", "Texture": "@atlases/1", "Rect": [54, 2, 60, 62], "Border": [22, 28, 22, 22], "Stitched":
//       true } ] }
//
// Rect (lower left corner and size) and Border (left, bottom, right, upper) are pixels of the texture. A border makes
// it scalable: its corners keep their size, its edges and its middle stretch. The edges of a stitched one repeat in
// whole pieces instead.
#include "engine/content/resources.h"

namespace engine {

class Texture;

class Sprite : public Asset {
 public:
  void Describe(Fields&) override;
  void SetUp(Ref<Texture> texture, Rect rect, Vec4 border = Vec4(0), float pixelsPerUnit = 1, bool stitched = false);

  Texture* GetTexture() const;
  const Rect& TextureRect() const { return rect_; }
  const Vec4& Border() const { return border_; }
  bool Stitched() const { return stitched_; }
  float PixelsPerUnit() const { return pixelsPerUnit_; }
  Vec2 Size() const { return Vec2(rect_.width, rect_.height) / pixelsPerUnit_; }  // in units of the interface
  Rect Uv() const;  // its part of the texture, from 0 to 1

 private:
  Ref<Texture> texture_;
  Rect rect_;
  Vec4 border_{0};
  float pixelsPerUnit_ = 1;
  bool stitched_ = false;
};

// All sprites of a folder of SVGs. To load it loads all their textures: take single ones by their own paths.
class SpriteAtlas : public Asset {
 public:
  void Describe(Fields&) override;
  void OnLoad() override;
  Sprite* Find(std::string_view name) const;  // null when it has none
  const std::vector<Ref<Sprite>>& Sprites() const { return sprites_; }

 private:
  std::vector<Ref<Sprite>> sprites_;  // by name after OnLoad
};

}  // namespace engine

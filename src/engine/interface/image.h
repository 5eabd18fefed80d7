#pragma once
// Pictures and plain areas.
#include "engine/interface/graphic.h"
#include "engine/interface/layout.h"

namespace engine {

class Sprite;

// Sliced: stretches between the sprite's borders, so that its corners keep their size; without borders the whole
// sprite. Tiled: repeats the sprite, or what lies between its borders, in whole pieces. Filled: shows a part of it, as
// progress bars and clocks do.
ENUM(ImageKind, Sliced, Tiled, Filled)

// The Radial ones turn about a corner, the middle of an edge, or the middle.
ENUM(FillMethod, Horizontal, Vertical, Radial90, Radial180, Radial360)

// A sprite in its colour; without one a plain area.
class Image : public Graphic, public ILayoutElement {
 public:
  void Describe(Fields&) override;

  Sprite* GetSprite() const;
  virtual void SetSprite(Ref<Sprite> sprite);
  void SetOverrideSprite(Ref<Sprite> sprite);  // shown in its place until it is null again: for the states of controls
  void SetNativeSize();                        // the sprite's own
  ImageKind Kind() const { return kind_; }
  void SetKind(ImageKind kind) { Set(kind_, kind); }
  float FillAmount() const { return fillAmount_; }  // 0 to 1
  void SetFillAmount(float amount) { Set(fillAmount_, Clamp01(amount)); }
  // Where it begins. Horizontal and Vertical: 0 at the left or lower edge, 1 at the other. Radial: the lower left
  // corner, or the lower edge, and so many quarter turns clockwise from there.
  void SetFill(FillMethod method, int origin = 0, bool clockwise = true);

  Texture* MainTexture() const override;
  LayoutSize SizeAlong(Axis axis) const override;

 protected:
  void FillMesh(UiMesh& mesh) override;

 private:
  template <class T>
  void Set(T& member, const T& value) {
    if (member == value) return;
    member = value;
    MarkShape();
  }
  Rect Place() const;
  void AddSlices(UiMesh& mesh, const Rect& place, uint32_t color) const;
  void AddSector(UiMesh& mesh, const Rect& place, uint32_t color) const;
  void CutLine(UiMesh& mesh, const Rect& place) const;
  Rect Uv() const;

  Sprite* Shown() const;
  Ref<Sprite> sprite_, override_;
  ImageKind kind_ = ImageKind::Sliced;
  FillMethod fillMethod_ = FillMethod::Horizontal;
  int fillOrigin_ = 0;
  float fillAmount_ = 1;
  bool clockwise_ = true, keepAspect_ = false;
};

// Any texture, render textures too.
class RawImage : public Graphic {
 public:
  void Describe(Fields&) override;
  Texture* GetTexture() const;
  void SetTexture(Ref<Texture> texture);
  const Rect& Part() const { return part_; }
  void SetNativeSize();
  Texture* MainTexture() const override { return GetTexture(); }

 protected:
  void FillMesh(UiMesh& mesh) override;

 private:
  Ref<Texture> texture_;
  Rect part_{0, 0, 1, 1};
};

}  // namespace engine

#pragma once
#include "engine/interface/graphic.h"
#include "engine/interface/layout_group.h"

namespace engine {
class Image;
class Mask;
class Sprite;
}  // namespace engine

namespace game {

// A bar with slanted ends, filled from the left. With a mask beside it, it cuts out what lies below it.
class SkewedRectangle : public engine::Graphic {
 public:
  void Describe(engine::Fields&) override;
  void SetFillAmount(float amount);
  void SetEnabled(bool enabled);  // with its mask

  float SkewAngle = 0;  // degrees, to the right
  float FillAmount = 1;
  engine::Ref<engine::Mask> mask;

 protected:
  void FillMesh(engine::UiMesh& mesh) override;
};

// Progress as a fill image, or as a slanted bar without one.
class ProgressBarController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void SetProgress(float percent);  // 0 to 1
  float CalculateProgress(float percent) const { return MinProgress + (MaxProgress - MinProgress) * percent; }

  engine::Ref<engine::Image> FillImage;
  engine::Ref<SkewedRectangle> FillMask;
  float MinProgress = 0;  // the fill that shows nothing
  float MaxProgress = 1;  // the fill that shows everything
  float progress = 0;
};

// A sprite as a left cap, as many whole tiles as fit, and the cap mirrored. The cap ends at the sprite's left border.
// Unused in this edition.
class TiledUiSprite : public engine::Graphic {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void OnRectChange() override;
  engine::Texture* MainTexture() const override;
  engine::Sprite* Sprite() const;
  void SetSprite(engine::Ref<engine::Sprite> sprite);
  void SetNativeHeight();

  int TilesCount = 1;

 protected:
  void FillMesh(engine::UiMesh& mesh) override;

 private:
  struct Widths {
    float edge, tile;
  };
  Widths Measure() const;
  void AutosetTilesCount();
  engine::Ref<engine::Sprite> _Sprite;
};

// A layout group that leaves its children where they are. Unused in this edition.
class ManualUpdateLayoutGroup : public engine::LayoutGroup {
 public:
  void OnDisable() override {}
  void LayOut(engine::Axis) override {}

 protected:
  engine::LayoutSize MeasureChildren(engine::Axis) override { return {}; }
};

}  // namespace game

#pragma once
// Cut what lies below their node to a shape, for the eye and for touches.
#include "engine/interface/canvas.h"

namespace engine {

// To the rectangle: cheap, and it needs no graphic. The padding (left, bottom, right, upper) makes it smaller.
class RectMask : public Component, public ITouchFilter {
 public:
  void Describe(Fields&) override;
  void OnEnable() override { Canvas::ContentChanged(Node()); }
  void OnDisable() override { Canvas::ContentChanged(Node()); }
  Rect Opening() const;  // in the node's own space
  bool TakesTouch(Vec2 screen, const Camera* camera) const override;

 private:
  Vec4 padding_{0};
};

// To what the graphic on the same node draws, without its clear pixels.
class Mask : public Component, public ITouchFilter {
 public:
  void Describe(Fields&) override;
  void OnEnable() override { Canvas::ContentChanged(Node()); }
  void OnDisable() override { Canvas::ContentChanged(Node()); }
  bool ShowsGraphic() const { return showGraphic_; }
  bool TakesTouch(Vec2 screen, const Camera* camera) const override;

 private:
  bool showGraphic_ = true;
};

}  // namespace engine

/*
 * Decides whether a touch falls within a mask's shape, by bringing the screen point into the
 * node's own space and testing it against the padded rectangle or the node's graphic.
 */
#include "engine/interface/mask.h"

#include "engine/interface/graphic.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"

namespace engine {

CLASS(RectMask);
CLASS(Mask);

void RectMask::Describe(Fields& f) {
  Component::Describe(f);
  f("Padding", padding_);
}

Rect RectMask::Opening() const {
  Rect r = Node().GetOrAdd<UiRect>().LocalRect();
  return {r.x + padding_.x, r.y + padding_.y, r.width - padding_.x - padding_.z, r.height - padding_.y - padding_.w};
}

bool RectMask::TakesTouch(Vec2 screen, const Camera* camera) const {
  std::optional<Vec2> point = ScreenToLocal(Node(), screen, camera);
  return point && Opening().Contains(*point);
}

void Mask::Describe(Fields& f) {
  Component::Describe(f);
  f("ShowGraphic", showGraphic_);
}

bool Mask::TakesTouch(Vec2 screen, const Camera* camera) const {
  auto* graphic = Get<Graphic>();
  std::optional<Vec2> point = ScreenToLocal(Node(), screen, camera);
  // Without a running graphic there is no shape to cut to, so every touch is accepted, even one
  // with no local point.
  return !graphic || !graphic->Running() || (point && graphic->Covers(*point));
}

}  // namespace engine

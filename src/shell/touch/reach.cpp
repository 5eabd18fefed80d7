/*
 * Finds out whether a touch on the middle of a node would reach it, and names the first obstacle:
 * the picture's edge, the graphic that is hit, or the control's state.
 */
#include "shell/touch/reach.h"

#include "engine/drawing/screen.h"
#include "engine/interface/canvas.h"
#include "engine/interface/selectable.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"

namespace game {

using namespace engine;

Reach ReachOf(const SceneObject& node) {
  const Vec3 middle(node.Get<UiRect>()->LocalRect().Center(), 0);
  const Vec2 place = WorldToScreen(node.PointToWorld(middle), Canvas::Of(node)->GetCamera());
  const Vec2 size(Screen::Instance().Size());
  if (!Rect{0, 0, size.x, size.y}.Contains(place)) return {place, "is outside of the picture"};
  const Graphic* touched = Canvas::GraphicAt(place);
  if (!touched) return {place, "takes no touches"};
  // A graphic below the node counts as the node's own.
  if (!touched->Node().IsBelow(node)) return {place, "is covered by " + touched->Node().Path()};
  const auto* control = node.Get<Selectable>();
  // Without a Selectable there is nothing to be disabled.
  if (control && !control->CanBeUsed()) return {place, "is disabled"};
  return {place, ""};
}

}  // namespace game

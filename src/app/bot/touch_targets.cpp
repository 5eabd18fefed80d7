#include "app/bot/touch_targets.h"

#include <algorithm>

#include "engine/interface/canvas.h"
#include "engine/interface/selectable.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/world.h"
#include "shell/states/ui_controller.h"

namespace game {

using namespace engine;

namespace {

void AddShown(SceneObject& node, std::vector<SceneObject*>& shown) {
  if (!node.Active() || !Shows(node)) return;
  shown.push_back(&node);
  for (SceneObject* child : node.Children()) AddShown(*child, shown);
}

bool Listens(const SceneObject& node) {
  return std::ranges::any_of(node.Components(), [](Component* component) {
    return component->Running() && (dynamic_cast<IPointerPress*>(component) || dynamic_cast<IPointerClick*>(component));
  });
}

// A touch goes to the nearest listener, so one in the middle of a larger one takes that one's touches.
bool HasNoListenerAbove(const SceneObject* touched, const SceneObject& node) {
  while (touched != &node && !Listens(*touched)) touched = touched->Parent();
  return touched == &node;
}

// Where paths begin: a state's screen, or what stands in a canvas without one, such as the guide.
bool IsScreen(const SceneObject& node) {
  const Canvas* canvas = node.Parent() ? node.Parent()->Get<Canvas>() : nullptr;
  return node.Get<UIController>() || (canvas && canvas->IsRoot());
}

// The step of a path that leads to the last node of a range in which the search goes from the first one on.
std::string StepTo(const std::vector<SceneObject*>& shown, size_t first, size_t last) {
  const std::string& name = shown[last]->Name();
  const auto before = std::count_if(shown.begin() + long(first), shown.begin() + long(last),
                                    [&](SceneObject* node) { return node->Name() == name; });
  return before == 0 ? name : name + "[" + std::to_string(before + 1) + "]";
}

std::string PathTo(const std::vector<SceneObject*>& shown, size_t place) {
  size_t screen = place;
  while (screen > 0 && !(IsScreen(*shown[screen]) && shown[place]->IsBelow(*shown[screen]))) --screen;
  const std::string path = StepTo(shown, 0, screen);
  return screen == place ? path : path + "/" + StepTo(shown, screen + 1, place);
}

}  // namespace

bool Shows(const SceneObject& node) {
  auto* group = node.Get<CanvasGroup>();
  if (group && group->Running() && group->Alpha() <= 0) return false;
  Canvas* canvas = node.Get<UiRect>() ? Canvas::Of(node) : nullptr;
  return !canvas || ScreenToLocal(node, Vec2(0), canvas->GetCamera());
}

std::vector<TouchTarget> TouchTargets() {
  Canvas::UpdateAll();
  std::vector<SceneObject*> shown;
  for (SceneObject* root : RootObjects()) AddShown(*root, shown);
  std::vector<TouchTarget> targets;
  for (size_t i = 0; i < shown.size(); ++i) {
    SceneObject& node = *shown[i];
    if (!node.Get<UiRect>() || !Canvas::Of(node) || !Listens(node)) continue;
    const Reach reach = ReachOf(node);
    if (reach.refusal.empty() && HasNoListenerAbove(&Canvas::GraphicAt(reach.middle)->Node(), node))
      targets.push_back({PathTo(shown, i), reach.middle, &node});
  }
  return targets;
}

}  // namespace game

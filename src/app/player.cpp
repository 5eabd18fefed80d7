#include "app/player.h"

#include <stdexcept>

#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/format.h"
#include "engine/input.h"
#include "engine/interface/canvas.h"
#include "engine/interface/graphic.h"
#include "engine/interface/selectable.h"
#include "engine/interface/text.h"
#include "engine/interface/ui_rect.h"
#include "engine/time.h"
#include "engine/world.h"

namespace game {

using namespace engine;

namespace {

struct PathStep {
  std::string name;
  int which = 0;  // 0: the first
};

std::vector<PathStep> StepsOf(const std::string& path) {
  std::vector<PathStep> steps;
  for (size_t at = 0; at <= path.size();) {
    size_t end = std::min(path.find('/', at), path.size()), open = path.find('[', at);
    PathStep step{path.substr(at, std::min(open, end) - at)};
    if (open < end) ParseNumber(path.substr(open + 1, path.find(']', open) - open - 1), step.which);
    steps.push_back(step);
    at = end + 1;
  }
  return steps;
}

void CollectActive(SceneObject& node, const std::string& name, std::vector<SceneObject*>& found) {
  if (!node.Active()) return;
  if (node.Name() == name) found.push_back(&node);
  for (SceneObject* child : node.Children()) CollectActive(*child, name, found);
}

// All that the path can mean, in the order of the tree.
std::vector<SceneObject*> FindAll(const std::string& path, std::string* missing = nullptr) {
  std::vector<SceneObject*> above, found;
  bool first = true;
  for (const PathStep& step : StepsOf(path)) {
    found.clear();
    if (first) {
      for (SceneObject* root : RootObjects()) CollectActive(*root, step.name, found);
    }
    for (SceneObject* node : above) for (SceneObject* child : node->Children()) CollectActive(*child, step.name, found);
    if (step.which > 0) {
      if (size_t(step.which) <= found.size()) found = {found[size_t(step.which) - 1]};
      else found.clear();
    }
    if (found.empty() && missing) *missing = step.name + (first ? "" : " below " + above[0]->Name());
    if (found.empty()) return {};
    above = found;
    first = false;
  }
  return found;
}

const Camera* CameraOf(const SceneObject& node) {
  Canvas* canvas = Canvas::Of(node);
  return canvas ? canvas->GetCamera() : nullptr;
}

// In pixels; false when the middle isn't in the picture.
bool MiddleOf(const SceneObject& node, Vec2& middle) {
  auto* area = node.Get<UiRect>();
  if (!area || !Canvas::Of(node)) return false;
  middle = WorldToScreen(node.PointToWorld(Vec3(area->LocalRect().Center(), 0)), CameraOf(node));
  Vec2 size(Screen::Instance().Size());
  return middle.x >= 0 && middle.y >= 0 && middle.x < size.x && middle.y < size.y;
}

bool ShowsSomething(const SceneObject& node) {
  Vec2 middle;
  if (!MiddleOf(node, middle) || !ScreenToLocal(node, middle, CameraOf(node))) return false;  // the second: edge-on
  for (const SceneObject* up = &node; up; up = up->Parent()) {
    auto* group = up->Get<CanvasGroup>();
    if (group && group->Running() && group->Alpha() <= 0) return false;
  }
  return true;
}

}  // namespace

SceneObject* Player::Find(const std::string& path) {
  std::vector<SceneObject*> found = FindAll(path);
  for (SceneObject* node : found) if (ShowsSomething(*node)) return node;
  return found.empty() ? nullptr : found[0];
}

bool Player::IsVisible(const std::string& path) {
  SceneObject* found = Find(path);
  return found && ShowsSomething(*found);
}

std::optional<std::string> Player::TextOf(const std::string& path) {
  SceneObject* node = Find(path);
  Text* text = node ? node->GetBelow<Text>(false) : nullptr;
  return text ? std::optional(text->GetText()) : std::nullopt;
}

Vec2 Player::PlaceToTouch(const std::string& path) const {
  std::string missing;
  if (FindAll(path, &missing).empty()) throw std::runtime_error("there is no visible " + missing);
  SceneObject& node = *Find(path);
  Vec2 middle;
  if (!ShowsSomething(node) || !MiddleOf(node, middle)) throw std::runtime_error(node.Path() + " can't be seen");
  auto* control = node.GetAbove<Selectable>();
  if (control && !control->CanBeUsed()) throw std::runtime_error(control->Node().Path() + " is switched off");
  Graphic* hit = Canvas::GraphicAt(middle);
  if (!hit) throw std::runtime_error(node.Path() + " takes no touches");
  bool reached = hit->Node().IsBelow(node) || node.IsBelow(hit->Node());
  if (!reached) throw std::runtime_error(node.Path() + " is covered by " + hit->Node().Path());
  return middle;
}

void Player::Frames(int count) {
  for (int i = 0; i < count; ++i) frame_();
}

void Player::Hold(const std::string& path, double seconds) {
  Vec2 place = PlaceToTouch(path);
  Input::TouchBegins(0, place);
  frame_();
  for (double until = Time::UnscaledSeconds() + seconds; Time::UnscaledSeconds() < until - 1e-6;) frame_();
  Input::TouchEnds(0, place);
  Frames(2);  // one is free for what follows from it
}

void Player::Drag(const std::string& path, Vec2 by) {
  constexpr int kSteps = 10;
  Vec2 from = PlaceToTouch(path);
  Canvas* canvas = Canvas::Of(*Find(path));
  by *= canvas->PixelsPerUnit();
  Input::TouchBegins(0, from);
  frame_();
  for (int i = 1; i <= kSteps; ++i) {
    Input::TouchMoves(0, from + by * (float(i) / kSteps));
    frame_();
  }
  Input::TouchEnds(0, from + by);
  Frames(2);
}

void Player::Swipe(const std::string& direction) {
  static const std::pair<const char*, Vec2> kWays[] = {{"left", {-1, 0}}, {"right", {1, 0}}, {"up", {0, 1}}, {"down", {0, -1}}};
  for (auto& [name, way] : kWays) {
    if (direction != name) continue;
    Vec2 size(Screen::Instance().Size()), from = size / 2.0f;
    Input::TouchBegins(0, from);
    frame_();
    for (int i = 1; i <= 4; ++i) {
      Input::TouchMoves(0, from + way * size.x * (0.1f * float(i)));
      frame_();
    }
    Input::TouchEnds(0, from + way * size.x * 0.4f);
    return Frames(2);
  }
  throw std::runtime_error("there is no swipe to the " + direction);
}

void Player::Type(const std::string& text) {
  Input::Types(text);
  Frames(2);
}

void Player::PressKey(const std::string& name) {
  std::optional<Key> key = EnumValue<Key>(name);
  if (!key) throw std::runtime_error("there is no key " + name);
  Input::KeyChanges(*key, true);
  Input::KeyChanges(*key, false);
  Frames(3);
}

}  // namespace game

#pragma once
// A world with one screen of 1000 x 1000 units on a picture of 500 x 500 pixels, which is recorded, or also drawn.
#include <gtest/gtest.h>

#include "engine/content/template_reader.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/frame_record.h"
#include "engine/drawing/screen.h"
#include "engine/interface/canvas.h"
#include "engine/interface/event_system.h"
#include "engine/interface/graphic.h"
#include "engine/interface/ui_rect.h"
#include "engine/platform/input.h"
#include "engine/test_world.h"

namespace engine {

class InterfaceWorld : public TestWorld {
 public:
  // `children` are the nodes of the screen, in the form of content files.
  explicit InterfaceWorld(const std::string& children = "", bool draw = false) : screen(Open(children, draw)) {
    Frames(2);  // what is switched on ticks from the second frame on
  }

  SceneObject& Node(std::string_view path) {
    SceneObject* found = screen.Find(path);
    if (!found) throw std::runtime_error("there is no node " + std::string(path));
    return *found;
  }
  template <class T>
  T& On(std::string_view path) {
    T* found = Node(path).Get<T>();
    if (!found) throw std::runtime_error(std::string(path) + " has no such component");
    return *found;
  }
  UiRect& Area(std::string_view path) { return On<UiRect>(path); }

  // Pixels of the middle of a node's rectangle.
  Vec2 Middle(std::string_view path) {
    Vec2 middle = Area(path).LocalRect().Center();
    return WorldToScreen(Node(path).PointToWorld(Vec3(middle, 0)), screen.Get<Canvas>()->GetCamera());
  }
  void Tap(Vec2 at) {
    Input::TouchBegins(0, at);
    Input::TouchEnds(0, at);
    Frames(2);
  }
  void Tap(std::string_view path) { Tap(Middle(path)); }
  void Drag(Vec2 from, Vec2 by, int steps = 4) {
    Input::TouchBegins(0, from);
    Frames();
    for (int i = 1; i <= steps; ++i) {
      Input::TouchMoves(0, from + by * (float(i) / float(steps)));
      Frames();
    }
    Input::TouchEnds(0, from + by);
    Frames();
  }

  SceneObject& screen;

 private:
  SceneObject& Open(const std::string& children, bool draw) {
    std::filesystem::copy("content/shaders", Folder() + "/content/shaders");
    (*this)->AddStep(World::Step::Draw, DrawScene);
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    Screen::Instance().Open({.draw = draw, .samples = 0});
    Screen::Instance().SetResolution({500, 500});
    std::unique_ptr<SceneObject> made = ReadTemplate(
        Json::Parse(R"({"name": "Screen", "Canvas": {}, "CanvasScaler": {"ReferenceResolution": [1000, 1000]},
                        "EventSystem": {}, "children": [)" +
                    children + "]}"),
        "screen", owned_);
    return Instantiate(*made);
  }
  OwnedAssets owned_;
};

}  // namespace engine

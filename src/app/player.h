#pragma once
// Plays as a person would: finds what is on the screen by its path and touches it. For scripts and tests.
//
// A path is names from above: "HomeUI/GoButton" is a GoButton anywhere below a HomeUI, "List/Cell[3]" the third Cell that is
// switched on. Everything throws std::runtime_error with the reason when a person couldn't do it either.
#include <functional>
#include <optional>
#include <string>

#include "engine/math.h"

namespace engine {
class SceneObject;
}

namespace game {

class Player {
 public:
  explicit Player(std::function<void()> frame) : frame_(std::move(frame)) {}

  void Tap(const std::string& path) { Hold(path, 0); }
  void Hold(const std::string& path, double seconds);
  void Drag(const std::string& path, engine::Vec2 by);  // in units of the interface, up is positive
  void Swipe(const std::string& direction);             // left, right, up or down across the picture
  void Type(const std::string& text);
  void PressKey(const std::string& name);               // as engine::Key has it

  // Null when there is none that is switched on.
  static engine::SceneObject* Find(const std::string& path);
  static bool IsVisible(const std::string& path);
  static std::optional<std::string> TextOf(const std::string& path);  // of the node, or the first text below it

 private:
  engine::Vec2 PlaceToTouch(const std::string& path) const;
  void Frames(int count);
  std::function<void()> frame_;
};

}  // namespace game

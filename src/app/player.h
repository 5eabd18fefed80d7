#pragma once
// Plays the game as a person does: finds what is on the screen and touches it. Scripts and tests drive the game with
// it.
//
// A path names a screen and nodes below it, however deep: "Home/GoButton", "Bag/Cell[3]/Icon" for the third cell.
// Whoever can't do what he is told throws a std::runtime_error that says why.
#include <functional>
#include <string>
#include <string_view>

#include "engine/geometry/math.h"
#include "engine/platform/input.h"

namespace engine {
class Json;
class SceneObject;
}  // namespace engine

namespace game {

class RunnerController;

class Player {
 public:
  explicit Player(std::function<void()> frame) : frame_(std::move(frame)) {}  // `frame` lets the game go on by one

  void Tap(std::string_view path) { Hold(path, 1); }
  void Hold(std::string_view path, int frames) { Touch(PlaceToTouch(path), frames); }
  void Touch(engine::Vec2 place, int frames = 1);     // in pixels of the picture
  void Drag(std::string_view path, engine::Vec2 by);  // in units of the canvas, y up
  void Swipe(std::string_view direction);             // left, right, up, down; over the middle of the screen
  void Press(engine::Key key);
  void Type(std::string_view text);
  void Open(std::string_view state, const engine::Json& data);   // enters a game state
  void Fire(std::string_view action, const engine::Json& data);  // a game action, as a button would

  // The first one that can be seen, or null.
  static engine::SceneObject* Find(std::string_view path);
  static std::string TextOf(std::string_view path);
  static std::string State();  // the current one's name; "" for none

  // Stores the record of a player who has passed the guide. Before the login the game then starts as it does for him.
  static void FinishGuide();

  // From now on runs start in that world of track/universe_art, which has all of them, also those that only portals
  // reach.
  static void StartRunsIn(int world);
  static RunnerController& Run();  // the running one
  static void MeetBoss();          // the present stage's boss comes at once

 private:
  engine::Vec2 PlaceToTouch(std::string_view path) const;
  void MoveFinger(engine::Vec2 from, engine::Vec2 to, int steps);
  std::function<void()> frame_;
};

}  // namespace game

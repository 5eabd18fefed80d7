// Touches, mouse and keys as one frame after the other reports them.
#include "engine/platform/input.h"
#include "engine/drawing/screen.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "engine/drawing/screen.h"
#include "engine/test_world.h"

namespace engine {
namespace {

std::string TouchText() {
  std::string text;
  for (const Touch& t : Input::Touches()) {
    text += (text.empty() ? "" : " ") + std::to_string(t.finger) + NameOf(t.phase) + std::to_string(int(t.position.x));
  }
  return text;
}

TEST(Input, EveryTouchIsSeenHoweverFast) {
  TestWorld world;
  Input::TouchBegins(0, {10, 0});
  Input::TouchMoves(0, {20, 0});
  Input::TouchEnds(0, {30, 0});
  Input::TouchBegins(0, {40, 0});
  Input::TouchBegins(1, {5, 0});
  Input::TouchMoves(7, {5, 0});  // never began
  const char* frames[] = {"0Began10 1Began5", "0Ended30 1Stationary5", "1Stationary5 0Began40",
                          "1Stationary5 0Stationary40"};
  for (const char* expected : frames) {
    world.Frames();
    EXPECT_EQ(TouchText(), expected);
  }
  Input::TouchMoves(1, {6, 0});
  Input::TouchMoves(1, {9, 0});
  Input::TouchBegins(0, {50, 0});  // its end was lost
  world.Frames();
  EXPECT_EQ(TouchText(), "1Moved9 0Canceled40");
  EXPECT_NEAR(Input::Touches()[0].deltaTime, 4 / 60.0, 1e-5);
  world.Frames();
  EXPECT_EQ(TouchText(), "1Stationary9 0Began50");
}

TEST(Input, TheFirstFingerMovesThePointer) {
  TestWorld world;
  Input::MouseMoves({3, 3});
  world.Frames();
  EXPECT_TRUE(Input::HasMouse());
  Input::TouchBegins(2, {100, 50});
  world.Frames();
  EXPECT_TRUE(Input::MousePressed(0) && Input::MouseHeld(0));
  EXPECT_EQ(Input::MousePosition(), Vec2(100, 50));
  EXPECT_EQ(Input::MouseMotion(), Vec2(0));
  Input::TouchMoves(2, {110, 50});
  Input::TouchBegins(3, {500, 500});
  world.Frames();
  EXPECT_EQ(Input::MouseMotion(), Vec2(10, 0));
  Input::TouchEnds(2, {110, 50});
  world.Frames();
  EXPECT_TRUE(Input::MouseReleased(0) && !Input::MouseHeld(0));
  world.Frames();
  EXPECT_EQ(Input::MousePosition(), Vec2(110, 50));  // the other finger doesn't take over
}

TEST(Input, APressAndItsReleaseAreTwoFrames) {
  TestWorld world;
  struct Seen {
    bool held, pressed, released;
  };
  auto expect = [&](Seen seen) {
    world.Frames();
    EXPECT_EQ(Input::KeyHeld(Key::Escape), seen.held);
    EXPECT_EQ(Input::KeyPressed(Key::Escape), seen.pressed);
    EXPECT_EQ(Input::KeyReleased(Key::Escape), seen.released);
  };
  Input::KeyChanges(Key::Escape, true);
  Input::KeyChanges(Key::Escape, false);
  expect({true, true, false});
  expect({false, false, true});
  expect({false, false, false});
  Input::KeyChanges(Key::Escape, true);
  expect({true, true, false});
  Input::KeyChanges(Key::Escape, true);  // repeats
  expect({true, false, false});
  Input::KeyChanges(Key::Escape, false);
  Input::KeyChanges(Key::Escape, true);
  expect({false, false, true});
  expect({true, true, false});
}

TEST(Input, ALongFrameLosesAndMovesNothing) {
  TestWorld world;
  Input::MouseMoves({3, 0});
  Input::MouseButton(0, true);
  Input::MouseMoves({9, 0});
  Input::MouseButton(0, false);
  Input::MouseMoves({20, 0});
  for (Key key : {Key::Left, Key::Up}) Input::KeyChanges(key, true);
  world.Frames();
  EXPECT_TRUE(Input::MousePressed(0) && Input::KeyPressed(Key::Left) && !Input::KeyPressed(Key::Up));
  EXPECT_EQ(Input::MousePosition().x, 3);
  world.Frames();
  EXPECT_TRUE(Input::MouseReleased(0) && Input::KeyHeld(Key::Left) && Input::KeyPressed(Key::Up));
  EXPECT_EQ(Input::MousePosition().x, 9);
  world.Frames();
  EXPECT_EQ(Input::MousePosition().x, 20);
}

TEST(Input, ComesFromTheWindow) {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  TestWorld world;
  ASSERT_TRUE(Screen::Instance().Open({.size = {400, 400}, .samples = 0}));
  EXPECT_FALSE(SDL_IsTextInputActive()) << "a Chinese input method would take the keys";
  Screen::Instance().SetResolution({150, 200});  // shown 300 wide, between bars of 50
  SDL_Event event{};
  event.tfinger = {
      SDL_FINGERDOWN, 0, 1, 900000000001, 0.25f, 0.1f, 0, 0, 1, SDL_GetWindowID(Screen::Instance().Window())};
  Input::Handle(event);
  event = {};
  event.type = SDL_KEYDOWN;
  event.key.keysym.sym = SDLK_c;
  Input::Handle(event);  // writes a text, which comes by itself
  event.key.keysym.sym = SDLK_BACKSPACE;
  Input::Handle(event);
  event = {};
  event.type = SDL_TEXTINPUT;
  strcpy(event.text.text, "狐");
  Input::Handle(event);
  world.Frames();
  EXPECT_EQ(TouchText(), "0Began25");
  EXPECT_FLOAT_EQ(Input::Touches().at(0).position.y, 180);
  EXPECT_EQ(Screen::Instance().ToWindow({25, 180}), Vec2(100, 40));
  EXPECT_TRUE(Input::KeyPressed(Key::C));
  ASSERT_EQ(Input::Typing().size(), 2u);
  EXPECT_EQ(Input::Typing()[0].key, Key::Backspace);
  EXPECT_EQ(Input::Typing()[1].text, "狐");
}

}  // namespace
}  // namespace engine
